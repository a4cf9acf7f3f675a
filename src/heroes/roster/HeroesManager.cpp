#include "heroes/roster/HeroesManager.h"

#include <numeric>

#include "core/tables/HeroTables.h"
#include "core/util/CommonUtils.h"
#include "engine/base/Random.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/analytics/AnalyticsManager.h"

REGISTER_COMPONENT(HeroesManager)

namespace {

// She drops only for those who have her already.
constexpr std::string_view kEarnedHero = "H_002_Shreveport";

bool CanBeDrawn(const HeroData& hero, SummonType summonType) {
    if (hero.id() == kEarnedHero && !hero.IsHeroUnlocked()) return false;
    return summonType == SummonType::Feature_Squad ? hero.canDrop2() : hero.canDrop();
}

template <class Predicate>
List<HeroData*> HeroesWhere(Predicate matches) {
    List<HeroData*> heroes;
    for (const auto& [id, hero] : HeroesManager::heroRoster()) {
        if (matches(*hero)) heroes.push_back(hero.get());
    }
    return heroes;
}

HeroData* PickHero(const List<HeroData*>& heroes) {
    return heroes.empty() ? nullptr : Random::Pick(heroes);
}

}  // namespace

void HeroesManager::OnCreate() {
    LoomSingleton::OnCreate();
    LoadHeroUpgrades();
    StartRoutine(DelayedInit());
}

void HeroesManager::OnStart() {
    RefreshHeroMissionStatus();
    FillHeroNamesDict();
}

Routine HeroesManager::DelayedInit() {
    co_await Until([] { return InventoryManager::exists(); });
    // The wallet's own check of the equipment comes first.
    co_await NextFrame();
    co_await EndOfFrame();
    const Ref<AnalyticsManager> analytics = AnalyticsManager::instance();
    analytics->UpdateHeroesStatus();
    analytics->UpdateWeaponStatus();
    analytics->UpdateTrinketStatus();
    WeaponsManager::instance()->ParseEquippedWeaponsForError(HeroGameModeEnum::eMain);
    TrinketsManager::ParseEquippedTrinketsForError(HeroGameModeEnum::eMain);
}

const HeroesManager::Roster& HeroesManager::heroRoster() {
    return GameLoadingManager::instance()->heroRoster;
}

const OrderedMap<std::string, float>& HeroesManager::heroPowerRarityBase() {
    return GameLoadingManager::instance()->heroPowerRarityBase;
}

HeroData* HeroesManager::FindHero(std::string_view heroId) {
    const std::shared_ptr<HeroData>* hero = heroRoster().Find(heroId);
    return hero ? hero->get() : nullptr;
}

void HeroesManager::LoadHeroUpgrades() {
    heroUpgrades.clear();
    std::string_view lastRarity;
    for (const HeroUpgradeEntry& row : HeroUpgradeData::Get().list) {
        if (row.Hero_Rarity.empty()) continue;
        List<const HeroUpgradeEntry*>& rows = heroUpgrades[row.Hero_Rarity];
        if (row.Hero_Rarity != lastRarity) rows.clear();
        rows.push_back(&row);
        lastRarity = row.Hero_Rarity;
    }
}

void HeroesManager::RefreshHeroMissionStatus() {
    for (const auto& [id, hero] : heroRoster()) hero->RefreshMissionAttachedStatus();
}

void HeroesManager::FillHeroNamesDict() {
    heroNames.clear();
    for (const auto& [id, hero] : heroRoster()) heroNames.Add(id, hero->heroName());
}

const List<const HeroUpgradeEntry*>& HeroesManager::UpgradesOf(const HeroData& hero) const {
    static const List<const HeroUpgradeEntry*> none;
    const auto* rows = heroUpgrades.Find(hero.rarity());
    return rows ? *rows : none;
}

const HeroUpgradeEntry* HeroesManager::GetHeroUpgradeData(const HeroData& hero) const {
    return FindUpgrade(hero, hero.stars());
}

