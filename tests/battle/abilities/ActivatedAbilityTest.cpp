#include "battle/abilities/AbilityManager.h"
#include "battle/abilities/AbilityTest.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/TemplateActivatedAbility.h"
#include "battle/driver/GameTimeManager.h"
#include "battle/zombies/states/TauntedZombieState.h"
#include "core/pools/PoolManager.h"
#include "engine/scene/Templates.h"
#include "engine/time/Clock.h"

// Harvard is active for 4 s and cools down for 50.
TEST_F(AbilityTest, AUsePlaysItsAnimationRunsItsTimeAndCoolsDown) {
    StartWith(kHarvard);
    ASSERT_EQ(ability().status, AbilityStatus::READY);
    ability().Use();
    EXPECT_EQ(hero().currentState, hero().activatedState);
    RunFor(3.5);
    EXPECT_NE(hero().currentState, hero().activatedState);
    EXPECT_EQ(ability().status, AbilityStatus::ACTIVE);
    RunFor(1.5);
    EXPECT_EQ(ability().status, AbilityStatus::COOLDOWN);
    EXPECT_NEAR(ability().GetCooldownLeft(), 49, 0.1);

    ability().DecreaseCooldown(50);
    EXPECT_NEAR(ability().GetCooldownLeft(), 24.5, 0.1);
    GameTimeManager::SetSpeedMultiplier(2);
    RunFor(12);
    EXPECT_EQ(ability().status, AbilityStatus::COOLDOWN);
    RunFor(0.5);
    EXPECT_EQ(ability().status, AbilityStatus::READY);

    ability().DecreaseCooldown(50);
    EXPECT_EQ(ability().GetCooldownLeft(), 0);
    ability().DecreaseCooldown(-30);
    EXPECT_NEAR(ability().GetCooldownLeft(), 15, 0.01);

    Clock::Advance(TimeSpan::FromHours(-3));
    RunFrame();
    EXPECT_NEAR(ability().GetCooldownLeft(), 50, 0.1);
}

TEST_F(AbilityTest, TheCooldownIsCutByNinetyPercentAtMost) {
    StartWith(kHarvard);
    Enact(AbilityId::AbilityCooldown, 95);
    NotificationCenter::PostNotification("InvalidateCache");
    EXPECT_NEAR(ability().GetCooldownTime(), 5, 1e-4);
}

TEST_F(AbilityTest, AnInstantUseHasNoSpotlightAndKeepsTheCharge) {
    StartWith(kHarvard);
    ability().TriggerInstant();
    RunFor(0.5);
    EXPECT_EQ(AbilityManager::instance()->fade(), 0);
    RunFor(4);
    EXPECT_EQ(ability().status, AbilityStatus::READY);

    ability().Use();
    RunFor(0.5);
    EXPECT_NEAR(AbilityManager::instance()->fade(), 0.5, 0.05);
    RunFor(1.6);
    EXPECT_EQ(AbilityManager::instance()->fade(), 0);
}

// Reno strikes the whole field as her use begins.
TEST_F(AbilityTest, AFirstBlowThatEndsTheStageEndsTheUseAndNotTheWalk) {
    StartWith("H_106_Reno");
    battle().SetCurrentWaveForLevel(battle().wavesInLevel);
    LineUp();
    for (Zombie* zombie : wave()) zombie->currentHp = 0.01;
    ability().Use();
    EXPECT_EQ(hero().currentState, hero().walkState);
    EXPECT_FALSE(hero().IsAbilityActive());
    EXPECT_TRUE(ability().IsAtRest());
}

TEST_F(AbilityTest, ARecordHitsEachZombieOnceUnlessItStacks) {
    StartWith(kHarvard);
    LineUp();
    Zombie& zombie = *wave().front();
    const float blow = ability().GetBaseAbilityDamage(nullptr).ToFloat_Unsafe();
    const auto lost = [&] { return (zombie.hp - zombie.currentHp).ToFloat_Unsafe(); };
    AbilityDamageParameter damage{
        .hero = &hero(), .damageModifier = 200, .applyExtraDamage = true, .extraDamageModifier = 50};
    SkillUtils::ApplyAbilityDamage(damage);
    SkillUtils::ApplyAbilityDamage(damage);
    EXPECT_NEAR(lost(), 3 * blow, 0.1);
    damage.allowDamageStacking = true;
    SkillUtils::ApplyAbilityDamage(damage);
    EXPECT_NEAR(lost(), 6 * blow, 0.1);
}

TEST_F(AbilityTest, AFlightReachesOnlyThoseItPasses) {
    StartWith(kHarvard);
    Hold(*wave()[0], {5, 0, 0});
    Hold(*wave()[1], {5, 0, 10});
    const Ref<GameObject> ball = ability().objectsToRelease.Take(hero().abilityParticles);
    constexpr auto kPassed = AbilityTargetType::Continuous_X_Z_Axes_Verification;
    ability().StartRoutine(SkillUtils::MoveObject({
        .objectToMove = ball,
        .startingPosition = {-10, 0, 0},
        .targetPosition = {20, 0, 0},
        .timeToReachTarget = 1,
        .hideObjectOnArrival = true,
        .applyBehavior = true,
        .applyDamage = true,
        .damageParameter = {.targetType = kPassed, .hero = &hero(), .damageModifier = 100},
        .applyDebuff = true,
        .debuffParamter = {.debuffToApply = ZombieDebuff::Stunned, .targetType = kPassed, .sourceHero = &hero()},
        .positionThresholdOnX = 2,
        .positionThresholdOnZ = 2,
    }));
    RunFor(1.2);
    EXPECT_EQ(CountHurt(), 1);
    EXPECT_EQ(CountWith(ZombieDebuff::Stunned), 1);
    EXPECT_FALSE(ball->activeSelf());
}

