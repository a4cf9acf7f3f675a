/*
 * Supplies the preregistration weapon as a reward, next to start-up hooks that do no work.
 */
#pragma once

#include "core/singletons/LoomSingleton.h"
#include "rewards/model/Reward.h"

// Pending(shop)
class IAPManager : public LoomSingleton<IAPManager> {
public:
    bool preregistrationRewardReceived = false;
    static constexpr char preregistrationWeaponId[] = "W_S_HVM_L_09";
    static std::shared_ptr<Reward> GetPreregistrationReward() {
        return std::make_shared<Reward>(RewardType::Weapon, preregistrationWeaponId, 0);
    }

    void BundlesLoaded() {}
    // Finishes at once, so awaiting it holds nothing up.
    Routine Init() { co_return; }
};
