/*
 * Manages what the player owns: gold in a purse for each mission, all other currencies in one
 * general table, and weapons by number. The data itself lives in GameLoadingManager, and the
 * accessors here hand out references or a thin wrapper, so changes land there directly. Payments
 * check the whole price before they write anything. Gains and new weapons are stored first and
 * announced afterwards, so that listeners and analytics find the new state.
 */
#include "heroes/wallet/InventoryManager.h"

#include "battle/combat/weapons/Weapon.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "devtools/SimulationManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/EquipmentCheck.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/crash/CrashlyticsManager.h"
#include "tutorial/TasksManager.h"

REGISTER_COMPONENT(InventoryManager)

namespace {

// Saves from before this version hold equipment in a form that cannot be trusted.
constexpr char kEquipmentVersion[] = "0.4.1";
// Dollars. Anything less means that the server did not tell.
constexpr float kSmallestLifetimeValue = 0.1f;

// The first access for a mission adds an empty purse, so even reading the gold can create an
// entry.
Inventory& PurseOf(const Mission& mission) {
    return InventoryManager::inventories()[mission.missionId()];
}

}  // namespace

void InventoryManager::OnCreate() {
    LoomSingleton::OnCreate();
    for (const std::string& id : generalInventory().Keys()) AnalyticsManager::instance()->UpdateCurrencyAmount(id);
}

void InventoryManager::OnStart() {
    EquipmentCheck::Run(GameStateManager::Instance()->NeedsMigrationTo(kEquipmentVersion));
}

OrderedMap<std::string, Inventory>& InventoryManager::inventories() {
    return GameLoadingManager::instance()->gameInventories;
}

// The wrapper is returned by value but only points to the table, so a write through a temporary
// one is kept.
InventoryWrapper InventoryManager::generalInventory() {
    return InventoryWrapper(GameLoadingManager::instance()->grInventory);
}

InventoryManager::Weapons& InventoryManager::weaponsData() {
    return GameLoadingManager::instance()->wpData;
}

GVNumber InventoryManager::GetCurrentGold() const {
    const Mission* mission = MissionManager::CurrentMission();
    return mission ? PurseOf(*mission).gold : GVNumber::Zero;
}

// Without a current mission no purse receives the gold. A running simulation counts it in either
// case.
void InventoryManager::AddGold(const GVNumber& value) {
    if (const Mission* mission = MissionManager::CurrentMission()) {
        PurseOf(*mission).gold += value;
        TasksManager::Advance("collect_X_coins", value);
    }
    if (SimulationManager::instance && SimulationManager::instance->currentSimulation) {
        SimulationManager::instance->goldEarned += value;
    }
}

// Either the whole price is taken or nothing changes. The mission is told after the purse has been
// reduced.
bool InventoryManager::ConsumeGold(const GVNumber& value) {
    Mission* mission = MissionManager::CurrentMission();
    if (!mission || PurseOf(*mission).gold < value) return false;
    PurseOf(*mission).gold -= value;
    mission->OnGoldSpent(value);
    return true;
}

// An item that is absent counts as a balance of 0, so it can still pay a price of 0.
bool InventoryManager::CanPayCurrency(std::string_view id, int64_t amount) const {
    return generalInventory().Item(id) >= amount;
}

bool InventoryManager::CanPayCurrencies(const List<CurrencyValue>& costs) const {
    return std::ranges::all_of(costs, [&](const CurrencyValue& cost) {
        // A price may name one item twice.
        int64_t total = 0;
        // Adds up everything the price asks of this item. With a balance of 50 and two entries of
        // 30, each would fit alone, but the total of 60 is refused.
        for (const CurrencyValue& other : costs) {
            if (other.currencyId == cost.currencyId) total += other.value;
        }
        return CanPayCurrency(cost.currencyId, total);
    });
}

bool InventoryManager::PayCurrency(std::string_view id, int64_t amount) {
    return PayCurrencies({{std::string(id), amount}});
}

bool InventoryManager::PayCurrencies(const List<CurrencyValue>& costs) {
    if (!CanPayCurrencies(costs)) {
        CrashlyticsManager::LogCustom("Refused a payment beyond the balance: " + ToJson(costs));
        return false;
    }
    InventoryWrapper items = generalInventory();
    // The balance is read anew for each entry, so an item named twice is charged twice: 100 goes
    // to 70 and then to 40.
    for (const auto& [id, amount] : costs) items.SetItem(id, items.Item(id) - amount);
    return true;
}

