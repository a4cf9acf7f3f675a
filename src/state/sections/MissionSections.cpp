#include "missions/daily/DailyMissionManager.h"
#include "missions/idle/OfflineProgressionMenu.h"
#include "missions/mines/MiningManager.h"
#include "missions/model/MissionManager.h"
#include "missions/model/MissionStateProcessor.h"
#include "rewards/model/Reward.h"
#include "state/save/GameStateManager.h"
#include "state/sections/SaveSections.h"
#include "state/startup/GameLoadingManager.h"

namespace SaveSections {
namespace {

using MsgPackExtensions::LoadRequired;
using MsgPackExtensions::LoadValueOrDefault;
using MsgPackExtensions::SaveIfNotDefault;

constexpr char kFirstVersionWithMissionMaps[] = "1.4.0";
constexpr int kLegacySquadSize = 4;

Inventory& PurseOf(std::string_view missionId) {
    return GameLoadingManager::instance()->gameInventories[missionId];
}

const DesignCatalog::NumberedRewards& StageRewardsOf(std::string_view missionId) {
    static const DesignCatalog::NumberedRewards none;
    const auto* rewards = GameLoadingManager::instance()->breadcrumbsRewards.Find(missionId);
    return rewards ? *rewards : none;
}

Value HeroIdsToValue(const List<std::string>& heroIds) {
    return Value::Array({heroIds.begin(), heroIds.end()});
}

GVNumber PurseGold(double baseNumber, int tier) {
    return {std::isnan(baseNumber) ? 1 : baseNumber, tier};
}

// One damaged value of a mission must not cost the player the whole save.
template <class T>
T ReadOr(const Value& map, Value::Key key, T fallback) {
    try {
        return map[key].IsNull() ? fallback : MsgPackExtensions::ReadAs<T>(map[key]);
    } catch (const GameError&) {
        return fallback;
    }
}

void WriteRun(Value& map, const Mission& mission) {
    map.Set("heroes", HeroIdsToValue(mission.heroesInMission()));
    map.Set("crtLvl", mission.currentLevel());
    map.Set("wavesOff", mission.wavesProgressedOffline());
    map.Set("crtWave", mission.currentWave());
    // A game that ends before the popup has paid finds that gold in the purse.
    MsgPackExtensions::SaveBigNumber(map, "gold_b", "gold_t",
                                     PurseOf(mission.missionId()).gold + OfflineProgressionMenu::GoldHeldFor(mission));
}

void ReadRun(const Value& map, const MissionModel& model, MissionSave& save) {
    for (const Value& heroId : map["heroes"].items()) {
        if (heroId.IsString()) save.heroesInMission.push_back(heroId.AsString());
    }
    save.currentLevel = ReadOr(map, "crtLvl", save.currentLevel);
    save.wavesProgressedOffline = ReadOr(map, "wavesOff", 0);
    save.currentWave = ReadOr(map, "crtWave", save.currentWave);
    save.currentWaveForLevel = (std::max(save.currentWave, 1) - 1) % model.waves + 1;
    PurseOf(model.missionId).gold = PurseGold(ReadOr(map, "gold_b", 0.0), ReadOr(map, "gold_t", 0));
}

void WriteHistory(Value& map, const MissionSave& save) {
    SaveIfNotDefault(map, "lvlUps", save.levelUpsPerformed, 0);
    SaveIfNotDefault(map, "fails", save.partyDeadCount, 0);
    SaveIfNotDefault(map, "prestige", save.prestigeCount, 0);
    SaveIfNotDefault(map, "attempt", save.attemptCount, 0);
    SaveIfNotDefault(map, "hTicks", save.history_Ticks, 0);
    SaveIfNotDefault(map, "hStage", save.hystory_Stage, 0);
    SaveIfNotDefault(map, "hNuggets", save.hystory_Nuggets, 0);
}

void ReadHistory(const Value& map, MissionSave& save) {
    save.levelUpsPerformed = ReadOr(map, "lvlUps", 0);
    save.partyDeadCount = ReadOr(map, "fails", 0);
    save.prestigeCount = ReadOr(map, "prestige", 0);
    save.attemptCount = ReadOr(map, "attempt", 0);
    save.history_Ticks = ReadOr<int64_t>(map, "hTicks", 0);
    save.hystory_Stage = ReadOr(map, "hStage", 0);
    save.hystory_Nuggets = ReadOr<int64_t>(map, "hNuggets", 0);
}

Value WriteBreadcrumbs(std::string_view missionId) {
    Value claimed = Value::Map();
    for (const auto& [stage, reward] : StageRewardsOf(missionId)) claimed.Set(stage, reward->rewardClaimed);
    return claimed;
}

void ReadBreadcrumbs(const Value& claimed, std::string_view missionId) {
    for (const auto& [stage, reward] : StageRewardsOf(missionId))
        reward->rewardClaimed = claimed.IsMap() && ReadOr(claimed, stage, false);
}

Value WriteMission(const Mission& mission) {
    const MissionSave& save = *mission.save;
    Value map = Value::Map({{"id", mission.missionId()}});
    if (!save.heroesInMission.empty()) WriteRun(map, mission);
    map.Set("tStart", save.startTime.ToBinary());
    map.Set("tClose", save.closedAt.ToBinary());
    map.Set("tOff", save.offlineTimeStarted.ToBinary());
    map.Set("tFinished", save.finishedAt.ToBinary());
    map.Set("maxLvl", save.maxLevelReached);
    if (save.maxLevelReached > 0) WriteHistory(map, save);
    SaveIfNotDefault(map, "started", save.started, false);
    SaveIfNotDefault(map, "finished", save.finished, false);
    SaveIfNotDefault(map, "hasALoopingWave", save.hasALoopingWave, false);
    map.Set("OAS", save.offlineAccelerationSeconds);
    SaveIfNotDefault(map, "rClaim", save.rewardsClaimed, false);
    if (mission.IsEvent()) map.Set("etStart", mission.eventStartTime().ToBinary());
    if (mission.IsEvent() || mission.eventEndTime() != DateTime::Min())
        map.Set("etEnd", mission.eventEndTime().ToBinary());
    map.Set("sgold_b", Math::Round(save.GoldSpent.baseNumber() * 100) / 100);
    map.Set("sgold_t", save.GoldSpent.tier());
    map.Set("breadcrumbs", WriteBreadcrumbs(mission.missionId()));
    return map;
}

void ReadMission(const Value& map, const MissionModel& model, MissionSave& save) {
    save.heroesInMission.clear();
    if (map["heroes"].IsArray()) ReadRun(map, model, save);
    save.startTime = ReadOr(map, "tStart", DateTime::Min());
    save.closedAt = ReadOr(map, "tClose", DateTime::Min());
    save.offlineTimeStarted = ReadOr(map, "tOff", save.closedAt);
    save.finishedAt = ReadOr(map, "tFinished", DateTime::Min());
    save.maxLevelReached = ReadOr(map, "maxLvl", 0);
    if (save.maxLevelReached > 0) ReadHistory(map, save);
    save.started = ReadOr(map, "started", false);
    save.finished = ReadOr(map, "finished", false);
    save.hasALoopingWave = ReadOr(map, "hasALoopingWave", false);
    save.offlineAccelerationSeconds = ReadOr(map, "OAS", 0.f);
    save.rewardsClaimed = ReadOr(map, "rClaim", false);
    save.eventStartTime = ReadOr(map, "etStart", DateTime::Min());
    save.eventEndTime = ReadOr(map, "etEnd", DateTime::Min());
    save.GoldSpent = {ReadOr(map, "sgold_b", 0.0), ReadOr(map, "sgold_t", 0)};
    ReadBreadcrumbs(map["breadcrumbs"], model.missionId);
    save.OnMissionDataLoaded(model);
}

// Old saves hold each value of a mission under a top-level key: the mission's id with a suffix.
struct LegacyMissionKeys {
    template <class T>
    T operator()(std::string_view suffix, T fallback) const {
        return state.LoadObject(missionId + std::string(suffix), fallback);
    }

