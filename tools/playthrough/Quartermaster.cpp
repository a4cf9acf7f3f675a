#include "Quartermaster.h"

#include "core/tables/HeroTables.h"
#include "engine/base/Strings.h"
#include "heroes/gear/TrinketInstance.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/screens/picker/HeroSelectionHeroesList.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/model/MissionManager.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/summons/SummonManager.h"
#include "shop/markets/MarketManager.h"
#include "state/save/GameStateManager.h"

namespace {

constexpr int kLargestSquad = 4;
// How much more a rule that multiplies is worth than one that adds.
constexpr int kWorthOfMultiplying = 4;
// Free pieces kept for each slot, for a larger squad or another one.
constexpr int kSparesKept = kLargestSquad;
constexpr std::string_view kWeaponClasses[] = {"Ranged", "Melee", "Special"};

void Summon() {
    // A pull may make the manager rebuild its list.
    const auto offers = SummonManager::instance()->activeSummons;
    for (const auto& offer : offers) {
        if (offer->IsFeatured()) continue;
        while (offer->GetChest(ChestSummonType::eSummonOnce, offer->chest1.curr1)) {
        }
    }
    if (const auto heroes = SummonManager::instance()->GetSummonData(SummonManager::kRegularHeroOffer)) {
        while (heroes->GetChest(ChestSummonType::eSummonTen, ItemIds::kSugarloaf)) {
        }
    }
}

// The hero's power with every star that the shards at hand will buy.
int64_t Promise(const HeroData& hero) {
    int64_t shards = InventoryManager::instance()->GetShardsForHero(hero.id());
    int stars = hero.stars();
    while (const HeroUpgradeEntry* step = HeroesManager::instance()->GetHeroUpgradeDataForStars(hero.id(), stars)) {
        shards -= step->Shards;
        if (shards < 0) break;
        ++stars;
    }
    return hero.GetBaseHeroPower() * stars / std::max(hero.stars(), 1);
}

// Twice the squad, since a runner-up overtakes with the next star.
List<HeroData*> MostPromising(std::string_view missionId) {
    List<HeroData*> heroes = Quartermaster::BestSquad(HeroesManager::heroRoster().count(), missionId);
    heroes.Sort([](const HeroData* a, const HeroData* b) { return Promise(*a) > Promise(*b); });
    heroes.resize(std::min(2 * kLargestSquad, heroes.count()));
    return heroes;
}

void EvolveHeroes(std::string_view missionId) {
    for (HeroData* hero : MostPromising(missionId)) {
        while (hero->CanEvolve()) hero->EvolveHero();
    }
}

int64_t PriceOfNextStar(const List<HeroData*>& squad) {
    int64_t tokens = std::numeric_limits<int>::max();
    for (const HeroData* hero : squad) {
        if (const HeroUpgradeEntry* step = HeroesManager::instance()->GetHeroUpgradeData(*hero))
            tokens = std::min<int64_t>(tokens, step->Cost);
    }
    return tokens;
}

// Sugarloaves are for the summons.
bool IsForSpending(const std::string& currency) {
    return currency != ItemIds::kSugarloaf && currency != Markets::kFreePrice && currency != Markets::kAdPrice;
}

List<std::shared_ptr<Markets::SlotModel>> Wares() {
    List<std::shared_ptr<Markets::SlotModel>> wares;
    for (const auto& [id, market] : MarketManager::instance()->GetActiveModels()) {
        if (!market->IsOffered()) continue;
        for (const auto& slot : market->slotModels) {
            if (IsForSpending(slot->cost.currencyId)) wares.push_back(slot);
        }
    }
    return wares;
}

void BuyAll(Markets::SlotModel& slot, int64_t tokensKept) {
    const auto& [currency, price] = slot.cost;
    const int64_t kept = currency == ItemIds::kToken ? tokensKept : 0;
    while (!slot.IsSoldOut() && InventoryManager::instance()->CanPayCurrency(currency, price + kept)) {
        Reward ware(*slot.slotReward);
        if (!RewardsManager::instance()->CollectReward(ware)) return;
        InventoryManager::instance()->PayCurrency(currency, price);
        slot.OnSlotPurchased();
    }
}

Rule* BestRule() {
    const RulesManager& manager = *RulesManager::instance();
    const auto price = [](const Rule* rule) {
        return int64_t{rule->GetTotalUpgradeCost()} * (rule->isMultiplying ? 1 : kWorthOfMultiplying);
    };
    Rule* best = nullptr;
    for (const auto& [id, rule] : manager.rules) {
        if (rule->ruleCurrency != RuleCurrency::Nugget || rule->IsMaxLevel() || manager.IsRuleBlocked(*rule)) continue;
        if (!best || price(rule.get()) < price(best)) best = rule.get();
    }
    return best;
}

// Every nugget goes in, since the generator stands still while its bucket is full.
void LevelRules() {
    while (Rule* rule = BestRule()) {
        const int64_t owned = InventoryManager::generalInventory().Item(ItemIds::kNugget);
        if (owned == 0) return;
        const int nuggets = static_cast<int>(std::min<int64_t>(owned, rule->GetActualUpgradeCost()));
        InventoryManager::instance()->PayCurrency(ItemIds::kNugget, nuggets);
        rule->AddNuggets(nuggets);
    }
}

void TakeOffAllGear() {
    for (const auto& [id, weapon] : InventoryManager::weaponsData()) weapon->UnequipFromHero();
    for (const auto& [id, trinket] : TrinketsManager::trinketCollection) trinket->UnequipFromHero();
}

void AutoEquip(HeroData& hero) {
    WeaponsManager& weapons = *WeaponsManager::instance();
    for (const std::string_view weaponClass : kWeaponClasses) {
        if (WeaponData* best = weapons.GetMostPowerfullWeapon(hero, weaponClass)) weapons.EquipWeapon(hero, best);
    }
    for (const TrinketType slot : kTrinketSlots) {
        if (TrinketInstance* best = TrinketsManager::GetMostPowerfullTrinket(hero, slot))
            TrinketsManager::EquipTrinketOnHero(hero.id(), *best);
    }
}

template <class Item, class InSlot>
List<std::shared_ptr<Item>> Surplus(const OrderedMap<int, std::shared_ptr<Item>>& owned, InSlot inSlot) {
    List<std::shared_ptr<Item>> free;
    for (const auto& [id, item] : owned) {
        if (inSlot(*item) && !item->isUsed()) free.push_back(item);
    }
    free.Sort([](const auto& a, const auto& b) { return a->power.Get() < b->power.Get(); });
    free.resize(std::max(free.count() - kSparesKept, 0));
    return free;
}

void ScrapSurplus() {
    for (const WeaponType slot : kWeaponSlots) {
        const auto inSlot = [&](const WeaponData& weapon) { return weapon.slot() == slot; };
        for (const auto& weapon : Surplus(InventoryManager::weaponsData(), inSlot))
            WeaponsManager::instance()->ScrapWeapon(*weapon);
    }
    for (const TrinketType slot : kTrinketSlots) {
        const auto inSlot = [&](const TrinketInstance& trinket) { return trinket.GetTrinketType() == slot; };
        for (const auto& trinket : Surplus(TrinketsManager::trinketCollection, inSlot))
            TrinketsManager::ScrapTrinket(*trinket);
    }
}

// The cheapest step first, so that the scrap goes furthest.
template <class Item>
void Improve(const OrderedMap<int, std::shared_ptr<Item>>& owned) {
    const auto price = [](const Item* item) { return item->GetLevelCost(item->currentRow()); };
    while (true) {
        Item* next = nullptr;
        for (const auto& [id, item] : owned) {
            if (!item->isUsed() || !(item->CanUpgrade() || item->CanEvolve())) continue;
            if (!next || price(item.get()) < price(next)) next = item.get();
        }
        if (!next) return;
        next->CanUpgrade() ? next->Upgrade() : next->Evolve();
    }
}

}  // namespace

