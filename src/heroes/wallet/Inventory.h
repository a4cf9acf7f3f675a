#pragma once

#include <string>
#include <string_view>

#include "core/numbers/GVNumber.h"

// The purse of one mission. Gold never leaves the mission in which it was earned.
struct Inventory {
    GVNumber gold;
};

// The balances of everything but gold, by item id. It works on the profile's table in place, announces every write,
// and requests a save for it.
class InventoryWrapper {
public:
    using Table = OrderedMap<std::string, ProtectedLong>;

    explicit InventoryWrapper(Table& inventory) : _inventory(&inventory) {}

    // 0 for an id that is absent.
    int64_t Item(std::string_view id) const;
    // Adds an absent id. Raises OnCurrencyChanged even when the amount stays the same.
    void SetItem(std::string_view id, int64_t amount);
    bool ContainsKey(std::string_view id) const { return _inventory->Contains(id); }
    List<std::string> Keys() const { return _inventory->Keys(); }

private:
    Table* _inventory;
};
