#include "core/locale/Locale.h"
#include "engine/base/Strings.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasContents.h"
#include "heroes/screens/collections/HeroesMenu.h"
#include "heroes/screens/collections/TrinketDetailsMenu.h"
#include "heroes/screens/collections/WeaponDetailsMenu.h"
#include "heroes/screens/page/HeroMenu.h"
#include "support/GearTest.h"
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
    void Tap(std::string_view name) const { GearTest::Tap(part(name)); }
    std::string TextOf(std::string_view name) const { return part(name).GetComponent<Label>()->text(); }
    // Null unless a visible label holds those words.
    static const Label* LabelWith(std::string_view words) {
        for (const VisibleGraphic& each : CanvasContents::VisibleGraphics()) {
            const Label* label = each.graphic->gameObject().FindComponent<Label>();
            if (label && Strings::Contains(label->text(), words)) return label;
        }
        return nullptr;
    }
    WeaponDetailsMenu& Open(WeaponData& weapon, bool fromHeroMenu = false) {
        WeaponDetailsMenu& menu = *MenuController::instance()->GetWeaponDetailsMenu(false);
        page = &menu;
        menu.ShowContent(weapon, false, fromHeroMenu, true);
        return menu;
    }
    TrinketDetailsMenu& Open(TrinketInstance& trinket, bool fromHeroMenu = false) {
        TrinketDetailsMenu& menu = *MenuController::instance()->GetTrinketDetailsMenu(false);
        page = &menu;
        menu.ShowContent(trinket, false, fromHeroMenu, true);
        return menu;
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

        wallet().SetItem(scrap, 1000);
        page->Refresh();
        while (gear.CanUpgrade()) Tap("UpgradeButton");
        for (const auto& [id, amount] : gear.upgradeRows()[1].materials) wallet().SetItem(id, amount);
        page->Refresh();
        Tap("EvolveButton");
        EXPECT_EQ(gear.stars, 2);
        EXPECT_TRUE(part("Evolved").activeInHierarchy());
        EXPECT_EQ(part("PowerUpgrade").Find("After")->GetComponent<Label>()->text(), std::to_string(gear.power.Get()));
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
    Open(weapon);
    LevelEvolveAndScrap(weapon);
    EXPECT_FALSE(InventoryManager::GetWeaponData(id));
}

TEST_F(GearDetails, SoIsATrinketAndItsPageGivesTheBackKeyUp) {
    int backPresses = 0;
    EventListeners::instance()->RegisterBackButtonListener([&] { ++backPresses; });
    TrinketInstance& trinket = NewTrinket("T_1_L_09");
    const int id = trinket.id;
    Open(trinket);
    Open(trinket, true).NextWeapon();
    LevelEvolveAndScrap(trinket);
    for (const auto& [column, reduction] : {std::pair("Before", "10% "), {"After", "12.5% "}})
        EXPECT_EQ(part("ThirdDesc").Find(column)->GetComponent<Label>()->text(), reduction);
    EXPECT_FALSE(TrinketsManager::GetTrinketInstance(id));
    Back();
    EXPECT_EQ(backPresses, 1);
}

TEST_F(GearDetails, WhatIsWornInTheStoryIsNotScrappedInATournament) {
    WeaponData& weapon = NewWeapon("W_M_SWD_C_01");
    weapons().EquipWeapon(walt(), &weapon);
    const HeroGameModeHelper::Scope run(HeroGameModeEnum::eCrux);
    Open(weapon);
    Tap("ScrapButton");
    EXPECT_FALSE(part("ScrapPanel").activeInHierarchy());
}

TEST_F(GearDetails, HoldingTheButtonLevelsUpToTheCapAndNoFurther) {
    WeaponData& weapon = NewWeapon("W_M_SWD_C_01");
    for (const auto& [id, amount] : weapon.upgradeRows()[1].materials) wallet().SetItem(id, 1000);
    Open(weapon);
    RunFrame();
    const Vec2 button = part("UpgradeButton").rectTransform().WorldBounds().center();
    InputFeed::PressPointer(button);
    RunFor(8);
    InputFeed::ReleasePointer(button);
    RunFor(0.5);
    EXPECT_EQ(weapon.level, weapon.currentRow().noLevels);
    EXPECT_EQ(weapon.stars, 1);
}

