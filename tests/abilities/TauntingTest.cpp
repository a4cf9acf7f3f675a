/*
 * Checks whom the zombies go after while one or two heroes taunt them, and that they are let go
 * when a taunt ends by time, cancelling, death or removal. Most tests first send the wave at the
 * companion, then start a use and read the zombies' state or target. Others look at what comes
 * with a taunt, such as the target on the hero's skeleton, the knock-back near the doorman or the
 * damage of a wave.
 */
#include "battle/abilities/AbilityTest.h"
#include "battle/zombies/states/TauntedZombieState.h"
#include "engine/base/Errors.h"

class TauntingTest : public AbilityTest {
protected:
    static constexpr char kCody[] = "H_036_Cody";
    static constexpr char kPhoenix[] = "H_037_Phoenix";
    static constexpr char kKensington[] = "H_038_Kensington";
    static constexpr char kLaguna[] = "H_039_Laguna";

    // Hides the UseFor of the base class, to let the hero in either slot use his ability.
    static void UseFor(float seconds, int slot = 0) {
        hero(slot).ability->status = AbilityStatus::READY;
        hero(slot).ability->Use();
        RunFor(seconds);
    }
    // The place is worked out once from where the hero stands at the moment of the call, so it
    // does not follow him if he moves later.
    static Zombie& ZombieAt(float distance, int index = 0) {
        return Hold(*wave()[index], hero().transform().position() + Vec3(distance, 0, 0));
    }
    // A shared taunt leaves alone those who are after its hero already.
    static void SendWaveAtCompanion() {
        for (Zombie* zombie : wave()) zombie->SetTarget(&hero(1));
    }
    static bool IsTaunted(const Zombie& zombie) { return zombie.GetState() == zombie.taunt.get(); }
    static bool ShowsTarget() { return hero().skeleton->GetSlot("bullseye").attachment() != nullptr; }
};

class EachTauntTest : public TauntingTest, public testing::WithParamInterface<const char*> {};

TEST_P(EachTauntTest, DeathEndsItForGood) {
    StartWith(GetParam());
    SendWaveAtCompanion();
    UseFor(1.5f);
    ASSERT_TRUE(IsTaunted(*wave()[0]));

    hero().ChangeState(hero().dieState);
    // At 6 the zombie is nearer than the 8 at which the doorman throws one out in a test below, so
    // a taunt that outlived the death would show as a knock-back.
    const Zombie& zombie = ZombieAt(6);
    SendWaveAtCompanion();
    RunFor(0.2);
    EXPECT_FALSE(zombie.HasEffect(ZombieDebuff::Knocked_Back));

    // Makes the revival due at once. The taunt must not come back with the hero, and the assertion
    // on IsDead makes sure that he really is up when this is checked.
    hero().dieTime = DateTime::Min();
    RunFor(2);
    ASSERT_FALSE(hero().IsDead());
    EXPECT_FALSE(IsTaunted(zombie));
}

// The ids are spelled out because the constants in TauntingTest are protected and cannot be
// reached from here.
INSTANTIATE_TEST_SUITE_P(Shipped, EachTauntTest,
                         testing::Values("H_036_Cody", "H_037_Phoenix", "H_038_Kensington", "H_039_Laguna",
                                         "H_018_Billings", "H_002_Shreveport"),
                         [](const auto& info) { return info.param; });

TEST_F(TauntingTest, TheClownsTargetShowsOnlyWhileHeTaunts) {
    StartWith(kCody);
    UseFor(2);
    EXPECT_TRUE(ShowsTarget());
    // Asks for the time left instead of assuming a duration, then adds a second for the closing
    // moves.
    RunFor(ability().GetActiveTimeLeft() + 1);
    EXPECT_FALSE(ShowsTarget());

    // Cut short in the last moment of the opening gesture, which then must not lead into the idle.
    UseFor(0.85f);
    ability().Interrupt();
    hero().ChangeState(hero().winState);
    RunFor(1);
    EXPECT_FALSE(ShowsTarget());
}

