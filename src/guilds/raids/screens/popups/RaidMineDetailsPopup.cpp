#include "guilds/raids/screens/popups/RaidMineDetailsPopup.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "guilds/raids/screens/graph/RaidGraphMenu.h"
#include "guilds/raids/screens/graph/RaidProgressEstimates.h"
#include "missions/mines/MiningManager.h"
#include "missions/screens/MissionActions.h"
#include "missions/screens/MissionConditions.h"
#include "state/tuning/GameVars.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(RaidMineDetailsPopup)

void RaidMineDetailsPopup::ShowPopup(std::shared_ptr<MiningMission> mine) {
    GenericMineDetails::ShowPopup(std::move(mine));
    missionTitle->SetText(Locale::GetString("String_RaidSupplyRun"));
    if (!mission->IsWaitingForCollect()) return;
    rewardsSubtitle->gameObject().SetActive(true);
    rewardsSubtitle->SetText(Locale::GetString("String_RaidCountsOnceCollected"));
}

void RaidMineDetailsPopup::SetupPopup(const NodeInfo& nodeInfo) {
    popupTitle->SetText(fmt::format("{} - {}", nodeInfo.nodeNameIndex, Locale::GetString("String_supply_run")));
    locationImage->SetSprite(nodeInfo.nodeSprite);
    if (!nodeInfo.IsAnotherMembers()) return;
    ShowEngagedText(nodeInfo.EngagedByText());
    claimNowButton->gameObject().SetActive(false);
    watchAdButton->gameObject().SetActive(false);
    missionConditions->gameObject().SetActive(false);
    missionHeroesParent->SetActive(false);
    if (nodeInfo.offlineProgress && nodeInfo.offlineProgress->barrier)
        StartRoutine(CountDown(*nodeInfo.offlineProgress->barrier));
}

Routine RaidMineDetailsPopup::CountDown(MineOfflineProgress run) {
    while (true) {
        const SupplyRunClock clock = SupplyRunClock::Now(run);
        timerText->SetText(clock.Text());
        if (clock.IsFinished()) co_return;
        co_await Seconds(1);
    }
}

void RaidMineDetailsPopup::ShowNew() {
    GenericMineDetails::ShowNew();
    const RaidGraphMenu& graph = *RaidGraphMenu::instance();
    engagedByText->gameObject().SetActive(false);
    actionButton->SetActionCallback({});
    if (!graph.IsJoinedInRaid()) return actionButton->SetButtonText(Locale::GetString("String_JoinTheRaidToLaunch"));
    if (graph.IsInAnotherTeam()) return actionButton->SetButtonText(Locale::GetString("String_YouJoinedAnotherTeam"));
    if (graph.PlayerFinishPath()) return ShowEngagedText(Locale::GetString("String_PlayerCompleteRaidPath"));
    if (graph.IsMissionRestricted(mission->missionId))
        return ShowEngagedText(Locale::GetString("String_RaidNodeOutOfReach"));
    actionButton->SetButtonText(Locale::GetString("String_Launch"));
    actionButton->SetActionCallback({this, &RaidMineDetailsPopup::StartMission});
}

void RaidMineDetailsPopup::ShowEngagedText(std::string_view text) {
    actionButton->gameObject().SetActive(false);
    engagedByText->gameObject().SetActive(true);
    engagedByText->SetText(text);
}

int RaidMineDetailsPopup::GetBlockadeMultiplicator() const {
    return GameVars::raidBlokcadeMul;
}

void RaidMineDetailsPopup::AdCallback() {
    GenericMineDetails::AdCallback();
    GlobalCallbacks::OnGraphUpdateNodes.NotifyAction();
    GuildsRaidsManager& hub = *GuildsRaidsManager::instance();
    hub.StartTask(hub.SendNodeProgress(mission, false));
}

void RaidMineDetailsPopup::ClaimRewards() {
    // On the hub, so that what the server has completed is paid whatever becomes of the popup.
    if (MissionActions::RequireServerTime()) GuildsRaidsManager::instance()->StartTask(Collect(mission, this));
}

Task<> RaidMineDetailsPopup::Collect(std::shared_ptr<MiningMission> supplyRun, Ref<BasePopup> popup) {
    const int minutes = Math::RoundToInt(TimeSpan::FromHours(supplyRun->timeToLoot).totalMinutes());
    if (!co_await GuildsRaidsManager::instance()->CompleteRaidNode(supplyRun->missionId, minutes,
                                                                   RaidScoreKind::Barrier))
        co_return;
    // The raid may have ended meanwhile, and reset the run.
    if (supplyRun->IsWaitingForCollect()) MiningManager::instance()->FinishMission(supplyRun->missionId);
    if (popup) popup->DisableObject();
}
