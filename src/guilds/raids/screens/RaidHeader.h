#pragma once

#include "engine/scene/Component.h"

class GuildCountdown;
class Image;
class Label;
class RaidInstance;
class RaidModel;
class Sprite;

// How much of a raid, or of one team's graph, is completed.
class RaidProgressBar : public Component {
public:
    // From 0 to 1.
    virtual void UpdateBar(float percent);

    FIELDS(barFill, percentText)

private:
    Ref<Image> barFill;
    Ref<Label> percentText;
};

class RaidProgressBarWithTrophy : public RaidProgressBar {
public:
    struct TrophyStruct {
        FIELDS(trophyImage, percent)

        Ref<Image> trophyImage;
        int percent = 0;
    };

    void UpdateBar(float percent) override;

    DERIVED_FIELDS(RaidProgressBar, trophyList, lockTrophy, unlockTrophy)

private:
    List<TrophyStruct> trophyList;
    const Sprite* lockTrophy = nullptr;
    const Sprite* unlockTrophy = nullptr;
};

// A raid's name, completion and time.
class RaidHeader : public Component {
public:
    // `running` is null for a raid that is not. Its end closes every guild and raid screen: at once if it has passed.
    void Initialize(const RaidModel& raid, const RaidInstance* running);
    void UpdateBar(float percent) { raidProgressBar->UpdateBar(percent); }

    FIELDS(titleText, raidProgressBar, countdown)

private:
    Ref<Label> titleText;
    Ref<RaidProgressBarWithTrophy> raidProgressBar;
    Ref<GuildCountdown> countdown;
};
