/*
 * Checks the balance formulas for heroes, gold and zombies against values worked out by hand.
 * Small curve tables replace the shipped ones, with round numbers chosen so that each factor can
 * be recognised in the result. Hero formulas read the level and step from a hero's save, while the
 * mission formulas take a mission and stage or fall back to the current ones. Results are compared
 * as doubles within a relative margin.
 */
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/ZombieNumbers.h"
#include "core/tables/Tables.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroNumbers.h"
#include "missions/model/GoldNumbers.h"
#include "support/EngineTest.h"
#include "support/MissionSupport.h"

namespace {

// The margin scales with the expected value, so an expected 0 demands exactly 0, and a negative
// one could never match.
MATCHER_P(IsAbout, expected, "") {
    *result_listener << "which is " << arg.ToDouble_Unsafe();
    return std::abs(arg.ToDouble_Unsafe() - expected) <= 1e-6 * expected;
}

// Gives each test one hero with base health 100 and base damage 10, and a HeroNumbers spawned
// after the substitute tables are in place, because it reads its curves when it starts.
class HeroNumbersTest : public EngineTest {
protected:
    // The star count picks the growth curve.
    void SetUp() override {
        // The NULL row ends the table. Ignored would otherwise cover high levels and show up as a
        // price of 9.
        HeroCostsData::Substitute(
            "CurveID,Multiplier,Base,SmallInc,PowerMul,Validuntil\n"
            "Early,30,2,0.5,0.5,50\nLate,7,1,0.5,0.5,100\nNULL,9,1,1,1,999\nIgnored,9,1,1,1,999\n");
        HeroGrowthData::Substitute(
            "CurveID,Rarity,Star,BaseIncrement,BaseVar,Multiplier,FirstOccurrence,Frequency\n"
            "Plain,1Common,1,0.5,1,1,1,1\nFifths,1Common,2,0,1,2,10,5\nTwo,1Common,3,0,1,2|3,10|35,10|1\n");
        numbers = Spawn<HeroNumbers>();
        const Ref<GameObject> body = GameObject::Create("Hero");
        // The object is inactive before Hero is added, so the component can receive its data
        // first.
        body->SetActive(false);
        hero = body->AddComponent<Hero>();
        hero->data = std::make_shared<HeroData>();
        hero->data->heroModel = {.baseHealth = 100, .baseDamage = 10, .rarity = "1Common"};
    }

    // Rewrites the one shared hero and returns it, so an earlier result changes with the next
    // call.
    HeroData& At(int stars, int level, int step) {
        hero->data->SetStars(stars);
        hero->data->HeroSave().heroLevel = level;
        hero->data->HeroSave().heroLevelIncrement = step;
        return *hero->data;
    }

