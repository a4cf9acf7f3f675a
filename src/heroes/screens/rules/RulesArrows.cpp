/*
 * Turns the links between two rows of cards into a grid of lit cells, then chooses each cell's
 * sprite from its lit neighbours. SetCards has to come first: it clears both layers and stores the
 * columns and upper states that AddLink reads. Refresh comes last, since the images change only
 * there.
 */
#include "heroes/screens/rules/RulesArrows.h"

#include "engine/ui/Image.h"

REGISTER_COMPONENT(ArrowControl)
REGISTER_COMPONENT(RulesArrows)

namespace {

constexpr int kRailRow = 1;
constexpr int kLowerStubRow = 2;
constexpr int kJoinsAbove = 1;
constexpr int kJoinsLeft = 2;
constexpr int kJoinsBelow = 4;
constexpr int kJoinsRight = 8;
constexpr int kArrowHead = 16;

List<int> CardColumns(int count) {
    List<int> columns;
    // Cards stand two columns apart and centred: three take columns 0, 2 and 4, two take 1 and 3,
    // and a single card takes 2.
    for (int place = 0; place < count; ++place) columns.push_back(ArrowControl::ColumnOf(place, count));
    return columns;
}

}  // namespace

void ArrowControl::Init() {
    bitMatrix = {};
    left = right = {};
}

void ArrowControl::Set(int topCount, int bottomCount, const CardStates& top, const CardStates& bottom) {
    for (int place = 0; place < topCount; ++place) bitMatrix.at(ColumnOf(place, topCount)) = IsLit(top.at(place));
    for (int place = 0; place < bottomCount; ++place)
        bitMatrix.at(kLowerStubRow * kColumns + ColumnOf(place, bottomCount)) = IsLit(bottom.at(place));
}

void ArrowControl::AddRail(int from, int to, CardState source) {
    const auto [first, last] = std::minmax(from, to);
    for (int x = first; x <= last; ++x) {
        if (!highlights || IsLit(source)) bitMatrix.at(kRailRow * kColumns + x) = true;
        // Adjacent lit cells may belong to different links, so the joins are recorded apart. With
        // rails over 0 to 1 and 2 to 3, right[1] stays false and columns 1 and 2 are not
        // connected.
        if (x < last) right.at(x) = left.at(x + 1) = true;
    }
}

void ArrowControl::Refresh() {
    for (int cell = 0; cell < kColumns * kRows; ++cell) {
        Image& image = *gameObject().children()[cell]->GetComponent<Image>();
        image.SetSprite(bitMatrix[cell] ? sprites[PieceAt(cell % kColumns, cell / kColumns)] : nullptr);
        image.SetAlpha(bitMatrix[cell] ? 1 : 0);
    }
}

bool ArrowControl::GetCell(int x, int y) const {
    return x >= 0 && x < kColumns && y >= 0 && y < kRows && bitMatrix[y * kColumns + x];
}

bool ArrowControl::IsLit(CardState state) const {
    return highlights ? state == CardState::Unlocked : state != CardState::Disconnected;
}

int ArrowControl::PieceAt(int x, int y) const {
    int piece = 0;
    if (GetCell(x, y - 1)) piece += kJoinsAbove;
    if (GetCell(x, y + 1)) piece += kJoinsBelow;
    if (GetCell(x - 1, y) && (y != kRailRow || left[x])) piece += kJoinsLeft;
    if (GetCell(x + 1, y) && (y != kRailRow || right[x])) piece += kJoinsRight;
    // A lower stub joined only from above becomes the arrow head. Elsewhere the sum is the sprite
    // index: a rail cell under a stub that runs on to the right gives 1 + 8 = 9.
    return y == kLowerStubRow && piece == kJoinsAbove ? kArrowHead : piece;
}

void RulesArrows::SetCards(int topCount, int bottomCount, const CardStates& topStates, const CardStates& bottomStates) {
    topIndex = CardColumns(topCount);
    botIndex = CardColumns(bottomCount);
    top = topStates;
    for (const Ref<ArrowControl>& layer : {background, foreground}) {
        layer->Init();
        layer->Set(topCount, bottomCount, topStates, bottomStates);
    }
}

void RulesArrows::AddLink(int topIdx, int botIdx) {
    for (const Ref<ArrowControl>& layer : {background, foreground})
        layer->AddRail(topIndex[topIdx], botIndex[botIdx], top.at(topIdx));
}

void RulesArrows::Refresh() {
    background->Refresh();
    foreground->Refresh();
}
