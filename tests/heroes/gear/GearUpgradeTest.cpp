#include "core/events/GlobalCallbacks.h"
#include "core/tables/GearTables.h"
#include "heroes/rules/RulesManager.h"
#include "state/tuning/GameVars.h"
#include "support/GearTest.h"

// Rows with round numbers, so that every result can be worked out by hand.
class GearUpgradeTest : public GearTest {
protected:
    void SetUp() override {
        LaunchUnarmed();
        GameVars::commonEqIndent = 2;
        GameVars::epicEqIndent = 5;
        GameVars::roundingConst = 10;
        weapons().weaponUpgrades["Melee_1Common"] = {Row("A", 7, 3, 2, 10), Row("B", 9, 2, 3, 20, 4)};
        weapons().trinketUpgrades["3Epic"] = GearUpgradeRows(5, Row("A", 7, 2, 2, 10, 4));
        weapons().GetWeapon(kSword)->baseDamage = 50;
        TrinketsManager::GetTrinketModel(kLocket)->baseValue = 5;
    }

    static GearUpgradeData Row(const char* scrap, int value, int levels, float factor, int cost, int materials = 0) {
        return GearUpgradeData({.Base_Scrap_Type = scrap,
                                .Base_Scrap_Value = value,
                                .L_No_Up = levels,
                                .BD_Inc_pL = factor,
                                .Scrap_No_pL = cost,
                                .Mat_Type1 = "M",
                                .Mat_Type1_No = materials,
                                .Mat_Type2 = "N",
                                .Mat_Type2_No = materials / 2});
    }

    static constexpr const char* kSword = "W_M_SWD_C_02";
    static constexpr const char* kLocket = "T_1_L_07";
};

TEST_F(GearUpgradeTest, DiscountsAreCutOffAndCapped) {
    const GearUpgradeData row = Row("A", 0, 1, 1, 30);
    EXPECT_EQ(row.GetDiscountedScraps(95), 3);
    EXPECT_EQ(row.GetDiscountedScraps(25), 22);
    EXPECT_EQ(row.GetDiscountedScraps(-10), 33);
    EXPECT_EQ(GearItem::WithScrapBonus({{"A", 17}}, 50), (ItemCounts{{"A", 25}}));
}

TEST_F(GearUpgradeTest, DamageAndPowerFollowStarsAndLevels) {
    struct Case {
        int stars, level, upgrades;
        double factor, nextFactor;
        int64_t power, nextPower;
    };
    // Power is 2 x 10 x log10(50 x factor), rounded, plus 1.
    for (const Case& each : {Case{1, 1, 0, 2, 4, 41, 47}, {1, 3, 2, 8, 24, 53, 63}, {2, 1, 3, 24, 72, 63, 72}}) {
        WeaponData& sword = NewWeapon(kSword, each.stars, each.level);
        EXPECT_EQ(sword.GetNumberOfPerformedUpgrades(), each.upgrades);
        EXPECT_NEAR(sword.GetDamage_OnlyWeapon().ToDouble_Unsafe(), 50 * each.factor, 1e-6);
        EXPECT_NEAR(weapons().GetNextBaseDamageUpgrade(sword).ToDouble_Unsafe(), each.nextFactor, 1e-6);
        EXPECT_EQ(sword.power.Get(), each.power);
        EXPECT_EQ(sword.GetNextWeaponPower(), each.nextPower);
    }
    EXPECT_EQ(weapons().GetTopWeaponsPower(2), 63 + 53);
    EXPECT_EQ(weapons().GetTopWeaponsPower(10), 63 + 53 + 41);

    // Ten shots of 100 in 10 / 2 + 3 seconds.
    WeaponData& sword = NewWeapon(kSword);
    sword.weapon->ammoMaxCapacity = 10;
    sword.weapon->hitsPerSecond = 2;
    sword.weapon->reloadTime = 3;
    EXPECT_NEAR(sword.GetDPS().ToDouble_Unsafe(), 125, 1e-6);
}

TEST_F(GearUpgradeTest, AWeaponsPowerGrowsAtOnceWithARuleForDamage) {
    const WeaponData& sword = NewWeapon(kSword);
    EXPECT_EQ(sword.power.Get(), 41);
    for (int level = 0; level < 5; ++level) RulesManager::instance()->FindRule("Rule_KeepItOiled")->AddNuggets(1000000);
    // 20 x log10(100 x 1.15^5), rounded, plus 1.
    EXPECT_EQ(sword.power.Get(), 47);
}

