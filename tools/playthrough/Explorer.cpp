/*
 * Walks the interface as a graph whose nodes are controls, known by the paths of their objects.
 * Each step compares two pictures of the screen to learn what moves by itself, picks the control
 * with the fewest taps to an untried one, taps it and compares pictures again to see whether it
 * answered. What became tappable after the tap is kept as the control's ways onward, which later
 * choices follow. When no control leads to news, the back key is pressed instead.
 */
#include "Explorer.h"

#include "Hands.h"
#include "Sight.h"
#include "engine/base/Strings.h"
#include "engine/scene/Component.h"
#include "engine/text/TextInput.h"
#include "engine/ui/CanvasContents.h"
#include "engine/ui/Image.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/widgets/Toggle.h"
#include "ui/widgets/buttons/OnButtonHoldWrapper.h"

namespace {

constexpr double kSecondsToAnswer = 0.5;
constexpr double kSecondsToSettle = 0.4;
// Counts back presses as well as taps. Only the first tap on a control sets the count back to
// zero.
constexpr int kMostStepsWithoutNews = 60;
// A way that has been taken this often without ending anywhere new is given up.
constexpr int kMostTapsOnAWay = 25;
constexpr int kLongestWay = 4;
// Larger than any real distance. As the starting rank it also keeps out controls without a way,
// since their rank is never below it.
constexpr int kNoWay = 1000;
// Of the cards of one list, which differ only in their numbers.
constexpr int kMostOfAKind = 4;

// What is drawn where, by the path of its object.
using Picture = OrderedMap<std::string, std::string>;

// Looks are appended, because several graphics may sit on one object and so share a path.
// Positions are rounded to whole units and alpha to two decimals, so that tinier movements are no
// change.
Picture TakePicture() {
    Picture picture;
    for (const auto& [graphic, area] : CanvasContents::VisibleGraphics()) {
        const auto* image = dynamic_cast<const Image*>(graphic);
        const Vec2 middle = area.center();
        picture[graphic->gameObject().path()] +=
            fmt::format("{} {} {:.0f} {:.0f} {:.2f}", graphic->VisibleText(),
                        fmt::ptr(image ? image->sprite() : nullptr), middle.x, middle.y, graphic->alpha());
    }
    return picture;
}

// Looks from both sides: the first pass finds what changed or vanished, the second what appeared.
// A missing path yields an empty look, which never equals a real one.
OrderedSet<std::string> ChangesBetween(const Picture& a, const Picture& b) {
    OrderedSet<std::string> changes;
    for (const auto& [one, other] : {std::pair(&a, &b), std::pair(&b, &a)}) {
        for (const auto& [path, look] : *one) {
            if (other->ValueOr(path) != look) changes.Add(path);
        }
    }
    return changes;
}

// A chosen tab stays chosen, a field only takes the keyboard, a popup's backdrop need not close it, and some controls
// are only there to be held.
bool MayIdle(const GameObject& control) {
    const Toggle* toggle = control.FindComponent<Toggle>();
    // A control that has a button besides its hold wrapper must still answer a tap.
    const bool isForHolding = control.FindComponent<OnButtonHoldWrapper>() && !control.FindComponent<Button>();
    return isForHolding || (toggle && toggle->isOn()) || control.FindComponent<TextInput>() ||
           control.name() == "Overlay";
}

// Drops the digits, so that "Guild_0/Join" and "Guild_12/Join" both become "Guild_/Join" and share
// one count.
std::string KindOf(std::string path) {
    std::erase_if(path, [](unsigned char c) { return std::isdigit(c); });
    return path;
}

List<std::string> NewTexts(const List<std::string>& before) {
    List<std::string> texts = Sight::Texts();
    texts.RemoveIf([&](const std::string& text) { return before.Contains(text); });
    return texts;
}

}  // namespace

List<std::string> Explorer::Explore(int mostSteps) {
    for (int step = 0; step < mostSteps && stepsSinceNews++ < kMostStepsWithoutNews; ++step) {
        // Taken before the settling, so that whatever differs from the picture after it moved
        // without a tap and cannot count as an answer.
        const Picture earlier = TakePicture();
        Hands::RunFor(kSecondsToSettle);
        NoteBadTexts();
        if (const std::optional<Tappable> next = Choose()) {
            Try(*next, ChangesBetween(earlier, TakePicture()));
        } else {
            Hands::PressBack();
            Hands::RunFor(kSecondsToAnswer);
        }
    }
    fmt::print("tried {} controls\n", controls.count());

    List<std::string> faults;
    // A control may have been silent once and have answered another time. Only one that never
    // answered is reported.
    for (const std::string& path : silent) {
        if (!answered.Contains(path)) faults.push_back(path + " does nothing");
    }
    faults.Append(badTexts.items());
    return faults;
}

