#pragma once

#include "missions/screens/GenericMineDetails.h"

// The popup of a mine on the map, or of a barrier in a tower.
class BigPopup_MineDetails : public GenericMineDetails {
public:
    void ShowPopup(std::shared_ptr<MiningMission> mine) override;

private:
    void ShowNew() override;
    void AdCallback() override;
    void ClaimRewards() override;
};
