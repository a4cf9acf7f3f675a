/*
 * Lists the roster as cards in a pooled grid. SortItems takes a snapshot of the roster, sorts it,
 * lets the dropdown bar apply its picks, and keeps the outcome in currentHeroData. The grid
 * callbacks, the index accessors and the collection score all read that one list, so they agree
 * with each other. Hiding has two levels: HideContentTemporary gives the map back, and HideContent
 * also closes the tab in the bottom menu.
 */
#include "heroes/screens/collections/HeroesMenu.h"

#include "engine/base/Strings.h"
#include "engine/text/Utf8.h"
#include "guilds/GuildsRaidsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/screens/collections/HeroItem.h"
#include "home/BottomContentMenu.h"
#include "missions/map/MapManager.h"

REGISTER_COMPONENT(HeroesMenu)
REGISTER_ACTIONS(HeroesMenu, HideContent)

namespace {

constexpr std::string_view kRaidOnlyHero = "H_093_Arlington";
constexpr HeroClass kFilteredClasses[] = {HeroClass::DPS, HeroClass::Support, HeroClass::Tank};

// A hero with its power worked out once, rather than at every comparison.
struct ListedHero {
    HeroData* hero;
    CollectionTraits traits;
};

List<ListedHero> ListRoster() {
    const bool raidsBlocked = GuildsRaidsManager::instance()->BlockGuildsAndRaids();
    List<ListedHero> heroes;
    for (const auto& [id, hero] : HeroesManager::heroRoster()) {
        // While guilds and raids are blocked this hero is left out of the list, owned or not.
        if (raidsBlocked && id == kRaidOnlyHero) continue;
        const bool owned = hero->IsHeroUnlocked(true);
        // The traits point at the hero's own tags instead of copying them, so a listed entry must
        // not outlive its hero.
        heroes.push_back({hero.get(), {hero->rarity(), hero->stars(), hero->GetHeroPower(), &hero->Tags(), owned}});
    }
    return heroes;
}

// Owned heroes by power, then the others with the hardest to get first.
bool HeroPrecedes(const ListedHero& a, const ListedHero& b, int powerOrder) {
    // Ownership is settled before the power order comes in, so reversing the sort does not lift a
    // locked hero above an owned one.
    if (a.traits.owned != b.traits.owned) return a.traits.owned;
    if (a.traits.owned) {
        // The factor flips the comparison. With 1, power 100 precedes 200; with -1 the test is
        // -200 < -100, so 200 comes first.
        if (a.traits.power != b.traits.power) return powerOrder * a.traits.power < powerOrder * b.traits.power;
    } else {
        if (a.traits.rarity != b.traits.rarity) return a.traits.rarity > b.traits.rarity;
        // If a needs 5 stars and b needs 3, the difference is 2 and a goes first.
        const int moreStars = a.hero->unlockRequiredStars() - b.hero->unlockRequiredStars();
        if (moreStars != 0) return moreStars > 0;
    }
    // Settles ties by id, higher first, so heroes of equal standing do not depend on the order in
    // which the roster was walked.
    return a.hero->id() > b.hero->id();
}

bool IsClassTag(std::string_view tag) {
    return std::ranges::any_of(kFilteredClasses, [&](HeroClass each) { return EnumName(each) == tag; });
}

}  // namespace

void HeroesMenu::OnEnable() {
    // Registered only while enabled; OnDisable has to name the same method to undo it.
    GlobalCallbacks::OnGoToHeroLocation.Register(this, &HeroesMenu::HideContent);
}

void HeroesMenu::OnDisable() {
    GlobalCallbacks::OnGoToHeroLocation.Unregister(this, &HeroesMenu::HideContent);
}

void HeroesMenu::ShowContent() {
    if (IsContentActive()) return HideContent();
    CollectionItemsGeneric::ShowContent();
    MapManager::instance()->DisableControls(false);
    MakeVisibleContent(true);
    SetListsToDefault();
    FitColumns();
}

void HeroesMenu::HideContent() {
    HideContentTemporary();
    BottomContentMenu::instance()->CloseMenu(MainMenuButton::Heroes);
}

// The map gets its controls back because the next tab may open nothing; a screen that opens takes them again.
void HeroesMenu::HideContentTemporary() {
    // Without this test, hiding a closed tab would hand the controls back to the map while another
    // screen may be holding them.
    if (!IsContentActive()) return;
    CollectionItemsGeneric::HideContentTemporary();
    MapManager::instance()->EnableControls();
    MapManager::instance()->requestCityPlatesUpdate = true;
}

int HeroesMenu::maxStars() const {
    return HeroData::kMaxStars;
}

void HeroesMenu::SetSquadsPerkDropdown() {
    // Works on a copy, so that removing and sorting leave the manager's own entries alone.
    List<SquadEntry> squads = HeroesManager::instance()->squadData->entries;
    // The classes have a dropdown of their own, so tags that name one of them are not offered as
    // squads.
    squads.RemoveIf([](const SquadEntry& squad) { return IsClassTag(squad.tagName); });
    squads.Sort();
    List<FilterOption> options;
    for (const SquadEntry& squad : squads) {
        // Spaces are dropped for the key only: a tag "Night Watch" looks up
        // "String_Squad_NightWatch", with the tag itself as the fallback text.
        const std::string key = "String_Squad_" + Strings::Replace(squad.tagName, " ", "");
        options.push_back({squad.tagName, DropdownBar::TextOr(key, squad.tagName), squad.tagName});
    }
    dropdownBar->SetDropdown(SortType::Squads, options);
}

void HeroesMenu::SetClassTypeDropdown() {
    List<FilterOption> options;
    for (const HeroClass heroClass : kFilteredClasses) {
        const std::string name(EnumName(heroClass));
        options.push_back({name, DropdownBar::TextOr("String_" + Utf8::ToLower(name), name), name});
    }
    dropdownBar->SetDropdown(SortType::Class, options);
}

void HeroesMenu::SortItems() {
    List<ListedHero> heroes = ListRoster();
    const int powerOrder = dropdownBar->sortDescending();
    heroes.Sort([&](const ListedHero& a, const ListedHero& b) { return HeroPrecedes(a, b, powerOrder); });
    // The bar sees only the traits of each entry, which is how the same filtering serves heroes,
    // weapons and trinkets.
    dropdownBar->Apply(heroes, std::mem_fn(&ListedHero::traits));

    // The list has to be complete before SetDataSource, because the grid takes its cell count and
    // contents from it.
    currentHeroData.clear();
    for (const ListedHero& listed : heroes) currentHeroData.push_back(listed.hero);
    noResultObject->SetActive(currentHeroData.empty());
    // Stopped before the position is set, so that a scroll still in motion does not carry on over
    // the new list.
    scrollRectCollection->StopMovement();
    heroesGrid->SetDataSource(this);
    scrollRectCollection->SetVerticalPosition(1);
    CalculatePower();
}

void HeroesMenu::CalculatePower() {
    collectionScore = HeroesManager::instance()->GetCollectionPower(currentHeroData);
    ShowCollectionScore();
}

void HeroesMenu::cellSetup(int index, GameObject& cell) {
    HeroItem& card = *cell.GetComponent<HeroItem>();
    // The card needs its position to open the hero's page there. The index must lie within
    // currentHeroData.
    card.index = index;
    card.SetData(*currentHeroData[index]);
}
