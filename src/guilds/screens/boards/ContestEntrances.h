#pragma once

#include "engine/base/Color.h"
#include "engine/scene/Component.h"
#include "guilds/contests/GuildContestModel.h"

class Label;
class MapIconEffect;
class NewLabelBehavior;

// Opens the contest's board for a player who follows its icon or announcement. From then on it is no longer new.
void ShowNewContest();

// The contest's icon beside the map.
class GuildsLeaderboardsSideIcon : public Component {
public:
    void OpenGuildsLeaderboards();
    void ShowNewLabel(bool show);

    FIELDS(newLabel)

private:
    Ref<NewLabelBehavior> newLabel;
};

// A banner that leads to the present contest. It shows only for a contest of its own kind, and goes with it.
class LeaderboardEvent : public Component {
public:
    void SetupElement();
    void OpenGuildsLeaderboard();

    FIELDS(contestType, mapIconEffect, effectColor, titleText)

private:
    void OnUpdate() override { gameObject().SetActive(IsOn()); }
    bool IsOn() const;

    ContestType contestType = ContestType::Raid;
    Ref<MapIconEffect> mapIconEffect;
    Color effectColor;
    Ref<Label> titleText;
    DateTime endDate;
};
