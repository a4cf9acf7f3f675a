#pragma once

#include "engine/scene/RectTransform.h"
#include "liveops/towers/Graph.h"

class GraphLink;
class Label;
class RawImage;
class TowerEntryGeneric;
class TowerManagerGeneric;
class TowerMenuGeneric;

// The scrolling view of a tower: a building as high as the graph, with a widget for each node and the links between
// them. Its positions count from the middle of the content's lower edge.
class TowerOfMenuGraphics : public Component {
public:
    // False without a graph. With `isVegas` the top piece is only a roof, and holds no floor.
    bool ConstructTower(TowerManagerGeneric& towerManagerBase, TowerMenuGeneric& towerMenuGeneric, bool isVegas);
    void DestroyTower();
    void RefreshNodes();

    FIELDS(tobEntry, link, floorText, graphConent, elementsContent, linksContent, floorContent, topBuilding,
           middleBuilding, bottomBuilding, bottomRefrence, middleBuildingDefaultHeight, noElementsPerRow, spacing,
           secondRowSpacing, leftOffset, topSpacingOffset)

private:
    void ResizeGraphContent(int rowCounter);
    float HeightOfRow(int row) const;
    Vec2 PositionOf(const TowerEvent::Node& node) const;
    void AddLinks();
    void StackBuilding(int middleFloors);
    void AddFloorLabel(int floor);

    Ref<TowerEntryGeneric> tobEntry;
    Ref<GraphLink> link;
    Ref<GameObject> floorText;
    Ref<RectTransform> graphConent;
    Ref<GameObject> elementsContent, linksContent, floorContent;
    Ref<RectTransform> topBuilding, bottomBuilding;
    Ref<RawImage> middleBuilding;
    // At the height of the first row.
    Ref<RectTransform> bottomRefrence;
    float middleBuildingDefaultHeight = 305;
    int noElementsPerRow = 5;
    Vec2 spacing{161.26f, 284};
    float secondRowSpacing = 300;
    float leftOffset = 29;
    float topSpacingOffset = 900;

    // The graph that is drawn, kept alive for its widgets.
    std::shared_ptr<TowerEvent::Graph> constructed;
    // By node index.
    OrderedMap<int, Ref<TowerEntryGeneric>> entries;
};
