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
#include "state/save/GameStateManager.h"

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

bool DrawHero(Reward& reward, SummonType type) {
    reward.DrawRandomHeroBasedOnTags(type);
    if (HeroesManager::FindHero(reward.GetPrimaryTag())) return true;
    const HeroData* hero = HeroesManager::instance()->GetRandomHeroWithTags({reward.GetPrimaryTag()}, false, type);
    if (hero) reward.SetPrimaryTag(hero->id());
    return hero != nullptr;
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

bool Draw(Reward& reward, SummonType type) {
    const std::string id = reward.GetPrimaryTag();
    switch (reward.rewardType) {
        case RewardType::Hero: return DrawHero(reward, type);
        case RewardType::Weapon: return DrawWeapon(reward);
        case RewardType::Trinket: return DrawTrinket(reward);
        case RewardType::BluePrint:
            if (id == "Random_Blueprint") reward.SetPrimaryTag(RewardsManager::GetRandomBlueprint());
            return true;
        case RewardType::Scrap:
            if (id == "Random_Scrap") reward.SetPrimaryTag(RewardsManager::GetRandomScrap());
            return true;
        default: return true;
    }
}

// Whoever dislikes what chance has brought could otherwise kill the game, and draw again for the same price.
void KeepThroughAKill() {
    GameStateManager::Instance()->SaveThisFrame();
}

void PayShards(const Reward& reward) {
    HeroData& hero = *HeroesManager::FindHero(reward.GetPrimaryTag());
    const int shards = Math::TruncateToInt(reward.value);
    const bool summoned = IsSummonShowing();
    InventoryManager::instance()->AddHeroShards(hero.id(), shards);
    const ShardsReceivedHistory received{hero.id(), shards, HeroesManager::instance()->GetHeroShardProgress(hero),
                                         hero.IsHeroUnlocked(true), hero.stars()};
    if (summoned) SummonManager::instance()->shardsReceived.push_back(received);
}

bool PaysNothing(RewardType type) {
    using enum RewardType;
    return type == Invalid || EnumName(type).empty() || type == RuleSlotUnlock || type == BuildingMat ||
           type == VipPoints;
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
    if (!DrawReward(reward, type)) return false;
    switch (reward.rewardType) {
        case RewardType::Hero: PayShards(reward); return true;
        case RewardType::Chest: return OpenChests(reward);
        case RewardType::Gold: PayGold(reward); return true;
        case RewardType::Powerup: PowerupsManager::instance()->ActivatePowerupFromReward(reward); return true;
        case RewardType::Weapon: InventoryManager::instance()->CreateNewWeapon(reward.GetPrimaryTag()); return true;
        case RewardType::Trinket: TrinketsManager::CreateNewTrinket(reward.GetPrimaryTag()); return true;
        case RewardType::BluePrint:
        case RewardType::Scrap: break;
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

bool RewardsManager::DrawReward(Reward& reward, SummonType type) {
    const std::string named = reward.GetPrimaryTag();
    if (!Draw(reward, type)) return false;
    if (reward.GetPrimaryTag() != named) KeepThroughAKill();
    return true;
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
    KeepThroughAKill();
    return chest;
}
