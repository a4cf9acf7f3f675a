/*
 * Plays short battles in which a talent, a weapon or the timing differs from the plain case, and
 * reads the state of heroes and zombies afterwards. A typical test starts a battle, holds one
 * zombie in place with Dummy(), changes a few numbers directly, lets the ability run for a chosen
 * time and checks the outcome. Damage is mostly compared as a ratio to a figure from the same
 * battle, so that the expectations survive a change of the heroes' strength. Chances are set to 0
 * or 100 where a roll would otherwise decide.
 */
#include "battle/abilities/AbilityTest.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/heroes/HeroCommon.h"
#include "core/pools/PoolManager.h"
#include "engine/skeleton/BoneFollower.h"

// What talents and weapons change about an ability; HeroAbilitiesTest has the plain use of each.
class AbilityVariantsTest : public AbilityTest {
protected:
    static void Grant(AbilityId mechanic, float percent) {
        SkillUtils::AddBuff(hero(), hero(), mechanic, percent, BuffDurationType::timer, 100);
        // Posted after the buff is added, so that totals cached before it are not used for the
        // next ability.
        NotificationCenter::PostNotification("InvalidateCache");
    }

    // Leaves one zombie on the field.
    static Zombie& Dummy() { return Hold(*wave()[0], hero().transform().position() + Vec3(20, 0, 0)); }
    // Counted from full health and not from the start of a use, so a second use on the same zombie
    // adds to it unless its health is restored in between.
    static float HealthLost(const Zombie& zombie) { return (zombie.hp - zombie.currentHp).ToFloat_Unsafe(); }
};

TEST_F(AbilityVariantsTest, ADoubleFireThrowsTwoGrenadesAndTheirTalentSlows) {
    StartWith(kHouston);
    Zombie& zombie = Dummy();
    UseFor(3.5f);
    // The loss from one grenade, which is the unit for the double throw below.
    const float single = HealthLost(zombie);
    ASSERT_GT(single, 0);

    Grant(AbilityId::HeroAbilityDoubleFire, 100);
    Grant(AbilityId::AbilityPowerModifier, 5);
    EXPECT_FALSE(Dummy().HasEffect(ZombieDebuff::Slowed));
    UseFor(2);
    // Twice and not three times the single loss: the figure is for the second use alone and relies
    // on Dummy() having restored the zombie.
    EXPECT_NEAR(HealthLost(zombie), 2 * single, single / 10);
    EXPECT_TRUE(zombie.HasEffect(ZombieDebuff::Slowed));
}

TEST_F(AbilityVariantsTest, TheDronesTalentHitsABossHarderByWhatItsTextSays) {
    StartWith("H_010_Bangor");
    Zombie& zombie = Dummy();
    zombie.isBoss = true;
    // The first use has to go without the talent, as it supplies the damage that the bonus is
    // measured against.
    ability().GetNode(AbilityId::AbilityPowerModifier)->currentLevel = 0;
    UseFor(6);
    const float plain = HealthLost(zombie);
    ASSERT_GT(plain, 0);

    const float promised = Talent(AbilityId::AbilityPowerModifier).GetCurrentSecondaryValue();
    // The talent's level has changed since the first use, so cached values must be dropped before
    // the second.
    NotificationCenter::PostNotification("InvalidateCache");
    Dummy();
    UseFor(6);
    // The text's value is a percentage: a promise of 25 would have to give a ratio of 1.25.
    EXPECT_NEAR(HealthLost(zombie) / plain, 1 + promised / 100, 0.02f);
}

TEST_F(AbilityVariantsTest, TheSpareRoundFiresFromAnEmptyWeaponAndCostsNoCharge) {
    StartWith("H_001_Spokane");
    const Zombie& zombie = Dummy();
    Weapon& special = *hero().specialWeapon;
    special.ammoCurrent = 0;
    special.reloadCounter = 5;
    UseFor(2);
    EXPECT_GT(HealthLost(zombie), 0);
    EXPECT_EQ(special.ammoCurrent, 0);
    // 5 less the 2 seconds of the use leaves 3, so the shot neither restarted the reload nor
    // hurried it along.
    EXPECT_NEAR(special.reloadCounter, 3, 0.2f);
}

