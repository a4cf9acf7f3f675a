#pragma once

#include "heroes/screens/picker/HeroPicker.h"

class MiningMission;
class RewardIcon;

// Picks the heroes for a mine, a tower's barrier or a supply run. It shows how long they will be away and what they
// bring back, with the chance of the second reward, which every strong hero raises.
class MineHeroSelectionScreen : public HeroPicker {
public:
    static Ref<MineHeroSelectionScreen> instance() { return instance_; }

    void ShowContent(std::string_view missionId);
    void RefreshChanceText();
    void StartMission();

    DERIVED_FIELDS(HeroPicker, duration, firstRewardIcon, secondRewardIcon, chanceBonus, extraChanceBonus)

private:
    void OnCreate() override;
    void OnSquadChanged() override;
    void OnRaidNodeClosed() override;
    Routine AsyncStartMission();
    MiningMission& Mine() const;

    static inline Ref<MineHeroSelectionScreen> instance_;
    Ref<Label> duration;
    Ref<RewardIcon> firstRewardIcon;
    Ref<RewardIcon> secondRewardIcon;
    Ref<Label> chanceBonus;
    Ref<Label> extraChanceBonus;
};