void InventoryManager::AddInventoryItem(const std::string& id, int64_t amount) {
    InventoryWrapper items = generalInventory();
    // SetItem would create a missing item, so this check is what keeps an unknown id from entering
    // the table.
    if (!items.ContainsKey(id)) return;
    items.SetItem(id, ProtectedLong(items.Item(id)) += amount);
    NotificationCenter::PostNotification("ObtainedCurrency", id);
    AnalyticsManager::instance()->UpdateCurrencyAmount(id);
    if (ItemIds::IsShard(id)) AnalyticsManager::instance()->UpdateHeroesStatus();
}

// Unlike PayCurrency, this refuses an absent item even when the amount is 0, and it leaves no
// entry in the crash log.
bool InventoryManager::RemoveInventoryItem(std::string_view id, int64_t amount) {
    InventoryWrapper items = generalInventory();
    if (!items.ContainsKey(id) || items.Item(id) < amount) return false;
    items.SetItem(id, items.Item(id) - amount);
    return true;
}

int64_t InventoryManager::GetShardsForHero(std::string_view heroId) const {
    return generalInventory().Item(ItemIds::Shard(heroId));
}

void InventoryManager::AddHeroShards(const std::string& heroId, int count) {
    HeroData* hero = HeroesManager::FindHero(heroId);
    if (!hero) return CrashlyticsManager::LogCustom("Shards were given for the unknown hero " + heroId);

    InventoryWrapper items = generalInventory();
    // Shards are added only if the table already has an entry for them. The upgrade check and the
    // analytics below run in either case, and after the write, so that they see the new balance.
    if (const std::string shard = ItemIds::Shard(heroId); items.ContainsKey(shard)) {
        items.SetItem(shard, ProtectedLong(items.Item(shard)) += count);
        GlobalCallbacks::OnHeroShardsAdded.NotifyAction(heroId, count);
    }
    hero->CheckForHeroAutoUpgrade();
    AnalyticsManager::instance()->UpdateHeroesStatus();
}

int InventoryManager::CreateNewWeapon(const std::string& weaponId, bool skipAnalytics) {
    const Ref<Weapon> design = WeaponsManager::instance()->GetWeapon(weaponId);
    int highestId = -1;
    // The new id is one above the highest in use: 0, 3 and 7 lead to 8, and an empty table leads
    // to 0. Gaps are not filled, but once the highest weapon is gone its id is given out again.
    for (const auto& [id, owned] : weaponsData()) highestId = std::max(highestId, id);
    // At the largest int, adding one would overflow, so creation fails with -1, as it does for an
    // unknown design.
    if (!design || highestId == std::numeric_limits<int>::max()) {
        CrashlyticsManager::LogCustom("Could not create the weapon " + weaponId);
        return -1;
    }

    const auto weapon = std::make_shared<WeaponData>();
    weapon->id = highestId + 1;
    weapon->LinkTemplate(*design);
    weapon->UnequipFromHero();
    // The design now points to the newest weapon made from it, in place of an earlier one.
    design->wpData = weapon;
    weaponsData().Add(weapon->id, weapon);

    if (!skipAnalytics) {
        const Ref<AnalyticsManager> analytics = AnalyticsManager::instance();
        analytics->SendWeaponObtainEvent(*weapon);
        if (design->rarity == "3Epic") analytics->SendAdjustEvent("epic_unlock");
        analytics->UpdateWeaponStatus();
    }
    // Raised even when analytics are skipped. Listeners get a plain pointer, while the table
    // shares ownership of the weapon and can already find it by id.
    GlobalCallbacks::OnWeaponCreated.NotifyAction(weapon.get());
    return weapon->id;
}

WeaponData* InventoryManager::GetWeaponData(int id) {
    const std::shared_ptr<WeaponData>* weapon = weaponsData().Find(id);
    return weapon ? weapon->get() : nullptr;
}

// Reaching the limit already counts as too many: with a limit of 100, the hundredth weapon makes
// this true. Creating a weapon does not check it, so callers have to ask first.
bool InventoryManager::TooManyWeapons() const {
    return weaponsData().count() >= GameVars::maxWeaponsAndTrinkets.Value();
}

float InventoryManager::GetCurrentLTVValue() {
    // This is a reference, so a value told by the server overwrites the stored one. A told value
    // of 0 leaves a stored 4.5 as it is, and 4.5 is returned.
    float& stored = GameLoadingManager::instance()->ltvValue;
    if (const float told = GameVars::leanplumLTVValue.Value(); told > kSmallestLifetimeValue) stored = told;
    return stored;
}
