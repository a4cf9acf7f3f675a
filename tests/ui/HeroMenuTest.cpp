#include "core/tables/Tables.h"
#include "core/tuning/GameVars.h"
#include "engine/input/Input.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/roster/HeroData.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "support/BattleTest.h"
#include "ui/heroes/HeroMenu.h"
#include "ui/popups/EventListeners.h"

class HeroMenuTest : public BattleTest {
protected:
    HeroMenuTest() { StartBattle(); }

    static HeroMenu& page() { return *HeroMenu::gameplayInstance(); }
    static HeroData& walt() { return *HeroesManager::FindHero(kBillings); }
    static GameObject& part(std::string_view name) { return *page().content->FindDescendant(name); }
    static int64_t Balance(std::string_view id) { return InventoryManager::generalInventory().Item(id); }
    static void SetBalance(std::string_view id, int64_t amount) {
        InventoryManager::generalInventory().SetItem(id, amount);
    }
    static void Open() {
        page().ShowHeroMenu(walt(), 0, true);
        RunFor(0.1);
    }
    static void Tap(GameObject& target) {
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
};

TEST_F(HeroMenuTest, GearComesOffAndGoesBackOnUnlessLocked) {
    walt().GenerateDefaultWeapons();
    Open();
    const int ranged = walt().rangedData();
    Tap(*part("Ranged").FindDescendant("Lock"));
    Tap(part("UnequipAll"));
    EXPECT_EQ(walt().GetEquippedWeapon(WeaponType::eMelee), nullptr);
    EXPECT_EQ(walt().rangedData(), ranged);

    Tap(part("AutoEquip"));
    EXPECT_NE(walt().GetEquippedWeapon(WeaponType::eMelee), nullptr);
    EXPECT_TRUE(part("Melee").Find("Card")->activeSelf());
    EXPECT_EQ(walt().rangedData(), ranged);
}

TEST_F(HeroMenuTest, AStarIsRefusedUntilItCanBePaidAndBackClosesOneScreenAtATime) {
    const HeroUpgradeEntry& step = *HeroesManager::instance()->GetHeroUpgradeData(walt());
    const int stars = walt().stars();
    SetBalance(ItemIds::Shard(kBillings), step.Shards - 1);
    SetBalance(ItemIds::kToken, step.Cost + 5);
    Open();
    Tap(part("Evolve"));
    EXPECT_EQ(walt().stars(), stars);
    EXPECT_EQ(Balance(ItemIds::kToken), step.Cost + 5);
    Back();
    ASSERT_TRUE(page().IsContentActive());

    SetBalance(ItemIds::Shard(kBillings), step.Shards);
    Open();
    Tap(part("Evolve"));
    EXPECT_EQ(walt().stars(), stars + 1);
    EXPECT_EQ(Balance(ItemIds::kToken), 5);
    EXPECT_EQ(Balance(ItemIds::Shard(kBillings)), 0);
    RunFor(4);
    EXPECT_TRUE(part("Evolved").activeSelf());
    Back();
    EXPECT_FALSE(part("Evolved").activeSelf());
    EXPECT_TRUE(page().IsContentActive());
    Back();
    EXPECT_FALSE(page().IsContentActive());
}

TEST_F(HeroMenuTest, TheExchangePaysForShardsGainedSinceThePageWasDrawn) {
    walt().SetStars(HeroData::kMaxStars);
    SetBalance(ItemIds::kDogTag, 0);
    SetBalance(ItemIds::Shard(kBillings), 1);
    Open();
    SetBalance(ItemIds::Shard(kBillings), 3);
    Tap(part("Exchange"));
    EXPECT_EQ(Balance(ItemIds::kDogTag), 3 * GameVars::convertCommonToDogTags.Value());
    EXPECT_EQ(Balance(ItemIds::Shard(kBillings)), 0);
}

TEST_F(HeroMenuTest, UnspentPointsOpenTheSkillsWhereTheyAreSpentAndTakenBack) {
    walt().SetHeroMaxLevel(3);
    walt().LoadVisualSkillTree();
    Open();
    Tap(part("4"));
    Tap(part("SkillUpgradeButton"));
    EXPECT_EQ(walt().skillTree().skills[4].currentLevel, 1);
    EXPECT_EQ(walt().skillTree().points(), 1);
    Tap(part("Reset"));
    EXPECT_EQ(walt().skillTree().points(), 2);

    Tap(part("Previous"));
    EXPECT_EQ(page().heroData->id(), kHouston);
    EXPECT_TRUE(part("SkillsTab").activeSelf());
}
