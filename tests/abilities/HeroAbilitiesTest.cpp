/*
 * Runs one use after another of a hero's ability and checks that it shows its effect and leaves
 * nothing behind, however it ends. A table pairs hero ids with a condition on the battle, and both
 * tests run once for each row. The first test lets a use run out before the wave is lined up, then
 * watches for the condition in a second use, then cuts further uses short in three ways, with the
 * same cleanup check after each ending. The second deletes the heroes in mid-use and looks at the
 * zombies alone. The start position recorded by Start is what the cleanup check compares against,
 * so Start has to come first.
 */
#include "battle/abilities/AbilityTest.h"
#include "battle/zombies/states/TauntedZombieState.h"

struct HeroAbilityCase {
    const char* heroId;
    // Must hold at some moment of a use on a lined-up wave, and not before it.
    bool (*tookEffect)();
    // For what was in the air to land, or was lit to go off.
    float secondsToSettle = 3;
};

class HeroAbilitiesTest : public AbilityTest, public testing::WithParamInterface<int> {
public:
    // True for an empty wave as well, as are the rows that compare a count with wave().count();
    // the conditions mean something only while there are zombies.
    static bool AllTaunted() {
        return std::ranges::all_of(wave(), [](Zombie* zombie) { return zombie->GetState() == zombie->taunt.get(); });
    }

    // The test parameter is an index into this table. It is public because the instantiation below
    // reads it from outside the class, and the lambdas capture nothing because they have to
    // convert to plain function pointers.
    static inline const HeroAbilityCase kCases[] = {
        {"H_014_Houston", [] { return CountHurt() > 1; }},
        {"H_018_Billings", [] { return AllTaunted() && CountHurt() > 1; }},
        {"H_001_Spokane", [] { return CountHurt() > 0; }},
        {"H_002_Shreveport", [] { return AllTaunted() && CountHurt() > 1; }},
        {"H_003_Topeka", [] { return CountHurt() == 1 && Total(AbilityId::WeaponDamage) >= 2000; }},
        {"H_017_Charlotte", [] { return hero(1).currentHealth == hero(1).GetMaxHealth(); }},
        {"H_010_Bangor", [] { return CountHurt() > 1; }},
        {"H_093_Arlington", [] { return CountHurt() == wave().count(); }},
        {"H_016_Harvard",
         [] { return CountWith(ZombieDebuff::Stunned) == wave().count() && Total(AbilityId::WeaponDamage, 1) >= 30; }},
        {"H_004_Baltimore", [] { return Total(AbilityId::WeaponCritChance, 1) >= 25; }},
        {"H_005_Barry", [] { return battle().globalZombieSpeedModifier < 0; }},
        {"H_006_Catalina", [] { return CountWith(ZombieDebuff::Sleeping) > 0; }},
        {"H_007_Cheyenne", [] { return CountHurt() > 1; }},
        {"H_008_Cleveland", [] { return CountHurt() == wave().count() && CountWith(ZombieDebuff::Knocked_Back) > 0; }},
        {"H_009_Detroit", [] { return CountWith(ZombieDebuff::Headbanging) > 0; }},
        {"H_011_Edison", [] { return CountWith(ZombieDebuff::Zapped) > 0; }},
        {"H_012_ElPaso", [] { return Total(AbilityId::WeaponAttackSpeed, 1) >= 50; }},
        {"H_013_Fargo", [] { return Total(AbilityId::WeaponDamage) >= 100 && hero().forcedState != nullptr; }},
        {"H_015_Florence", [] { return Total(AbilityId::WeaponDamage, 1) >= 60; }},
        {"H_020_Flushing", [] { return CountHurt() > 0 && hero().currentWeapon.get() == hero().specialWeapon.get(); }},
        {"H_021_Folsom", [] { return CountWith(ZombieDebuff::Holdup) > 0; }},
        {"H_022_Frederick", [] { return CountHurt() == wave().count(); }},
        {"H_023_Geneva", [] { return CountHurt() == wave().count(); }},
        {"H_024_Fremont", [] { return Total(AbilityId::WeaponDamage) >= 50 && hero().forcedState != nullptr; }},
        {"H_025_GreenBay",
         [] { return CountHurt() == wave().count() && CountWith(ZombieDebuff::Vulnerable) == wave().count(); }},
        {"H_026_Greenwich", [] { return CountHurt() > 0; }},
        {"H_027_Atlanta", [] { return CountHurt() == wave().count(); }},
        {"H_028_Hanford", [] { return CountWith(ZombieDebuff::Confused) == wave().count(); }},
        {"H_029_Henderson", [] { return CountHurt() > 0 && CountWith(ZombieDebuff::Bleeding) > 0; }},
        {"H_030_Hidalgo", [] { return CountHurt() == wave().count(); }},
        {"H_031_Indiana", [] { return AllTaunted() && Total(AbilityId::WeaponDamage) >= 100; }, 6},
        {"H_032_Indianapolis",
         [] { return CountHurt() == wave().count() && CountWith(ZombieDebuff::Knocked_Back) > 0; }},
        {"H_033_Yuma", [] { return CountWith(ZombieDebuff::Sleeping) > 0; }},
        {"H_034_Bermuda", [] { return CountHurt() == wave().count(); }},
        {"H_019_Franklin", [] { return CountHurt() == wave().count(); }},
        {"H_035_Princeton",
         [] { return Total(AbilityId::WeaponDamage) >= 100 && Total(AbilityId::WeaponDamage, 1) >= 100; }},
        {"H_036_Cody", [] { return AllTaunted() && hero().currentState != hero().activatedState; }},
        {"H_037_Phoenix", [] { return AllTaunted() && hero().currentState == hero().activatedState; }},
        {"H_038_Kensington", [] { return CountWith(ZombieDebuff::Knocked_Back) > 0; }},
        {"H_039_Laguna", [] { return AllTaunted() && CountHurt() > 1; }},
    };

protected:
    static constexpr float kLongestUse = 30;

