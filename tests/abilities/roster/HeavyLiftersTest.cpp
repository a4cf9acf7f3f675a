#include "battle/abilities/AbilityTest.h"
#include "battle/scenery/BackgroundChooser.h"
#include "engine/base/Random.h"

// What the rows of these heroes cannot show: their talents, how many things fall, and whom they reach.
class HeavyLiftersTest : public AbilityTest {
protected:
    using enum ZombieDebuff;
    static inline const AbilityId kFirst = AbilityId::AbilityPowerModifier, kSecond = AbilityId::AbilityPowerModifier2,
                                  kThird = AbilityId::AbilityPowerModifier3;

    // The only one in play, so that everything is aimed at it.
    static Zombie& LoneZombie() {
        Respawn();
        Hold(*wave()[0], {10, 0, 0});
        RunFor(0.1);
        return *wave()[0];
    }

    static Zombie& ZombieInEveryReach() {
        Zombie& zombie = LoneZombie();
        zombie.radius = 100;
        return zombie;
    }

    static int EffectsLentToTheCompanion() {
        const Skill& effects = *SkillsManager::instance()->GetSkill(AbilityId::WeaponEffect);
        return effects.GetWeaponEffectSkillValue(hero(1).rangedWeapon.get()).count();
    }
};

TEST_F(HeavyLiftersTest, WholeHarpsFollowThePianoAndSlowOnlyThoseTheyHit) {
    StartWith("H_085_Cynthia");
    Talent(kFirst).chanceInitial = 100;
    Talent(kSecond).valueInitial = 3.9f;
    const Zombie& zombie = LoneZombie();
    UseFor(0.7f);
    EXPECT_NEAR(Blows(zombie), 7, 0.05f);
    EXPECT_EQ(CountWith(Slowed), 1);
    RunFor(4);
    EXPECT_NEAR(Blows(zombie), 7 + 3 * 1.8f, 0.05f);
}

TEST_F(HeavyLiftersTest, TheMoverDropsNothingAtATalentsUseAndHisThirdTalentCuts) {
    StartWith("H_096_Newark");
    Talent(kThird).chanceInitial = 100;
    const Zombie& zombie = LoneZombie();
    ability().TriggerInstant();
    RunFor(2);
    EXPECT_EQ(Blows(zombie), 0);
    UseFor(0.7f);
    EXPECT_EQ(CountWith(Bleeding), 1);
}

TEST_F(HeavyLiftersTest, NothingFallsWhileTheSquadWalksOnAndFurnitureAndDoorsComeLater) {
    struct Fall {
        std::string hero;
        float blows, blowsAfterTheWalk;
    };
    for (const Fall& fall :
         {Fall{"H_096_Newark", 5, 5 + 3 * 0.8f}, {"H_089_Kennedy", 8, 16}, {"H_095_Yukon", 1.1f, 1.1f}}) {
        SCOPED_TRACE(fall.hero);
        StartWith(fall.hero);
        SkillTreeNode& talent = Talent(kSecond);
        talent.valueInitial = 3;
        talent.secondaryValueInitial = 80;
        talent.chanceInitial = 100;
        const Zombie& zombie = ZombieInEveryReach();
        UseFor(0.7f);
        bool& walking = BackgroundChooser::instance()->backgroundIsMoving;
        walking = true;
        RunFor(4);
        EXPECT_NEAR(Blows(zombie), fall.blows, 0.05f);
        walking = false;
        RunFor(4);
        EXPECT_NEAR(Blows(zombie), fall.blowsAfterTheWalk, 0.05f);
    }
}

TEST_F(HeavyLiftersTest, IceFallsAsThicklyAtAnyFrameRate) {
    constexpr int kUses = 5;
    StartWith("H_095_Yukon");
    for (const int rate : {30, 144}) {
        Random::Seed(1);
        const Zombie& zombie = ZombieInEveryReach();
        for (int use = 0; use < kUses; ++use) {
            UseFor(0);
            for (int frame = 0; frame < 5.5 * rate; ++frame) RunFrameOf(1.0f / static_cast<float>(rate));
        }
        // The big block, and from 1 s on a small one every 0.4 s on average, up to the first after 4 s.
        EXPECT_NEAR(Blows(zombie) / 1.1f / kUses, 9, 0.9f) << rate;
    }
}

TEST_F(HeavyLiftersTest, TheRainOfPotsEndsWithTheStateButThePotInTheAirLands) {
    StartWith("H_098_LepSpokane");
    Talent(kFirst).valueInitial = 100;
    const Zombie& zombie = LoneZombie();
    UseFor(0.3f);
    hero().ChangeToDefaultState();
    RunFor(4);
    EXPECT_NEAR(Blows(zombie), 1, 0.05f);
    EXPECT_EQ(CountWith(Vulnerable), 1);
}

