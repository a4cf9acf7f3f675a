#include "missions/screens/panels/OngoingMissionMenu.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/MissionActions.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/model/Reward.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(OngoingMissionMenu)
REGISTER_ACTIONS(OngoingMissionMenu, StartMission, HideContent)

void OngoingMissionMenu::ShowContent(std::string id) {
    const Mission& mission = *MissionManager::instance()->missions.At(id);
    missionId = std::move(id);
    content->SetActive(true);
    title->SetText(Mission::PlaceName(mission.location()));
    const int cleared = mission.currentLevel() - 1;
    missionProgres->SetText(fmt::format("{}/{}", cleared, mission.nbLevels()));
    missionProgresImg->SetFillAmount(static_cast<float>(cleared) / static_cast<float>(std::max(1, mission.nbLevels())));
    gold->SetText(InventoryManager::inventories().ValueOr(missionId).gold.ToString());
    ShowRewards();
    MissionActions::ShowPortraits(heroesContent->GetComponentsInChildren<Image>(true), mission.heroesInMission());
}

void OngoingMissionMenu::ShowRewards() {
    for (GameObject* entry : rewardContent->children()) entry->SetActive(false);
    const RewardsManager::StageRewards* rewards = RewardsManager::instance()->GetRewardsForMission(missionId);
    if (!rewards) return;
    int index = 0;
    for (const auto& [stage, reward] : *rewards) {
        if (index == rewardContent->childCount()) Instantiate(rewardContent->child(0), rewardContent);
        GameObject& entry = rewardContent->child(index++);
        entry.SetActive(true);
        entry.Find("RewardImage")
            ->GetComponent<Image>()
            ->SetSprite(SpriteManager::instance()->GetRewardSprite(*reward));
        entry.Find("RewardName")->GetComponent<Label>()->SetText(RewardsManager::GetRewardName(*reward));
        entry.Find("Stage")->GetComponent<Label>()->SetText(
            fmt::format("{} {}", Locale::GetString("String_stage"), reward->stage));
    }
    rewardContent->parent()->GetComponent<ScrollView>()->SetHorizontalPosition(1);
}

void OngoingMissionMenu::StartMission() {
    content->SetActive(false);
    MissionActions::EnterBattle(missionId);
}

void OngoingMissionMenu::HideContent() {
    content->SetActive(false);
    MapManager::instance()->EnableControls();
}
