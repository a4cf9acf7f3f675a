#include "liveops/towers/screens/TowerOfMenuGraphics.h"

#include "engine/text/Label.h"
#include "engine/ui/RawImage.h"
#include "liveops/towers/TowerManagerGeneric.h"
#include "liveops/towers/screens/TowerEntryGeneric.h"
#include "ui/widgets/GraphLink.h"

REGISTER_COMPONENT(TowerOfMenuGraphics)

namespace {

// Two are drawn in the bottom piece, and one in the top.
constexpr int kFloorsInEndPieces = 3;
// So that no seam shows between the pieces.
constexpr float kPieceOverlap = 3;
constexpr float kFloorLabelX = -393;

}  // namespace

bool TowerOfMenuGraphics::ConstructTower(TowerManagerGeneric& towerManagerBase, TowerMenuGeneric& towerMenuGeneric,
                                         bool isVegas) {
    const int floors = towerManagerBase.GetNumberOfRows();
    if (floors == 0) return false;
    if (constructed == towerManagerBase.ActiveGraph()) return true;

    DestroyTower();
    constructed = towerManagerBase.ActiveGraph();
    ResizeGraphContent(floors);
    for (TowerEvent::Node* node : constructed->Nodes()) {
        const Ref<TowerEntryGeneric> entry = Instantiate(tobEntry, elementsContent);
        entry->gameObject().SetName(fmt::format("Node{}", node->Index));
        entry->transform().SetLocalPosition({PositionOf(*node), 0});
        entry->Inititialize({constructed, node}, towerManagerBase, towerMenuGeneric);
        entries.Add(node->Index, entry);
    }
    AddLinks();
    StackBuilding(std::max(floors - kFloorsInEndPieces + (isVegas ? 1 : 0), 0));
    for (int floor = 1; floor <= floors; ++floor) AddFloorLabel(floor);
    return true;
}

void TowerOfMenuGraphics::DestroyTower() {
    for (const GameObject* parent : {linksContent, elementsContent, floorContent}) {
        for (GameObject* child : parent->children()) Destroy(child);
    }
    entries.clear();
    constructed = nullptr;
}

void TowerOfMenuGraphics::RefreshNodes() {
    for (const auto& [index, entry] : entries) entry->Refresh();
}

void TowerOfMenuGraphics::ResizeGraphContent(int rowCounter) {
    graphConent->SetHeight(topSpacingOffset + HeightOfRow(0) + middleBuildingDefaultHeight * rowCounter);
}

float TowerOfMenuGraphics::HeightOfRow(int row) const {
    return bottomRefrence->localPosition().y + (row == 1 ? secondRowSpacing : spacing.y * row);
}

Vec2 TowerOfMenuGraphics::PositionOf(const TowerEvent::Node& node) const {
    const int column = (node.Index - 1) % noElementsPerRow + 1;
    return {leftOffset + spacing.x * (column - 0.5f * (noElementsPerRow + 1)),
            HeightOfRow((node.Index - 1) / noElementsPerRow)};
}

void TowerOfMenuGraphics::AddLinks() {
    for (const TowerEvent::Node* node : constructed->Nodes()) {
        for (const TowerEvent::Node* successor : node->link) {
            const Ref<GraphLink> widget = Instantiate(link, linksContent);
            widget->Connect(PositionOf(*node), PositionOf(*successor));
            widget->gameObject().SetSiblingIndex(0);
            entries.At(node->Index)->AddLink(*successor, *widget);
        }
    }
}

void TowerOfMenuGraphics::StackBuilding(int middleFloors) {
    const float base = bottomBuilding->localPosition().y + bottomBuilding->size().y - kPieceOverlap;
    const float height = middleBuildingDefaultHeight * middleFloors;
    RectTransform& middle = middleBuilding->rectTransform();
    middle.SetLocalPosition({middle.localPosition().x, base, 0});
    middle.SetHeight(height);
    middleBuilding->SetUv({0, 0, 1, static_cast<float>(middleFloors)});
    topBuilding->SetLocalPosition({topBuilding->localPosition().x, base + height, 0});
}

void TowerOfMenuGraphics::AddFloorLabel(int floor) {
    const Ref<GameObject> label = Instantiate(*floorText, floorContent);
    label->transform().SetLocalPosition({kFloorLabelX, HeightOfRow(floor - 1), 0});
    label->GetComponentInChildren<Label>()->SetText(std::to_string(floor));
}
