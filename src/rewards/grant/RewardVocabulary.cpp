#include "battle/powerups/PowerupsManager.h"
#include "core/locale/Locale.h"
#include "engine/base/Strings.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/ItemIds.h"
#include "rewards/grant/RewardsManager.h"
#include "shop/markets/MarketItemHolder.h"
#include "state/startup/GameLoadingManager.h"

namespace {

// Currencies from this number on share one description.
constexpr int kFirstGenericCurrency = 32;

struct ItemsOfType {
    RewardType type;
    List<std::string_view> ids;
};

// clang-format off
const ItemsOfType kItemsByType[] = {
    {RewardType::Token, {ItemIds::kToken}},
    {RewardType::Nugget, {ItemIds::kNugget}},
    {RewardType::Sugarlof, {ItemIds::kSugarloaf}},
    {RewardType::Scrap, {"Item_003_Scraps1", "Item_010_Scraps2", "Item_011_Scraps3"}},
    {RewardType::BluePrint, {"Item_005_BluePrint_1", "Item_006_BluePrint_2", "Item_007_BluePrint_3",
                             "Item_008_BluePrint_4", "Item_009_BluePrint_5"}},
    {RewardType::SimCard, {"Item_012_Sim", "Item_018_TrackedSim", "Item_043_SquadSim"}},
    {RewardType::Key, {"Item_013_Key", "Item_019_GoldenKey"}},
    {RewardType::TinFoil, {"Item_014_TinFoil"}},
    {RewardType::Candy, {"Item_020_Candy"}},
    {RewardType::Currency, {
        "Item_025_Present", "Item_031_Hearts", "Item_033_EasterEgg", "Item_034_Shinies", "Item_030_PeaceToken",
        "Item_035_Fireworks", "Item_036_Flags", "Item_038_Cake", "Item_039_Skull", "Item_040_Leaf",
        "Item_041_Snowflake", "Item_042_NewYear", "Item_044_Clover", "Item_045_Cuffs", "Item_046_PlaneTicket",
        "Item_047_Earth", ItemIds::kSilverNugget, ItemIds::kGoldNugget, ItemIds::kRaidCash, "Item_048_Flower", "Item_049_Tier",
        "Item_050_Shell", "Item_051_Starfish", "Item_052_CottonCandy", "Item_053_ZombieGamesTickets",
        "Item_054_Diploma", "Item_055_YinTang", "Item_056_Atom", "Item_057_RedButton", "Item_058_Postcard",
        "Item_059_Coin", "Item_060_Chip", "Item_061_Pin"}},
    {RewardType::CruX, {"Item_023_CruX2_Gbullet", "Item_022_CruX1_Knuckle", ItemIds::kCruxTicket}},
    {RewardType::DogTag, {ItemIds::kDogTag}},
};
// clang-format on

std::string TextOrNothing(std::string_view key) {
    return Locale::StringExists(key) ? Locale::GetString(key) : "";
}

std::string ShardsName(const Reward& reward) {
    if (reward.tags.count() < 2) {
        return Locale::GetString("String_SHARD_PARAM", Locale::GetString(reward.GetPrimaryTag()));
    }
    List<std::string> names;
    for (const std::string& tag : reward.tags) names.push_back(Locale::GetString(tag));
    return Locale::GetString("String_SHARD_RANDOM", Strings::Join(names, "+"));
}

std::string DescriptionKeyOf(std::string_view subject) {
    return fmt::format("String_{}_desc", subject);
}

std::string DescriptionKey(const Reward& reward) {
    const std::string byType = DescriptionKeyOf(EnumName(reward.rewardType));
    return Locale::StringExists(byType) ? byType : DescriptionKeyOf(reward.GetPrimaryTag());
}

std::string NuggetDescription(std::string_view itemId) {
    for (const std::string_view kind : {"SilverNugget", "GoldNugget"}) {
        if (Strings::Contains(itemId, kind)) return TextOrNothing(DescriptionKeyOf(kind));
    }
    return TextOrNothing(DescriptionKeyOf("Nugget"));
}

std::string CurrencyDescription(std::string_view key) {
    if (Locale::StringExists(key)) return Locale::GetString(key);
    const int number = Strings::TryParse<int>(Strings::Split(key, "_")[2]).value_or(0);
    return number < kFirstGenericCurrency ? "" : Locale::GetString("String_Item_Generic_Desc");
}

std::string PowerupDescription(std::string_view type) {
    return Locale::GetString(DescriptionKeyOf(type), PowerupsManager::GetValueForPowerupType(type),
                             PowerupsManager::GetDurationForPowerupType(type));
}

}  // namespace

