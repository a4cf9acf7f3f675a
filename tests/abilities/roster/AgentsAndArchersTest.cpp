#include "battle/abilities/AbilityTest.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/zombies/states/TauntedZombieState.h"

// What the rows of these heroes cannot show: talents, whom they pick, and zombies that die or come back from the pool.
class AgentsAndArchersTest : public AbilityTest {
protected:
    void StartWith(const std::string& heroId) {
        AbilityTest::StartWith(heroId);
        for (Zombie* zombie : wave()) Root(*zombie);
    }

    static void UseFor(float seconds) {
        ability().status = AbilityStatus::READY;
        ability().Use();
        RunFor(seconds);
    }

    static Zombie& Place(int index, Vec3 fromHero) {
        Zombie& zombie = Hold(*wave()[index], hero().transform().position() + fromHero);
        Root(zombie);
        return zombie;
    }

    static SkillTreeNode& Enhancement() {
        SkillTreeNode& node = *ability().GetNode(AbilityId::AbilityPowerModifier);
        node.currentLevel = 1;
        return node;
    }

    static void ExpectOneBlowEachAlsoInAReusedBody(AbilityDamageType weapon, float times) {
        Enhancement();
        LineUp();
        UseFor(1);
        EXPECT_NEAR(Blows(*wave()[0], weapon), times, 0.05f);
        Respawn();
        LineUp();
        RunFor(1);
        for (const Zombie* zombie : wave()) EXPECT_NEAR(Blows(*zombie, weapon), times, 0.05f);
    }
};

TEST_F(AgentsAndArchersTest, APunchThrowsEachZombieAwayFromTheBoxer) {
    StartWith("H_055_Coney");
    const Zombie& ahead = Place(0, {5, 0, 5});
    const Zombie& beside = Place(1, {1, 0, -5});
    UseFor(0.4f);
    EXPECT_GT(ahead.knockbackOffset.z, 0);
    EXPECT_LT(beside.knockbackOffset.z, 0);
}

TEST_F(AgentsAndArchersTest, TwoSaucersBeamTheTwoWeakestAndForgetThemOnceTheyAreGone) {
    StartWith("H_058_51");
    Enhancement().chanceInitial = 100;
    const Zombie& strong = Place(0, {10, 0, 0});
    for (const int index : {1, 2}) {
        Zombie& weak = Place(index, {15, 0, 0});
        weak.hp = weak.currentHp = 1e4;
    }
    UseFor(1.3f);
    EXPECT_EQ(Blows(strong), 0);
    EXPECT_EQ(CountHurt(), 2);

    Respawn();
    RunFor(2);
    EXPECT_EQ(CountHurt(), 0);
}

TEST_F(AgentsAndArchersTest, TheSawsKeepToTheirLaneAndMayRechargeAtOnce) {
    StartWith("H_059_Bridgeport");
    Enhancement().valueInitial = Enhancement().secondaryValueInitial = 100;
    const Zombie& inside = Place(0, {15, 0, -15.9f});
    const Zombie& outside = Place(1, {15, 0, -16.1f});
    UseFor(2.2f);
    EXPECT_GT(Blows(inside), 0);
    EXPECT_EQ(Blows(outside), 0);
    EXPECT_EQ(ability().status, AbilityStatus::READY);
}

TEST_F(AgentsAndArchersTest, TheLanceLetsGoOfABodyThatIsReusedAndIgnoresASecondTrigger) {
    StartWith("H_060_Buckingham");
    const Zombie& first = Place(0, {5, 0, 0});
    ability().TriggerInstant();
    RunFor(0.7f);
    ASSERT_TRUE(first.IsDead());
    Respawn();
    RunFor(0.3f);
    EXPECT_EQ(CountWith(ZombieDebuff::Stunned), 0);

    RunFor(5);
    for (const bool starts : {false, true}) {
        ability().TriggerInstant();
        EXPECT_EQ(hero().IsAbilityActive(), starts);
    }
}

TEST_F(AgentsAndArchersTest, ArrowsAndKnivesMayBeAimedAtTheLastZombieToo) {
    for (const char* archer : {"H_061_Darrington", "H_029_Henderson"}) {
        StartWith(archer);
        battle().activeZombies.resize(2);
        Place(0, {22, 0, 15});
        Place(1, {22, 0, -25});
        for (int use = 0; use < 20 && CountHurt() < 2; ++use) UseFor(1.5f);
        EXPECT_EQ(CountHurt(), 2) << archer;
    }
}

TEST_F(AgentsAndArchersTest, SuitorsWakeAndAreLetGoWhenTheBelovedDiesAndNoArrowIsLeft) {
    StartWith("H_062_CupidShreve");
    Zombie& beloved = Place(0, {26, 0, 0});
    const Zombie& close = Place(1, {20, 0, 0});
    const Zombie& distant = Place(2, {8, 0, 0});
    UseFor(0.7f);
    UseFor(1.8f);
    EXPECT_TRUE(close.HasEffect(ZombieDebuff::Swooning));
    EXPECT_EQ(distant.GetState(), distant.taunt.get());

    beloved.QueueDieByHeroInstantly(&hero());
    RunFor(0.3f);
    EXPECT_EQ(CountWith(ZombieDebuff::Swooning), 0);
    EXPECT_NE(distant.GetState(), distant.taunt.get());
    EXPECT_TRUE(ability().IsAtRest());
}

TEST_F(AgentsAndArchersTest, TheHeadacheHurtsEachZombieOnce) {
    StartWith("H_063_AgentInsect");
    ExpectOneBlowEachAlsoInAReusedBody(AbilityDamageType::SpecialDamage, 0.8f);
}

TEST_F(AgentsAndArchersTest, TheFrostHurtsEachZombieOnce) {
    StartWith("H_066_AgentX");
    ExpectOneBlowEachAlsoInAReusedBody(AbilityDamageType::PrimaryDamage, 2);
}

TEST_F(AgentsAndArchersTest, TheRayPistolGoesRoundFromTheNearest) {
    StartWith("H_067_AgentY");
    for (const int index : {0, 1, 2}) Place(index, {20.0f - 5 * static_cast<float>(index), 0, 0});
    UseFor(1.25f);
    EXPECT_NEAR(Blows(*wave()[2]), 2 * 4, 0.1f);
    EXPECT_NEAR(Blows(*wave()[1]), 2 * 4, 0.1f);
    EXPECT_NEAR(Blows(*wave()[0]), 4, 0.1f);
}
