/*
 * Plays through the gear screens by tapping parts and cards found by name, then checks both the
 * hero's gear and which screens remain open. The map and the battle have separate instances of
 * these screens, chosen by the flag passed to the MenuController getters. The usual path runs from
 * a slot on the hero page to a list, then a card, then the Change button, and Back closes what
 * lies on top. The fixture launches without weapons, so the lists hold just the gear a test
 * creates.
 */
#include "engine/platform/Settings.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/screens/cards/SmallGearItems.h"
#include "heroes/screens/collections/WeaponDetailsMenu.h"
#include "heroes/screens/equip/EquipOnHero.h"
#include "heroes/screens/equip/EquipTrinketMenu.h"
#include "heroes/screens/equip/InventoryMenu.h"
#include "heroes/screens/equip/LodoutMenu.h"
#include "heroes/screens/page/HeroMenu.h"
#include "support/GearTest.h"
#include "ui/menus/MenuController.h"

namespace {

class EquipScreens : public GearTest {
protected:
    EquipScreens() {
        LaunchUnarmed();
        RunFor(6);
    }

    // Picks by position under the list's Items object. The caller has to know the order of the
    // cards and that the index exists.
    static GameObject& Cell(const Component& screen, std::string_view list, int index) {
        return Part(screen, list).Find("Items")->child(index);
    }
    // Searches the labels below the map's hero page for one that starts with the sign, which is
    // how a gain or loss after a gear change is recognised.
    static bool ShowsChange(std::string_view sign) {
        return std::ranges::any_of(HeroMenu::mapInstance()->gameObject().GetComponentsInChildren<Label>(),
                                   [&](const Ref<Label>& label) { return label->text().starts_with(sign); });
    }
    void EnterBattle() {
        // Each hero gets a weapon of their own before the battle starts, because the launch left
        // both without one.
        for (HeroData* each : {&walt(), &dottie()}) weapons().EquipWeapon(*each, &NewWeapon("W_R_HDG_C_02"));
        StartBattle();
        RunFor(3);
    }
    static void TapSlot(std::string_view slot) {
        HeroMenu& page = *HeroMenu::mapInstance();
        // The page is opened only if it is closed, so a second tap in the same test goes to the
        // page already showing.
        if (!page.IsContentActive()) page.ShowHeroMenu(walt(), 0, false);
        Tap(Part(page, slot));
    }
};

TEST_F(EquipScreens, AWeaponIsTakenFromAnotherHeroUnlessLockedAndThenSwapped) {
    WeaponData& taken = NewWeapon("W_R_SMG_C_01");
    weapons().EquipWeapon(dottie(), &taken);
    // The lock has to keep the weapon with its holder even though the other hero's list offers it.
    taken.isLocked = true;
    LodoutMenu& menu = *MenuController::instance()->GetEquipWeaponMenu(false);
    TapSlot("Ranged");
    ASSERT_TRUE(menu.IsContentActive());
    Tap(Cell(menu, "Gear", 0));
    Tap(Part(menu, "Change"));
    EXPECT_EQ(taken.heroId(), dottie().id());

    // Back closes only what the refused change put on top. The menu stays with the card still
    // picked, so Change can be tapped again at once.
    Back();
    taken.isLocked = false;
    Tap(Part(menu, "Change"));
    EXPECT_EQ(walt().rangedData(), taken.id);
    // The weapon moves and is not copied, so the previous holder's slot is now empty.
    EXPECT_EQ(dottie().GetEquippedWeapon(WeaponType::eRanged), nullptr);
    EXPECT_FALSE(menu.IsContentActive());

    const WeaponData& spare = NewWeapon("W_R_DHG_C_01");
    menu.ShowContent(taken, walt(), false);
    // The first card is the spare and not the weapon already held, which the menu was opened with.
    Tap(Cell(menu, "Gear", 0));
    Tap(Part(menu, "Change"));
    EXPECT_EQ(walt().rangedData(), spare.id);
    // In a swap the old weapon becomes free; it does not return to the hero it was taken from.
    EXPECT_FALSE(taken.isUsed());
    Back();
    // One Back was enough to close the page, so the swap had already closed the menu above it.
    EXPECT_FALSE(HeroMenu::mapInstance()->IsContentActive());
}

TEST_F(EquipScreens, ATrinketGoesIntoItsSlotAndComesOff) {
    TrinketInstance& trinket = NewTrinket("T_1_C_01");
    EquipTrinketMenu& menu = *MenuController::instance()->GetEquipTrinketMenu(false);
    // Slots count from 0 and trinket types from 1. This trinket of type 1 fits Trinket0, and the
    // list for Trinket1 has nothing to show.
    TapSlot("Trinket1");
    EXPECT_TRUE(Part(menu, "NoResult").activeInHierarchy());
    Back();
    TapSlot("Trinket0");
    Tap(Cell(menu, "Gear", 0));
    Tap(Part(menu, "Change"));
    EXPECT_EQ(trinket.heroId(), walt().id());
    EXPECT_TRUE(ShowsChange("+"));

    // Opened with the trinket the hero wears, so Unequip has something to take off.
    menu.ShowContent(&trinket, TrinketType::TrinketType_1, walt(), false);
    Tap(Part(menu, "Unequip"));
    EXPECT_FALSE(trinket.isUsed());
}

TEST_F(EquipScreens, AWeaponForOneHeroListsOnlyThatHero) {
    WeaponData& weapon = NewWeapon("W_R_SMG_C_01");
    // The tags belong to the weapon's design. With just one hero's id left among them, nobody else
    // may hold the weapon.
    weapon.weapon->tags = {};
    weapon.weapon->tags.Add(dottie().id());
    EquipOnHero& menu = *MenuController::instance()->GetEquipOnHeroMenu(false);
    menu.ShowContent(weapon, false);
    // Sorting comes before the check, so the restriction must also hold in the sorted list.
    Tap(Part(menu, "Sort"));
    // The second cell exists but its face is hidden, which is how a cell without a hero looks.
    EXPECT_FALSE(Cell(menu, "Heroes", 1).FindDescendant("Face")->activeSelf());
    Tap(Cell(menu, "Heroes", 0));
    Tap(Part(menu, "Equip"));
    EXPECT_EQ(weapon.heroId(), dottie().id());
}

TEST_F(EquipScreens, AWeaponForOneHeroIsBlockedForTheOthersAndAnEmptySlotLosesNothing) {
    WeaponData& weapon = NewWeapon("W_R_SMG_C_01");
    weapon.weapon->tags = {};
    weapon.weapon->tags.Add(dottie().id());
    LodoutMenu& menu = *MenuController::instance()->GetEquipWeaponMenu(false);
    TapSlot("Ranged");
    // The weapon is still listed for the wrong hero, but its card gives a reason, and Change has
    // no effect.
    EXPECT_EQ(Cell(menu, "Gear", 0).FindDescendant("Reason")->GetComponent<Label>()->text(), "N/A");
    Tap(Cell(menu, "Gear", 0));
    Tap(Part(menu, "Change"));
    EXPECT_FALSE(weapon.isUsed());

    // The slot is empty, so Unequip just closes the menu and must not announce a loss.
    Tap(Part(menu, "Unequip"));
    EXPECT_FALSE(menu.IsContentActive());
    EXPECT_FALSE(ShowsChange("-"));
}

TEST_F(EquipScreens, TheCardsMarkWhichWeaponIsBetter) {
    WeaponData& held = NewWeapon("W_R_SMG_C_01");
    weapons().EquipWeapon(walt(), &held);
    // The same design made stronger, so damage differs while the rate of fire stays equal.
    NewWeapon("W_R_SMG_C_01", 2);
    LodoutMenu& menu = *MenuController::instance()->GetEquipWeaponMenu(false);
    menu.ShowContent(held, walt(), false);
    Tap(Cell(menu, "Gear", 0));
    // Returns whether the up arrow and the down arrow of one stat are on, in that order.
    const auto marks = [&](std::string_view card, std::string_view stat) {
        const GameObject& row = *Part(menu, card).FindDescendant(stat);
        return std::pair(row.Find("UpArrow")->activeSelf(), row.Find("DownArrow")->activeSelf());
    };
    EXPECT_EQ(marks("Picked", "Damage"), std::pair(true, false));
    EXPECT_EQ(marks("Current", "Damage"), std::pair(false, true));
    // Equal values show neither arrow.
    EXPECT_EQ(marks("Picked", "Rate"), std::pair(false, false));
}

TEST_F(EquipScreens, ACompactCardPicksItsWeapon) {
    WeaponData& weapon = NewWeapon("W_R_SMG_C_01");
    // The attributes of the item name the children it fills, so each name must match an object
    // built by the templates and the repeat below.
    const Ref<GameObject> card = Build(R"xml(<Rect><Button/>
        <SmallWeaponItem content="Face" background="Face" power="Amount" detailsButton="." picture="Picture"
                         itemName="Name" increase="Up" decrease="Down"/>
        <Use template="Collections/GearFace"/><Use template="Kit/Icon" name="Picture"/>
        <Repeat each="Name,Up,Down"><Use template="Kit/Text" name="$(i)"/></Repeat></Rect>)xml");
    card->GetComponent<SmallWeaponItem>()->SetData(weapon, false);
    // The menu has to be open before the click. The card stands outside it, so the pick can reach
    // it only through the click.
    TapSlot("Ranged");
    card->GetComponent<Button>()->Click();
    Tap(Part(*MenuController::instance()->GetEquipWeaponMenu(false), "Change"));
    EXPECT_EQ(weapon.heroId(), walt().id());
}

TEST_F(EquipScreens, InBattleEveryScreenIsTheBattlesOwnAndBackClosesOneAtATime) {
    EnterBattle();
    const MenuController& menus = *MenuController::instance();
    HeroMenu& page = *HeroMenu::gameplayInstance();
    WeaponDetailsMenu& details = *menus.GetWeaponDetailsMenu(true);
    LodoutMenu& loadout = *menus.GetEquipWeaponMenu(true);
    // Page, details and loadout, in the order they open on top of each other.
    const auto open = [&] {
        return std::tuple(page.IsContentActive(), details.IsContentActive(), loadout.IsContentActive());
    };
    WeaponData& spare = NewWeapon("W_R_SMG_C_01", 3);
    page.ShowHeroMenu(walt(), 0, true);
    page.ShowHeroTab();
    Tap(Part(page, "Ranged"));
    Tap(Part(details, "Change"));
    Tap(Part(loadout, "RarityFilter"));
    // The open rarity filter takes the first Back, so all three screens remain. The second Back
    // closes the loadout alone.
    Back();
    EXPECT_EQ(open(), std::tuple(true, true, true));
    Back();
    EXPECT_EQ(open(), std::tuple(true, true, false));
    Tap(Part(details, "Change"));
    Tap(Cell(loadout, "Gear", 0));
    Tap(Part(loadout, "Change"));
    // A completed change closes the details together with the loadout and returns to the page.
    EXPECT_EQ(open(), std::tuple(true, false, false));
    EXPECT_NE(HeroesManager::instance()->GetWeaponOnHero(&walt(), &spare), nullptr);

    TrinketInstance& trinket = NewTrinket("T_1_C_01");
    const GVNumber health = walt().GetMaxHealth();
    Tap(Part(page, "Trinket0"));
    Tap(Cell(*menus.GetEquipTrinketMenu(true), "Gear", 0));
    Tap(Part(*menus.GetEquipTrinketMenu(true), "Change"));
    EXPECT_EQ(trinket.heroId(), walt().id());
    EXPECT_GT(walt().GetMaxHealth(), health);
    // One Back closes the page, which shows that the trinket menu had closed itself after the
    // change.
    Back();
    EXPECT_EQ(open(), std::tuple(false, false, false));
}

TEST_F(EquipScreens, SpareGearMarksOnlyAHeroWhoCanTakeIt) {
    NewWeapon("W_R_SMG_C_01");
    HeroMenu& page = *HeroMenu::mapInstance();
    // Both heroes are shown with the same spare weapon and empty hands; only the first gets the
    // marks, on the page button and on the slot.
    for (const auto& [hero, marked] : {std::pair("H_018_Billings", true), {"H_130_TomTurkey", false}}) {
        page.ShowHeroMenu(*HeroesManager::FindHero(hero), 0, false);
        EXPECT_EQ(Part(page, "HeroButton").Find("Badge")->activeSelf(), marked) << hero;
        EXPECT_EQ(Part(page, "Ranged").Find("Arrow")->activeSelf(), marked) << hero;
    }
}

TEST_F(EquipScreens, TheBattlesPortraitFollowsTheGearPutOnInThePage) {
    EnterBattle();
    NewWeapon("W_M_AXE_C_01");
    wallet().SetItem("Item_003_Scraps1", 5);
    HeroMenu& page = *HeroMenu::gameplayInstance();
    const GameObject& arrow = *Scenes::Find("Card0")->Find("Arrow");
    // The order matters: the first round puts the axe on and the second takes it off. With five
    // scraps in the wallet the arrow lights for the worn axe, but not for the same axe lying
    // spare.
    for (const auto& [button, marked] : {std::pair("AutoEquip", true), {"UnequipAll", false}}) {
        page.ShowHeroMenu(walt(), 0, false);
        page.ShowHeroTab();
        Tap(Part(page, button));
        Back();
        EXPECT_EQ(arrow.activeSelf(), marked) << button;
    }
}

TEST_F(EquipScreens, InBattleTheCardOfWhatAHeroHoldsOpensTheBattlesPage) {
    EnterBattle();
    const MenuController& menus = *MenuController::instance();
    WeaponDetailsMenu& details = *menus.GetWeaponDetailsMenu(true);
    EquipOnHero& chooser = *menus.GetEquipOnHeroMenu(true);
    WeaponData& spare = NewWeapon("W_R_SMG_C_01");
    details.ShowContent(spare, true, false, false);
    Tap(Part(details, "Equip"));
    Tap(Cell(chooser, "Heroes", 0));
    Tap(Part(chooser, "HeldWeapon"));
    EXPECT_FALSE(menus.GetWeaponDetailsMenu(false)->IsContentActive());
    // The details were opened on the spare, which nobody holds. A weapon in use therefore proves
    // that they now show the one on the hero's card.
    EXPECT_TRUE(details.data->isUsed());
    EXPECT_FALSE(Part(details, "Next").activeInHierarchy()) << "she holds nothing else";
    Back();
    EXPECT_FALSE(details.IsContentActive());
}

TEST_F(EquipScreens, TheInventoryListsTheWholeWalletAndScrapsOnlyWhatIsUnlocked) {
    EXPECT_FALSE(Scenes::Find("SideIcons/Right/Inventory"));
    Settings::Set("show_inventory", "true");
    // The button appears only after a relaunch with the setting in place. The weapon and the menu
    // are fetched afterwards for the same reason.
    Relaunch();
    WeaponData& weapon = NewWeapon("W_R_SMG_C_01");
    weapon.isLocked = true;
    InventoryMenu& menu = *InventoryMenu::instance();
    Tap(*Scenes::Find("SideIcons/Right/Inventory"));
    EXPECT_EQ(Part(menu, "Wallet").Find("Items")->childCount(), wallet().Keys().count());
    Tap(Part(menu, "Scrap"));
    // The locked weapon survives, and the test stops here if it does not, since the rest needs it.
    ASSERT_EQ(InventoryManager::weaponsData().count(), 1);

    Back();
    weapon.isLocked = false;
    Tap(Part(menu, "Scrap"));
    EXPECT_TRUE(InventoryManager::weaponsData().empty());
    EXPECT_TRUE(Part(menu, "Scrapped").activeInHierarchy());
    // Back first closes the result and leaves the inventory open; the next one closes the
    // inventory.
    Back();
    EXPECT_FALSE(Part(menu, "Scrapped").activeInHierarchy());
    EXPECT_TRUE(Part(menu, "Wallet").activeInHierarchy());
    Back();
    EXPECT_FALSE(Part(menu, "Wallet").activeInHierarchy());
}

}  // namespace
