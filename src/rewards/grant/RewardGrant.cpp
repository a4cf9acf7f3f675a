#include "battle/combat/weapons/Weapon.h"
#include "battle/powerups/PowerupsManager.h"
#include "core/events/NotificationCenter.h"
#include "core/util/CommonUtils.h"
#include "heroes/gear/TrinketModel.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"
#include "rewards/chests/ChestsManager.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/summons/SummonManager.h"
#include "rewards/summons/SummonMenu.h"

namespace {

bool IsSummonShowing() {
    return SummonMenu::exists() && SummonMenu::instance()->IsContentActive();
}

void AddAsItem(const Reward& reward) {
    InventoryManager::instance()->AddInventoryItem(reward.GetPrimaryTag(), Math::TruncateToLong(reward.value));
}

// Gold goes with its battle: what another one still owed must not be spent in this.
void PayGold(const Reward& reward) {
    const Mission* current = MissionManager::CurrentMission();
    if (current && (reward.missionId.empty() || reward.missionId == current->missionId()))
        InventoryManager::instance()->AddGold(reward.GetGoldValue());
}

// Whether it named a random blueprint or scrap, which has now been drawn.
bool DrawMaterial(Reward& reward) {
    const bool isBlueprint = reward.rewardType == RewardType::BluePrint;
    if (reward.GetPrimaryTag() != (isBlueprint ? "Random_Blueprint" : "Random_Scrap")) return false;
    reward.SetPrimaryTag(isBlueprint ? RewardsManager::GetRandomBlueprint() : RewardsManager::GetRandomScrap());
    return true;
}

bool DrawWeapon(Reward& reward) {
    const Ref<Weapon> weapon = WeaponsManager::instance()->GetRandomWeaponWithTags(reward.tags);
    if (weapon) reward.SetPrimaryTag(weapon->id);
    return weapon != nullptr;
}

bool DrawTrinket(Reward& reward) {
    const TrinketModel* trinket = TrinketsManager::GetRandomTrinketWithTags(reward.tags);
    if (trinket) reward.SetPrimaryTag(trinket->id);
    return trinket != nullptr;
}

bool PayShards(Reward& reward, SummonType type) {
    const HeroesManager& heroes = *HeroesManager::instance();
    reward.DrawRandomHeroBasedOnTags(type);
    HeroData* hero = HeroesManager::FindHero(reward.GetPrimaryTag());
    if (!hero) hero = heroes.GetRandomHeroWithTags({reward.GetPrimaryTag()}, false, type);
    if (!hero) return false;

    const int shards = Math::TruncateToInt(reward.value);
    const bool summoned = IsSummonShowing();
    InventoryManager::instance()->AddHeroShards(hero->id(), shards);
    const ShardsReceivedHistory received{hero->id(), shards, heroes.GetHeroShardProgress(*hero),
                                         hero->IsHeroUnlocked(true), hero->stars()};
    if (summoned) SummonManager::instance()->shardsReceived.push_back(received);
    return true;
}

bool PaysNothing(RewardType type) {
    using enum RewardType;
    return type <= Invalid || type > PowerScrap || type == RuleSlotUnlock || type == BuildingMat || type == VipPoints;
}

}  // namespace

bool RewardsManager::CollectReward(Reward& reward, bool doNotClaim, SummonType type) {
    RefreshRosters();
    if (reward.rewardClaimed) return true;
    reward.CheckIdTag();
    if (!PaysNothing(reward.rewardType) && !Pay(reward, type)) return false;
    if (!doNotClaim) reward.rewardClaimed = true;
    NotificationCenter::PostNotification("RewardClaimed");
    return true;
}

bool RewardsManager::Pay(Reward& reward, SummonType type) {
    switch (reward.rewardType) {
        case RewardType::Hero: return PayShards(reward, type);
        case RewardType::Chest: return OpenChests(reward);
        case RewardType::Gold: PayGold(reward); return true;
        case RewardType::Powerup: PowerupsManager::instance()->ActivatePowerupFromReward(reward); return true;
        case RewardType::Weapon:
            if (!DrawWeapon(reward)) return false;
            InventoryManager::instance()->CreateNewWeapon(reward.GetPrimaryTag());
            return true;
        case RewardType::Trinket:
            if (!DrawTrinket(reward)) return false;
            TrinketsManager::CreateNewTrinket(reward.GetPrimaryTag());
            return true;
        case RewardType::BluePrint:
        case RewardType::Scrap:
            if (DrawMaterial(reward)) return CollectReward(reward);
            break;
        case RewardType::DogTag:
            if (IsSummonShowing()) {
                SummonManager::instance()->customItemReceived.push_back(std::make_shared<Reward>(reward));
            }
            break;
        default:
            if (reward.value > 0 && reward.value < 1) reward.value = 1;
    }
    AddAsItem(reward);
    return true;
}

bool RewardsManager::OpenChests(const Reward& reward) {
    const std::string chestId = reward.GetPrimaryTag();
    // A chest that holds itself, however deep down, would never be done.
    if (chestId.empty() || chestsBeingOpened.Contains(chestId)) return true;
    if (!ChestsManager::instance()->GetChestDrops(chestId)) return false;

    RewardList& contents = ChestsManager::instance()->lastOpened;
    if (chestsBeingOpened.empty()) contents.clear();

    struct Opening {
        ~Opening() { chests.pop_back(); }
        List<std::string>& chests;
    };
    chestsBeingOpened.push_back(chestId);
    const Opening opening{chestsBeingOpened};
    const int amount = Math::TruncateToInt(reward.value);
    for (int left = amount == 0 ? 1 : amount; left > 0; --left) {
        const auto chest = NewChest(chestId);
        chest->CollectChestItems();
        for (const auto& held : chest->rewards) {
            if (held->rewardType != RewardType::Chest) contents.push_back(std::make_shared<Reward>(*held));
        }
    }
    return true;
}

void RewardsManager::RefreshRosters() {
    for (const auto& [id, hero] : HeroesManager::heroRoster()) heroRoster[id] = hero->IsHeroUnlocked(true);
    weaponRoster = InventoryManager::weaponsData();
    trinketRoster = TrinketsManager::trinketCollection;
}

void RewardsManager::DrawReward(Reward& reward) {
    if (reward.rewardType == RewardType::Weapon) DrawWeapon(reward);
    if (reward.rewardType == RewardType::Trinket) DrawTrinket(reward);
    if (reward.rewardType == RewardType::Hero) reward.DrawRandomHeroBasedOnTags(SummonType::Standard_Hero);
}

std::string RewardsManager::GetRandomBlueprint() {
    return CommonUtils::GetObjectFromChancesInDictionary<std::string>({{"Item_005_BluePrint_1", 20},
                                                                       {"Item_006_BluePrint_2", 20},
                                                                       {"Item_007_BluePrint_3", 20},
                                                                       {"Item_008_BluePrint_4", 20},
                                                                       {"Item_009_BluePrint_5", 20}});
}

std::string RewardsManager::GetRandomScrap() {
    return CommonUtils::GetObjectFromChancesInDictionary<std::string>(
        {{"Item_003_Scraps1", 33}, {"Item_010_Scraps2", 33}, {"Item_011_Scraps3", 33}});
}

std::shared_ptr<Chest> RewardsManager::NewChest(std::string_view chestType, RandomizedOption randomized) {
    const auto chest = std::make_shared<Chest>();
    chest->chestID = chestType;
    chest->DrawItems(randomized == RandomizedOption::Randomized);
    return chest;
}
