#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"

class Button;
class CustomDropdown;
class Image;
class Label;
class Sprite;

ENUM(SortType, Empty, Rarity, Stars, Power, Squads, Perk, Class, Type);

// One dropdown of a bar, with the parts that show its pick while it is closed.
struct DropdownMenu {
    void SetDefaultValues(std::string_view text, const Sprite* sprite);
    // The match key of the pick; empty for "All".
    std::string_view PickedKey() const;

    FIELDS(type, dropdown, symbol, title, titleKey, arrowTransform, resetFilterButton)

    SortType type = SortType::Empty;
    Ref<CustomDropdown> dropdown;
    // The match keys of the options after "All".
    List<std::string> stringsForDropdown;
    Ref<Image> symbol;
    Ref<Label> title;
    // The text shown while nothing is picked.
    std::string titleKey;
    Ref<Transform> arrowTransform;
    Ref<Button> resetFilterButton;
};

struct FilterOption {
    std::string key;
    std::string text;
    std::string spriteName;
};

// What the bar needs to know of a hero or a piece of gear.
struct CollectionTraits {
    std::string_view rarity;
    int stars = 0;
    int64_t power = 0;
    const OrderedSet<std::string>* tags = nullptr;
    bool owned = true;
};

// The dropdowns and the power button above a list of heroes or gear. Each dropdown either filters the list or reorders
// it; the list's owner listens to `changed` and passes its items through Apply.
class DropdownBar : public Component {
public:
    // The text of that key where the locale has one.
    static std::string TextOr(std::string_view key, std::string_view fallback);
    // "SkipWave" gives "Skip Wave".
    static std::string AddSpaceInString(std::string word);

    void SetRarityDropdown();
    void SetStarsDropdown(int maxStars);
    // "All" comes before the options. Each kind is set once.
    void SetDropdown(SortType type, const List<FilterOption>& options);

    // Drops every pick and puts the highest power first, without raising `changed`.
    void SetListsToDefault();
    void FlipPowerOrder();
    // -1 while the highest power comes first, else 1.
    int sortDescending() const { return sortDescending_; }

    // Applies the picks in the order of the bar. An earlier order breaks the ties of a later one.
    template <class Item, class Describe>
    void Apply(List<Item>& items, Describe describe) const {
        for (const DropdownMenu& menu : dropdownMenu) {
            if (menu.PickedKey().empty()) continue;
            if (IsOrder(menu.PickedKey())) {
                items.Sort([&](const Item& a, const Item& b) { return Precedes(menu, describe(a), describe(b)); });
            } else {
                items.RemoveIf([&](const Item& item) { return !Passes(menu, describe(item)); });
            }
        }
    }

    FIELDS(dropdownMenu, powerButtonImage)

    Event<> changed;

private:
    static bool IsOrder(std::string_view key);
    static bool Passes(const DropdownMenu& menu, const CollectionTraits& item);
    bool Precedes(const DropdownMenu& menu, const CollectionTraits& a, const CollectionTraits& b) const;

    DropdownMenu& MenuOf(SortType type);
    void SetPowerOrder(int factor);
    void ShowPick(DropdownMenu& menu);
    void SetCurrentDropdownList(SortType type);
    void CurrentDropdownListClose();
    void ResetFilterButtonPress(DropdownMenu& menu);

    List<DropdownMenu> dropdownMenu;
    Ref<Image> powerButtonImage;
    // The dropdown whose list is open.
    SortType currentSort = SortType::Empty;
    int sortDescending_ = -1;
};
