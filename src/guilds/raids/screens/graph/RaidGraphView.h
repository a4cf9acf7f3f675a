#pragma once

#include "engine/scene/RectTransform.h"
#include "guilds/raids/screens/graph/RaidEntry.h"

class RaidModel;
class RaidRoom;
class ScrollView;
class ZoomObject;

// A raid's nodes and links, in rows from the bottom of an area that scrolls and zooms. Drawing it again reuses its
// objects and leaves the view where it is.
class RaidGraphView : public Component {
public:
    // Whether the player owns the heroes that the mission names, and enough of its squad.
    static bool CanPlayThisMIssion(const Mission& mission);

    // Without a room nobody is on it. `own` is null for a player outside the team.
    void Draw(std::shared_ptr<RaidModel> raid, const RaidRoom* room, const PlayerGraphState* own);
    // Goes to the bottom, and from there to where the player is.
    void ShowStart(const PlayerGraphState* own);
    const OrderedMap<std::string, int>& missionWithIndex() const { return missionWithIndex_; }

    FIELDS(scrollRect, graphConent, entriesHolder, linksHolder, entryTemplate, linkTemplate, scrollCurve, maxScrollTime,
           spacing, defaultBgDimmension, imageDimmension, zoomObject)

private:
    static NosteStateInfo GetNodeStateInfo(const RaidRoom* room, int index);

    void ResizeGraphContent(int rowCounter, int noElementsPerRow);
    Vec2 PositionOf(int index) const;
    void PrepareGraphNodes(const RaidRoom* room, const PlayerGraphState* own);
    void PrepareGraphLinks(const RaidRoom* room);
    void MoveScrollRectToNodePosition(const PlayerGraphState& own);
    Routine ScrollTower(Vec2 startPoint, Vec2 endPoint);

    Ref<ScrollView> scrollRect;
    Ref<RectTransform> graphConent;
    Ref<GameObject> entriesHolder, linksHolder, entryTemplate, linkTemplate;
    Curve scrollCurve{Ease::Linear};
    float maxScrollTime = 2.5f;
    Vec2 spacing{200, 200};
    // The area without any node, and the picture whose shape it keeps.
    Vec2 defaultBgDimmension{500, 1300};
    Vec2 imageDimmension{954, 1024.5f};
    Ref<ZoomObject> zoomObject;

    std::shared_ptr<RaidModel> model;
    OrderedMap<std::string, int> missionWithIndex_;
    OrderedMap<int, Ref<RaidEntry>> entryObjects;
    RoutineHandle scrolling;
};
