#include "missions/screens/panels/MapMiningMissionInfo.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "core/numbers/NumberFormatter.h"
#include "core/time/TimerUtility.h"
#include "engine/base/Random.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/raids/screens/graph/RaidGraphMenu.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/MapManager.h"
#include "missions/mines/MiningManager.h"
#include "missions/screens/MineSkips.h"
#include "missions/screens/MissionActions.h"
#include "ui/popups/EventListeners.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/RewardIcon.h"

REGISTER_COMPONENT(MapMiningMissionInfo)
REGISTER_ACTIONS(MapMiningMissionInfo, StartNewMission, TrySkipTime, TrySkipTimeAd, ClaimRewards, OnConditionClicked,
                 OnRechargingRewardClicked, OnBackPressed)

namespace {
// From the middle of its slot, in canvas units.
constexpr Vec3 kPowerBonusTextOffset{0, -52, 0};
constexpr int kHighestBonusRoll = 100;
}  // namespace

void MapMiningMissionInfo::OnCreate() {
    MapPanel::OnCreate();
    GlobalCallbacks::OnTowerIsAboutToExpire.Register(this, &MapMiningMissionInfo::OnTowerFinished);
}

void MapMiningMissionInfo::ShowContent(std::shared_ptr<MiningMission> mine) {
    EventListeners::instance()->RegisterBackButtonListener({this, &MapMiningMissionInfo::OnBackPressed});
    content->SetActive(true);
    mission = std::move(mine);
    miningMissionIconRef->SetSprite(
        SpriteManager::instance()->GetGeneralItemSprite(mission->IsInTower() ? "Barrier" : "miningIcon"));
    missionTitle->SetText(" " + Locale::GetString(mission->missionId));
    if (mission->CanStart()) return ShowNew();
    if (mission->IsOngoing()) return ShowOngoing();
    mission->IsWaitingForCollect() ? ShowWaitingForCollect() : ShowRecharging();
}

void MapMiningMissionInfo::HideContent() {
    if (!TowersManager::instance()->IsTowerOnScreen()) MapManager::instance()->EnableControls();
    content->SetActive(false);
    EventListeners::instance()->RemoveBackButtonListener({this, &MapMiningMissionInfo::OnBackPressed});
}

void MapMiningMissionInfo::ShowBlock(const GameObject& block, std::string_view subtitleKey) {
    for (const auto& each : {newMiningMission, continueMiningMission, claimMiningMission, finishedMiningMission}) {
        each->SetActive(each.get() == &block);
    }
    missionSubtitle->gameObject().SetActive(!subtitleKey.empty());
    if (!subtitleKey.empty()) missionSubtitle->SetText(Locale::GetString(subtitleKey));
    collect->gameObject().SetActive(claimMiningMission->activeSelf());
    duration->gameObject().parent()->SetActive(!claimMiningMission->activeSelf());
}

void MapMiningMissionInfo::ShowTime(TimeSpan time) {
    duration->SetText("<color=yellow>" + MineSkips::ClockText(time) + "</color>");
}

void MapMiningMissionInfo::ShowNew() {
    ShowBlock(*newMiningMission);
    ShowTime(TimeSpan::FromHours(mission->timeToLoot));
    ShowStartButton();
    firstReward->SetupRewardGraphics(mission->firstReward);
    secondReward->SetupRewardGraphics(mission->secondReward);
    ShowConditions();
}

bool MapMiningMissionInfo::IsNodeLocked() const {
    const GameMode mode = mission->gameMode();
    if (mode == GameMode::Raid)
        return !RaidGraphMenu::exists() || RaidGraphMenu::instance()->IsMissionRestricted(mission->missionId);
    return mission->IsInTower() &&
           TowersManager::instance()->GetTowerManager(mode)->IsMissionRestricted(mission->missionId);
}

void MapMiningMissionInfo::ShowStartButton() {
    const bool nodeLocked = IsNodeLocked();
    const bool locked = mission->locked && !mission->missionLocked.empty();
    startMissionButton->SetInteractable(!nodeLocked && !locked);
    if (nodeLocked) return startNowText->SetText(Utf8::ToUpper(Locale::GetString("String_Finish_previous_node")));
    startNowText->SetText(locked ? MissionActions::CompleteFirstText(*mission)
                                 : Locale::GetString("String_select_team"));
}

ConditionSlots MapMiningMissionInfo::Slots() const {
    return {eligibilityRules,
            {mission->numberOfHeroes, mission->minPower, mission->minStars, mission->entryRequirments}};
}

