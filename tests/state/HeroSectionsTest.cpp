#include "core/tables/SkillTables.h"
#include "engine/base/Strings.h"
#include "engine/codec/Json.h"
#include "heroes/rules/RulesManager.h"
#include "state/sections/SaveSections.h"
#include "support/GearTest.h"
#include "telemetry/crash/CrashlyticsManager.h"

class HeroSectionsTest : public GearTest {
protected:
    void SetUp() override { UseTwoRules(); }

    // Lasts for one launch.
    static void UseTwoRules() {
        RulesData::Substitute("Rule_ID,Rule_No,Max_Lvl,Import\nFirst,1,5,TRUE\nSecond,2,5,TRUE");
    }
    static Rule& rule(int index) { return *RulesManager::instance()->rules.Values()[index]; }
};

TEST_F(HeroSectionsTest, HoldingsSurviveARelaunchWhicheverModeSavedThem) {
    LaunchUnarmed();
    WeaponData& axe = NewWeapon("W_M_AXE_R_03", 4, 7);
    TrinketInstance& glove = NewTrinket("T_2_R_04", 2, 3);
    weapons().EquipWeapon(walt(), &axe);
    TrinketsManager::EquipTrinketOnHero(walt().id(), glove);
    axe.isLocked = glove.isLocked = true;
    walt().SetHeroLevel(12);
    wallet().SetItem("Item_001_Token", 5'000'000'000);
    rule(0).isUnlocked = true;
    rule(0).currentLevel = 3;
    rule(0).currentNugets = 7;
    profile().purchasedRuleSlots = 2;
    {
        const HeroGameModeHelper::Scope tournament(HeroGameModeEnum::eCrux);
        weapons().EquipWeapon(dottie(), &axe);
        TrinketsManager::EquipTrinketOnHero(dottie().id(), glove);
        Save();
    }
    const Value before = ReadSave();
    EXPECT_EQ(Json::Write(before["trinketCollection"][1]),
              R"({"id":1,"level":3,"isUsed":true,"stars":2,"trinketId":"T_2_R_04","trinketId_crux":"H_014_Houston",)"
              R"("heroId":"H_018_Billings","trinketRarity":"2Rare","trinketType":"TrinketType_2","isLocked":true})");
    EXPECT_EQ(Json::Write(before["weaponData"][0]),
              R"({"id":0,"level":7,"isUsed":true,"stars":4,"weaponId":"W_M_AXE_R_03","heroId":"H_018_Billings",)"
              R"("heroId_crux":"H_014_Houston","weaponClass":"Melee","weaponRarity":"2Rare","weaponType":"Axe",)"
              R"("isLocked":true})");

    RelaunchWith([](Value&) { UseTwoRules(); });
    RunFor(0.1);
    Save();
    const Value after = ReadSave();
    EXPECT_EQ(after["weaponData"][0], before["weaponData"][0]);
    EXPECT_EQ(after["trinketCollection"], before["trinketCollection"]);
    EXPECT_EQ(std::pair(walt().heroLevel(), walt().GetSave(HeroGameModeEnum::eCrux).heroLevel), std::pair(12, 1));
    EXPECT_EQ(wallet().Item("Item_001_Token"), 5'000'000'000);
    EXPECT_EQ(std::pair(rule(0).currentLevel, rule(0).currentNugets), std::pair(3, 7));
    EXPECT_EQ(RulesManager::instance()->PurchasedRuleSlots(), 2);
}

TEST_F(HeroSectionsTest, UnknownIdsAndImpossibleLevelsAreReportedAndTheRestIsKept) {
    LaunchUnarmed();
    NewWeapon("W_M_AXE_C_01", 5, 99);
    NewWeapon("W_M_AXE_R_03", -2, 0).isLocked = true;
    weapons().EquipWeapon(walt(), &NewWeapon("W_R_BOW_C_01"));
    NewTrinket("T_1_R_04", 9, 1).isLocked = true;
    TrinketsManager::EquipTrinketOnHero(walt().id(), NewTrinket("T_2_C_01"));
    dottie().HeroSave().equipedTrinketIds = {0};
    rule(0).isUnlocked = true;
    rule(0).currentLevel = -4;
    rule(1).isUnlocked = false;
    rule(1).currentLevel = 1;
    Save();
    RelaunchWith([](Value& save) {
        UseTwoRules();
        save.At("weaponData").At(1).Set("heroId", "H_Gone");
        save.At("weaponData").At(1).Set("heroId_crux", "H_Gone");
        save.At("weaponData").At(2).Set("weaponId", "W_Gone");
        save.At("trinketCollection").At(2).Set("trinketId", "T_Gone");
        save.At("rulesData").Set("Rule_Gone", Value::Map());
    });
    RunFor(0.1);

    const WeaponData &common = *InventoryManager::GetWeaponData(0), &rare = *InventoryManager::GetWeaponData(1);
    EXPECT_EQ(std::tuple(common.stars, common.level, rare.stars, rare.level), std::tuple(3, 10, 1, 1));
    EXPECT_FALSE(rare.isLocked || rare.isUsed() || rare.IsUsed(HeroGameModeEnum::eCrux));
    EXPECT_NE(walt().equipedRanged(), "W_Gone");
    ASSERT_EQ(TrinketsManager::trinketCollection.count(), 1);
    EXPECT_EQ(TrinketsManager::GetTrinketInstance(1)->stars, 4);
    EXPECT_FALSE(TrinketsManager::GetTrinketInstance(1)->isLocked);
    EXPECT_EQ(walt().equipedTrinketIds(), (List<int>{0, 0, 0}));
    EXPECT_EQ(dottie().equipedTrinketIds(), (List<int>{0, 0, 0}));
    EXPECT_EQ(std::pair(rule(0).currentLevel, rule(1).currentLevel), std::pair(0, 0));
    const std::string reports = Strings::Join(CrashlyticsManager::TakeReports(), "\n");
    for (const char* name : {"W_M_AXE_C_01", "T_1_R_04", "H_Gone", "W_Gone", "T_Gone", "Rule_Gone"}) {
        EXPECT_TRUE(Strings::Contains(reports, name)) << name << " is not in\n" << reports;
    }
}

TEST_F(HeroSectionsTest, AnUnknownWeaponIsDroppedBeforeTheMapWeighsTheHeroesForHardMissions) {
    LaunchUnarmed();
    weapons().EquipWeapon(walt(), &NewWeapon("W_R_BOW_C_01"));
    Save();
    RelaunchWith([](Value& save) {
        UseTwoRules();
        save.At("weaponData").At(0).Set("weaponId", "W_Gone");
        for (Value& mission : save.At("missions").items()) {
            if (mission["id"].AsString().starts_with("Miss_PvE_")) mission.Set("finished", true);
        }
    });
    EXPECT_NE(walt().equipedRanged(), "W_Gone");
}

TEST_F(HeroSectionsTest, OnlyAnUncertainLockIsSettledByTheStars) {
    using enum HeroData::LockState;
    Launch();
    walt().heroModel.unlockRequiredStars = 3;
    const std::tuple<int, HeroData::LockState, HeroData::LockState> cases[] = {
        {0, Uncertain, Locked}, {2, Uncertain, Legacy}, {3, Uncertain, Unlocked}, {0, Unlocked, Unlocked}};
    for (const auto& [stars, saved, settled] : cases) {
        state().SaveType(HeroMetaSave{.stars = stars, .heroLockState = saved}, walt().id() + "MetaSave");
        SaveSections::LoadHeroRoster(state());
        EXPECT_EQ(walt().HeroLockState(), settled) << stars;
    }
}
