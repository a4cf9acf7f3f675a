// The raids' popups.

#include "engine/ui/Canvas.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/raids/client/RaidInstance.h"
#include "guilds/raids/model/RaidContentManager.h"
#include "guilds/raids/screens/popups/HeroCooldownPopup.h"
#include "guilds/raids/screens/popups/RaidMineDetailsPopup.h"
#include "guilds/raids/screens/popups/RaidMissionDetailsPopup.h"
#include "guilds/raids/screens/popups/RaidPopups.h"
#include "guilds/raids/screens/popups/TutorialRaidPopup.h"
#include "heroes/screens/picker/HeroPicker.h"
#include "missions/mines/MiningManager.h"
#include "missions/model/MissionManager.h"
#include "rewards/popups/RewardsRaidPopup.h"
#include "ui/popups/PopupReferences.h"

void GuildsRaidsManager::ShowHeroCooldownPopup(HeroData& hero) {
    const auto popup = PopupReferences::instance()->Open<HeroCooldownPopup>(heroCooldownPopup);
    popup->SetupPopup(hero);
    nodePopup = popup;
}

void GuildsRaidsManager::ShowStartRaidPopup() {
    const auto popup = PopupReferences::instance()->Open<StartRaidPopup>(startRaidPopup);
    popup->SetupPopup({this, &GuildsRaidsManager::StartRaid}, raidModel->name);
}

void GuildsRaidsManager::ShowTutorialRaidPopup() {
    PopupReferences::instance()->Open<TutorialRaidPopup>(tutorialRaidPopup)->SetupPopup();
}

void GuildsRaidsManager::ShowRewardsRaidPopup(const RaidModel& raid) {
    const auto popup = PopupReferences::instance()->Open<RewardsRaidPopup>(rewardsRaidPopup);
    popup->SetupPopup(raid.name, *RaidRewardsContentManager::RewardsOf(raid),
                      raidInstance ? raidInstance->rewardCash() : raid.rewardCash,
                      raidInstance ? raidInstance->cashIntervals() : raid.rewardCashIntervals);
}

void GuildsRaidsManager::ShowEndRaidPopup(std::shared_ptr<RaidInstance> raid) {
    const float completion = GetRaidCompletion(raid.get());
    const std::shared_ptr<RaidRewardModel> rewards = RaidRewardsContentManager::RewardsOf(*raid->raidModel);
    const auto popup = PopupReferences::instance()->Open<RaidEndedPopup>(endRaidPopup);
    popup->SetupPopup(raid->raidModel->name, rewards->TierAt(completion), completion,
                      raid->LatestRetrievedLeaderboard(), raid->rewardCash(), raid->cashIntervals());
    FetchInbox();
}

void GuildsRaidsManager::ShowRaidMissionDetailPopup(std::string_view missionId, const NodeInfo& nodeInfo) {
    const auto popup = PopupReferences::instance()->Open<RaidMissionDetailsPopup>(raidMissionDetailsPopup);
    popup->SetupPopup(MissionManager::instance()->missions.At(missionId), nodeInfo);
    nodePopup = popup;
}

void GuildsRaidsManager::ShowRaidMiningDetailPopup(std::string_view missionId, const NodeInfo& nodeInfo) {
    const auto popup = PopupReferences::instance()->Open<RaidMineDetailsPopup>(raidMiningDetailsPopup);
    popup->ShowPopup(MiningManager::instance()->miningMissions.At(missionId));
    popup->SetupPopup(nodeInfo);
    nodePopup = popup;
}

void GuildsRaidsManager::ShowRaidNodeCompletePopup() {
    nodePopup = PopupReferences::instance()->Open<RaidNodeCompletePopup>(raidNodeCompletePopup);
}

void GuildsRaidsManager::CloseNodeScreens(const RaidInstance& raid) {
    if (nodePopup) nodePopup->DisableObject();
    HeroPicker* picker = HeroPicker::OnScreen();
    if (picker && FindRaidNode(picker->missionId, raid)) picker->HideContent();
}
