/*
 * Builds the filter and sort dropdowns of a collection, shows each pick, and decides which items
 * pass and in what order. SetDropdown gives a menu its options; after that a pick updates the
 * closed dropdown and raises `changed`, and the list's owner calls Apply, which relies on Passes
 * and Precedes. The picks live in the dropdowns' own values, where 0 means no pick, and the power
 * order lives in sortDescending_.
 */
#include "heroes/screens/collections/DropdownBar.h"

#include <cctype>

#include "core/locale/Locale.h"
#include "core/util/CommonUtils.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "heroes/roster/HeroData.h"
#include "heroes/screens/collections/CustomDropdown.h"

REGISTER_COMPONENT(DropdownBar)
REGISTER_ACTIONS(DropdownBar, FlipPowerOrder)

namespace {

constexpr std::string_view kAscendingKey = "Ascending";
constexpr std::string_view kDescendingKey = "Descending";

void AppendOrderOptions(List<FilterOption>& options) {
    for (const std::string_view order : {kAscendingKey, kDescendingKey}) {
        const std::string word(order);
        options.push_back({word, DropdownBar::TextOr("String_" + word, word), "Star" + word});
    }
}

std::string DefaultTitleOf(const DropdownMenu& menu) {
    return CommonUtils::FirstCharToUpper(Locale::GetString(menu.titleKey));
}

const Sprite* DefaultSymbolOf(const DropdownMenu& menu) {
    return Sprite::Find(fmt::format("Default{}", EnumName(menu.type)));
}

void ClearPick(DropdownMenu& menu) {
    menu.SetDefaultValues(DefaultTitleOf(menu), DefaultSymbolOf(menu));
}

}  // namespace

// The value is set silently, so a reset raises no valueChanged and through it no `changed`.
// Callers that need the list rebuilt must see to that themselves, as ResetFilterButtonPress does.
void DropdownMenu::SetDefaultValues(std::string_view text, const Sprite* sprite) {
    title->SetText(text);
    symbol->SetSprite(sprite);
    dropdown->SetValueSilently(0);
    resetFilterButton->gameObject().SetActive(false);
}

std::string_view DropdownMenu::PickedKey() const {
    if (dropdown->value() == 0) return {};
    // "All" has no key, so the keys lag the options by one: value 3 of the rarity dropdown reads
    // index 2, "3Epic".
    return stringsForDropdown[dropdown->value() - 1];
}

std::string DropdownBar::TextOr(std::string_view key, std::string_view fallback) {
    return Locale::StringExists(key) ? Locale::GetString(key) : std::string(fallback);
}

std::string DropdownBar::AddSpaceInString(std::string word) {
    // Walking from the end keeps the indexes still to be visited valid after an insert. A capital
    // at index 1 gets no space before it.
    for (auto index = std::ssize(word) - 1; index >= 2; --index) {
        if (std::isupper(static_cast<unsigned char>(word[index]))) word.insert(index, " ");
    }
    return word;
}

void DropdownBar::SetRarityDropdown() {
    List<FilterOption> options;
    for (const char* name : {"Common", "Rare", "Epic"}) {
        // The count before each push numbers the keys "1Common", "2Rare" and "3Epic". Passes
        // compares them whole with item.rarity, so the digit is part of the match.
        const std::string key = fmt::format("{}{}", options.count() + 1, name);
        options.push_back({key, TextOr(key, name), name});
    }
    AppendOrderOptions(options);
    SetDropdown(SortType::Rarity, options);
}

void DropdownBar::SetStarsDropdown(int maxStars) {
    List<FilterOption> options;
    // A maximum of 5 gives keys "5" down to "1" and sprites "5Star5" down to "1Star5". The texts
    // stay empty, which ShowPick and SetCurrentDropdownList test for.
    for (int stars = maxStars; stars > 0; --stars)
        options.push_back({std::to_string(stars), "", fmt::format("{}Star{}", stars, maxStars)});
    AppendOrderOptions(options);
    SetDropdown(SortType::Stars, options);
}

