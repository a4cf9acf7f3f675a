#include "missions/screens/BlockedMissionMenu.h"

#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/ScrollView.h"
#include "missions/model/MissionManager.h"
#include "rewards/grant/RewardsManager.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(BlockedMissionMenu)

namespace {

void ShowStageCell(const GameObject& cell, int stage, const Reward& reward) {
    cell.Find("RewardImage")->GetComponent<Image>()->SetSprite(SpriteManager::instance()->GetRewardSprite(reward));
    cell.Find("RewardName")->GetComponent<Label>()->SetText(RewardsManager::GetRewardName(reward));
    cell.Find("Stage")->GetComponent<Label>()->SetText(
        fmt::format("{} {}", Utf8::ToUpper(Locale::GetString("String_stage")), stage));
}

}  // namespace

void BlockedMissionMenu::OnCreate() {
    if (exists() && instance().get() != this) return Destroy(gameObject());
    LoomSingleton::OnCreate();
    NotificationCenter::AddObserver({this, &BlockedMissionMenu::LevelStarted}, "LevelStarted");
}

void BlockedMissionMenu::LevelStarted(const Notification&) {
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission) return;
    title->SetText(mission->LocalizedLocation());
    const auto* rewards = RewardsManager::instance()->GetRewardsForMission(mission->missionId());
    const List<int> stages = rewards ? rewards->Keys() : List<int>();
    for (int i = 0; i < rewardContent->childCount(); ++i) {
        rewardContent->child(i).SetActive(i < stages.count());
        if (i < stages.count()) ShowStageCell(rewardContent->child(i), stages[i], *rewards->At(stages[i]));
    }
    rewardContent->GetComponentInParent<ScrollView>()->SetHorizontalPosition(0);
}
