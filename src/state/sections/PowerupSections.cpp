#include "battle/powerups/PowerupsManager.h"
#include "state/save/GameStateManager.h"
#include "state/sections/SaveSections.h"

namespace {

Value WritePowerup(const Powerup& powerup) {
    return Value::Map({{"powerupType", powerup.powerupType},
                       {"duration", powerup.duration.totalSeconds()},
                       {"startTime", GameStateManager::ConvertDateToNumber(powerup.startTime)},
                       {"value", powerup.value}});
}

std::shared_ptr<Powerup> ReadPowerup(const Value& saved) {
    using MsgPackExtensions::LoadRequired;
    const auto powerup = std::make_shared<Powerup>();
    powerup->powerupType = LoadRequired<std::string>(saved, "powerupType");
    powerup->duration = TimeSpan::FromSeconds(LoadRequired<int>(saved, "duration"));
    powerup->startTime = LoadRequired<DateTime>(saved, "startTime");
    powerup->value = static_cast<float>(LoadRequired<double>(saved, "value"));
    return powerup;
}

}  // namespace

namespace SaveSections {

void SavePowerups(GameStateManager& state) {
    Value types = Value::Map({});
    for (const auto& [type, byMission] : PowerupsManager::activePowerups()) {
        Value missions = Value::Map({});
        for (const auto& [missionId, powerup] : byMission) missions.Set(missionId, WritePowerup(*powerup));
        types.Set(type, std::move(missions));
    }
    state.SaveObject(std::move(types), "activePowerups");
}

void LoadPowerups(GameStateManager& state) {
    for (const auto& [type, missions] : state.LoadObject("activePowerups").entries()) {
        auto& byMission = PowerupsManager::activePowerups()[type.As<std::string>()] = {};
        for (const auto& [missionId, saved] : missions.entries()) {
            byMission[missionId.As<std::string>()] = ReadPowerup(saved);
        }
    }
}

}  // namespace SaveSections