void MapMiningMissionInfo::ShowConditions() {
    powerBonusSlot = std::min(Slots().Show("mining_condition_", *minPowerText), eligibilityRules.count() - 1);
    Image& slot = *eligibilityRules[powerBonusSlot];
    slot.gameObject().SetActive(true);
    slot.SetSprite(SpriteManager::instance()->GetGeneralItemSprite("mining_condition_power_bonus"));
    powerReq->SetText(NumberFormatter::FormatLong(mission->secondRewardPowerReq));
    powerReq->transform().SetPosition(slot.transform().TransformPoint(kPowerBonusTextOffset));
}

void MapMiningMissionInfo::OnConditionClicked(int conditionIndex) {
    const ConditionSlots slots = Slots();
    if (conditionIndex != powerBonusSlot) return slots.ShowTooltip(conditionIndex, slots.Explain(conditionIndex));
    const std::string bonus =
        Locale::GetString("String_bonus_condition", mission->secondRewardChanceIncrease, mission->secondRewardNumber,
                          Locale::GetString(mission->secondRewardID), mission->secondRewardPowerReq);
    slots.ShowTooltip(conditionIndex, Locale::GetString("String_Req_Tag", bonus));
}

void MapMiningMissionInfo::ShowOngoing() {
    ShowBlock(*continueMiningMission, "String_heroes_will_be_back");
    ShowTime(mission->ComputeTimeLeft());
    MissionActions::ShowPortraits(heroContent->GetComponentsInChildren<Image>(true), mission->heroesInMission);
    returnNowButton->FindDescendant("Price")->GetComponentInChildren<Label>()->SetText(
        std::to_string(MineSkips::Price(*mission)));
    const std::optional<TimeSpan> cooldown = MineSkips::UpdateVideoCooldown(*mission);
    skipAdText->SetActive(!cooldown);
    nextAdTimer->SetActive(cooldown.has_value());
    if (cooldown) nextAdTimerText->SetText(MineSkips::ClockText(*cooldown));
}

void MapMiningMissionInfo::ShowWaitingForCollect() {
    ShowBlock(*claimMiningMission);
    if (!std::exchange(mission->secondRewardChoosen, true)) {
        const auto roll = static_cast<float>(Random::Range(0, kHighestBonusRoll + 1));
        mission->secondRewardWin = mission->GetActualSecondRewardChance() >= roll;
    }
    claimFirstReward->SetupRewardGraphics(mission->firstReward);
    claimSecondReward->gameObject().SetActive(mission->secondRewardWin);
    if (mission->secondRewardWin) claimSecondReward->SetupRewardGraphics(mission->secondReward);
}

void MapMiningMissionInfo::ShowRecharging() {
    ShowBlock(*finishedMiningMission, "String_mine_refill");
    ShowTime(mission->GetTimeUntilRefresh());
    const Sprite* sprite = SpriteManager::instance()->GetRewardSprite(*mission->firstReward);
    grayedRechargingReward->SetSprite(sprite);
    normalRechargingReward->SetSprite(sprite);
    const TimeSpan today = TimerUtility::CurrentTime() - TimerUtility::BeginningOfDay();
    normalRechargingReward->SetFillAmount(static_cast<float>(today.totalDays()));
    normalRechargingRewardNumber->SetText(std::to_string(mission->firstRewardNumber));
}

void MapMiningMissionInfo::OnRechargingRewardClicked() {
    TooltipManager::gameplayInstance()->ShowTooltip(*mission->firstReward, "Mining Reward",
                                                    normalRechargingReward->transform().position());
}

void MapMiningMissionInfo::OnUpdate() {
    if (!IsContentActive()) return;
    refreshTime -= Time::delta();
    if (refreshTime > 0) return;
    refreshTime = kRefreshSeconds;
    if (continueMiningMission->activeSelf() || finishedMiningMission->activeSelf()) ShowContent(mission);
}

void MapMiningMissionInfo::StartNewMission() {
    if (!MissionActions::RequireServerTime()) return;
    HideContent();
    MissionActions::PickSquad(*mission);
}

void MapMiningMissionInfo::TrySkipTime() {
    if (MineSkips::OfferFinishNow(*mission)) ShowContent(mission);
}

void MapMiningMissionInfo::TrySkipTimeAd() {
    MineSkips::OfferVideo(mission, {this, &MapMiningMissionInfo::OnAdWatched});
}

void MapMiningMissionInfo::OnAdWatched() {
    if (IsContentActive()) ShowContent(mission);
}

void MapMiningMissionInfo::ClaimRewards() {
    if (!MissionActions::RequireServerTime()) return;
    MiningManager::instance()->FinishMission(mission->missionId);
    HideContent();
}

void MapMiningMissionInfo::OnTowerFinished() {
    if (IsContentActive() && mission->IsInTower()) HideContent();
}