TEST_F(AbilityVariantsTest, OnlyARifleSnipesAndPerfectAimFiresThrice) {
    StartWith("H_003_Topeka");
    const Zombie& zombie = Dummy();
    RangedWeapon& gun = *hero().rangedWeapon;
    gun.weaponType = "SMG";
    UseFor(1.2f);
    // With the wrong kind of weapon the hero still gets the damage bonus, but takes no shot and
    // does not stay in the ability's state.
    EXPECT_GE(Total(AbilityId::WeaponDamage), 2000);
    EXPECT_NE(hero().currentState, hero().activatedState);
    EXPECT_EQ(HealthLost(zombie), 0);
    RunFor(2);

    gun.weaponType = "Rifles";
    gun.ammoCurrent = 10;
    Grant(AbilityId::WeaponAim, 100);
    UseFor(1.3f);
    // 10 rounds less three shots leaves 7.
    EXPECT_EQ(gun.ammoCurrent, 7);
}

TEST_F(AbilityVariantsTest, ALightWeaponSwatsSoonerAndTheTauntLetsZombiesStrike) {
    StartWith("H_002_Shreveport");
    Zombie& zombie = Dummy();
    hero().meleeWeapon->weaponType = "Club";
    UseFor(1.3f);
    EXPECT_GT(HealthLost(zombie), 0);
    // The lighter weapon has struck and left the ability's state by now, although the ability
    // itself is still running, as is asserted further down.
    EXPECT_NE(hero().currentState, hero().activatedState);

    // Brings the zombie within reach, so that it can strike the hero while the taunt lasts.
    zombie.transform().SetPosition(hero().transform().position() + Vec3(hero().radius, 0, 0));
    const GVNumber health = hero().currentHealth;
    RunFor(4);
    // Without this the loss of health might have come after the ability had ended.
    ASSERT_TRUE(hero().IsAbilityActive());
    EXPECT_LT(hero().currentHealth, health);
}

TEST_F(AbilityVariantsTest, ARageFiresAnEnlargedMagazineAndDoesWithoutAPowerWeapon) {
    StartWith("H_020_Flushing");
    const Zombie& zombie = Dummy();
    Weapon& special = *hero().specialWeapon;
    const int usualRounds = special.GetAmmoCapacity();
    const int gunRounds = hero().rangedWeapon->GetAmmoCapacity();
    // Emptied and set to reload from the start, so that a full magazine a moment later can only be
    // the ability's doing.
    special.ammoCurrent = 0;
    special.ResetReloadCounter();
    UseFor(0.1f);
    // Half as many rounds again, in whole numbers: a magazine of 5 would give 7.
    EXPECT_EQ(special.ammoCurrent, usualRounds * 3 / 2);
    EXPECT_EQ(hero().rangedWeapon->GetAmmoCapacity(), gunRounds);
    // Stops 0.1 seconds short of the end, so the hero has left the ability's state because the
    // rounds ran out and not because the time did.
    RunFor(ability().GetActiveTimeLeft() - 0.1f);
    EXPECT_GT(HealthLost(zombie), 0);
    EXPECT_EQ(special.ammoCurrent, 0);
    EXPECT_NE(hero().currentState, hero().activatedState);
    RunFor(1);

    // A hero may have no power weapon at all. The ability must then run without touching it and
    // without entering the state that fires it.
    hero().specialWeapon = nullptr;
    UseFor(1);
    EXPECT_NE(hero().currentState, hero().activatedState);
}

TEST_F(AbilityVariantsTest, LasersBlindAndHitHarderBesideAMusician) {
    // The first name is the hero whose ability is used; the second is the companion who brings the
    // bonus.
    StartBattle({"H_022_Frederick", "H_009_Detroit"});
    HoldFire();
    Talent(AbilityId::AbilityPowerModifier).chanceInitial = 100;
    const Zombie& zombie = Dummy();
    UseFor(0.1f);
    EXPECT_TRUE(zombie.HasEffect(ZombieDebuff::Blinded));
    // The base damage is asked for against this very zombie, so whatever depends on the target
    // cancels out and the factor of 6 remains.
    EXPECT_NEAR(HealthLost(zombie) / ability().GetBaseAbilityDamage(&zombie).ToFloat_Unsafe(), 6, 0.01f);
}

