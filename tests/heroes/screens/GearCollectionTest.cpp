/*
 * Exercises the weapon and trinket collections: opening details, filtering, sorting, and marking
 * cards to be scrapped for currency. Tests create gear, open a tab, tap cards by position in a
 * pooled grid, and compare the menu's current list with the inventory. The helpers click the
 * button component and let the game run briefly, so that a screen has reacted before it is
 * checked. Scrapping goes in a fixed order: ScrapButton, the cards to mark, then Confirm.
 */
#include "core/tables/GearTables.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/screens/cards/WeaponItem.h"
#include "heroes/screens/collections/CustomDropdown.h"
#include "heroes/screens/collections/TrinketsMenu.h"
#include "heroes/screens/collections/WeaponDetailsMenu.h"
#include "heroes/screens/collections/WeaponsMenu.h"
#include "support/GearTest.h"
#include "ui/menus/MenuController.h"
#include "ui/tooltips/TooltipManager.h"

namespace {

class GearCollectionTest : public GearTest {
protected:
    static void Tap(const Component& menu, std::string_view part) {
        menu.gameObject().FindDescendant(part)->GetComponent<Button>()->Click();
        RunFor(0.1);
    }
    static void TapCard(const Component& menu, int index) {
        // The index counts positions in the list shown now, so it names another item after a
        // filter or a change of list.
        menu.GetComponentInChildren<PooledGrid>()->CellAt(index)->GetComponent<Button>()->Click();
        RunFor(0.1);
    }
    static bool Shows(const GameObject& card, std::string_view part) {
        // A part also counts as hidden when an object above it is switched off.
        return card.FindDescendant(part)->activeInHierarchy();
    }
    static void OpenTab(MainMenuButton tab) {
        BottomContentMenu::instance()->ButtonOf(tab)->Click();
        RunFor(0.1);
    }
};

TEST_F(GearCollectionTest, ScrapsOnlyTheMarkedWeaponsAndPaysForThem) {
    LaunchUnarmed();
    for (const char* id : {"W_R_DHG_C_01", "W_R_BOW_R_03", "W_M_HVM_L_04", "W_M_SWD_C_01"}) NewWeapon(id);
    const auto owned = InventoryManager::weaponsData().Values();
    // Locks one weapon, which the full list still shows but the scrap list must leave out.
    owned.back()->isLocked = true;
    WeaponsMenu& menu = *WeaponsMenu::instance();
    OpenTab(MainMenuButton::Gear);
    ASSERT_EQ(menu.currentWeaponData().count(), owned.count());

    TapCard(menu, 1);
    WeaponDetailsMenu& details = *MenuController::instance()->GetWeaponDetailsMenu(false);
    EXPECT_EQ(details.data, menu.currentWeaponData()[1]);
    details.NextWeapon();
    EXPECT_EQ(details.data, menu.currentWeaponData()[2]);
    details.HideContent();

    Tap(menu, "ScrapButton");
    // A copy taken before scrapping, used later to tell which weapons should be gone.
    const auto offered = menu.currentWeaponData();
    EXPECT_FALSE(offered.Contains(owned.back()));
    // The second tap on card 1 takes its mark off again, so cards 0 and 2 are scrapped and card 1
    // stays.
    for (const int card : {0, 1, 2, 1}) TapCard(menu, card);
    const std::string currency = offered[0]->currentRow().scrapType;
    // The value is worked out before Confirm, while the weapon still exists.
    const int refund = WeaponsManager::instance()->GetScrapValue(*offered[0]).ValueOr(currency, 0);
    Tap(menu, "Confirm");
    EXPECT_EQ(menu.currentWeaponData().count(), owned.count() - 2);
    EXPECT_TRUE(menu.currentWeaponData().Contains(offered[1]));
    EXPECT_TRUE(InventoryManager::instance()->CanPayCurrency(currency, refund));
}

TEST_F(GearCollectionTest, EveryPerkOptionOfTheTrinketsListsSomeDesign) {
    LaunchUnarmed();
    for (const auto& row : TrinketsData::Get().list) NewTrinket(row.trinketID);
    TrinketsMenu& menu = *TrinketsMenu::instance();
    menu.ShowContent();
    Dropdown& perks = *menu.gameObject().FindDescendant("PerkFilter")->GetComponentInChildren<Dropdown>();
    ASSERT_EQ(perks.options().count(), 10);
    // Option 0 is skipped because it does not filter. The others must list something, but fewer
    // than all designs.
    for (int option = 1; option < perks.options().count(); ++option) {
        perks.SetValue(option);
        EXPECT_GT(menu.numberOfCells(), 0) << perks.options()[option].text;
        EXPECT_LT(menu.numberOfCells(), TrinketsData::Get().list.count());
    }
}

TEST_F(GearCollectionTest, LeavingOrFilteringDropsTheMarksOnTrinkets) {
    LaunchUnarmed();
    for (const char* id : {"T_1_C_01", "T_1_C_02"}) TrinketsManager::CreateNewTrinket(id);
    const int owned = TrinketsManager::trinketCollection.count();
    TrinketsMenu& menu = *TrinketsMenu::instance();
    OpenTab(MainMenuButton::Gear);
    OpenTab(MainMenuButton::Trinkets);
    const auto rests = [](MainMenuButton tab) {
        return BottomContentMenu::instance()->ButtonOf(tab)->gameObject().Find("Resting")->activeSelf();
    };
    EXPECT_TRUE(rests(MainMenuButton::Weapons));
    EXPECT_FALSE(rests(MainMenuButton::Trinkets));
    Tap(menu, "ScrapButton");
    TapCard(menu, 0);
    // Leaving the tab ends scrapping, so the panel is closed on return.
    OpenTab(MainMenuButton::Weapons);
    OpenTab(MainMenuButton::Trinkets);
    EXPECT_FALSE(menu.gameObject().FindDescendant("ScrapPanel")->activeSelf());

    Tap(menu, "ScrapButton");
    TapCard(menu, 0);
    Dropdown& rarities = *menu.gameObject().FindDescendant("RarityFilter")->GetComponentInChildren<Dropdown>();
    // No trinket here matches this option, so the marked card disappears from the list.
    rarities.SetValue(3);
    ASSERT_EQ(menu.numberOfCells(), 0);
    rarities.SetValue(0);
    TapCard(menu, 1);
    Tap(menu, "Confirm");
    // Only the card marked after filtering is scrapped. Had the earlier mark survived, two
    // trinkets would be gone.
    EXPECT_EQ(TrinketsManager::trinketCollection.count(), owned - 1);
}

TEST_F(GearCollectionTest, FiveHundredWeaponsShareTheCardsInViewAndAPageKeepsThePlace) {
    LaunchUnarmed();
    for (int made = 0; made < 500; ++made) NewWeapon("W_M_SWD_C_01");
    WeaponsMenu& menu = *WeaponsMenu::instance();
    OpenTab(MainMenuButton::Gear);
    PooledGrid& grid = *menu.GetComponentInChildren<PooledGrid>();
    ScrollView& list = *grid.GetComponent<ScrollView>();
    const int inView = grid.VisibleCells().count();
    for (int index = 0; index < 300; ++index) grid.ScrollToCell(index);
    // After 300 steps of scrolling there may be at most one row of cards beyond those first in
    // view, so cards are reused and not added.
    EXPECT_LE(list.content()->gameObject().childCount(), inView + grid.ColumnCount());

    const float place = list.verticalPosition();
    TapCard(menu, 299);
    Back();
    EXPECT_FLOAT_EQ(list.verticalPosition(), place);
    Tap(menu, "PowerButton");
    // A new sort order starts from the top, which is position 1; closing a page keeps the old
    // place.
    EXPECT_FLOAT_EQ(list.verticalPosition(), 1);
}

TEST_F(GearCollectionTest, ACardShowsTheNextStepItsHolderAndItsEffect) {
    LaunchUnarmed();
    // Level 10 is as far as this weapon goes at its first star, so its next step is to evolve,
    // while the plain copy can still be upgraded.
    WeaponData& capped = NewWeapon("W_M_SWD_C_01", 1, 10);
    NewWeapon("W_M_SWD_C_01");
    // Pays for the next row's materials in full, whatever they are.
    for (const auto& [id, amount] : capped.upgradeRows()[1].materials) wallet().SetItem(id, amount);
    OpenTab(MainMenuButton::Gear);
    const auto cards = WeaponsMenu::instance()->GetComponentInChildren<PooledGrid>()->VisibleCells();
    EXPECT_TRUE(Shows(*cards[0], "Evolve") && !Shows(*cards[0], "Upgrade"));
    EXPECT_TRUE(Shows(*cards[1], "Upgrade") && !Shows(*cards[1], "Evolve"));
    EXPECT_TRUE(Shows(*cards[0], "Slot2") && !Shows(*cards[0], "Slot3"));

    weapons().EquipWeapon(walt(), &capped);
    EXPECT_TRUE(Shows(*cards[0], "Holder") && !Shows(*cards[1], "Holder"));

    cards[0]->GetComponent<WeaponItem>()->OnEffectTap(0);
    RunFor(0.1);
    const auto texts = TooltipManager::instance()->gameObject().GetComponentsInChildren<Label>();
    EXPECT_TRUE(std::ranges::any_of(
        texts, [](const Ref<Label>& label) { return label->text() == Locale::GetString("Effect_Bleed"); }));
    // Back closes the tooltip and leaves the collection open.
    Back();
    EXPECT_TRUE(WeaponsMenu::instance()->IsContentActive());
}

TEST_F(GearCollectionTest, MoreCurrenciesThanThePanelShowsAreAllPaid) {
    LaunchUnarmed();
    List<std::string> currencies;
    for (const char* id : {"W_M_SWD_C_01", "W_M_SWD_R_03", "W_M_SWD_L_05", "W_R_SMG_C_01", "W_R_BOW_R_03"}) {
        currencies.push_back(fmt::format("Item_00{}_BluePrint_{}", 5 + currencies.count(), 1 + currencies.count()));
        // Changes the table row itself, not a copy, so that each of the five designs pays a
        // different currency, from Item_005_BluePrint_1 to Item_009_BluePrint_5.
        const_cast<GearUpgradeData&>(NewWeapon(id).currentRow()).scrapType = currencies.back();
    }
    WeaponsMenu& menu = *WeaponsMenu::instance();
    OpenTab(MainMenuButton::Gear);
    Tap(menu, "ScrapButton");
    for (int card = 0; card < currencies.count(); ++card) TapCard(menu, card);
    // The test means something only while the panel has fewer places than there are currencies.
    ASSERT_LT(Part(menu, "Refunds").childCount(), currencies.count());
    Tap(menu, "Confirm");
    for (const std::string& currency : currencies) EXPECT_GT(wallet().Item(currency), 0) << currency;
}

TEST_F(GearCollectionTest, APageCannotStepToAWeaponScrappedSinceTheListClosed) {
    LaunchUnarmed();
    WeaponData& kept = NewWeapon("W_M_SWD_C_01", 2);
    WeaponData& scrapped = NewWeapon("W_M_SWD_C_01");
    OpenTab(MainMenuButton::Gear);
    // The list has been filled and closed before the weapon is scrapped, so it gets no chance to
    // refresh on screen.
    Back();
    weapons().ScrapWeapon(scrapped);
    WeaponDetailsMenu& details = *MenuController::instance()->GetWeaponDetailsMenu(false);
    details.ShowContent(kept, false, false, true);
    details.NextWeapon();
    // The only other weapon is gone, so stepping on stays at the one shown.
    EXPECT_EQ(details.data.get(), &kept);
}

}  // namespace