bool Explorer::IsAvoided(const std::string& path) const {
    return std::ranges::any_of(avoided, [&](const std::string& part) { return Strings::Contains(path, part); });
}

bool Explorer::IsWorthTrying(const std::string& path) const {
    // With four cards of a kind tried, a fifth is not worth a tap, though its own path is new.
    return !controls.Contains(path) && !IsAvoided(path) && triedOfKind.ValueOr(KindOf(path)) < kMostOfAKind;
}

// Searches breadth first: `reached` holds what lies exactly `distance` taps away. If A led to B,
// and B to an untried C, the distance is 2 from A and 0 from C. Loops among screens do no harm, as
// the search ends after kLongestWay taps.
int Explorer::DistanceToNews(const std::string& path) const {
    OrderedSet<std::string> reached{path};
    for (int distance = 0; distance <= kLongestWay; ++distance) {
        OrderedSet<std::string> next;
        for (const std::string& each : reached) {
            if (IsWorthTrying(each)) return distance;
            const Control* control = controls.Find(each);
            // An untapped control gets here when it is avoided or one too many of its kind.
            // Nothing is known beyond it, so it is a dead end.
            if (!control || control->taps >= kMostTapsOnAWay) continue;
            for (const std::string& further : control->leadsTo) next.Add(further);
        }
        reached = std::move(next);
    }
    return kNoWay;
}

std::optional<Tappable> Explorer::Choose() const {
    std::optional<Tappable> best;
    std::pair<int, int> bestRank{kNoWay, 0};
    for (const Tappable& each : EventSystem::Tappables()) {
        const std::string path = each.object->path();
        const Control* control = controls.Find(path);
        // Pairs compare by distance first and by taps second, so among equally near controls the
        // least tapped goes first, which spreads the taps over several ways.
        const std::pair rank{DistanceToNews(path), control ? control->taps : 0};
        if (rank >= bestRank) continue;
        best = each;
        bestRank = rank;
    }
    return best;
}

void Explorer::Try(const Tappable& tappable, const OrderedSet<std::string>& restless) {
    // Path and kind are read before the press, as the tap may destroy the object.
    const std::string path = tappable.object->path();
    const bool mayIdle = MayIdle(*tappable.object);
    const Picture before = TakePicture();
    const List<std::string> textsBefore = Sight::Texts();
    OrderedSet<std::string> tappableBefore;
    for (const Tappable& each : EventSystem::Tappables()) tappableBefore.Add(each.object->path());

    Hands::Press(tappable.position);
    Hands::RunFor(kSecondsToAnswer);

    const auto isAnswer = [&](const std::string& changed) { return !restless.Contains(changed); };
    const bool answers = mayIdle || std::ranges::any_of(ChangesBetween(before, TakePicture()), isAnswer);
    (answers ? answered : silent).Add(path);
    // This creates the record, and from here on the control itself is no longer news.
    Control& control = controls[path];
    if (++control.taps == 1) {
        ++triedOfKind[KindOf(path)];
        stepsSinceNews = 0;
        fmt::print("{}: {}\n", path, Strings::Replace(Strings::Join(NewTexts(textsBefore), " | "), "\n", " "));
    }
    // The ways are those of the latest tap only, since the same control may lead elsewhere later.
    // What was tappable already is left out, because it needs no tap on this control.
    control.leadsTo.clear();
    for (const Tappable& each : EventSystem::Tappables()) {
        if (!tappableBefore.Contains(each.object->path())) control.leadsTo.Add(each.object->path());
    }
}

void Explorer::NoteBadTexts() {
    // Runs at every step, but the set keeps each complaint once.
    for (const std::string& label : Sight::ClippedLabels()) badTexts.Add(label + " does not fit");
    for (const std::string& text : Sight::Texts()) {
        if (Strings::Contains(text, "_") || Strings::Contains(text, "{"))
            badTexts.Add(text + " is a key or a placeholder");
    }
}