TEST_F(AbilityVariantsTest, TrickShootingNeverReloadsAndDeathRestoresTheUsualRate) {
    StartWith("H_024_Fremont");
    const Zombie& zombie = Dummy();
    hero().attackAllowed = true;
    UseFor(4);
    // More than 15 shots' worth of damage in 4 seconds. Together with the nearly full magazine
    // below, it shows that the shots were not paid for in rounds.
    EXPECT_GT(HealthLost(zombie), 15 * hero().rangedWeapon->GetDamage(&zombie).ToFloat_Unsafe());
    EXPECT_GE(hero().rangedWeapon->ammoCurrent, hero().rangedWeapon->GetAmmoCapacity() - 1);

    // A hundred times the full health, so that the blow kills whatever softens it.
    hero().Hit(hero().GetMaxHealth() * 100, wave()[0]);
    EXPECT_TRUE(hero().IsDead());
    // A value below 0 means that no rate is forced. The hero must not keep the ability's rate
    // after dying in the middle of it.
    EXPECT_LT(hero().rangedState->forcedTimeBetweenShots(), 0);
}

TEST_F(AbilityVariantsTest, AStampedeLendsItsTalentsEffectToTheSquad) {
    StartWith("H_025_GreenBay");
    Talent(AbilityId::AbilityPowerModifier).chanceInitial = 100;
    const Skill& effects = *SkillsManager::instance()->GetSkill(AbilityId::WeaponEffect);
    // Asks anew at every call, and for the companion's weapon, since the effect has to reach the
    // squad and not just the hero who uses the ability.
    const auto lent = [&] { return effects.GetWeaponEffectSkillValue(hero(1).rangedWeapon.get()); };
    UseFor(3);
    ASSERT_EQ(lent().count(), 1);
    EXPECT_EQ(lent()[0].type, WeaponEffectType::Stun);
    RunFor(4);
    EXPECT_TRUE(lent().empty());
}

TEST_F(AbilityVariantsTest, EachOfSeveralKnivesInTheAirHitsOnce) {
    StartWith("H_029_Henderson");
    const Zombie& zombie = Dummy();
    // So strong that the bleeding hardly counts.
    Talent(AbilityId::HeroAbility).valueInitial = 10000;
    UseFor(3);
    // The tolerance of 10 in 800 is the room left for the bleeding.
    EXPECT_NEAR(HealthLost(zombie) / ability().GetBaseAbilityDamage(nullptr).ToFloat_Unsafe(), 800, 10);
}

class CheckmateTest : public AbilityVariantsTest {
protected:
    // With a talent that never works alone, and always with a Sidekick.
    int CountConfusedBeside(const std::string& companion) {
        StartBattle({"H_035_Princeton", companion});
        HoldFire();
        LineUp();
        SkillTreeNode& fork = Talent(AbilityId::AbilityPowerModifier);
        // The two chances are set to opposite extremes, so the number of confused zombies shows
        // without any luck which of them was used.
        fork.valueInitial = 0;
        fork.secondaryValueInitial = 100;
        UseFor(1);
        return CountWith(ZombieDebuff::Confused);
    }
};

TEST_F(CheckmateTest, ItsTalentTakesTheBetterChanceBesideASidekick) {
    const int confused = CountConfusedBeside("H_036_Cody");
    EXPECT_EQ(confused, wave().count());
}

TEST_F(CheckmateTest, AndThePlainChanceBesideAnyoneElse) {
    EXPECT_EQ(CountConfusedBeside(kHouston), 0);
}

TEST_F(AbilityVariantsTest, ALeapOrDriveThatNeverBeganLeavesTheHeroWhereTheyStand) {
    StartBattle({"H_030_Hidalgo", "H_032_Indianapolis"});
    HoldFire();
    for (Hero* member : Party()) {
        // Uses the ability of the member in turn, and cancels it when the time is up, whatever
        // stage it has reached.
        const auto useFor = [&](float seconds) {
            member->ability->Use();
            RunFor(seconds);
            member->CancelAbility();
        };
        const Vec3 slot = member->transform().position();
        useFor(1.4f);
        // Long enough for the leap or drive to begin, so here the cancelling has to bring the hero
        // back.
        EXPECT_LT(glm::distance(member->transform().position(), slot), 0.2f);

        // The second use is broken off almost at once and from another place. A hero sent back to
        // the position remembered from the first use would end up 4 away, well beyond the
        // tolerance of 1.
        const Vec3 elsewhere = slot + Vec3(0, 0, 4);
        member->transform().SetPosition(elsewhere);
        useFor(0.05f);
        EXPECT_LT(glm::distance(member->transform().position(), elsewhere), 1);
    }
}

