#pragma once

#include "guilds/raids/screens/graph/NodeInfo.h"
#include "missions/screens/GenericMineDetails.h"

// A supply run's node. It is collected on the server first, and paid only then.
class RaidMineDetailsPopup : public GenericMineDetails {
public:
    void ShowPopup(std::shared_ptr<MiningMission> mine) override;
    // After ShowPopup.
    void SetupPopup(const NodeInfo& nodeInfo);

    DERIVED_FIELDS(GenericMineDetails, engagedByText)

private:
    static Task<> Collect(std::shared_ptr<MiningMission> supplyRun, Ref<BasePopup> popup);

    void ShowNew() override;
    int GetBlockadeMultiplicator() const override;
    void AdCallback() override;
    void ClaimRewards() override;
    void ShowEngagedText(std::string_view text);
    Routine CountDown(MineOfflineProgress run);

    Ref<Label> engagedByText;
};
