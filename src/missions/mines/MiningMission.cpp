#include "missions/mines/MiningMission.h"

#include "core/locale/Locale.h"
#include "core/tables/MissionTables.h"
#include "core/time/TimerUtility.h"
#include "engine/base/Random.h"
#include "engine/text/Utf8.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/stats/SkillsManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/towers/TowersManager.h"
#include "missions/idle/TimeSkipManager.h"
#include "online/session/OnlineManager.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/model/Reward.h"
#include "state/save/GameStateManager.h"
#include "telemetry/analytics/AnalyticsManager.h"

namespace {

// A paid skip goes this far past the end, so that no correction of the clock reopens the expedition.
constexpr double kSkipMarginSeconds = 100;

std::string_view AnalyticsKind(GameMode mode) {
    if (mode == GameMode::ToD) return "towerOfDoom";
    return mode == GameMode::ToB ? "tob" : "mine";
}

// "RULE 35: Dig deeper"
std::string RuleBonusCaption() {
    std::string caption = Utf8::ToUpper(Locale::GetString("String_rule"));
    for (const auto& [id, rule] : RulesManager::instance()->rules) {
        if (rule->abilityId == AbilityId::IncreaseMineRewards.value()) caption += fmt::format(" {}", rule->no);
    }
    return caption + ": " + Locale::GetString("Rule_mines_bonus");
}

}  // namespace

std::shared_ptr<MiningMission> MiningMission::FromCsv(const MiningMissionEntry& entry) {
    const auto mine = std::make_shared<MiningMission>();
    mine->SetGameMode(entry.Type);
    mine->SetLocation(entry.Location);
    mine->missionId = entry.Mission_ID;
    mine->missionLocked = entry.Locked;
    mine->locked = entry.Locked != kNoPrerequisite;
    mine->visibilityDepth = entry.Vision_Distance;
    mine->timeToLoot = entry.Time_To_Loot;
    mine->timeToRefresh = entry.Time_To_Refill;
    mine->numberOfHeroes = entry.No_Heroes;
    mine->entryRequirments = ParseEntryRequirements(entry.Entry_Req);
    mine->minStars = entry.Eli_Stars;
    mine->minPower = entry.Eli_Power;
    mine->firstRewardID = entry.Reward1;
    mine->firstRewardNumber = entry.Reward1_No;
    mine->firstReward = std::make_shared<Reward>(entry.Reward1_Type, entry.Reward1, entry.Reward1_No);
    mine->secondRewardID = entry.Reward2;
    mine->secondRewardNumber = entry.Reward2_No;
    mine->secondReward = std::make_shared<Reward>(entry.Reward2_Type, entry.Reward2, entry.Reward2_No);
    mine->secondRewardChance = entry.Reward2_ChanceDef;
    mine->secondRewardPowerReq = entry.Ch_Power_Req;
    mine->secondRewardChanceIncrease = entry.Ch_Increase_Per_Unit;
    return mine;
}

TimeSpan MiningMission::Duration() const {
    double hours = timeToLoot;
    if (gameMode() == GameMode::Raid) {
        const GVNumber percentSaved =
            SkillsManager::GetRulesValue({}, AbilityId::AdvanceSupplyRunProgress, nullptr, false, GameMode::Raid);
        hours *= 1 - percentSaved.ToDouble_Unsafe() / 100;
    }
    return TimeSpan::FromHours(hours);
}

TimeSpan MiningMission::ComputeTimeLeft() const {
    return startTime - TimerUtility::CurrentTime() + Duration();
}

float MiningMission::ComputeNormalizedProgres() const {
    if (timeToLoot <= 0) return 1;
    const auto total = static_cast<float>(TimeSpan::FromHours(timeToLoot).totalSeconds());
    return std::clamp(1 - static_cast<float>(ComputeTimeLeft().totalSeconds()) / total, 0.f, 1.f);
}

TimeSpan MiningMission::GetTimeUntilRefresh() const {
    return refreshAt - TimerUtility::CurrentTime();
}

bool MiningMission::CanRefresh() const {
    return isCollected && OnlineManager::instance()->IsCurrentTimeValid() && GetTimeUntilRefresh() < TimeSpan::Zero();
}

MiningMissionState MiningMission::GetMissionState() const {
    if (CanStart()) return MiningMissionState::CanStart;
    if (IsOngoing()) return MiningMissionState::Ongoing;
    if (IsWaitingForCollect()) return MiningMissionState::WaitingToCollect;
    return IsFinished() ? MiningMissionState::Recharging : MiningMissionState::Invalid;
}

void MiningMission::Start() {
    ClearOutcome();
    startTime = TimerUtility::CurrentTime();
    refreshAt = startTime.date().AddHours(timeToRefresh);
    started = true;
    isSkipped = false;
    AnalyticsManager::instance()->SendMineStartEvent(*this);
}

