// How the mission manager turns its seven design tables into curves, wave templates and mission models.

#include "core/tables/MissionTables.h"
#include "core/tables/ZombieTables.h"
#include "engine/base/Strings.h"
#include "missions/model/MissionManager.h"
#include "state/startup/GameLoadingManager.h"

namespace {

constexpr char kDefaultWaveTemplates[] = "WT_01|WT_02|WT_03|WT_04";
constexpr float kStandardBossSlice = 0.5f;

template <class Map, class Key>
void AddOnce(Map& map, const Key& key, typename Map::mapped_type value, std::string_view what) {
    if (!map.Add(key, std::move(value))) throw GameError(fmt::format("{} is listed twice", what));
}

MissionModel::WaveTemplates TemplatesNamed(std::string_view cell,
                                           const OrderedMap<std::string, std::shared_ptr<ZombieWaveTemplate>>& known) {
    MissionModel::WaveTemplates templates;
    for (const std::string& id : Strings::Split(cell, "|")) {
        if (!id.empty()) templates.push_back(known.At(id));
    }
    return templates;
}

bool IsMapEntry(GameMode mode) {
    return mode == GameMode::ToB_Entry || mode == GameMode::ToD_Entry || mode == GameMode::Raid_Entry;
}

MissionModel ModelFromRow(const MissionDataEntry& row) {
    return {.missionId = row.Mission_ID,
            .eventDataSource = row.Event_Data,
            .location = row.Location,
            .missionLocked = row.Locked,
            .viewUntil = row.View_Until,
            .missionNumber = row.Mission_No,
            .repeat = row.Repeat,
            .backgroundName = row.Background,
            .numberOfHeroes = row.No_Heroes,
            .nbLevels = row.Checkpoints,
            .waves = std::max(1, row.Waves),
            .hordeFrequency = row.Horde_F,
            .averageZombies = row.Avg_Z,
            .specialZombiePercent = row.Special_Z_ / 100,
            .specialZombieLimitPerWave = row.Special_Z_Max,
            .visibilityDepth = row.Vision_Distance,
            .maxItemsPerSpawn = row.Sp_Obj_No,
            .gameMode = row.Type,
            .subSet = row.SubSet,
            .entryRequirments = BaseMission::ParseEntryRequirements(row.Entry_Req),
            .minStars = row.Eli_Stars,
            .minPower = row.Eli_Power,
            .recurrentModel = RecurrentDataModel::LoadRecurrentDataStatic(
                {.StartTime = row.Start_Time, .Preview = row.Preview, .Expires = row.Expires}),
            .cooldownMultiplier = row.Cooldown_Mult / 100,
            .hardMode = row.Is_Hard};
}

}  // namespace

void MissionManager::LoadMissions() {
    LoadCurves();
    LoadZombieDefinitions();
    LoadWaveTemplates();
    LoadHordeTemplates();

    CurveAssignments assignments;
    Errors::Guard("MissionCurvesData", [&] { LoadCurveAssignments(assignments); });

    missionModels.clear();
    for (const MissionDataEntry& row : MissionsData::Get().list) {
        if (row.Mission_ID.empty()) continue;
        const auto load = [&] { LoadMission(row, assignments.Find(row.Mission_ID)); };
        if (!Errors::Guard("MissionsData, " + row.Mission_ID, load)) break;
    }
}

void MissionManager::LoadCurves() {
    diffCurves.clear();
    for (const DifficultyCurveEntry& row : DifficultyCurvesData::Get().list) {
        if (row.Curve_ID.empty()) continue;
        AddOnce(diffCurves, row.Curve_ID, std::make_shared<WaveFormulaData>(WaveFormulaData::FromRow(row)),
                row.Curve_ID);
    }
    goldCurves.clear();
    for (const GoldCurveEntry& row : GoldCurvesData::Get().list) {
        if (row.Curve_ID.empty()) continue;
        AddOnce(goldCurves, row.Curve_ID, std::make_shared<GoldFormulaData>(GoldFormulaData::FromRow(row)),
                row.Curve_ID);
    }
}