TEST_F(TauntingTest, AnInstantTriggerDrawsNobodyToTheDancer) {
    StartWith(kPhoenix);
    ability().TriggerInstant();
    RunFor(1);
    EXPECT_EQ(hero().currentState, hero().activatedState);
    EXPECT_FALSE(IsTaunted(*wave()[0]));
}

TEST_F(TauntingTest, TheDoormanThrowsOutOnlyTheNearAndReleasesAllAtTheEnd) {
    StartWith(kKensington);
    SendWaveAtCompanion();
    UseFor(1);
    // Both are placed when the taunt is already running, so 0.1 s is enough to tell them apart: 8
    // is within his reach, 20 is not.
    const Zombie& close = ZombieAt(8);
    const Zombie& distant = ZombieAt(20, 1);
    RunFor(0.1);
    EXPECT_TRUE(close.HasEffect(ZombieDebuff::Knocked_Back));
    EXPECT_FALSE(distant.HasEffect(ZombieDebuff::Knocked_Back));
    // Without this the last check could pass for a zombie that was never taunted.
    ASSERT_TRUE(IsTaunted(distant));

    RunFor(ability().GetActiveTimeLeft() + 0.1f);
    EXPECT_FALSE(IsTaunted(distant));
}

TEST_F(TauntingTest, TheLaterOfTwoChallengersDrawsTheZombiesUntilHeStops) {
    StartBattle({"H_005_Barry", kKensington});
    HoldFire();
    const Zombie& zombie = ZombieAt(25);
    // Aimed at slot 1 first, so the change to slot 0 shows the first taunt at work. The second use
    // takes the zombie to slot 1, and once it is cancelled the first, which is still running, gets
    // it back.
    SendWaveAtCompanion();
    UseFor(1);
    EXPECT_EQ(zombie.target, &hero());
    UseFor(1, 1);
    EXPECT_EQ(zombie.target, &hero(1));

    hero(1).CancelAbility();
    RunFor(0.2);
    EXPECT_EQ(zombie.target, &hero());
}

// Each would otherwise call it away from the other, blow after blow.
TEST_F(TauntingTest, TwoTauntsAtOnceDoNotKeepAZombieFromHitting) {
    for (const char* rival : {kPhoenix, "H_005_Barry"}) {
        StartBattle({kCody, rival});
        HoldFire();
        UseFor(0);
        UseFor(1, 1);
        // Right at the edge of the second hero's body, so the zombie can strike without walking.
        Hold(*wave()[0], hero(1).transform().position() + Vec3(hero(1).radius, 0, 0));
        RunFor(3);
        // It does not matter which of the two is hit; the smaller share falls below 1 as soon as
        // either loses health.
        EXPECT_LT(std::min(hero().GetPercentHealth(), hero(1).GetPercentHealth()), 1) << rival;
    }
}

TEST_F(TauntingTest, ARemovedDoormanHearsNoMoreNotifications) {
    StartWith(kKensington);
    UseFor(1);
    // The names posted below are sent when the hero no longer exists, so a handler still
    // registered for him would be called on a deleted object.
    HeroesManager::instance()->DeleteHeroes();
    RunFor(0.1);
    for (const char* name : {"TauntActivatedAbilityStart", "TauntActivatedAbilityStop", "BackgroundStopped"})
        NotificationCenter::PostNotification(name);
    EXPECT_EQ(Errors::Take().size(), 0u);
}

TEST_F(TauntingTest, OnlyAHeavyWeaponStrengthensTheWave) {
    StartWith(kLaguna);
    const auto waveDamage = [] {
        const Zombie& zombie = ZombieAt(20);
        UseFor(4);
        // Counted in the ability's base damage, so 3 means triple. The second reading is 1 and not
        // 3 + 1 = 4 because Hold puts the zombie back at full health.
        return ((zombie.hp - zombie.currentHp) / ability().GetBaseAbilityDamage(nullptr)).ToFloat_Unsafe();
    };
    EXPECT_NEAR(waveDamage(), 3, 0.01f);
    hero().meleeWeapon->weaponType = "Club";
    EXPECT_NEAR(waveDamage(), 1, 0.01f);
}