List<HeroData*> Quartermaster::BestSquad(int size, std::string_view missionId) {
    using Picker = HeroSelectionHeroesList;
    const Mission* mission = MissionManager::FindMission(missionId);
    const Picker::Requirements requirements(mission ? mission->entryRequirments() : List<std::string>());
    List<HeroData*> squad;
    for (const auto& [id, hero] : HeroesManager::heroRoster()) {
        const std::string& busyIn = hero->attachedToMission();
        if (hero->IsHeroUnlocked() && (busyIn.empty() || busyIn == missionId) &&
            Picker::GetHeroStatus(*hero, false, requirements, GameMode::Story) == Picker::HeroStatus::Eligible)
            squad.push_back(hero.get());
    }
    const auto fitness = [&](const HeroData* hero) {
        return std::tuple(requirements.heroIds.Contains(hero->id()), !mission || hero->stars() >= mission->minStars(),
                          hero->GetBaseHeroPower());
    };
    squad.Sort([&](const HeroData* a, const HeroData* b) { return fitness(a) > fitness(b); });
    squad.resize(std::min(size, squad.count()));
    return squad;
}

void Quartermaster::Recruit(std::string_view missionId) {
    Summon();
    EvolveHeroes(missionId);
    LevelRules();
    GameStateManager::Instance()->RequestSave();
}