void MiningMission::Refresh() {
    ClearOutcome();
    started = false;
    startTime = DateTime::Min();
}

void MiningMission::ClearOutcome() {
    isCollected = secondRewardChoosen = secondRewardWin = false;
}

void MiningMission::SkipTime(bool finishMission, double secondsToSkip, int multiplicator) {
    if (!started) return;
    GameStateManager::Instance()->RequestSave();
    if (!finishMission) {
        lastSkipTime = TimerUtility::CurrentTime();
        startTime = startTime.AddSeconds(-std::trunc(secondsToSkip));
        return;
    }
    const int secondsLeft = Math::TruncateToInt(ComputeTimeLeft().totalSeconds());
    const int64_t price = int64_t{multiplicator} * TimeSkipManager::GetPriceForSecondsSkipped(secondsLeft, 1);
    if (!InventoryManager::instance()->PayCurrency(ItemIds::kSugarloaf, price)) return;
    isSkipped = true;
    AnalyticsManager::instance()->SendMineSpeedupEvent(AnalyticsKind(gameMode()), price);
    startTime = startTime.AddSeconds(-(secondsLeft + kSkipMarginSeconds));
    ReportBarrier(BarrierEvent::Skipped);
}

float MiningMission::GetActualSecondRewardChance(const List<std::string>& heroes) const {
    float chance = secondRewardChance;
    for (const std::string& heroId : heroes) {
        const HeroData* hero = HeroesManager::FindHero(heroId);
        if (hero && hero->GetHeroPower() >= secondRewardPowerReq) chance += secondRewardChanceIncrease;
    }
    return chance;
}

void MiningMission::ChooseSecondReward() {
    if (secondRewardChoosen) return;
    secondRewardWin = static_cast<float>(Random::Range(0, 100)) < GetActualSecondRewardChance();
    secondRewardChoosen = true;
    GameStateManager::Instance()->SaveThisFrame();
}

std::shared_ptr<Reward> MiningMission::GetBonusRewardFromRule(const Reward& reward) const {
    if (IsInTower() || gameMode() == GameMode::Raid || isCollected) return nullptr;
    const float percent = SkillsManager::GetTotalSkillValue(AbilityId::IncreaseMineRewards).ToFloat_Unsafe();
    if (percent <= 0) return nullptr;
    const auto bonus = std::make_shared<Reward>(reward);
    bonus->rewardClaimed = false;
    bonus->value = percent * reward.value / 100;
    // The wallet takes no part of a blueprint.
    if (bonus->rewardType == RewardType::BluePrint && bonus->value < 1) return nullptr;
    return bonus;
}

List<std::shared_ptr<Reward>> MiningMission::ClaimRewards() {
    // The end of a tower or a raid also pays whoever was away, and has not seen the bonus drawn.
    ChooseSecondReward();
    List<std::shared_ptr<Reward>> claimed;
    const auto claim = [&](const std::shared_ptr<Reward>& reward, const std::string& caption) {
        reward->rewardClaimed = false;
        reward->missionId = missionId + "|" + caption;
        RewardsManager::instance()->CollectReward(*reward, false, SummonType::Feature_Hero);
        claimed.push_back(reward);
    };

    claim(firstReward, Locale::GetString("String_completion_reward"));
    if (const auto bonus = GetBonusRewardFromRule(*firstReward)) claim(bonus, RuleBonusCaption());
    if (secondRewardWin) claim(secondReward, Locale::GetString("String_bonus_reward") + "|~yellow");

    AnalyticsManager::instance()->SendMineEndEvent(*this, isSkipped, claimed);
    isCollected = true;
    isSkipped = false;
    return claimed;
}

void MiningMission::ResetTowerMission(TowerEvent::Graph* overrideGraph) {
    if (!IsInTower()) return;
    const Ref<TowersManager> towers = TowersManager::instance();
    if (!towers->GetTowerManager(gameMode())->FinishBarrier(missionId, overrideGraph)) return;
    towers->GetTowerMenuGeneric(gameMode())->RefreshNodes();
    started = false;
}

void MiningMission::ResetRaidMission() {
    ReleaseHeroes();
    Refresh();
    locked = false;
}

void MiningMission::ReportBarrier(BarrierEvent event) const {
    if (!IsInTower()) return;
    const TowerManagerGeneric& tower = *TowersManager::instance()->GetTowerManager(gameMode());
    if (tower.State() != TowerState::Active) return;
    const TowerEvent::Node* node = tower.FindNode<TowerEvent::NodeDataBarrier>(missionId);
    if (event == BarrierEvent::Started) {
        AnalyticsManager::instance()->TrackTowerBarrierStart(node, tower.GetActiveInstanceId(), tower.towerName());
    } else {
        AnalyticsManager::instance()->TrackTowerBarrierSkipped(node, tower.GetActiveInstanceId(), tower.towerName());
    }
}
