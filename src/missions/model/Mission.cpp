#include "missions/model/Mission.h"

#include "battle/driver/LevelManager.h"
#include "battle/modes/RuleSet.h"
#include "core/events/GlobalCallbacks.h"
#include "core/time/TimerUtility.h"
#include "guilds/raids/screens/graph/RaidGraphMenu.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/towers/TowersManager.h"
#include "missions/daily/DailyMissionManager.h"
#include "missions/map/MapManager.h"
#include "missions/mines/MiningManager.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"

namespace {

// Null when none of them holds the stage that the battle is on.
const CurveSeparator* CurrentSeparator(const MissionModel::CurveSeparators& separators) {
    if (!LevelManager::exists()) return nullptr;
    const int stage = LevelManager::instance()->GetCurrentLevel();
    for (const auto& [firstStage, separator] : separators) {
        if (separator.fromStage <= stage && stage <= separator.toStage) return &separator;
    }
    return nullptr;
}

template <class Curve>
const Curve& RequireCurve(const std::shared_ptr<Curve>& curve, std::string_view missionId) {
    if (!curve) throw GameError(fmt::format("{} has no curves", missionId));
    return *curve;
}

}  // namespace

void MissionSave::OnMissionDataLoaded(const MissionModel& model) {
    // A tournament run does not outlast the session.
    if (model.gameMode == GameMode::Crux) {
        started = false;
        currentLevel = currentWave = currentWaveForLevel = 1;
    }
    locked = model.missionLocked != BaseMission::kNoPrerequisite;
}

std::shared_ptr<Mission> Mission::CreateMission(std::shared_ptr<MissionModel> model,
                                                std::shared_ptr<MissionSave> save) {
    const auto mission = std::make_shared<Mission>();
    mission->model = std::move(model);
    mission->save = std::move(save);
    return mission;
}

void Mission::SetCurrentLevel(int level) {
    save->currentLevel = level;
    save->maxLevelReached = std::max(save->maxLevelReached, level);
}

MissionSave& Mission::EventSave() const {
    const Mission* source = eventDataSource().empty() ? nullptr : MissionManager::FindMission(eventDataSource());
    return source ? *source->save : *save;
}

bool Mission::visible() const {
    const RecurrentDataModel& dates = recurrence();
    if (subSet() != SubSet::Seasonal || !dates.HasPreviewDate() || !dates.HasEndDate()) return _visible;
    const DateTime now = TimerUtility::CurrentTime();
    return dates.PreviewDate() <= now && now <= dates.EndDate();
}

Mission::MissionRestriction Mission::RestrictionStatus() const {
    using enum MissionRestriction;
    if (IsInTower()) {
        const bool restricted =
            TowersManager::instance()->GetTowerManager(gameMode())->IsMissionRestricted(missionId());
        return restricted ? eTobNodeLocked : eNoRestriction;
    }
    if (gameMode() == GameMode::Raid) return RaidRestriction();
    if (recurrence().HasStartDate()) {
        if (!OnlineManager::instance()->IsCurrentTimeValid()) return eTimeInvalid;
        if (!recurrence().IsActive()) return eNotStarted;
    }
    return locked() ? eLocked : eNoRestriction;
}

Mission::MissionRestriction Mission::RaidRestriction() const {
    using enum MissionRestriction;
    if (!RaidGraphMenu::exists()) return eJoinRaidFirst;
    const Ref<RaidGraphMenu> raid = RaidGraphMenu::instance();
    if (!raid->IsJoinedInRaid()) return eJoinRaidFirst;
    if (raid->IsInAnotherTeam()) return eIsInARaidTeam;
    if (raid->PlayerFinishPath()) return ePlayerFinishRaidPath;
    return raid->IsMissionRestricted(missionId()) ? eRaidNodeLocked : eNoRestriction;
}

TimeSpan Mission::GetTimeLeftInEvent() const {
    if (gameMode() != GameMode::Crux) return DailyMissionManager::instance()->GetTimeLeft(masterId());
    const auto& rules = LevelManager::instance()->currentGameRules;
    return rules ? rules->GetTimeLeft() : TimeSpan::Zero();
}

const WaveFormulaData& Mission::GetDifficultyCurve() {
    const CurveSeparator* separator = CurrentSeparator(diffCurves());
    currentDifficultyCurve =
        separator ? MissionManager::instance()->diffCurves.At(separator->curveId) : model->defaultDifficultyCurve;
    return RequireCurve(currentDifficultyCurve, missionId());
}

const GoldFormulaData& Mission::GetGoldCurve() {
    const CurveSeparator* separator = CurrentSeparator(goldCurves());
    currentGoldCurve =
        separator ? MissionManager::instance()->goldCurves.At(separator->curveId) : model->defaultGoldCurve;
    return RequireCurve(currentGoldCurve, missionId());
}

void Mission::FinishMission() {
    save->finished = !repeat();
    if (!std::exchange(save->started, false)) return LeaveBattle();

    if (IsInTower()) TowersManager::instance()->GetTowerManager(gameMode())->FinishMission(missionId());
    AnnounceProgression();
    LeaveBattle();
    FTUEManager::instance()->MissionFinished(missionId());
    GlobalCallbacks::OnMissionFinished.NotifyAction(missionId());
}

void Mission::AnnounceProgression() {
    MissionManager::instance()->RecalculateUnlockedMissions();
    MiningManager::instance()->RecalculateUnlockedMissions();
    RulesManager::instance()->RecalculateRulesStatus();
    DailyMissionManager::instance()->MapProgressionChanged();

    const Ref<AnalyticsManager> analytics = AnalyticsManager::instance();
    analytics->UpdateMissionStatus();
    analytics->SendAdjustEvent("mission_complete");
    if (missionId() == MissionId::Boston) analytics->SendAdjustEvent("3mission_completes");
    if (missionId() == MissionId::Richmond) analytics->SendAdjustEvent("6mission_completes");
}

void Mission::LeaveBattle() {
    ClearOfflineTime();
    save->heroesInMission.clear();
}

void Mission::ClearOfflineTime() {
    save->closedAt = save->offlineTimeStarted = DateTime::Min();
    save->wavesProgressedOffline = 0;
}

void Mission::ResetMissionProgress() {
    SetCurrentLevel(1);
    save->currentWave = save->currentWaveForLevel = 1;
    save->hasALoopingWave = false;
    save->levelUpsPerformed = save->AbilityUseCount = nbTapsMission = 0;
    save->GoldSpent = GVNumber::Zero;
    if (Inventory* purse = InventoryManager::inventories().Find(missionId())) purse->gold = GVNumber::Zero;
    ClearOfflineTime();
}

void Mission::ResetTowerAndRaidMission() {
    const bool inRaid = gameMode() == GameMode::Raid;
    if (!inRaid && !IsInTower()) return;
    // Whoever has won is still on the victory screen.
    if (inRaid && started() && MissionManager::CurrentMission() == this)
        MapManager::instance()->SomethingHappensWithRaid();
    save->finished = save->started = false;
    // Whoever has gone elsewhere since stays there.
    save->heroesInMission.RemoveIf([&](const std::string& heroId) {
        const HeroData* hero = HeroesManager::FindHero(heroId);
        return !hero || hero->attachedToMission() != missionId();
    });
    Release(save->heroesInMission, true);
}