void MissionManager::LoadZombieDefinitions() {
    zombieDefinitions.clear();
    for (const ZombieDefinitionEntry& row : ZombieDefinitionsData::Get().list) {
        AddOnce(zombieDefinitions, row.ID,
                {row.Type, row.HP / 100, row.Damage / 100, row.Speed, row.Spawn_Dist_Min, row.Spawn_Dist_Max},
                EnumName(row.ID));
    }
}

void MissionManager::LoadWaveTemplates() {
    waveTemplates.clear();
    for (const WaveDefinitionEntry& row : WaveDefinitionsData::Get().list) {
        auto& wave = waveTemplates[row.Wave_ID];
        if (!wave) wave = std::make_shared<ZombieWaveTemplate>(ZombieWaveTemplate{.bossesHpSlice = kStandardBossSlice});
        if (row.Special_Percent > 0) {
            wave->specialPercent[row.Zombie_ID] = row.Special_Percent / 100;
        } else {
            wave->zombieHealthRelative[row.Zombie_ID] = row.Wave_Percent;
        }
    }
    for (const std::string& id : Strings::Split(kDefaultWaveTemplates, "|")) {
        if (!waveTemplates.Contains(id)) throw GameError(fmt::format("the wave template {} is missing", id));
    }
}

void MissionManager::LoadHordeTemplates() {
    hordeTemplates.clear();
    for (const HordeDefinitionEntry& row : HordeDefinitionsData::Get().list) {
        if (row.ID.empty()) continue;
        ZombieWaveTemplate horde{.averageZombiesNumber = row.Average_Zombie_Nr, .bossesHpSlice = row.Boss_t};
        const std::pair<ZombieTypes, float> shares[] = {
            {row.Z1_t, row.Z1_}, {row.Z2_t, row.Z2_}, {row.Z3_t, row.Z3_}, {row.Z4_t, row.Z4_}, {row.Z5_t, row.Z5_}};
        for (const auto& [type, share] : shares) {
            if (share > 0) horde.zombieHealthRelative[type] = share;
        }
        AddOnce(hordeTemplates, row.ID, std::make_shared<ZombieWaveTemplate>(std::move(horde)), row.ID);
    }
}

void MissionManager::LoadCurveAssignments(CurveAssignments& assignments) {
    std::string_view previousId;
    for (const MissionCurvesEntry& row : MissionCurvesData::Get().list) {
        if (row.Mission_ID.empty()) continue;
        CurveAssignment& curves = assignments[row.Mission_ID];
        // The rows of a mission stand together: a later group replaces an earlier one.
        if (std::exchange(previousId, row.Mission_ID) != row.Mission_ID) curves = {};
        if (row.Applyto != "DIFF" && row.Applyto != "GOLD") continue;
        AddOnce(row.Applyto == "DIFF" ? curves.difficulty : curves.gold, row.FromStage,
                {row.Diff_C, row.FromStage, row.ToStage}, fmt::format("stage {} of {}", row.FromStage, row.Mission_ID));
    }
}

void MissionManager::LoadMission(const MissionDataEntry& row, const CurveAssignment* curves) {
    const std::string& id = row.Mission_ID;
    if (!row.Event_Data.empty() && !missionModels.Contains(row.Event_Data))
        throw GameError(fmt::format("no earlier row is {}", row.Event_Data));

    const auto model = std::make_shared<MissionModel>(ModelFromRow(row));
    if (!IsMapEntry(row.Type)) {
        if (!curves) return;
        if (!curves->difficulty.Contains(1) || !curves->gold.Contains(1)) throw GameError("stage 1 lacks a curve");
        model->diffCurves = curves->difficulty;
        model->goldCurves = curves->gold;
        model->defaultDifficultyCurve = diffCurves.At(curves->difficulty.At(1).curveId);
        model->defaultGoldCurve = goldCurves.At(curves->gold.At(1).curveId);
    }
    model->waveTemplates = TemplatesNamed(row.Wave_T, waveTemplates);
    model->hordeTemplates = TemplatesNamed(row.Horde_T, hordeTemplates);

    AddOnce(missionModels, id, model, id);
    missionSaves[id] = std::make_shared<MissionSave>();
    if (!GameLoadingManager::exists()) return;
    GameLoadingManager::instance()->prestigeDictionary[id] = GVNumber::Zero;
    GameLoadingManager::instance()->gameInventories[id] = {};
}