TEST_F(AbilityTest, AFlightsChanceDoesNotDependOnTheFrameRate) {
    constexpr float kTenthOfASecond = 0.1f;
    constexpr int kFlights = 2000;
    StartWith(kHarvard);
    const Zombie& zombie = Hold(*wave()[0], {5, 0, 0});
    for (const int rate : {30, 60, 120}) {
        RunFrameOf(1.0f / static_cast<float>(rate));
        const ObjectTransporterParamter over{
            .objectToMove = &zombie.gameObject(), .positionThresholdOnX = 2, .positionThresholdOnZ = 2};
        int passed = 0;
        for (int flight = 0; flight < kFlights; ++flight) {
            AbilityDebuffParamter record{.debuffToApply = ZombieDebuff::None,
                                         .targetType = AbilityTargetType::Continuous_X_Z_Axes_Verification,
                                         .basedOnChance = true,
                                         .chance = 20,
                                         .addZombiesToWatchList = true};
            for (int frame = 0; frame < std::lround(kTenthOfASecond * static_cast<float>(rate)); ++frame)
                SkillUtils::ApplyDebuffToZombie(record, &over);
            if (!record.debuffWatchList.empty()) ++passed;
        }
        // Six rolls of 20%.
        EXPECT_NEAR(static_cast<float>(passed) / kFlights, 0.738f, 0.04f) << rate << " frames a second";
    }
}

TEST_F(AbilityTest, ADropStrikesAtOnceAndIsPutAwayLater) {
    StartWith(kHarvard);
    const Zombie& near = Hold(*wave()[0], {5, 0, 0});
    Hold(*wave()[1], {5, 0, 20});
    RunFor(0.1);
    const Ref<GameObject> drone = ability().objectsToRelease.Take(Templates::Load("Abilities/ParcelDrone"));
    ability().StartRoutine(SkillUtils::DropItem({
        .objectToDrop = drone,
        .targetPosition = {4, 0, 0},
        .animName = "DroneAnimation",
        .animSpeed = 1,
        .timeBeforeHidingObject = 1,
        .applyDamageOnDrop = true,
        .abilityDamageParameter = {.hero = &hero(), .damageModifier = 100},
        .knockbackZombies = true,
        .knockbackDistance = 6,
        .hero = &hero(),
    }));
    RunFor(0.05);
    EXPECT_EQ(CountHurt(), 2);
    EXPECT_TRUE(near.HasEffect(ZombieDebuff::Knocked_Back));
    EXPECT_EQ(CountWith(ZombieDebuff::Knocked_Back), 1);
    RunFor(0.8);
    EXPECT_TRUE(drone->activeSelf());
    RunFor(0.3);
    EXPECT_FALSE(drone->activeSelf());
}

TEST_F(AbilityTest, ATimedTauntLetsGoJustBeforeItsTimeOrWhenItsHeroFalls) {
    StartWith(kHarvard);
    LineUp();
    Zombie& zombie = *wave().front();
    Root(zombie);
    const auto isTaunted = [&] { return zombie.GetState() == zombie.taunt.get(); };
    const auto taunt = [&] {
        zombie.SetTarget(&hero());
        ability().StartRoutine(SkillUtils::TauntAllZombies(
            {.targetHero = &hero(1), .tauntDuration = 3, .frameOptimizer = 3}, ability().tauntedZombies));
    };
    taunt();
    RunFor(2.7);
    EXPECT_TRUE(isTaunted());
    EXPECT_EQ(zombie.target, &hero(1));
    RunFor(0.2);
    EXPECT_FALSE(isTaunted());

    taunt();
    RunFor(0.5);
    ASSERT_TRUE(isTaunted());
    hero(1).ChangeState(hero(1).dieState);
    RunFor(0.1);
    EXPECT_FALSE(isTaunted());
    EXPECT_TRUE(ability().IsAtRest());
}

TEST_F(AbilityTest, TheTemplatePairIsActiveForAsLongAsItsAnimations) {
    StartWith(kHarvard);
    DestroyComponent(&ability());
    RunFrame();
    HeroAnimations& animations = *hero().GetComponent<HeroAnimations>();
    animations.useNewAbilityAnimations = true;
    animations.abilityAnimations = {"ability", "win"};
    hero().ability = hero().gameObject().AddComponent<TemplateActivatedAbility>();
    RunFrame();

    ability().Use();
    const auto* state = dynamic_cast<TemplateAbilityState*>(&*hero().currentState);
    ASSERT_NE(state, nullptr);
    RunFor(state->GetAnimDuration() - 0.2);
    EXPECT_EQ(ability().status, AbilityStatus::ACTIVE);
    RunFor(1);
    EXPECT_EQ(ability().status, AbilityStatus::COOLDOWN);
}