// The best heroes' shards come first. The tokens that the squad's next star can spare then go into blueprints, and the
// markets' own currencies into whatever they buy.
void Quartermaster::GoShopping(std::string_view missionId) {
    const int64_t kept = PriceOfNextStar(BestSquad(kLargestSquad, missionId));
    const auto wares = Wares();
    for (const HeroData* hero : MostPromising(missionId)) {
        for (const auto& slot : wares) {
            if (slot->slotReward->GetPrimaryTag() == hero->id()) BuyAll(*slot, kept);
        }
    }
    for (const auto& slot : wares) {
        if (slot->slotReward->rewardType == RewardType::BluePrint || slot->cost.currencyId != ItemIds::kToken)
            BuyAll(*slot, kept);
    }
    EvolveHeroes(missionId);
    GameStateManager::Instance()->RequestSave();
}

void Quartermaster::Equip(const List<HeroData*>& squad) {
    TakeOffAllGear();
    for (HeroData* hero : squad) AutoEquip(*hero);
}

void Quartermaster::Outfit(const List<HeroData*>& squad) {
    Equip(squad);
    ScrapSurplus();
    Improve(InventoryManager::weaponsData());
    Improve(TrinketsManager::trinketCollection);
    GameStateManager::Instance()->RequestSave();
}

std::string Quartermaster::Stocktaking() {
    const auto heroes = std::ranges::count_if(HeroesManager::heroRoster(),
                                              [](const auto& entry) { return entry.second->IsHeroUnlocked(); });
    int rules = 0, levels = 0;
    for (const auto& [id, rule] : RulesManager::instance()->rules) {
        rules += rule->currentLevel > 0;
        levels += rule->currentLevel;
    }
    int64_t power = 0;
    List<int> stars;
    for (const HeroData* hero : BestSquad(kLargestSquad, {})) {
        power += hero->GetHeroPower();
        stars.push_back(hero->stars());
    }
    return fmt::format("{} heroes, {} rules with {} levels, power {} at {} stars", heroes, rules, levels, power,
                       fmt::join(stars, "+"));
}

std::string Quartermaster::Leftovers() {
    List<std::string> items;
    for (const std::string_view id : ItemIds::kFixed) {
        if (const int64_t owned = InventoryManager::generalInventory().Item(id); owned > 0)
            items.push_back(fmt::format("{} {}", id, owned));
    }
    return Strings::Join(items, ", ");
}
