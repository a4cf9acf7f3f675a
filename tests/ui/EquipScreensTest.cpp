#include "engine/input/Input.h"
#include "engine/scene/RectTransform.h"
#include "support/GearTest.h"
#include "ui/collections/EquipOnHero.h"
#include "ui/collections/EquipTrinketMenu.h"
#include "ui/collections/LodoutMenu.h"
#include "ui/collections/equip/InventoryMenu.h"
#include "ui/heroes/HeroMenu.h"
#include "ui/menus/MenuController.h"
#include "ui/popups/EventListeners.h"

namespace {

class EquipScreens : public GearTest {
protected:
    EquipScreens() {
        LaunchUnarmed();
        RunFor(6);
    }

    static GameObject& Part(const Component& screen, std::string_view name) {
        return *screen.gameObject().FindDescendant(name);
    }
    static GameObject& Cell(const Component& screen, std::string_view list, int index) {
        return Part(screen, list).Find("Items")->child(index);
    }
    static void Tap(GameObject& target) {
        RunFor(0.1);
        const Vec2 point = target.rectTransform().WorldBounds().center();
        InputFeed::PressPointer(point);
        RunFrame();
        InputFeed::ReleasePointer(point);
        RunFor(0.5);
    }
    static void Back() {
        EventListeners::instance()->PopMenu();
        RunFor(0.5);
    }
    static void TapSlot(std::string_view slot) {
        HeroMenu& page = *HeroMenu::mapInstance();
        if (!page.IsContentActive()) page.ShowHeroMenu(walt(), 0, false);
        Tap(Part(page, slot));
    }
};

TEST_F(EquipScreens, AWeaponIsTakenFromAnotherHeroUnlessLockedAndThenSwapped) {
    WeaponData& taken = NewWeapon("W_R_SMG_C_01");
    weapons().EquipWeapon(dottie(), &taken);
    taken.isLocked = true;
    LodoutMenu& menu = *MenuController::instance()->GetEquipWeaponMenu(false);
    TapSlot("Ranged");
    ASSERT_TRUE(menu.IsContentActive());
    Tap(Cell(menu, "Gear", 0));
    Tap(Part(menu, "Change"));
    EXPECT_EQ(taken.heroId(), dottie().id());

    Back();
    taken.isLocked = false;
    Tap(Part(menu, "Change"));
    EXPECT_EQ(walt().rangedData(), taken.id);
    EXPECT_EQ(dottie().GetEquippedWeapon(WeaponType::eRanged), nullptr);
    EXPECT_FALSE(menu.IsContentActive());

    const WeaponData& spare = NewWeapon("W_R_DHG_C_01");
    menu.ShowContent(taken, walt(), false);
    Tap(Cell(menu, "Gear", 0));
    Tap(Part(menu, "Change"));
    EXPECT_EQ(walt().rangedData(), spare.id);
    EXPECT_FALSE(taken.isUsed());
    Back();
    EXPECT_FALSE(HeroMenu::mapInstance()->IsContentActive());
}

TEST_F(EquipScreens, ATrinketGoesIntoItsSlotAndComesOff) {
    TrinketInstance& trinket = NewTrinket("T_1_C_01");
    EquipTrinketMenu& menu = *MenuController::instance()->GetEquipTrinketMenu(false);
    TapSlot("Trinket1");
    EXPECT_TRUE(Part(menu, "NoResult").activeInHierarchy());
    Back();
    TapSlot("Trinket0");
    Tap(Cell(menu, "Gear", 0));
    Tap(Part(menu, "Change"));
    EXPECT_EQ(trinket.heroId(), walt().id());

    menu.ShowContent(&trinket, TrinketType::TrinketType_1, walt(), false);
    Tap(Part(menu, "Unequip"));
    EXPECT_FALSE(trinket.isUsed());
}

TEST_F(EquipScreens, AWeaponForOneHeroListsOnlyThatHero) {
    WeaponData& weapon = NewWeapon("W_R_SMG_C_01");
    weapon.weapon->tags = {};
    weapon.weapon->tags.Add(dottie().id());
    EquipOnHero& menu = *MenuController::instance()->GetEquipOnHeroMenu(false);
    menu.ShowContent(weapon, false);
    Tap(Part(menu, "Sort"));
    EXPECT_FALSE(Cell(menu, "Heroes", 1).FindDescendant("Face")->activeSelf());
    Tap(Cell(menu, "Heroes", 0));
    Tap(Part(menu, "Equip"));
    EXPECT_EQ(weapon.heroId(), dottie().id());
}

TEST_F(EquipScreens, TheInventoryListsTheWholeWalletAndScrapsOnlyWhatIsUnlocked) {
    WeaponData& weapon = NewWeapon("W_R_SMG_C_01");
    weapon.isLocked = true;
    InventoryMenu& menu = *InventoryMenu::instance();
    menu.ShowContent();
    EXPECT_EQ(Part(menu, "Wallet").Find("Items")->childCount(), wallet().Keys().count());
    Tap(Part(menu, "Scrap"));
    ASSERT_EQ(InventoryManager::weaponsData().count(), 1);

    Back();
    weapon.isLocked = false;
    Tap(Part(menu, "Scrap"));
    EXPECT_TRUE(InventoryManager::weaponsData().empty());
    EXPECT_TRUE(Part(menu, "Scrapped").activeInHierarchy());
}

}  // namespace
