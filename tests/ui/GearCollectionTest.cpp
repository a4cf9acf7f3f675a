#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "support/GearTest.h"
#include "ui/collections/TrinketsMenu.h"
#include "ui/collections/WeaponDetailsMenu.h"
#include "ui/collections/WeaponsMenu.h"
#include "ui/menus/MenuController.h"

namespace {

class GearCollectionTest : public GearTest {
protected:
    static void Tap(const Component& menu, std::string_view part) {
        menu.gameObject().FindDescendant(part)->GetComponent<Button>()->Click();
        RunFor(0.1);
    }
    static void TapCard(const Component& menu, int index) {
        menu.GetComponentInChildren<PooledGrid>()->CellAt(index)->GetComponent<Button>()->Click();
        RunFor(0.1);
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
    const auto offered = menu.currentWeaponData();
    EXPECT_FALSE(offered.Contains(owned.back()));
    for (const int card : {0, 1, 2, 1}) TapCard(menu, card);
    const std::string currency = offered[0]->currentRow().scrapType;
    const int refund = WeaponsManager::instance()->GetScrapValue(*offered[0]).ValueOr(currency, 0);
    Tap(menu, "Confirm");
    EXPECT_EQ(menu.currentWeaponData().count(), owned.count() - 2);
    EXPECT_TRUE(menu.currentWeaponData().Contains(offered[1]));
    EXPECT_TRUE(InventoryManager::instance()->CanPayCurrency(currency, refund));
}

TEST_F(GearCollectionTest, LeavingDropsTheMarksOnTrinkets) {
    LaunchUnarmed();
    for (const char* id : {"T_1_C_01", "T_1_C_02"}) TrinketsManager::CreateNewTrinket(id);
    const int owned = TrinketsManager::trinketCollection.count();
    TrinketsMenu& menu = *TrinketsMenu::instance();
    OpenTab(MainMenuButton::Gear);
    OpenTab(MainMenuButton::Trinkets);
    Tap(menu, "ScrapButton");
    TapCard(menu, 0);
    OpenTab(MainMenuButton::Weapons);
    OpenTab(MainMenuButton::Trinkets);
    EXPECT_FALSE(menu.gameObject().FindDescendant("ScrapPanel")->activeSelf());

    Tap(menu, "ScrapButton");
    TapCard(menu, 1);
    Tap(menu, "Confirm");
    EXPECT_EQ(TrinketsManager::trinketCollection.count(), owned - 1);
}

}  // namespace