TEST_F(HeavyLiftersTest, BothDoorsStrikeTwiceAndHarderInABossWave) {
    StartWith("H_089_Kennedy");
    Talent(kFirst);
    Talent(kSecond).chanceInitial = 100;
    const Zombie& zombie = LoneZombie();
    UseFor(5);
    EXPECT_NEAR(Blows(zombie), 2 * 2 * 4, 0.05f);

    while (battle().GetWaveType() != WaveType::Boss) battle().SetCurrentWave(battle().GetCurrentWave() + 1);
    Hold(*wave()[0], {10, 0, 0});
    UseFor(0.8f);
    EXPECT_NEAR(Blows(zombie), 4 + 1, 0.05f);
}

TEST_F(HeavyLiftersTest, SuitcasesFallFiveASecondAndStunUntilTheUseEnds) {
    StartWith("H_090_LaGuardia");
    Talent(kFirst).chanceInitial = 100;
    const Zombie& zombie = ZombieInEveryReach();
    UseFor(4.9f);
    EXPECT_EQ(CountWith(Stunned), 1);
    EXPECT_EQ(EffectsLentToTheCompanion(), 1);
    RunFor(1);
    // Those that are dropped from 0.1 s on and land, 0.52 s later, before 5 s are over.
    EXPECT_NEAR(Blows(zombie) / 0.6f, 22, 1.1f);
    EXPECT_EQ(CountWith(Stunned), 0);
    EXPECT_EQ(EffectsLentToTheCompanion(), 0);
}

TEST_F(HeavyLiftersTest, APilotWithMoreTimeAddsBombsAndStillLandsAboveHerPlace) {
    StartWith("H_092_Kansas");
    const Zombie& zombie = LoneZombie();
    SkillUtils::AddBuff(hero(), hero(), AbilityId::AbilityDuration, 20, BuffDurationType::timer, 60);
    UseFor(0);
    const BoneRef plane = hero().skeleton->GetBone("ability_Kansas_bomb");
    const float home = plane.worldPosition().x;
    for (; hero().skeleton->state().GetCurrent(0)->name() != "ability_exit"; RunFor(0.02))
        ASSERT_TRUE(hero().IsAbilityActive());
    EXPECT_NEAR(plane.worldPosition().x, home, 3);
    RunFor(1);
    // Four a pass, and those of the third pass that fall before 5.4 s.
    EXPECT_NEAR(Blows(zombie) / 1.3f, 2 * 4 + 4, 1.1f);
}

TEST_F(HeavyLiftersTest, AKickerWithMoreTimeFightsOnOnceSheIsBack) {
    StartWith("H_100_Oakland");
    const Vec3 home = hero().transform().position();
    SkillUtils::AddBuff(hero(), hero(), AbilityId::AbilityDuration, 50, BuffDurationType::timer, 60);
    UseFor(3);
    EXPECT_TRUE(hero().IsAbilityActive());
    EXPECT_NE(hero().currentState, hero().activatedState);
    EXPECT_LT(glm::distance(hero().transform().position(), home), 0.01f);
}

TEST_F(HeavyLiftersTest, ThePalmAlsoReachesThoseNotYetInPlayButLeavesThemAwake) {
    StartWith("H_091_Kunlun");
    Talent(kFirst).chanceInitial = 100;
    LoneZombie();
    UseFor(1.2f);
    EXPECT_EQ(CountHurt(), wave().count());
    EXPECT_EQ(CountWith(Sleeping), 1);
}

TEST_F(HeavyLiftersTest, TheVaultSparesThoseBehindItAndHitsANewcomerInAReusedBody) {
    StartWith("H_094_SanQuentin");
    LineUp();
    const Zombie& behind = Hold(*wave()[0], hero().transform().position() - Vec3(3, 0, 0));
    UseFor(1.5f);
    EXPECT_EQ(Blows(behind), 0);
    Respawn();
    LineUp();
    RunFor(1);
    for (const Zombie* zombie : wave()) EXPECT_NEAR(Blows(*zombie), 7, 0.05f);
}

TEST_F(HeavyLiftersTest, TheSpinGivesSeafarersTheLargerBuffAndAilsThoseItKicks) {
    StartWith("H_088_Tortuga");
    Talent(kFirst).valueInitial = Talent(kThird).valueInitial = 100;
    Talent(kSecond).secondaryValueInitial = 20;
    LoneZombie();
    UseFor(2);
    EXPECT_FLOAT_EQ(Total(AbilityId::WeaponDamage, 0), 15 + 20);
    EXPECT_FLOAT_EQ(Total(AbilityId::WeaponDamage, 1), 15);
    EXPECT_EQ(CountWith(Bleeding), 1);
    EXPECT_EQ(CountWith(Incapacitated), 1);
}

TEST_F(HeavyLiftersTest, SatellitesFallHarderForEachSpaceHeroAndLendTwoEffects) {
    StartBattle({"H_099_Moscow", "H_087_Savannah"});
    HoldFire();
    Talent(kThird).valueInitial = 50;
    const Zombie& zombie = ZombieInEveryReach();
    UseFor(3.5f);
    EXPECT_EQ(EffectsLentToTheCompanion(), 2);
    RunFor(1);
    EXPECT_EQ(EffectsLentToTheCompanion(), 0);
    EXPECT_NEAR(Blows(zombie, AbilityDamageType::SpecialDamage), 40 * 0.16f * 2, 0.4f);
}