TEST_F(AbilityVariantsTest, TheHotRodHitsOnceInEachLap) {
    StartWith("H_032_Indianapolis");
    Zombie& zombie = Dummy();
    const Vec3 place = zombie.transform().position();
    // The zombie is put back after every step, so that nothing can carry it out of the car's way
    // between laps.
    for (UseFor(0); hero().IsAbilityActive(); RunFor(0.05)) zombie.transform().SetPosition(place);
    // Three laps with one hit each make three times the blast damage.
    EXPECT_NEAR(HealthLost(zombie) / SkillUtils::BlastDamage(ability()).ToFloat_Unsafe(), 3, 0.01f);
}

TEST_F(AbilityVariantsTest, TheDriversHealthBarAndEffectsRideWithHer) {
    StartWith("H_032_Indianapolis");
    const auto barX = [] { return hero().GetComponentInChildren<BoneFollower>()->transform().position().x; };
    const float parked = barX();
    // The bar's distance from the root bone while standing still, which must be the same during
    // the drive.
    const float offset = parked - hero().skeleton->GetBone("root").worldPosition().x;
    UseFor(1);
    EXPECT_GT(barX(), parked + 20);
    // The anchors need only stay near the body, hence the wider tolerance of 3.
    for (const Ref<Transform>& anchor : {hero().common->healAnchor, hero().common->shieldAnchor})
        EXPECT_NEAR(anchor->position().x, hero().GetHitBonePosition().x, 3);
    EXPECT_NEAR(barX() - hero().skeleton->GetBone("root").worldPosition().x, offset, 0.1f);
    // Half a second past the end gives the hero time to be back before the bar is compared with
    // its first place.
    RunFor(ability().GetActiveTimeLeft() + 0.5f);
    EXPECT_NEAR(barX(), parked, 0.1f);
}

TEST_F(AbilityVariantsTest, TheCannonballsTalentTurnsTheWaveOnHerOnlyAtAProperEnd) {
    StartWith("H_030_Hidalgo");
    Talent(AbilityId::AbilityPowerModifier).chanceInitial = 100;
    Zombie& zombie = Dummy();
    // Begins on the companion, so that a turn towards the hero can be told from a target that
    // never changed.
    zombie.SetTarget(&hero(1));
    UseFor(0.2f);
    // Broken off after 0.2 seconds. As the talent's chance is 100, only the interruption can
    // explain why the zombie keeps its target.
    ability().Interrupt();
    hero().ChangeToDefaultState();
    EXPECT_EQ(zombie.target, &hero(1));

    UseFor(4);
    EXPECT_EQ(zombie.target, &hero());
}

TEST_F(AbilityVariantsTest, ASecondAlarmClockReleasesTheZombiesAndRingsForItsOwnTime) {
    StartWith("H_031_Indiana");
    const Zombie& zombie = Dummy();
    UseFor(3);
    ASSERT_TRUE(zombie.HasEffect(ZombieDebuff::Taunted));
    // Cancelled while the zombie is still taunted, to see whether the next use cleans up after
    // this one.
    hero().CancelAbility();
    UseFor(0.5f);
    EXPECT_FALSE(zombie.HasEffect(ZombieDebuff::Taunted));
    // This is 5 seconds into the second use, and the zombie is taunted once more. At 6 seconds the
    // effect must be over, so the second clock keeps its own time and does not go by the first.
    RunFor(4.5);
    EXPECT_TRUE(zombie.HasEffect(ZombieDebuff::Taunted));
    RunFor(1);
    EXPECT_FALSE(zombie.HasEffect(ZombieDebuff::Taunted));
}