const HeroUpgradeEntry* HeroesManager::GetHeroUpgradeDataForStars(std::string_view heroId, int stars) const {
    const HeroData* hero = FindHero(heroId);
    return hero ? FindUpgrade(*hero, stars) : nullptr;
}

const HeroUpgradeEntry* HeroesManager::FindUpgrade(const HeroData& hero, int stars) const {
    for (const HeroUpgradeEntry* row : UpgradesOf(hero)) {
        if (row->Upgrade_Lvl == stars) return row;
    }
    return nullptr;
}

int64_t HeroesManager::GetRequiredNumberOfShardsForStars(const HeroData& hero, int stars) const {
    int64_t shards = 0;
    for (const HeroUpgradeEntry* row : UpgradesOf(hero)) {
        if (row->Upgrade_Lvl >= stars) break;
        shards += row->Shards;
    }
    return shards;
}

int64_t HeroesManager::GetTotalNumberOfShards(const HeroData& hero) const {
    return InventoryManager::instance()->GetShardsForHero(hero.id()) +
           GetRequiredNumberOfShardsForStars(hero, hero.stars());
}

HeroShardProgres HeroesManager::GetHeroShardProgress(HeroData& hero) const {
    HeroShardProgres progress;
    if (!InventoryManager::exists()) return progress;

    // This may spend shards, so they are counted afterwards.
    const bool unlocked = hero.IsHeroUnlocked(true);
    progress.inventoryShards = InventoryManager::instance()->GetShardsForHero(hero.id());
    if (!unlocked) {
        progress.cumulatedShards = GetTotalNumberOfShards(hero);
        progress.unlockRequiredShards = GetRequiredNumberOfShardsForStars(hero, hero.unlockRequiredStars());
    } else if (const HeroUpgradeEntry* step = GetHeroUpgradeData(hero)) {
        progress.cumulatedShards = progress.inventoryShards;
        progress.unlockRequiredShards = step->Shards;
    } else {
        progress.cumulatedShards = progress.unlockRequiredShards = 1;
        progress.isHeroMaxedOut = true;
    }
    return progress;
}

HeroData* HeroesManager::GetRandomUnlockedHeroOfRarity(std::string_view rarity) const {
    return PickHero(HeroesWhere([&](HeroData& hero) { return hero.IsHeroUnlocked(true) && hero.rarity() == rarity; }));
}

List<HeroData*> HeroesManager::GetAllHeroesWithTags(const List<std::string>& tags, bool includeNonDroppable,
                                                    SummonType summonType) const {
    if (tags.empty()) return {};
    const bool all = tags.Contains("All");
    return HeroesWhere([&](const HeroData& hero) {
        return all ||
               ((includeNonDroppable || CanBeDrawn(hero, summonType)) && CommonUtils::CheckTags(tags, hero.Tags()));
    });
}

HeroData* HeroesManager::GetRandomHeroWithTags(const List<std::string>& tags, bool includeNonDroppable,
                                               SummonType summonType) const {
    return PickHero(GetAllHeroesWithTags(tags, includeNonDroppable, summonType));
}

RibbonType HeroesManager::GetRibbonType(std::string_view heroId) const {
    const HeroData* hero = FindHero(heroId);
    return hero ? TryParseEnum<RibbonType>(hero->ribbon()).value_or(RibbonType::None) : RibbonType::None;
}

int64_t HeroesManager::GetTopHerosBasePower(int topCount) const {
    List<int64_t> powers;
    for (const auto& [id, hero] : heroRoster()) {
        if (hero->IsHeroUnlocked(true)) powers.push_back(hero->GetBaseHeroPower());
    }
    powers.Sort(std::greater());
    return std::accumulate(powers.begin(), powers.begin() + Math::Clamp(topCount, 0, powers.count()), int64_t{0});
}

int64_t HeroesManager::GetCollectionPower() const {
    return GetCollectionPower(HeroesWhere([](const HeroData&) { return true; }));
}

int64_t HeroesManager::GetCollectionPower(const List<HeroData*>& heroes) const {
    int64_t power = 0;
    for (const HeroData* hero : heroes) power += hero->GetHeroPower();
    return power;
}
