#pragma once

#include "core/singletons/LoomSingleton.h"
#include "liveops/tournament/RunResult.h"

class CRUXLeaderboardPlayerItem;
class CruxUpgradeInfo;
class Image;
class Label;

// One of the week's three ways to score, and what it brought in a run.
class CruxScoreLine : public Component {
public:
    void Show(int64_t points);

    FIELDS(rule, text, icon, reward)

private:
    Ref<CruxUpgradeInfo> rule;
    Ref<Label> text, reward;
    Ref<Image> icon;
};

// The end of a run: its score, part by part, its drops, and the player's new place on the board.
class CRUXMissionFinishedMenu : public LoomSingleton<CRUXMissionFinishedMenu> {
public:
    // The player's row shows once `postScore` has ended.
    void ShowMissionFinished(const Crux::RunResult& run, int abilitiesUsed, int nbTapsMission, bool byTimer,
                             RoutineHandle postScore);
    // Fades out and goes back to the map, which opens the hub.
    void Claim();

    FIELDS(content, fadeInPanel, playerItem, knuckleText, bulletText, zombieKillsReward, totalReward, rule1, rule2,
           rule3)

private:
    Routine RefreshPlayerRow(RoutineHandle postScore);
    void LeaveForMap();

    Ref<GameObject> content;
    Ref<Image> fadeInPanel;
    Ref<CRUXLeaderboardPlayerItem> playerItem;
    Ref<Label> knuckleText, bulletText, zombieKillsReward, totalReward;
    Ref<CruxScoreLine> rule1, rule2, rule3;
    RoutineHandle rowRefresh;
};
