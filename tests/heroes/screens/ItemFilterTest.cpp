/*
 * Builds small screens around an item filter and checks which of the player's weapons or trinkets
 * it lists. A test creates its gear first and then calls Show, which keeps the built screen in the
 * fixture. Pick looks for dropdowns inside that screen, so it works only after Show.
 */
#include "heroes/screens/collections/CustomDropdown.h"
#include "heroes/screens/collections/ItemFilter.h"
#include "support/GearTest.h"

namespace {

class ItemFilters : public GearTest {
protected:
    template <class Filter>
    Filter& Show() {
        // The filter's type name becomes an element of the markup, so one layout serves different
        // filters. Its attributes refer to the bar, list and empty notice by object name.
        screen = Build(fmt::format(R"(<Rect>
            <{} dropdownBar="Bar" listContainer="Cells" noResultObject="Nothing"/>
            <Use template="Collections/Bar" third="Perk" fourth="Type"/><Rect name="Cells"/><Rect name="Nothing"/>
            </Rect>)",
                                   TypeName<Filter>()),
                       Scenes::Find("MainCanvas"));
        screen->GetComponent<Filter>()->Setup();
        return *screen->GetComponent<Filter>();
    }
    void Pick(std::string_view filter, int option) const {
        screen->FindDescendant(filter)->GetComponent<CustomDropdown>()->SetValue(option);
    }

    Ref<GameObject> screen;
};

TEST_F(ItemFilters, WeaponTypesMatchTheirTags) {
    LaunchUnarmed();
    const std::pair<int, const char*> cases[] = {{2, "W_S_RIF_C_02"}, {8, "W_R_DHG_C_01"}, {13, "W_R_SMG_C_01"}};
    for (const auto& [option, id] : cases) NewWeapon(id);
    const WeaponsFilter& filter = Show<WeaponsFilter>();
    for (const auto& [option, id] : cases) {
        Pick("TypeFilter", option);
        ASSERT_EQ(filter.currentWeaponData().count(), 1) << id;
        EXPECT_EQ(filter.currentWeaponData()[0]->weaponId, id);
    }
    // The last weapon type is still selected, so both filters apply together and nothing is left
    // to list.
    Pick("StarsFilter", 1);
    EXPECT_TRUE(screen->FindDescendant("Nothing")->activeSelf());
}

TEST_F(ItemFilters, TrinketsOfLockedOrUnknownHeroesAreLeftOutAndTheStrongestLeads) {
    Launch();
    NewTrinket("T_1_C_01");
    NewTrinket("T_1_C_02", 3);
    NewTrinket("T_1_C_03").EquipOnHero("H_016_Harvard");
    NewTrinket("T_1_C_03").EquipOnHero(dottie().id());
    const auto retired = profile().heroRoster[dottie().id()];
    // The hero goes after the trinket was equipped, so that trinket names someone the profile no
    // longer lists. It and Harvard's drop out, which leaves two of four.
    profile().heroRoster.Remove(retired->id());
    const TrinketsFilter& filter = Show<TrinketsFilter>();
    ASSERT_EQ(filter.currentTrinketData().count(), 2);
    EXPECT_EQ(filter.currentTrinketData()[0]->trinketId, "T_1_C_02");
}

}  // namespace
