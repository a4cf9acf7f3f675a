#pragma once

#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"

class Button;
class Image;
class Label;
class RaidInstance;
class RaidModel;
class RaidRoom;
class Sprite;

// One raid in the menu, running or not.
class RaidsMenuItem : public Component {
public:
    void SetupItem(const RaidInstance& raidInstance, const Sprite* bgSprite, const Sprite* difficultySprite,
                   Callback onTap);
    // A raid above the difficulty `unlockRaid` shows a lock, and can still be looked at.
    void SetupItem(const RaidModel& raidModel, const Sprite* bgSprite, const Sprite* difficultySprite, int unlockRaid,
                   Callback onTap);

    FIELDS(itemButton, raidText, difficultyText, playersValueText, remainingTimeText, teamPowerValue, bgImage,
           difficultyImage, glowObject, lockImage, lockRaidSprite, raidCompleteText)

private:
    static int PlayersNumberInRaid(const List<std::shared_ptr<RaidRoom>>& rooms);

    void ShowPlayers(int players, const RaidModel& raidModel);
    Routine UpdateRemainingTime(DateTime endTime);
    void RaidIsComplete();

    Ref<Button> itemButton;
    Ref<Label> raidText, difficultyText, playersValueText, remainingTimeText, teamPowerValue;
    Ref<Image> bgImage, difficultyImage;
    Ref<GameObject> glowObject, lockImage;
    const Sprite* lockRaidSprite = nullptr;
    // Its parent is the banner.
    Ref<Label> raidCompleteText;
    RoutineHandle updateRemainingTime;
};
