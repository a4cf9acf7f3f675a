/*
 * Builds the title and body of the tooltips for rewards, shards, weapons and trinkets out of the
 * managers' data and localised strings. ForReward picks the text by reward type, and hands known
 * heroes, weapons and trinkets on to the builders that the other entry points use too. Optional
 * parts, such as the partners or the owned count, come from helpers that return either an empty
 * string or a text with its own line breaks, so the formats around them need no conditions.
 * Nothing is kept here between calls.
 */
#include "ui/tooltips/TooltipTexts.h"

#include "battle/combat/weapons/Weapon.h"
#include "core/locale/Locale.h"
#include "core/tables/HeroTables.h"
#include "core/util/RarityTexts.h"
#include "engine/base/Strings.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/grant/ShardsReceivedHistory.h"

namespace TooltipTexts {
namespace {

constexpr std::string_view countColor = "<color=#0066FF>";
constexpr std::string_view ownedColor = "<color=#065100>";

std::string Line(std::string_view key, std::string_view value) {
    return fmt::format("{}: {}", Locale::GetString(key), value);
}

template <class Items, class Describe>
std::string JoinEach(const Items& items, std::string_view separator, Describe describe) {
    std::vector<std::string> texts;
    for (const auto& item : items) texts.push_back(describe(item));
    return Strings::Join(texts, separator);
}

std::string Partner(const std::string& id) {
    return fmt::format("{}{}", ownedColor, Locale::GetString(id));
}

// The breaks belong to the line itself. With partners, a blank line stands before it in ForHero
// and another after it; without partners, both vanish and the counter follows the power directly.
std::string PartnersLine(BestWithType type, std::string_view id) {
    const std::string partners = GetBestWith(type, id);
    return partners.empty() ? "" : "\n" + Line("String_best_with", partners) + "\n";
}

// Without a next star there is no target, so the bare count is shown, whether or not the hero is
// unlocked. An unlocked hero counts the shards in the inventory towards the next star: 12 of them
// with a star that costs 30 give 12/30. A locked hero counts the cumulated shards towards the
// unlocking instead.
std::string ShardCounter(const HeroUpgradeEntry* nextStar, bool unlocked, const HeroShardProgres& progress) {
    if (!nextStar) return fmt::format("{}{}", countColor, progress.inventoryShards);
    if (unlocked)
        return Line("String_Next_star", fmt::format("{}{}/{}", countColor, progress.inventoryShards, nextStar->Shards));
    return Line("String_Unlocks",
                fmt::format("{}{}/{}", countColor, progress.cumulatedShards, progress.unlockRequiredShards));
}

TooltipText ForHero(const HeroData& hero, const std::string& counter) {
    return {Locale::GetString("String_SHARD_PARAM", Locale::GetString(hero.id())),
            fmt::format("{}\n{}\n{}\n{}{}\n{}", Line("String_Rarity", Locale::GetString(hero.rarity())),
                        Line("String_Squads", GetHeroSquads(hero.Tags())),
                        Line("String_Class", Locale::GetString(EnumName(hero.heroClass()))),
                        Line("String_Power", std::to_string(hero.GetHeroPower())),
                        PartnersLine(BestWithType::Hero, hero.id()), counter)};
}

// Shows the present state of the hero. The shard count in the progress is replaced by the one in
// the wallet before ShardCounter reads it.
TooltipText ForRosterHero(HeroData& hero) {
    const HeroesManager& heroes = *HeroesManager::instance();
    HeroShardProgres progress = heroes.GetHeroShardProgress(hero);
    progress.inventoryShards = InventoryManager::instance()->GetShardsForHero(hero.id());
    return ForHero(hero, ShardCounter(heroes.GetHeroUpgradeData(hero), hero.IsHeroUnlocked(), progress));
}

// A bonus can make it a fraction, which is not paid.
std::string NameAndAmount(const Reward& reward) {
    return fmt::format("{}: {}", RewardsManager::GetRewardName(reward), Math::TruncateToLong(reward.value));
}

// An empty description must add nothing, or the box would end in blank lines. After OwnedLine,
// which ends in a break, the leading break here leaves a blank line between the two.
std::string DescriptionBlock(const Reward& reward) {
    const std::string description = RewardsManager::GetRewardDescription(reward);
    return description.empty() ? "" : "\n" + description + "\n";
}

// An item without an entry in the wallet gets no line, and is not looked up. The colour is closed
// here because ForReward may put a description behind this line, which must keep its own colour.
std::string OwnedLine(const std::string& itemId) {
    const InventoryWrapper wallet = InventoryManager::instance()->generalInventory();
    if (!wallet.ContainsKey(itemId)) return "";
    return fmt::format("\n{}{}</color>\n", ownedColor, Line("String_Owned", std::to_string(wallet.Item(itemId))));
}

// Tags without a string in the locale are skipped, so that raw keys do not reach the player.
std::string KnownTagLines(const Reward& reward) {
    return JoinEach(reward.tags, "", [](const std::string& tag) {
        return Locale::StringExists(tag) ? Locale::GetString(tag) + "\n" : "";
    });
}

// A weapon bound to one hero names that hero, and its types are then not looked at. Otherwise the
// eligible types are listed, unless "Any" is among them, since then there is no limit to tell.
std::string WielderLine(const Weapon& weapon) {
    if (!weapon.onlyForHero.empty())
        return "\n" + Locale::GetString("String_For_Hero_Only", Locale::GetString(weapon.onlyForHero));
    const List<std::string> types = weapon.GetEligibleHeroTypes();
    if (types.Contains("Any")) return "";
    return "\n" + Locale::GetString("String_For_Hero_Only", JoinEach(types, ",", [](const std::string& type) {
                                        return Locale::GetString(type);
                                    }));
}

}  // namespace

TooltipText ForReward(const Reward& reward, std::string title) {
    const std::string id = reward.GetPrimaryTag();
    switch (reward.rewardType) {
        case RewardType::Gold: return {title, RewardsManager::GetRewardName(reward)};
        case RewardType::Hero:
            // A tag that finds no hero falls through to the plain name and amount.
            if (HeroData* hero = HeroesManager::FindHero(id)) return ForRosterHero(*hero);
            return {title, NameAndAmount(reward)};
        case RewardType::Weapon:
            if (const Ref<Weapon> weapon = WeaponsManager::instance()->GetWeapon(id)) return ForWeapon(*weapon);
            // No weapon has this id, so the tag is used as a rarity, in the place where ForWeapon
            // passes the weapon's own.
            return {Locale::GetString("String_Weapon"), RarityTexts::Before("String_Weapon", id) + "\n"};
        case RewardType::Trinket:
            if (const TrinketModel* trinket = TrinketsManager::GetTrinketModel(id)) return ForTrinket(*trinket);
            return {Locale::GetString("String_Trinket"), KnownTagLines(reward)};
        case RewardType::Powerup: return {Locale::GetString(id), RewardsManager::GetRewardDescription(reward)};
        // These types show no owned count. Types that are not listed in this switch get one,
        // looked up in the wallet under their primary tag.
        case RewardType::Invalid:
        case RewardType::Chest:
        case RewardType::RuleSlotUnlock:
        case RewardType::BuildingMat:
        case RewardType::VipPoints: return {title, NameAndAmount(reward) + DescriptionBlock(reward)};
        default: return {title, NameAndAmount(reward) + OwnedLine(id) + DescriptionBlock(reward)};
    }
}

std::optional<TooltipText> ForShards(const ShardsReceivedHistory& history) {
    const HeroData* hero = HeroesManager::FindHero(history.heroID);
    if (!hero) return std::nullopt;
    // The next star, the unlocking and the progress come from the snapshots in the history, so the
    // counter tells how things stood when it was recorded. The other lines, such as the power, are
    // read from the hero as it is now.
    const HeroUpgradeEntry* nextStar =
        HeroesManager::instance()->GetHeroUpgradeDataForStars(history.heroID, history.starsSnapshot);
    return ForHero(*hero, ShardCounter(nextStar, history.unlockSnapshot, history.shardProgressSnapshot));
}

TooltipText ForWeapon(const Weapon& weapon) {
    // A weapon without data is described as if it had one star.
    const int stars = weapon.wpData ? weapon.wpData->stars : 1;
    const std::string effects = JoinEach(weapon.weaponEffects, "", [&](const WeaponEffect& effect) {
        return fmt::format("<b>{}</b>\n{}\n", Locale::GetString("Effect_" + EnumName(effect.type)),
                           effect.GetEffectDescription(stars, false));
    });
    // "Handgun" has a string under another key; the other types serve as their own keys.
    const std::string type = Locale::GetString(weapon.weaponType == "Handgun" ? "String_Pistol" : weapon.weaponType);
    return {
        Locale::GetString(weapon.id),
        fmt::format("{}{}\n{}{}",
                    Locale::GetString("String_weapon_kind", RarityTexts::Before("String_Weapon", weapon.rarity), type),
                    WielderLine(weapon), effects, PartnersLine(BestWithType::Weapon, weapon.id))};
}

TooltipText ForTrinket(const TrinketModel& trinket) {
    // The effects line is always there, so a trinket without abilities says "none" in it.
    // Abilities are described for one star.
    const std::string effects = trinket.abilities.empty()
                                    ? Locale::GetString("String_None")
                                    : JoinEach(trinket.abilities, "\n", [](const TrinketAbility& ability) {
                                          return ability.GetDescriptionForStars(1, true);
                                      });
    return {Locale::GetString(trinket.id),
            fmt::format("{}\n{}\n\n{}{}", Line("String_Rarity", Locale::GetString(trinket.rarity)),
                        Line("String_Type", trinket.GetTrinketTypeString()), Line("String_Effects", effects),
                        PartnersLine(BestWithType::Trinket, trinket.id))};
}

// Walks the squad table and not the tags, so a tag without an entry there is dropped. The three
// class tags are left out even when the hero has them; ForHero tells the class on a line of its
// own.
std::string GetHeroSquads(const OrderedSet<std::string>& list) {
    std::vector<std::string> names;
    for (const SquadEntry& squad : HeroesManager::instance()->squadData->entries) {
        const bool isClass = squad.tagName == "DPS" || squad.tagName == "Tank" || squad.tagName == "Support";
        if (!isClass && list.Contains(squad.tagName)) names.push_back(squad.LocalizedName());
    }
    return Strings::Join(names, " | ");
}

// An unknown item and one without partners both give an empty string, which PartnersLine turns
// into no line at all. Only a hero can have several partners, parted by " | "; each brings its own
// colour tag.
std::string GetBestWith(BestWithType bestWithType, std::string_view itemId) {
    if (bestWithType == BestWithType::Hero) {
        const HeroData* hero = HeroesManager::FindHero(itemId);
        return hero ? JoinEach(hero->GetBestWith(), " | ", Partner) : "";
    }
    if (bestWithType == BestWithType::Weapon) {
        const Ref<Weapon> weapon = WeaponsManager::instance()->GetWeapon(itemId);
        return weapon && weapon->HasBestWith() ? Partner(weapon->bestWith) : "";
    }
    const TrinketModel* trinket = TrinketsManager::GetTrinketModel(itemId);
    return trinket && trinket->HasBestWith() ? Partner(trinket->bestWith) : "";
}

}  // namespace TooltipTexts