TEST_F(AbilityVariantsTest, SleepersWakeSlowedWithTheTalent) {
    StartWith("H_033_Yuma");
    const Zombie& zombie = Hold(*wave()[0], {5, 0, 0});
    Talent(AbilityId::YumaSlow).valueInitial = 100;
    UseFor(1);
    EXPECT_TRUE(zombie.HasEffect(ZombieDebuff::Sleeping));
    // The slowing belongs to the waking, so it must not show during the sleep.
    EXPECT_FALSE(zombie.HasEffect(ZombieDebuff::Slowed));
    RunFor(ability().GetActiveTimeLeft() + 0.5f);
    EXPECT_FALSE(zombie.HasEffect(ZombieDebuff::Sleeping));
    EXPECT_TRUE(zombie.HasEffect(ZombieDebuff::Slowed));
}

TEST_F(AbilityVariantsTest, AKrakenStrikesOnceABlowHoweverOftenItWasCalledAndStopsWhenInterrupted) {
    StartWith("H_034_Bermuda");
    // Long enough for three or four to strike once, and too short for a second blow.
    constexpr float kFirstBlows = 1.9f;
    // Repeated because a strike that was hooked up again at every use would pass the first time
    // and then hit twice, giving 6 to 8 blows.
    for (int use = 0; use < 3; ++use) {
        const Zombie& zombie = Dummy();
        UseFor(kFirstBlows);
        ability().Interrupt();
        const float lost = HealthLost(zombie);
        const float blows = lost / SkillUtils::BlastDamage(ability()).ToFloat_Unsafe();
        // The range from 2.99 to 4.01 lets through exactly three or four whole blows.
        EXPECT_NEAR(blows, 3.5f, 0.51f);
        RunFor(2);
        // The same number to the last digit, since not one blow may land after the interruption.
        EXPECT_EQ(HealthLost(zombie), lost);
    }
}

TEST_F(AbilityVariantsTest, TheLastStrawTradesHealthForDamage) {
    StartWith("H_027_Atlanta");
    const Zombie& zombie = Dummy();
    // Called for its effect on the talent; the node it returns is not needed here.
    Talent(AbilityId::AbilityPowerModifier);
    const float health = hero().currentHealth.ToFloat_Unsafe();
    // No time passes, so both the price and the blow must come with the use itself.
    UseFor(0);
    // The price is 15 percent of the health the hero had before the use.
    EXPECT_NEAR(hero().currentHealth.ToFloat_Unsafe() / health, 0.85f, 0.001f);
    EXPECT_NEAR(HealthLost(zombie) / hero().meleeWeapon->GetDamage(nullptr).ToFloat_Unsafe(), 4, 0.01f);
}

TEST_F(AbilityVariantsTest, FumesCatchLatecomersAndTheirTalentsBleedAndReload) {
    StartWith("H_028_Hanford");
    Talent(AbilityId::AbilityPowerModifier).valueInitial = 100;
    Grant(AbilityId::AbilityPowerModifier2, 100);
    Weapon& special = *hero().specialWeapon;
    special.ammoCurrent = 0;
    special.ResetReloadCounter();
    UseFor(2);
    // Placed 2 seconds after the fumes began, so it can be affected only if they go on catching
    // zombies.
    const Zombie& zombie = Dummy();
    RunFor(0.1);
    EXPECT_TRUE(zombie.HasEffect(ZombieDebuff::Confused));
    EXPECT_TRUE(zombie.HasEffect(ZombieDebuff::Bleeding));
    // The refill is not there after about 2 seconds but is after about 4, so it comes in the
    // course of the ability and not at its start.
    EXPECT_EQ(special.ammoCurrent, 0);
    RunFor(2.1);
    EXPECT_EQ(special.ammoCurrent, special.GetAmmoCapacity());
}

