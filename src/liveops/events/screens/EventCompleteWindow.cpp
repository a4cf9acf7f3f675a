#include "liveops/events/screens/EventCompleteWindow.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/roster/HeroesManager.h"
#include "missions/map/MapManager.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionStateProcessor.h"
#include "missions/screens/RewardIconList.h"
#include "rewards/grant/RewardsManager.h"
#include "ui/popups/EventListeners.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(EventCompleteWindow)
REGISTER_ACTIONS(EventCompleteWindow, CollectRewards)

void EventCompleteWindow::ShowContent(Mission& mission) {
    if (!content->activeSelf()) {
        EventListeners::instance()->RegisterBackButtonListener({this, &EventCompleteWindow::HideContent});
        GlobalCallbacks::OnInterfaceOpen.NotifyAction(this);
        content->SetActive(true);
    }
    MapManager::instance()->DisableControls(false);
    locationImage->SetSprite(SpriteManager::instance()->GetCityIcon(mission.location()));
    ShowRewards(mission);
    MissionStateProcessor::OnEndMission(MissionStateProcessor::MissionEndCondition::timer_expired, mission,
                                        HeroesManager::instance());
    mission.CollectAllBreadcrumbsLeft(false);
}

void EventCompleteWindow::ShowRewards(const Mission& mission) {
    const RewardList latest = Mission::WithoutGold(mission.GetUnclaimedBreadcrumbs(false));
    for (const auto& reward : latest) {
        if (reward->rewardType == RewardType::Hero) RewardsManager::DrawReward(*reward);
    }
    earned.Append(latest);
    eventText->SetText(
        Locale::GetString(earned.empty() ? "String_Event_Finished_No_Rewards" : "String_Event_Finished_Rewards"));
    buttonText->SetText(Locale::GetString(earned.empty() ? "String_ok" : "String_claim"));
    rewards->gameObject().SetActive(!earned.empty());
    if (earned.empty()) return;
    FillRewardIconList(*rewardListContent, earned);
    rewards->SetHorizontalPosition(1);
}

void EventCompleteWindow::HideContent() {
    EventListeners::instance()->RemoveBackButtonListener({this, &EventCompleteWindow::HideContent});
    GlobalCallbacks::OnInterfaceClosed.NotifyAction(this);
    earned.clear();
    content->SetActive(false);
    MapManager::instance()->EnableControls();
}
