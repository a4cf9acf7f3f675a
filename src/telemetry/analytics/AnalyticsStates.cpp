/*
 * Takes snapshots of the player's wallet, gear, missions, heroes, rules and device, and writes
 * them as named attributes into two stores, the player state and the stats state. The methods that
 * walk a collection tally it in local variables and write the totals after the loop, so no count
 * carries over from one call to the next. Every write goes through UpdatePlayerStateAttribute or
 * UpdateStatsStateAttribute.
 */
#include "battle/combat/weapons/Weapon.h"
#include "core/time/TimerUtility.h"
#include "engine/base/Strings.h"
#include "engine/platform/Device.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/model/MissionManager.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "telemetry/analytics/AnalyticsEntity.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/analytics/AnalyticsNames.h"

namespace {

struct RarityTally {
    // Each comparison adds 1 or 0. A rarity outside these three raises `all` alone, so the total
    // can exceed the sum of the others: "2Rare", "2Rare" and an unknown text give all 3 and rare
    // 2.
    void Add(std::string_view rarity) {
        ++all;
        common += rarity == "1Common";
        rare += rarity == "2Rare";
        epic += rarity == "3Epic";
    }
    // Leaves out `all`, which the callers write themselves: the heroes' total belongs in the
    // player state, the gear totals in the stats state.
    void WriteTo(AnalyticsManager& analytics, std::string_view kind) const {
        analytics.UpdateStatsStateAttribute(fmt::format("{}_common_count", kind), common);
        analytics.UpdateStatsStateAttribute(fmt::format("{}_rare_count", kind), rare);
        analytics.UpdateStatsStateAttribute(fmt::format("{}_epic_count", kind), epic);
    }

    int all = 0, common = 0, rare = 0, epic = 0;
};

// An item that is not in use, or whose hero is not found, counts as not held by a locked hero and
// so stays in the tallies.
bool IsHeldByLockedHero(const GearItem& item) {
    HeroData* holder = item.isUsed() ? HeroesManager::FindHero(item.heroId()) : nullptr;
    return holder && !holder->IsHeroUnlocked(true);
}

}  // namespace

// Both lists grow by one entry per item, so the same index means the same item. Catalogue number 7
// with 4 stars gives "007_4"; the width is a minimum, so 1234 gives "1234_4".
struct AnalyticsManager::GearTally {
    void Add(std::string_view id, int catalogueNumber, int starCount, std::string_view rarity) {
        stars.Add(fmt::format("{}_{}", id, starCount));
        shortStars.Add(fmt::format("{:03}_{}", catalogueNumber, starCount));
        counts.Add(rarity);
    }

    Value stars = Value::Array(), shortStars = Value::Array();
    RarityTally counts;
};

void AnalyticsManager::UpdatePlayerStateAttribute(std::string_view attributeName, Value value) {
    // Without a store the value is dropped, not queued, so the attribute has to be updated again
    // once the store exists.
    if (playerStateStore) Harmlessly([&] { playerStateStore->Set(attributeName, std::move(value)); });
}

void AnalyticsManager::UpdateStatsStateAttribute(std::string_view attributeName, Value value) {
    if (statsStateStore) Harmlessly([&] { statsStateStore->Set(attributeName, std::move(value)); });
}

void AnalyticsManager::UpdateCurrencyAmount(std::string_view currencyName) {
    Harmlessly([&] {
        const InventoryWrapper wallet = InventoryManager::generalInventory();
        // A currency the wallet has no entry for is skipped, not written as zero, so the attribute
        // is left as it was.
        if (!wallet.ContainsKey(currencyName)) return;
        if (const std::string_view name = AnalyticsNames::PlayerBalance(currencyName); !name.empty())
            UpdatePlayerStateAttribute(name, wallet.Item(currencyName));
        if (const std::string_view name = AnalyticsNames::StatsBalance(currencyName); !name.empty())
            UpdateStatsStateAttribute(name, wallet.Item(currencyName));
    });
}

void AnalyticsManager::UpdateWeaponStatus() {
    Harmlessly([&] {
        GearTally tally;
        // A copy: looking at a holder may unlock that hero, who then brings weapons.
        for (const auto& weapon : InventoryManager::weaponsData().Values()) {
            if (IsHeldByLockedHero(*weapon)) continue;
            // A weapon without catalogue data is still counted, under number 0, so its short entry
            // starts with "000_".
            tally.Add(weapon->weaponId, weapon->weapon ? weapon->weapon->NO : 0, weapon->stars, weapon->weaponRarity);
        }
        WriteGearStatus("weapons", tally);
    });
}

void AnalyticsManager::UpdateTrinketStatus() {
    Harmlessly([&] {
        GearTally tally;
        for (const auto& trinket : TrinketsManager::trinketCollection.Values()) {
            if (IsHeldByLockedHero(*trinket)) continue;
            tally.Add(trinket->trinketId, trinket->trinketModel->NO, trinket->stars, trinket->trinketRarity());
        }
        WriteGearStatus("trinkets", tally);
    });
}

// `kind` is the prefix of each attribute name: "weapons" leads to "weapons_stars", "weapons_count"
// and, through WriteTo, "weapons_rare_count". A different prefix would start new attributes.
void AnalyticsManager::WriteGearStatus(std::string_view kind, const GearTally& tally) {
    UpdateStatsStateAttribute(fmt::format("{}_stars", kind), tally.stars);
    UpdateStatsStateAttribute(fmt::format("{}_stars_short", kind), tally.shortStars);
    UpdateStatsStateAttribute(fmt::format("{}_count", kind), tally.counts.all);
    tally.counts.WriteTo(*this, kind);
}