TEST_F(AbilityVariantsTest, TargetPracticeEmptiesOneMagazineWhateverTriggersItMeanwhile) {
    StartWith("H_013_Fargo");
    const Zombie& zombie = Dummy();
    hero().attackAllowed = true;
    RangedWeapon& gun = *hero().rangedWeapon;
    UseFor(0.7f);
    const int rounds = gun.ammoCurrent;
    const float bonus = Total(AbilityId::WeaponDamage);
    // Makes sure that the shooting has begun, or the comparison after the second trigger would
    // show nothing.
    ASSERT_LT(rounds, gun.GetAmmoCapacity());

    // Triggering the running ability again must neither refill the magazine nor add the damage
    // bonus a second time.
    ability().TriggerInstant();
    EXPECT_EQ(gun.ammoCurrent, rounds);
    EXPECT_EQ(Total(AbilityId::WeaponDamage), bonus);

    // Just before the ability's own end the hero must already be free of the forced state and
    // rate, since the single magazine is empty.
    RunFor(ability().GetActiveTimeLeft() - 0.05f);
    EXPECT_GT(HealthLost(zombie), 0);
    EXPECT_EQ(hero().forcedState, nullptr);
    EXPECT_LT(hero().rangedState->forcedTimeBetweenShots(), 0);
}

TEST_F(AbilityVariantsTest, ABeatThatHasNotLandedWhenTheSetEndsIsDropped) {
    StartWith("H_009_Detroit");
    LineUp();
    UseFor(0.05f);
    hero().CancelAbility();
    const int caught = CountWith(ZombieDebuff::Headbanging);
    // Some zombies must still be untouched at this point, or there would be no beat left to drop.
    ASSERT_LT(caught, wave().count());
    RunFor(1);
    EXPECT_EQ(CountWith(ZombieDebuff::Headbanging), caught);
}

TEST_F(AbilityVariantsTest, AChallengeDrawsZombiesOffACompanionUntilItEnds) {
    StartWith("H_005_Barry");
    Zombie& zombie = Dummy();
    zombie.SetTarget(&hero(1));
    UseFor(1);
    // Being taunted is a state of its own, so both the state and the new target are checked.
    EXPECT_EQ(zombie.GetState(), zombie.taunt.get());
    EXPECT_EQ(zombie.target, &hero());

    RunFor(ability().GetActiveTimeLeft() + 0.2f);
    EXPECT_NE(zombie.GetState(), zombie.taunt.get());
    // The ability must not leave its change of the zombies' speed behind, as this number applies
    // to the whole battle.
    EXPECT_EQ(battle().globalZombieSpeedModifier, 0);
}

TEST_F(AbilityVariantsTest, EitherOfTheProfessorsCircuitsReachesZombiesThatAreNotInLine) {
    StartWith("H_011_Edison");
    const auto zapped = [] {
        // Waits before each use, so that zaps from the previous call have time to wear off and are
        // not counted again.
        RunFor(8);
        // The zombies stand at -18, 0 and 18 to the side, so only the middle one is straight ahead
        // of the hero.
        for (int i = 0; i < 3; ++i) Hold(*wave()[i], hero().transform().position() + Vec3(12, 0, 18.f * (i - 1)));
        UseFor(2.5f);
        return CountWith(ZombieDebuff::Zapped);
    };
    EXPECT_EQ(zapped(), 1);
    for (const AbilityId circuit : {AbilityId::AbilityPowerModifier, AbilityId::AbilityPowerModifier2}) {
        SkillTreeNode& talent = Talent(circuit);
        talent.chanceInitial = 100;
        EXPECT_GE(zapped(), 3);
        // Unlearned again, so that the second circuit has to reach the others without help from
        // the first.
        talent.currentLevel = 0;
    }
}

using AbilityRecords = AbilityTest;

TEST_F(AbilityRecords, ANewZombieInAPooledBodyIsNotTheOneThatWasHit) {
    StartWith(kHouston);
    // One parameter serves all three waves, so whatever it records about the zombies it has hit is
    // carried over from wave to wave.
    AbilityDamageParameter once{.hero = &hero(), .damageModifier = 100};
    for (int waves = 0; waves < 3; ++waves) {
        LineUp();
        SkillUtils::ApplyAbilityDamage(once);
        EXPECT_EQ(CountHurt(), wave().count()) << waves;
        // Returning the bodies to the pool lets the next wave be made of the same objects. If hits
        // were remembered by object alone, the new zombies would be passed over and fewer than the
        // whole wave would be hurt.
        for (Zombie* zombie : wave()) PoolManager::Release(&zombie->gameObject());
        battle().ResetZombies();
        battle().SpawnWave(WaveType::Standard);
    }
}
