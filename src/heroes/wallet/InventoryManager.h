#pragma once

#include <memory>

#include "core/singletons/LoomSingleton.h"
#include "heroes/wallet/CurrencyValue.h"
#include "heroes/wallet/Inventory.h"
#include "heroes/wallet/ItemIds.h"

class WeaponData;

// The wallet: the gold of each mission, the balance of every other item, and the owned weapons. The tables belong to
// the profile, which saves them; whoever changes gold or weapons requests the save.
class InventoryManager : public LoomSingleton<InventoryManager> {
public:
    using Weapons = OrderedMap<int, std::shared_ptr<WeaponData>>;

    // By mission id.
    static OrderedMap<std::string, Inventory>& inventories();
    static InventoryWrapper generalInventory();
    // By instance id.
    static Weapons& weaponsData();

    // These concern the current mission. Without one there is no gold, and more than there is cannot be spent.
    GVNumber GetCurrentGold() const;
    void AddGold(const GVNumber& value);
    bool ConsumeGold(const GVNumber& value);

    // An item that the wallet does not know has a balance of 0.
    bool CanPayCurrency(std::string_view id, int64_t amount) const;
    bool CanPayCurrencies(const List<CurrencyValue>& costs) const;
    // Callers check first. A price that cannot be paid in full is reported and refused, and nothing is taken.
    bool PayCurrency(std::string_view id, int64_t amount);
    bool PayCurrencies(const List<CurrencyValue>& costs);

    // Ignores an id that the wallet does not know.
    void AddInventoryItem(const std::string& id, int64_t amount);
    bool RemoveInventoryItem(std::string_view id, int64_t amount);

    int64_t GetShardsForHero(std::string_view heroId) const;
    // A locked hero spends them on stars at once.
    void AddHeroShards(const std::string& heroId, int count);

    // Returns the instance id, or -1 when no weapon was made.
    int CreateNewWeapon(const std::string& weaponId, bool skipAnalytics = false);
    // Null when no such weapon is owned.
    static WeaponData* GetWeaponData(int id);
    bool TooManyWeapons() const;

    // The player's lifetime purchases in dollars, remembered across starts at which the server does not tell.
    float GetCurrentLTVValue();

private:
    void OnCreate() override;
    void OnStart() override;
};