RewardType RewardsManager::GetRewardTypeFromTagString(std::string_view tagString) {
    for (const auto& [type, ids] : kItemsByType) {
        if (ids.Contains(tagString)) return type;
    }
    if (HeroesManager::FindHero(tagString)) return RewardType::Hero;
    if (WeaponsManager::exists() && WeaponsManager::instance()->WeaponExists(tagString)) return RewardType::Weapon;
    return TrinketsManager::TrinketExists(tagString) ? RewardType::Trinket : RewardType::Invalid;
}

std::string RewardsManager::GetDefaultTagForRewardType(RewardType rewardType) {
    switch (rewardType) {
        case RewardType::BluePrint: return "Random_Blueprint";
        case RewardType::Nugget: return ItemIds::kNugget;
        case RewardType::Scrap: return "Random_Scrap";
        case RewardType::Token: return ItemIds::kToken;
        case RewardType::Sugarlof: return ItemIds::kSugarloaf;
        case RewardType::SimCard: return "Item_012_Sim";
        case RewardType::TinFoil: return "Item_014_TinFoil";
        case RewardType::Candy: return "Item_020_Candy";
        case RewardType::Key: return "Item_013_Key";
        case RewardType::MeleeScrap: return "Item_003_Scraps1";
        case RewardType::PrimaryScrap: return "Item_010_Scraps2";
        case RewardType::PowerScrap: return "Item_011_Scraps3";
        default: return "";
    }
}

bool RewardsManager::RewardIsRaidCash(const Reward& reward) {
    return reward.originalTags.Contains(ItemIds::kRaidCash);
}

void RewardsManager::CheckMarketRewards() {
    for (const auto& [marketId, holders] : GameLoadingManager::instance()->allMarketRewards) {
        for (const auto& [holderId, holder] : holders) {
            if (holder->saved < 0) continue;
            for (const auto& item : holder->items) {
                const RewardType type = GetRewardTypeFromTagString(item->reward->GetPrimaryTag());
                if (type != RewardType::Invalid) item->reward->rewardType = type;
            }
        }
    }
}

std::string RewardsManager::GetRewardName(const Reward& reward) {
    switch (reward.rewardType) {
        case RewardType::Gold:
            if (reward.GetGoldValue() > 0) return Locale::GetString("String_GOLD_AMOUNT", reward.GetGoldValue());
            return Locale::GetString(reward.GetPrimaryTag());
        case RewardType::Hero: return ShardsName(reward);
        case RewardType::RuleSlotUnlock: return Locale::GetString("String_rule_slot_unlock");
        case RewardType::Weapon: return Locale::GetString(reward.GetPrimaryTag());
        default:
            const std::string byType = TextOrNothing(EnumName(reward.rewardType));
            return byType.empty() ? TextOrNothing(reward.GetPrimaryTag()) : byType;
    }
}

std::string RewardsManager::GetRewardDescription(const Reward& reward) {
    const std::string id = reward.GetPrimaryTag();
    switch (reward.rewardType) {
        case RewardType::Nugget: return NuggetDescription(id);
        // The guild's nuggets are one too.
        case RewardType::Currency:
            return Strings::Contains(id, "Nugget") ? NuggetDescription(id)
                                                   : CurrencyDescription(DescriptionKey(reward));
        case RewardType::Powerup: return PowerupDescription(id);
        default: return TextOrNothing(DescriptionKey(reward));
    }
}