    void Start() {
        StartWith(kCases[GetParam()].heroId);
        home = hero().transform().position();
    }

    void Use() {
        // Setting the status by hand skips the cooldown of the use before, so several uses can
        // follow each other within one test.
        ability().status = AbilityStatus::READY;
        ability().Use();
        ASSERT_EQ(ability().status, AbilityStatus::ACTIVE);
    }

    static void RunOut() {
        // The limit of 30 s keeps a use that never ends from hanging the test; ExpectNothingLeft
        // then reports it as still active.
        for (float waited = 0; hero().IsAbilityActive() && waited < kLongestUse; waited += 0.1f) RunFor(0.1);
    }

    void ExpectNothingLeft(const char* ending) const {
        SCOPED_TRACE(ending);
        // The wait comes before the checks, so that shots in flight and delayed effects of this
        // row are over. Indiana is given 6 s instead of the usual 3.
        RunFor(kCases[GetParam()].secondsToSettle);
        EXPECT_FALSE(hero().IsAbilityActive());
        EXPECT_EQ(ability().GetActiveTimeLeft(), 0);
        EXPECT_NE(hero().currentState, hero().activatedState);
        EXPECT_EQ(hero().forcedState, nullptr);
        EXPECT_LT(glm::distance(hero().transform().position(), home), 0.2f);
        EXPECT_TRUE(ability().IsAtRest());
        for (const Zombie* zombie : wave()) EXPECT_NE(zombie->GetState(), zombie->taunt.get());
    }

    Vec3 home;
};

TEST_P(HeroAbilitiesTest, ItTakesEffectAndEveryEndingTidiesUp) {
    Start();
    Use();
    RunOut();
    ExpectNothingLeft("an empty field");

    LineUp();
    const auto tookEffect = kCases[GetParam()].tookEffect;
    // The Charlotte row waits for the companion to be at full health, which would hold before the
    // use if he were not wounded first. The assertion below makes sure of that for the condition
    // of every row.
    hero(1).currentHealth = hero(1).GetMaxHealth() / 2;
    ASSERT_FALSE(tookEffect());
    Use();
    // Read once before any time passes, for effects that begin with the use itself. After that the
    // loop looks every 0.05 s, as an effect may be gone again by the time the use is over.
    bool seen = tookEffect();
    for (float waited = 0; !seen && waited < kLongestUse; waited += 0.05f) {
        RunFor(0.05);
        seen = tookEffect();
    }
    EXPECT_TRUE(seen);
    RunOut();
    ExpectNothingLeft("timeout");

    // The order matters, as the endings share one hero: death has to be followed by a revival
    // before the next Use, and the win state comes last because no use follows it.
    const std::pair<const char*, void (*)()> endings[] = {
        {"stage advance", [] { hero().CancelAbility(); }},
        {"death",
         [] {
             // Some abilities force a state on the hero, so it is lifted before he is sent into
             // dieState.
             hero().forcedState = nullptr;
             hero().ChangeState(hero().dieState);
             RunFor(0.1);
             // Moves the death to the earliest possible time, so the hero is due to get up at once
             // and is back on his feet while ExpectNothingLeft waits.
             hero().dieTime = DateTime::Min();
         }},
        {"mission end",
         [] {
             ability().Interrupt();
             hero().ChangeState(hero().winState);
         }},
    };
    for (const auto& [name, end] : endings) {
        LineUp();
        Use();
        RunFor(0.6);
        end();
        ExpectNothingLeft(name);
    }
}

TEST_P(HeroAbilitiesTest, RemovingTheHeroInMidUseIsClean) {
    Start();
    LineUp();
    Use();
    RunFor(0.6);
    // ExpectNothingLeft cannot be used after this, as it reads the hero and his ability; what can
    // still be checked is that no zombie stays taunted by someone who is gone.
    HeroesManager::instance()->DeleteHeroes();
    RunFor(2);
    for (const Zombie* zombie : wave()) EXPECT_NE(zombie->GetState(), zombie->taunt.get());
}

// The end of the range is exclusive, so the indices run from 0 to the last row. The hero id
// becomes part of the test name, and GoogleTest wants such names unique and made of letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(Shipped, HeroAbilitiesTest, testing::Range<int>(0, std::size(HeroAbilitiesTest::kCases)),
                         [](const auto& info) { return HeroAbilitiesTest::kCases[info.param].heroId; });
