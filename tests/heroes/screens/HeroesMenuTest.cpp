/*
 * Drives the heroes collection screen of a launched game through its button, dropdowns and back
 * key, and checks what the list then holds. The tests shape the roster through HeroesManager, open
 * the screen, and read the outcome with Listed, which gives the heroes in display order as
 * pointers, so comparisons are by identity. The menu is reached through its singleton, so Open has
 * to run before the helpers look for its parts.
 */
#include "engine/input/Input.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/screens/collections/CustomDropdown.h"
#include "heroes/screens/collections/HeroesMenu.h"
#include "home/BottomContentMenu.h"
#include "missions/map/MapManager.h"
#include "missions/mines/MiningManager.h"
#include "support/GameTest.h"

namespace {

class HeroCollection : public GameTest {
protected:
    void SetUp() override { Launch(); }

    static HeroesMenu& menu() { return *HeroesMenu::instance(); }
    static GameObject& part(std::string_view name) { return *menu().gameObject().FindDescendant(name); }
    static void Open() {
        BottomContentMenu::instance()->ShowHeroes();
        RunFrame();
    }
    static void Pick(std::string_view filter, int option) {
        part(filter).GetComponent<CustomDropdown>()->SetValue(option);
    }
    static List<HeroData*> Listed() {
        List<HeroData*> heroes;
        for (int index = 0; index < menu().GetDisplayedElementLength(); ++index)
            heroes.push_back(menu().GetHeroData(index));
        return heroes;
    }
};

// Two owned heroes lead the list, so swapping the first two entries is the whole expected change.
// From index 2 on, the heroes must keep their order.
TEST_F(HeroCollection, ThePowerButtonReversesOnlyTheOwnedHeroes) {
    HeroData* strongest = HeroesManager::FindHero("H_014_Houston");
    strongest->SetStars(5);
    Open();
    List<HeroData*> expected = Listed();
    EXPECT_EQ(expected[0], strongest);
    EXPECT_EQ(expected[2]->rarity(), "3Epic");
    EXPECT_TRUE(expected.Contains(HeroesManager::FindHero("H_093_Arlington"))) << "listed while guilds are open";
    part("PowerButton").GetComponent<Button>()->Click();
    std::swap(expected[0], expected[1]);
    EXPECT_EQ(Listed(), expected);
}

TEST_F(HeroCollection, FiltersAndOrdersCombineAndTheScoreFollows) {
    HeroData* tank = HeroesManager::FindHero("H_018_Billings");
    tank->SetStars(3);
    tank->SetAttachedToMission("Miss_Expired");
    HeroesManager::FindHero("H_016_Harvard")->SetStars(4);
    Open();
    Pick("ClassFilter", 3);
    Pick("RarityFilter", 5);
    EXPECT_TRUE(std::ranges::all_of(Listed(), [](HeroData* hero) { return hero->heroClass() == HeroClass::Tank; }));
    EXPECT_TRUE(std::ranges::is_sorted(Listed(), std::greater(), &HeroData::rarity));
    // The option is a position in the dropdown, not a star count: option 5 leaves the tank, which
    // was given three stars.
    Pick("StarsFilter", 5);
    EXPECT_EQ(Listed(), List<HeroData*>{tank});
    EXPECT_EQ(part("Score").GetComponentInChildren<Label>()->text(), std::to_string(tank->GetHeroPower()));
}

TEST_F(HeroCollection, NoWayOfClosingKeepsTheBackKeyOrTheMap) {
    for (const auto& [id, hero] : HeroesManager::heroRoster())
        hero->SetAttachedToMission(MiningManager::instance()->miningMissions.begin()->first);
    int backPresses = 0;
    EventListeners::instance()->RegisterBackButtonListener([&] { ++backPresses; });
    // The first closer is Open again, because asking for the heroes while they are showing closes
    // them.
    const Callback closers[] = {[] { Open(); }, [] { menu().HideContentTemporary(); },
                                [] { part("Location").GetComponent<Button>()->Click(); }};
    for (const Callback& close : closers) {
        Open();
        EXPECT_FALSE(MapManager::instance()->mapControls);
        close();
        EXPECT_FALSE(menu().IsContentActive());
        EXPECT_TRUE(MapManager::instance()->mapControls);
        // The press reaches the test's listener only if the menu has let go of the key, so three
        // closers must add up to three presses.
        InputFeed::PressBack();
        RunFor(0.5);
    }
    EXPECT_EQ(backPresses, 3);
}

}  // namespace
