#include "engine/input/Input.h"
#include "engine/scene/RectTransform.h"
#include "support/GearTest.h"
#include "ui/collections/TrinketDetailsMenu.h"
#include "ui/collections/WeaponDetailsMenu.h"
#include "ui/menus/MenuController.h"
#include "ui/popups/EventListeners.h"

namespace {

class GearDetails : public GearTest {
protected:
    void SetUp() override {
        Launch();
        RunFor(6);
    }

    GameObject& part(std::string_view name) const { return *page->gameObject().FindDescendant(name); }
    void Tap(std::string_view name) const {
        const Vec2 point = part(name).rectTransform().WorldBounds().center();
        InputFeed::PressPointer(point);
        RunFrame();
        InputFeed::ReleasePointer(point);
        RunFor(0.5);
    }
    static void Back() {
        EventListeners::instance()->PopMenu();
        RunFor(0.5);
    }

    void LevelEvolveAndScrap(GearItem& gear) {
        RunFrame();
        const std::string scrap = gear.currentRow().scrapType;
        wallet().SetItem(scrap, gear.GetLevelCost(gear.currentRow()));
        page->Refresh();
        Tap("UpgradeButton");
        EXPECT_EQ(gear.level, 2);
        Tap("UpgradeButton");
        EXPECT_EQ(gear.level, 2);
        Back();
        ASSERT_TRUE(page->IsContentActive()) << "the back key belonged to the refusal";

        gear.level = gear.currentRow().noLevels;
        for (const auto& [id, amount] : gear.upgradeRows()[1].materials) wallet().SetItem(id, amount);
        page->Refresh();
        Tap("EvolveButton");
        EXPECT_EQ(gear.stars, 2);
        EXPECT_TRUE(part("Evolved").activeInHierarchy());
        Back();
        EXPECT_FALSE(part("Evolved").activeInHierarchy());

        Tap("Lock");
        Tap("ScrapButton");
        EXPECT_FALSE(part("ScrapPanel").activeInHierarchy());
        Back();
        Tap("Lock");
        Tap("ScrapButton");
        Back();
        EXPECT_FALSE(part("ScrapPanel").activeInHierarchy());
        Tap("ScrapButton");
        Tap("Confirm");
        EXPECT_GT(wallet().Item(scrap), 0);
        EXPECT_FALSE(page->IsContentActive());
    }

    Ref<GearDetailsMenu> page;
};

TEST_F(GearDetails, AWeaponIsLevelledEvolvedAndScrappedOnceUnlocked) {
    WeaponData& weapon = NewWeapon("W_M_SWD_C_01");
    const int id = weapon.id;
    const Ref<WeaponDetailsMenu> menu = MenuController::instance()->GetWeaponDetailsMenu(false);
    page = menu.get();
    menu->ShowContent(weapon, false, false, true);
    LevelEvolveAndScrap(weapon);
    EXPECT_FALSE(InventoryManager::GetWeaponData(id));
}

TEST_F(GearDetails, SoIsATrinketAndItsPageGivesTheBackKeyUp) {
    int backPresses = 0;
    EventListeners::instance()->RegisterBackButtonListener([&] { ++backPresses; });
    TrinketInstance& trinket = NewTrinket("T_1_L_09");
    const int id = trinket.id;
    const Ref<TrinketDetailsMenu> menu = MenuController::instance()->GetTrinketDetailsMenu(false);
    page = menu.get();
    menu->ShowContent(trinket, false, false, true);
    menu->ShowContent(trinket, false, true, true);
    menu->NextWeapon();
    LevelEvolveAndScrap(trinket);
    EXPECT_FALSE(TrinketsManager::GetTrinketInstance(id));
    Back();
    EXPECT_EQ(backPresses, 1);
}

}  // namespace