    const GameStateManager& state;
    const std::string& missionId;
};

void ReadLegacyHistory(const LegacyMissionKeys& read, MissionSave& save) {
    save.maxLevelReached = read("maxLevelReached", 1);
    save.levelUpsPerformed = read("levelUpsPerformed", 0);
    save.partyDeadCount = read("partyDeadCount", 0);
    save.prestigeCount = read("prestigeCount", 0);
    save.attemptCount = read("attemptCount", 0);
    save.history_Ticks = read("ticks", int64_t{-1});
    if (save.history_Ticks == -1) {
        const TimeSpan length = TimeSpan::FromDays(read("hystory_Days", 0)) +
                                TimeSpan::FromHours(read("hystory_Hours", 0)) +
                                TimeSpan::FromMinutes(read("hystory_Minutes", 0));
        save.history_Ticks = length.ticks();
    }
    save.history_TotalSeconds = read("history_TotalSeconds", int64_t{0});
    save.hystory_Stage = read("hystory_Stage", 0);
    save.hystory_Nuggets = read("hystory_Nuggets", int64_t{0});
    save.GoldSpent = GVNumber(read("gold_SpentNumber", 0), read("gold_SpentTier", 0));
}

void ReadLegacyMission(const GameStateManager& state, const MissionModel& model, MissionSave& save) {
    const std::string& id = model.missionId;
    const LegacyMissionKeys read{state, id};
    save.currentLevel = read("currentLevel", 1);
    save.currentWave = read("currentWave", 1);
    save.currentWaveForLevel = read("currentWaveForLevel", 1);
    save.startTime = read("startTime", DateTime::Min());
    save.closedAt = save.offlineTimeStarted = read("closedAt", DateTime::Min());
    save.finishedAt = read("finishedAt", DateTime::Min());
    save.started = read("mission_started", false);
    save.finished = read("mission_finished", false);
    save.rewardsClaimed = read("rewardsClaimed", false);
    save.offlineAccelerationSeconds = static_cast<float>(read("offlineAccelerationSeconds", 0));
    if (model.gameMode == GameMode::Event) {
        save.eventStartTime = read("eventStartTime", DateTime::Min());
        save.eventEndTime = read("endTime", DateTime::Min());
    }
    ReadLegacyHistory(read, save);
    for (int slot = 0; slot < kLegacySquadSize; ++slot) {
        const std::string heroId = read(fmt::format("heroes_in_mission{}", slot), std::string());
        if (!heroId.empty()) save.heroesInMission.push_back(heroId);
    }
    PurseOf(id).gold = PurseGold(read("gold_baseNumber", 0.0), read("gold_tier", 0));
    GameLoadingManager::instance()->prestigeDictionary[id] = {read("prestige_baseNumber", 1.0),
                                                              read("prestige_tier", 0)};
    ReadBreadcrumbs(state.LoadObject(id + "breadcrumbs"), id);
    save.OnMissionDataLoaded(model);
}

void CreateLoadedMissions(const GameStateManager& state) {
    MissionManager::instance()->CreateMissionsFromSaves();
    MissionStateProcessor::MaxStagesReachedStory = state.LoadObject("MaxStageNumberReached", 0);
    MissionStateProcessor::lastCompletedMission = state.LoadObject("lastCompletedMiss", "");
}

void LoadMissionsProgress_130(const GameStateManager& state) {
    const Ref<MissionManager> manager = MissionManager::instance();
    for (const auto& [id, model] : manager->missionModels)
        ReadLegacyMission(state, *model, *manager->missionSaves.At(id));
    CreateLoadedMissions(state);
}

void ReadMine(const Value& map, MiningMission& mine) {
    mine.started = LoadValueOrDefault(map, "isStarted", LoadValueOrDefault(map, "started", false));
    mine.secondRewardWin = LoadValueOrDefault(map, "secondRewardWin", mine.secondRewardWin);
    mine.secondRewardChoosen = LoadValueOrDefault(map, "secondRewardChoosen", mine.secondRewardChoosen);
    mine.isCollected = LoadRequired<bool>(map, "isCollected");
    mine.startTime = LoadRequired<DateTime>(map, "startTime");
    mine.refreshAt = LoadRequired<DateTime>(map, "refreshAt");
    mine.lastSkipTime = LoadValueOrDefault(map, "lastSkipTime", mine.lastSkipTime);
    for (const Value& heroId : map.At("heroesInMission").items()) mine.heroesInMission.push_back(heroId.AsString());
}

Value WriteInstances(const DailyMissionManager::Instances& instances) {
    Value map = Value::Map();
    for (const auto& [master, instance] : instances) map.Set(master, instance);
    return map;
}

void ReadInstances(const Value& map, DailyMissionManager::Instances& instances) {
    if (!map.IsMap()) return;
    instances.clear();
    for (const auto& [master, instance] : map.entries())
        instances[master.AsString()] = MsgPackExtensions::ReadAs<int>(instance);
}

}  // namespace

void SaveMissionsProgress(GameStateManager& state) {
    Value missions = Value::Array();
    for (const auto& [id, mission] : MissionManager::instance()->missions) missions.Add(WriteMission(*mission));
    state.SaveObject(std::move(missions), "missions");
    state.SaveObject(MissionStateProcessor::lastCompletedMission, "lastCompletedMiss");
    state.SaveObject(MissionStateProcessor::MaxStagesReachedStory, "MaxStageNumberReached");
    state.SaveObject(MissionStateProcessor::MaxStagesReachedStory_HardMode, "MaxStageNumberReached_HardMode");
}

void LoadMissionsProgress(GameStateManager& state) {
    if (state.IsSaveOlderThan(kFirstVersionWithMissionMaps)) return LoadMissionsProgress_130(state);

    const Ref<MissionManager> manager = MissionManager::instance();
    for (const Value& map : state.LoadObject("missions").items()) {
        const std::string id = ReadOr(map, "id", std::string());
        if (const auto model = manager->missionModels.ValueOr(id))
            ReadMission(map, *model, *manager->missionSaves.At(id));
    }
    CreateLoadedMissions(state);
    MissionStateProcessor::MaxStagesReachedStory_HardMode = state.LoadObject("MaxStageNumberReached_HardMode", 0);
}

void SaveMiningMissionsProgress(GameStateManager& state) {
    Value mines = Value::Array();
    for (const auto& [id, mine] : MiningManager::instance()->miningMissions) {
        mines.Add(Value::Map({{"isStarted", mine->started},
                              {"secondRewardWin", mine->secondRewardWin},
                              {"secondRewardChoosen", mine->secondRewardChoosen},
                              {"isCollected", mine->isCollected},
                              {"startTime", GameStateManager::ConvertDateToNumber(mine->startTime)},
                              {"refreshAt", GameStateManager::ConvertDateToNumber(mine->refreshAt)},
                              {"lastSkipTime", GameStateManager::ConvertDateToNumber(mine->lastSkipTime)},
                              {"heroesInMission", HeroIdsToValue(mine->heroesInMission)},
                              {"id", id}}));
    }
    state.SaveObject(std::move(mines), "mingingMissions");
}

void LoadMiningMissionsProgress(GameStateManager& state) {
    for (const Value& map : state.LoadObject("mingingMissions").items()) {
        if (const auto mine = MiningManager::instance()->miningMissions.ValueOr(map.At("id").AsString())) {
            ReadMine(map, *mine);
            MiningManager::CheckVisibility(*mine);
        }
    }
}

void SaveDailyMissions(GameStateManager& state) {
    state.SaveObject(WriteInstances(DailyMissionManager::dailyMissionsCompleted), "dailyC");
    state.SaveObject(WriteInstances(DailyMissionManager::dailyMissionsStarted), "dailyS");
}

void LoadDailyMissions(GameStateManager& state) {
    ReadInstances(state.LoadObject("dailyC"), DailyMissionManager::dailyMissionsCompleted);
    ReadInstances(state.LoadObject("dailyS"), DailyMissionManager::dailyMissionsStarted);
}

void SaveZeppelinTime(GameStateManager& state) {
    const TimeInterval& window = GameLoadingManager::instance()->zeppelinTime;
    state.SaveObject(Value::Map({{"start", window.start.ToString()}, {"end", window.end.ToString()}}), "zeppelinTime");
}

void LoadZeppelinTime(GameStateManager& state) {
    const Value& window = state.LoadObject("zeppelinTime");
    const auto start = DateTime::TryParse(ReadOr(window, "start", std::string()));
    const auto end = DateTime::TryParse(ReadOr(window, "end", std::string()));
    GameLoadingManager::instance()->zeppelinTime = start && end ? TimeInterval{*start, *end} : TimeInterval{};
}

}  // namespace SaveSections