    Ref<HeroNumbers> numbers;
    Ref<Hero> hero;
};

TEST_F(HeroNumbersTest, DamageRoundsIntervalsDownAndHealthToTheEvenNeighbour) {
    const struct {
        int stars, level, step;
        double damage, health;
    } cases[] = {{1, 1, 0, 22.5, 225}, {1, 1, 4, 302.5, 3025}, {1, 3998, 0, 4e7, 4e8}, {2, 9, 0, 10, 100},
                 {2, 10, 0, 20, 200},  {2, 12, 0, 20, 200},    {2, 13, 0, 20, 400},    {2, 15, 0, 40, 400},
                 {3, 25, 0, 40, 800},  {3, 35, 0, 240, 2400},  {4, 10, 0, 0, 0}};
    for (const auto& [stars, level, step, damage, health] : cases) {
        SCOPED_TRACE(fmt::format("{} stars, level {}", stars, level));
        EXPECT_THAT(numbers->GetHeroDamage(At(stars, level, step)), IsAbout(damage));
        EXPECT_THAT(numbers->GetHeroHealth(At(stars, level, step)), IsAbout(health));
    }
}

TEST_F(HeroNumbersTest, PricesComeFromTheCurveThatCoversTheLevel) {
    EXPECT_THAT(numbers->GetHeroUpgradeCostForLevel(2, 0), IsAbout(60));
    // The exponent is 0.5 × (2 + 0.5 × 2) = 1.5, hence 30 × 2^1.5.
    EXPECT_THAT(numbers->GetHeroUpgradeCostForLevel(2, 2), IsAbout(84.852814));
    EXPECT_THAT(numbers->GetHeroUpgradeCostForLevel(49, 2), IsAbout(30.0 * 33554432));
    // Validuntil is exclusive, so level 50 already belongs to Late. Past the last limit, the last
    // curve goes on.
    EXPECT_THAT(numbers->GetHeroUpgradeCostForLevel(50, 0), IsAbout(7));
    EXPECT_THAT(numbers->GetHeroUpgradeCostForLevel(150, 0), IsAbout(7));
}

TEST_F(HeroNumbersTest, ProjectionsCountTenStepsToTheLevel) {
    // Steps 8 and 9 remain on level 2, and the third purchase is step 0 of level 3, which is why
    // its price falls.
    At(1, 2, 8);
    // 30 × (2^3 + 2^3.25 + 2^1.5)
    EXPECT_THAT(numbers->GetCostForNbLevelups(*hero, 3), IsAbout(610.26252));
    // Gold equal to the price buys nothing; it has to exceed it.
    EXPECT_EQ(numbers->GetNbLevelupsForGold(*hero, numbers->GetHeroUpgradeCost(*hero)), 0);
    EXPECT_EQ(numbers->GetNbLevelupsForGold(*hero, 610), 2);
    EXPECT_EQ(numbers->GetNbLevelupsForGold(*hero, 611), 3);
    // The projection must leave the real hero's step untouched.
    EXPECT_EQ(hero->data->heroLevelIncrement(), 8);
}

TEST_F(HeroNumbersTest, AMalformedGrowthRowEndsTheTable) {
    // A zero frequency, lists of unequal length and empty lists. Each reports one error, keeps row
    // A and drops the valid row C after it. Taking the errors on each pass keeps the counts apart.
    for (const char* lists : {"2,1,0", "2|3,1,1", ",,"}) {
        numbers->ResetBehaviour();
        HeroGrowthData::Substitute(
            fmt::format("CurveID,Rarity,Star,BaseVar,Multiplier,FirstOccurrence,Frequency\n"
                        "A,1Common,1,1,1,1,1\nB,1Common,2,1,{}\nC,1Common,3,1,1,1,1\n",
                        lists));
        numbers = Spawn<HeroNumbers>();
        EXPECT_THAT(Errors::Take(), testing::SizeIs(1)) << lists;
        EXPECT_THAT(numbers->GetHeroDamage(At(1, 1, 0)), IsAbout(10));
        EXPECT_THAT(numbers->GetHeroDamage(At(3, 1, 0)), IsAbout(0));
    }
}

TEST(MissionCurvesTest, GoldIsASquareWithStepwiseFactors) {
    const GoldFormulaData plain;
    // The root is 2 + 0.5 × stage, so stage 1 gives 2.5² and stage 3996 gives 2000².
    EXPECT_THAT(plain.GetGold(1), IsAbout(6.25));
    EXPECT_THAT(plain.GetGold(3996), IsAbout(4e6));

    GoldCurveEntry row;
    row.Base_Var = 2;
    row.Base_Increment = 1;
    row.Multiplier = "1.5";
    row.First_Occurrence = row.Frequency = "10";
    // The factor 1.5 sets in at stage 10 and again every ten stages: stage 19 is 21² × 1.5 =
    // 661.5, and stage 20 is 22² × 1.5² = 1089.
    for (const auto& [stage, gold] : {std::pair{9, 121.0}, {10, 216}, {19, 661.5}, {20, 1089}}) {
        EXPECT_THAT(GoldFormulaData::FromRow(row).GetGold(stage), IsAbout(gold)) << stage;
    }
}

using MissionNumbersTest = EngineTest;

TEST_F(MissionNumbersTest, NoMissionMeansTheCurrentOneAtItsCurrentStage) {
    const Ref<GoldNumbers> gold = Spawn<GoldNumbers>();
    Spawn<MissionManager>();
    EXPECT_THAT(gold->GetGoldForWave(), IsAbout(0));

    const auto mission = MissionManager::instance()->currentMission = AddRunningMission("Town");
    mission->save->currentLevel = 4;
    EXPECT_THAT(gold->GetGoldForWave(), IsAbout(16));
    // Three times the gold of stage 4: without a mission, the 7 passed in is ignored. The next
    // line names the mission, so its 6 counts: 3 × 5² = 75.
    EXPECT_THAT(gold->GetGoldReferenceValue(nullptr, 7), IsAbout(48));
    EXPECT_THAT(gold->GetGoldReferenceValue(mission.get(), 6), IsAbout(75));
}

TEST_F(MissionNumbersTest, EachKindOfWaveHasItsCurve) {
    const Ref<ZombieNumbers> zombies = Spawn<ZombieNumbers>();
    EXPECT_THAT(zombies->GetZombiesHealth(WaveType::Standard), IsAbout(0));

    Spawn<MissionManager>();
    Spawn<LevelManager>();
    DifficultyCurvesData::Substitute(
        "Curve_ID,Reg_H_Mul,Reg_H_Base,Reg_H_Pow,Reg_D_Mul,Reg_D_Base,Reg_D_Pow,Bos_H_Mul,Bos_H_Base,Bos_H_Pow,"
        "Hrd_H_Mul,Hrd_H_Base,Hrd_H_Pow,Offset_Pow\nCurve,30,2,0.5,5,3,1,7,10,2,11,2,1,2\n");
    const auto mission = MissionManager::instance()->currentMission = AddRunningMission("Town");
    *mission->model->defaultDifficultyCurve = WaveFormulaData::FromRow(DifficultyCurvesData::Get().list[0]);
    mission->save->currentLevel = 2;
    // 30 × 2^(0.5 × 2) = 60, times 10² for Offset_Pow. The boss value works alike: 7 × 10^(2 × 2)
    // × 100 = 7e6.
    EXPECT_THAT(zombies->GetZombiesHealth(WaveType::Standard), IsAbout(6000));
    EXPECT_THAT(zombies->GetZombiesDamage(WaveType::Standard), IsAbout(4500));
    EXPECT_THAT(zombies->GetZombiesHealth(WaveType::Standard, mission.get(), 4), IsAbout(12000));
    EXPECT_THAT(zombies->GetZombiesHealth(WaveType::Boss), IsAbout(7e6));
    EXPECT_THAT(zombies->GetZombiesHealth(WaveType::Horde), IsAbout(4400));
    // A wave that is both uses the horde curve, not the boss one.
    EXPECT_THAT(zombies->GetZombiesHealth(WaveType::HordeAndBoss), IsAbout(4400));
}

}  // namespace