TEST_F(GearUpgradeTest, AWeaponPaysForEachStepAndARefusalChangesNothing) {
    int upgraded = 0, evolved = 0;
    GlobalCallbacks::OnWeaponUpgraded.Register([&](WeaponData*) { ++upgraded; });
    GlobalCallbacks::OnWeaponEvolved.Register([&](WeaponData*) { ++evolved; });
    WeaponData& sword = NewWeapon(kSword);
    EXPECT_EQ(sword.power.Get(), 41);

    wallet().SetItem("A", 19);
    wallet().SetItem("M", 4);
    wallet().SetItem("N", 2);
    sword.Evolve();
    sword.Upgrade();
    sword.Upgrade();
    EXPECT_EQ(std::tuple(sword.stars, sword.level, wallet().Item("A"), sword.power.Get()), std::tuple(1, 2, 9, 47));

    wallet().SetItem("A", 100);
    wallet().SetItem("N", 1);
    sword.Upgrade();
    sword.Upgrade();
    sword.Evolve();
    EXPECT_EQ(std::tuple(sword.stars, sword.level, wallet().Item("A"), wallet().Item("M")), std::tuple(1, 3, 90, 4));

    wallet().SetItem("N", 2);
    sword.Evolve();
    EXPECT_EQ(std::tuple(sword.stars, sword.level, wallet().Item("M"), wallet().Item("N")), std::tuple(2, 1, 0, 0));
    EXPECT_EQ(sword.power.Get(), 63);
    EXPECT_EQ(std::pair(upgraded, evolved), std::pair(2, 1));

    sword.level = 2;
    EXPECT_FALSE(weapons().CanEvolveeWeapon(&sword));
    EXPECT_FALSE(weapons().CanUpgradeWeapon(WeaponData::DefaultMelee().get()));
    EXPECT_FALSE(weapons().CanUpgradeWeapon(nullptr));
}

TEST_F(GearUpgradeTest, ScrappingRefundsEachKindOnceAndFreesEverySlot) {
    const auto sword = NewWeapon(kSword, 2, 1).shared_from_this();
    weapons().EquipWeapon(walt(), sword.get());
    weapons().ResetGameMode(HeroGameModeEnum::eCrux);

    weapons().ScrapWeapon(*sword);
    weapons().ScrapWeapon(*sword);
    EXPECT_EQ(wallet().Item("A"), 7 + 3 * 10);
    EXPECT_EQ(wallet().Item("B"), 9 + 20);
    EXPECT_EQ(walt().meleeData(), -1);
    EXPECT_EQ(walt().GetSave(HeroGameModeEnum::eCrux).meleeData, -1);
    EXPECT_EQ(NewWeapon(kSword).id, sword->id);
}

TEST_F(GearUpgradeTest, ATrinketGrowsLikeAWeaponButKeepsItsFifthStar) {
    TrinketInstance& locket = NewTrinket(kLocket);
    EXPECT_EQ(locket.id, 1);
    // 5 x 10 x log10(health) + 1, with health 10, 20 and 40.
    EXPECT_EQ(std::pair(locket.power.Get(), locket.powerNext.Get()), std::pair(51L, 66L));
    wallet().SetItem("A", 10);
    locket.Upgrade();
    EXPECT_EQ(std::pair(locket.power.Get(), locket.powerNext.Get()), std::pair(66L, 81L));

    wallet().SetItem("M", 4);
    locket.Evolve();
    EXPECT_EQ(std::tuple(locket.stars, wallet().Item("M"), wallet().Item("N")), std::tuple(1, 4, 0));
    wallet().SetItem("N", 2);
    locket.Evolve();
    EXPECT_NEAR(locket.GetTrinketHealth().ToDouble_Unsafe(), 40, 1e-6);

    TrinketsManager::ScrapTrinket(NewTrinket(kLocket, 5, 2));
    EXPECT_EQ(wallet().Item("A"), 7 + 4 * 2 * 10);
    EXPECT_EQ(TrinketsManager::trinketCollection.count(), 1);
    EXPECT_EQ(TrinketsManager::CreateNewTrinket("T_Nothing"), nullptr);
}