void DropdownBar::SetDropdown(SortType type, const List<FilterOption>& options) {
    DropdownMenu& menu = MenuOf(type);
    List<DropdownOption> shown{{CommonUtils::FirstCharToUpper(Locale::GetString("String_all"))}};
    for (const FilterOption& option : options) {
        menu.stringsForDropdown.push_back(option.key);
        shown.push_back({CommonUtils::FirstCharToUpper(option.text), Sprite::Find(option.spriteName)});
    }
    menu.dropdown->SetOptions(std::move(shown));
    menu.dropdown->valueChanged.Add(this, [this, type](int) {
        ShowPick(MenuOf(type));
        changed();
    });
    menu.dropdown->Initialize({this, [this, type](CustomDropdown&) { SetCurrentDropdownList(type); }},
                              {this, &DropdownBar::CurrentDropdownListClose});
    menu.resetFilterButton->AddListener(this, [this, type] { ResetFilterButtonPress(MenuOf(type)); });
}

void DropdownBar::SetListsToDefault() {
    SetPowerOrder(-1);
    for (DropdownMenu& menu : dropdownMenu) ClearPick(menu);
}

void DropdownBar::FlipPowerOrder() {
    SetPowerOrder(-sortDescending_);
    changed();
}

bool DropdownBar::IsOrder(std::string_view key) {
    return key == kAscendingKey || key == kDescendingKey;
}

bool DropdownBar::Passes(const DropdownMenu& menu, const CollectionTraits& item) {
    const std::string key(menu.PickedKey());
    // An item that is not owned passes no star filter, whatever stars it carries. The tag lookup
    // at the end needs item.tags to be set.
    if (menu.type == SortType::Stars) return item.owned && std::to_string(item.stars) == key;
    if (menu.type == SortType::Rarity) return item.rarity == key;
    return item.tags->Contains(key);
}

bool DropdownBar::Precedes(const DropdownMenu& menu, const CollectionTraits& a, const CollectionTraits& b) const {
    const int direction = menu.PickedKey() == kDescendingKey ? -1 : 1;
    // Ranks compare grade first and power second, each negated where the larger should lead. Two
    // items of 5 stars with powers 300 and 100, sorted descending with the highest power first,
    // give (-5, -300) before (-5, -100).
    const auto rank = [&](const CollectionTraits& item) {
        const int grade = menu.type == SortType::Stars ? item.stars : HeroData::GetRarityInteger(item.rarity);
        return std::pair(direction * grade, sortDescending_ * item.power);
    };
    return rank(a) < rank(b);
}

DropdownMenu& DropdownBar::MenuOf(SortType type) {
    const int index = dropdownMenu.FindIndex([&](const DropdownMenu& menu) { return menu.type == type; });
    if (index < 0) throw GameError(fmt::format("the bar has no dropdown of kind {}", EnumName(type)));
    return dropdownMenu[index];
}

void DropdownBar::SetPowerOrder(int factor) {
    sortDescending_ = factor;
    powerButtonImage->SetSprite(Sprite::Find(factor < 0 ? "PowerDescending" : "PowerAscending"));
}

void DropdownBar::ShowPick(DropdownMenu& menu) {
    if (menu.PickedKey().empty()) return ClearPick(menu);
    const DropdownOption& option = menu.dropdown->options()[menu.dropdown->value()];
    menu.resetFilterButton->gameObject().SetActive(true);
    menu.title->SetText(option.text.empty() ? DefaultTitleOf(menu) : option.text);
    if (menu.type == SortType::Stars) return menu.symbol->SetSprite(Sprite::Find("SelectedStar"));
    // Order options have sprites of their own in the open list, but the closed dropdown keeps its
    // default symbol for them.
    menu.symbol->SetSprite(option.image && !IsOrder(menu.PickedKey()) ? option.image : DefaultSymbolOf(menu));
}

void DropdownBar::SetCurrentDropdownList(SortType type) {
    currentSort = type;
    const DropdownMenu& menu = MenuOf(type);
    menu.arrowTransform->SetLocalScale({1, -1, 1});
    for (ScaleImage* picture : menu.dropdown->gameObject().GetComponentsInChildren<ScaleImage>()) {
        if (picture->GetComponentInChildren<Label>()->text().empty()) picture->SetImage();
    }
}

void DropdownBar::CurrentDropdownListClose() {
    // Reading currentSort also resets it. Each close must follow an open, because MenuOf throws
    // for a type that the bar lacks.
    MenuOf(std::exchange(currentSort, SortType::Empty)).arrowTransform->SetLocalScale(Vec3(1));
}

void DropdownBar::ResetFilterButtonPress(DropdownMenu& menu) {
    ClearPick(menu);
    changed();
}
