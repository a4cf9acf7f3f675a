#pragma once

#include <memory>

#include "battle/powerups/Powerup.h"
#include "core/singletons/LoomSingleton.h"

class Reward;

// Starts power-ups and takes them away when they run out. A mission has at most one of each kind.
class PowerupsManager : public LoomSingleton<PowerupsManager> {
public:
    // By type, and then by mission id.
    using Table = OrderedMap<std::string, OrderedMap<std::string, std::shared_ptr<Powerup>>>;

    // The profile's own table.
    static Table& activePowerups();

    // Both start the full duration anew in the current mission, and do nothing without one.
    void ActivatePowerupFromReward(const Reward& reward);
    void ActivatePowerup(std::string_view powerupType);

    // Null once it has expired. No mission id means the current mission.
    static const Powerup* GetActivePowerupOfType(std::string_view powerupType, std::string_view missionId = {});
    // What the current mission's gold or cooldown power-up multiplies by; never below 1.
    static float GetActiveFactor(std::string_view powerupType);

    // 0 for an unknown type. The duration is in minutes.
    static float GetValueForPowerupType(std::string_view powerupType);
    static float GetDurationForPowerupType(std::string_view powerupType);

private:
    void OnUpdate() override;
};