TEST_F(GearDetails, TheRedirectNamesTheMaterialThatIsShortAndLeavesForTheDeals) {
    WeaponData& weapon = NewWeapon("W_M_SWD_C_01");
    weapon.level = weapon.currentRow().noLevels;
    const ItemCounts& materials = weapon.upgradeRows()[1].materials;
    wallet().SetItem(materials.Keys()[0], materials.Values()[0]);
    wallet().SetItem(materials.Keys()[1], materials.Values()[1] - 7);
    HeroesMenu::instance()->ShowContent();
    HeroMenu::mapInstance()->ShowHeroMenu(walt(), 0, false);
    Open(weapon);
    Tap("EvolveButton");
    EXPECT_TRUE(LabelWith(fmt::format(">7</color> × <color=yellow>{}", Locale::GetString(materials.Keys()[1]))));

    const Label* toDeals = LabelWith(Locale::GetString("String_RedirectPopup_Button_Deals"));
    ASSERT_NE(toDeals, nullptr);
    GearTest::Tap(toDeals->gameObject());
    EXPECT_FALSE(page->IsContentActive());
    EXPECT_FALSE(HeroMenu::mapInstance()->IsContentActive());
    EXPECT_FALSE(HeroesMenu::instance()->IsContentActive());
}

TEST_F(GearDetails, ARefundInTwoCurrenciesKeepsItsAmountsApart) {
    WeaponData& weapon = NewWeapon("W_M_SWD_C_01", 2);
    const_cast<GearUpgradeData&>(weapon.currentRow()).scrapType = "Item_010_Scraps2";
    const List<int> refund = weapons().GetScrapValue(weapon).Values();
    Open(weapon).ShowScrapPopup();
    EXPECT_EQ(TextOf("ScrapCount"), fmt::format("{} + {}", refund[0], refund[1]));
    EXPECT_EQ(TextOf("txt"), TextOf("ScrapCount"));
}

TEST_F(GearDetails, ARareTrinketPromisesNoGrowthPastItsFourthStar) {
    for (const auto& [stars, grows] : {std::pair(3, true), {4, false}}) {
        Open(NewTrinket("T_3_R_05", stars));
        EXPECT_EQ(part("PerksIncrease").activeSelf(), grows);
        EXPECT_EQ(Strings::Contains(part("Perk0").Find("Description")->GetComponent<Label>()->text(), "+"), grows);
    }
}

TEST_F(GearDetails, TheArrowsSkipEmptyTrinketSlots) {
    TrinketInstance& first = NewTrinket("T_1_C_01");
    TrinketInstance& third = NewTrinket("T_3_C_01");
    HeroMenu::mapInstance()->ShowHeroMenu(walt(), 0, false);
    TrinketDetailsMenu& menu = Open(first, true);
    Tap("Next");
    EXPECT_EQ(menu.trinket.get(), &first) << "he wears none yet";

    for (TrinketInstance* each : {&first, &third}) TrinketsManager::EquipTrinketOnHero(walt().id(), *each);
    for (const auto& [arrow, expected] : {std::pair("Next", &third), {"Next", &first}, {"Previous", &third}}) {
        Tap(arrow);
        EXPECT_EQ(menu.trinket.get(), expected);
    }
}

TEST_F(GearDetails, EveryDesignFitsItsPageInBothLanguages) {
    const auto expectFit = [&](GearItem& gear, const std::string& id) {
        gear.level = gear.currentRow().noLevels - 1;
        wallet().SetItem(gear.currentRow().scrapType, 98765);
        page->Refresh();
        RunFrame();
        for (const Ref<Label>& label : page->gameObject().GetComponentsInChildren<Label>()) {
            EXPECT_FALSE(label->Overflows()) << id << ": " << label->text();
            EXPECT_FALSE(Strings::Contains(label->text(), "_") || Strings::Contains(label->text(), "{"))
                << id << ": " << label->text();
        }
    };
    for (const char* language : {Locale::kEnglish, Locale::kRussian}) {
        Locale::SetLocale(language);
        for (const std::string& id : weapons().weaponDictionary.Keys()) expectFit(*Open(NewWeapon(id, 2)).data, id);
        for (const std::string& id : TrinketsManager::trinketModels.Keys())
            expectFit(*Open(NewTrinket(id, 2)).trinket, id);
    }
}

}  // namespace