void AnalyticsManager::UpdateMissionStatus() {
    Harmlessly([&] {
        const MissionManager& manager = *MissionManager::instance();
        int started = 0, completed = 0;
        Value active = Value::Array(), prestige = Value::Array();
        for (const auto& [id, mission] : manager.missions) {
            started += mission->StartedAtLeastOnce();
            completed += mission->finished();
            // The two counters above cover all missions, while the lists below take just those for
            // which started() holds now. Both lists are filled after this check, which keeps them
            // the same length and order.
            if (!mission->started()) continue;
            active.Add(id);
            prestige.Add(fmt::format("{}_{}", id, mission->prestigeCount()));
        }
        UpdatePlayerStateAttribute("missions_started", started);
        UpdatePlayerStateAttribute("missions_completed", completed);
        UpdateStatsStateAttribute("number_of_active_missions", active.count());
        UpdateStatsStateAttribute("active_missions", active);
        UpdateStatsStateAttribute("active_missions_prestige", prestige);

        const Mission* furthest = manager.GetMostAdvancedStoryMission(true);
        // When no mission is found, "" and 0 are written, so an earlier value does not linger.
        UpdatePlayerStateAttribute("highest_story_mission_completed", furthest ? furthest->missionId() : "");
        UpdatePlayerStateAttribute("highest_story_mission_completed_number", furthest ? furthest->missionNumber() : 0);
    });
}

void AnalyticsManager::UpdateHeroesStatus() {
    Harmlessly([&] {
        const HeroesManager& manager = *HeroesManager::instance();
        RarityTally unlocked;
        OrderedMap<std::string, Value> lists;
        for (const auto& [id, hero] : HeroesManager::heroRoster()) {
            if (hero->IsHeroUnlocked()) unlocked.Add(hero->rarity());
            // A locked hero stays in the lists with 0 stars but is not tallied, so the lists can
            // be longer than "heroes_count".
            const int stars = hero->IsHeroUnlocked() ? hero->stars() : 0;
            const int64_t shards = manager.GetHeroShardProgress(*hero).cumulatedShards;
            // The second part of the id between underscores, so an id needs at least one
            // underscore. "Hero_012_X" with 3 stars and 40 shards gives "012_3_40" in the short
            // stars and shards list and "012_40" in the short shards list.
            const std::string number = Strings::Split(id, "_")[1];
            lists["hero_stars_shards"].Add(fmt::format("{}_{}_{}", id, stars, shards));
            lists["hero_max_level"].Add(fmt::format("{}_{}", id, hero->heroMaxLevel()));
            lists["hero_stars_short"].Add(fmt::format("{}_{}", number, stars));
            lists["hero_stars_shards_short"].Add(fmt::format("{}_{}_{}", number, stars, shards));
            lists["hero_shards_short"].Add(fmt::format("{}_{}", number, shards));
            lists["hero_max_level_short"].Add(fmt::format("{}_{}", number, hero->heroMaxLevel()));
        }
        // The keys are the attribute names themselves, and an entry appears on its first use in
        // the loop. An empty roster therefore writes none of these lists, though the counts below
        // are still written as 0.
        for (auto& [name, list] : lists) UpdateStatsStateAttribute(name, std::move(list));
        unlocked.WriteTo(*this, "heroes");
        UpdatePlayerStateAttribute("heroes_count", unlocked.all);
        UpdateStatsStateAttribute("power", manager.GetCollectionPower());
    });
}

void AnalyticsManager::UpdateRulesStatus() {
    Harmlessly([&] {
        Value ids = Value::Array(), levels = Value::Array();
        for (const auto& [id, rule] : RulesManager::instance()->rules) {
            // Locked rules are skipped before either Add, so a level always sits at the index of
            // its rule's id.
            if (!rule->isUnlocked) continue;
            ids.Add(rule->id);
            levels.Add(rule->currentLevel);
        }
        UpdateStatsStateAttribute("rules", ids);
        UpdateStatsStateAttribute("rule_levels", levels);
        UpdateStatsStateAttribute("rule_count", ids.count());
    });
}

// The device model and the time are read during the call, so they describe the moment the id was
// reported.
void AnalyticsManager::UpdateFirebaseId(std::string_view i_userId) {
    UpdatePlayerStateAttribute("firebase_id", i_userId);
    UpdatePlayerStateAttribute("firebase_device", Device::current().model);
    UpdatePlayerStateAttribute("firebase_timestamp", TimerUtility::CurrentTs());
}

void AnalyticsManager::UpdateGPUInfo() {
    UpdatePlayerStateAttribute("device_gpu", Device::current().graphicsName);
    // Sent as text, so whoever reads the attribute must compare it with "True" rather than test a
    // boolean.
    UpdatePlayerStateAttribute("device_filtered_gpu", QuillstoneSDK::IsDeviceGeneratingANRs() ? "True" : "False");
    UpdatePlayerStateAttribute("device_gpu_shader_level", Device::current().graphicsShaderLevel);
}

void AnalyticsManager::UpdateMemoryInfo() {
    // Both amounts are in megabytes, which the attribute names do not say.
    UpdatePlayerStateAttribute("device_ram_total", Device::current().memoryMegabytes);
    UpdatePlayerStateAttribute("device_vram_total", Device::current().graphicsMemoryMegabytes);
}
