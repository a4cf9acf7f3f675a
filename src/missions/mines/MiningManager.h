#pragma once

#include "core/singletons/LoomSingleton.h"
#include "missions/mines/MiningMission.h"

// The price, in sugarloaves, of skipping that many seconds.
struct TimePriceData {
    int seconds = 0;
    int price = 0;
};

// Owns the mines, tower barriers and supply runs. It unlocks them with the story, starts and collects them, and refills
// them when their hour has come.
class MiningManager : public LoomSingleton<MiningManager> {
public:
    // Called by the mission manager, which shares its object, once the missions are loaded.
    void CallAwake();
    void LoadMiningMissions();

    // With the heroes that the mine lists.
    void StartMiningMission(std::string_view missionID);
    // Pays and shows the rewards, unless they have been collected, and frees the heroes.
    void FinishMission(std::string_view missionId);

    void RecalculateUnlockedMissions();
    static void CheckVisibility(MiningMission& m);

    OrderedMap<std::string, std::shared_ptr<MiningMission>> miningMissions;
    // By row number.
    OrderedMap<int, TimePriceData> priceDictionary;

private:
    static constexpr float kRefillCheckSeconds = 1;

    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;
    void OnLocalNotificationsWillScheduleCB();

    float timer = kRefillCheckSeconds;
};
