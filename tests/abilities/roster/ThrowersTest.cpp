/*
 * Checks in a small battle what talents change for heroes 101 to 117, and what happens to zombies
 * that die or return from the pool in the middle of a use. Most tests start with StartWith, which
 * roots the wave, then set talents to certain values, place a zombie in the hero's lane and count
 * the blows it takes. Several then swap the bodies for new zombies while the use still runs, to
 * see that nothing from the old ones clings to them.
 */
#include "battle/abilities/AbilityTest.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "core/events/NotificationCenter.h"

// What the rows of heroes 101 to 117 cannot show: talents, and zombies that die or come back from the pool.
class ThrowersTest : public AbilityTest {
protected:
    void StartWith(const std::string& heroId) {
        // The qualified name calls the fixture's own version, which this one hides. It comes first
        // because there has to be a wave before its zombies can be rooted.
        AbilityTest::StartWith(heroId);
        for (Zombie* zombie : wave()) Root(*zombie);
    }

    // In the hero's lane.
    static Zombie& PlaceAt(float x, int index = 0) {
        Zombie& zombie = Hold(*wave()[index], {x, 0, hero().transform().position().z});
        // This tenth of a second also counts towards a use that is already running, so tests that
        // place a zombie late must reckon with it.
        RunFor(0.1);
        return zombie;
    }

    static float XOf(const Zombie& zombie) { return zombie.transform().position().x; }

    // A zombie still held or dragged because of its body's former life would be drawn below 100,
    // and one still on a list of targets would be hurt.
    static void ExpectNewZombiesLeftAlone(float seconds) {
        Respawn();
        RunFor(seconds);
        for (const Zombie* zombie : wave()) EXPECT_GT(XOf(*zombie), 100);
        EXPECT_EQ(CountHurt(), 0);
    }
};

TEST_F(ThrowersTest, TheSteakReloadsHerSpecialWeaponAndByChanceThoseOfOutdoorsmen) {
    StartBattle({"H_101_Tampa", "H_104_Oahu", "H_105_Paris"});
    HoldFire();
    const auto loadedAfterAThrow = [] {
        for (const Hero* member : Party()) {
            // Each member is brought to the last round and spends it, so a weapon that is loaded a
            // second later was reloaded in between.
            member->specialWeapon->ammoCurrent = 1;
            member->specialWeapon->UseAmmo();
        }
        UseFor(1);
        List<bool> loaded;
        for (const Hero* member : Party()) loaded.push_back(member->specialWeapon->ammoCurrent > 0);
        return loaded;
    };
    // The order is that of the party: the thrower herself, then Oahu, then Paris. With the talent
    // at 100 Oahu is reloaded too, while Paris stays empty in both throws.
    EXPECT_EQ(loadedAfterAThrow(), (List<bool>{true, false, false}));
    Talent(AbilityId::AbilityPowerModifier).valueInitial = 100;
    EXPECT_EQ(loadedAfterAThrow(), (List<bool>{true, true, false}));
}

TEST_F(ThrowersTest, AVolleyOfTenIsSharedOutEvenlyAndNoneIsThrownAtNobody) {
    StartWith("H_102_Roanoke");
    Talent(AbilityId::AbilityPowerModifier).valueInitial = 100;
    Talent(AbilityId::AbilityPowerModifier2).valueInitial = 100;
    // Two columns of three: even numbers at 18 and odd ones at 2, in lanes at -20, 0 and 20.
    for (int i = 0; i < wave().count(); ++i) Hold(*wave()[i], {i % 2 ? 2.f : 18.f, 0, -20.f + i / 2 * 20});
    UseFor(2);
    float bombs = 0;
    for (const Zombie* zombie : wave()) {
        // Ten bombs among six zombies are one or two each. The range from 0.95 to 2.05 lets both
        // pass, but neither none nor three.
        EXPECT_NEAR(Blows(*zombie) / 4.5f, 1.5f, 0.55f);
        bombs += Blows(*zombie) / 4.5f;
    }
    // The shares must add up to ten, so no bomb was thrown at nobody.
    EXPECT_NEAR(bombs, 10, 0.1f);
    EXPECT_EQ(CountWith(ZombieDebuff::Stunned), 6);

    RunFor(3);
    UseFor(0.2f);
    // Takes the targets away just after the use has begun; the ability must still come to rest.
    battle().ResetZombies();
    RunFor(0.3);
    EXPECT_TRUE(ability().IsAtRest());
}

TEST_F(ThrowersTest, EachOfTwoCannonballsBurstsWhereItWasAimed) {
    StartWith("H_109_NewOrleans");
    Talent(AbilityId::AbilityPowerModifier).valueInitial = 100;
    Talent(AbilityId::AbilityPowerModifier2).valueInitial = 100;
    const Zombie& target = PlaceAt(19);
    UseFor(2.5f);
    // Two balls at 1.4 each, 2.8 in all; a ball that burst elsewhere would leave 1.4.
    EXPECT_NEAR(Blows(target, AbilityDamageType::SpecialDamage), 2 * 1.4f, 0.05f);
    EXPECT_TRUE(target.HasEffect(ZombieDebuff::Stunned));
}

TEST_F(ThrowersTest, BothOfTwoMelonsBurst) {
    StartWith("H_114_Kinshasa");
    Talent(AbilityId::AbilityPowerModifier).valueInitial = 100;
    Talent(AbilityId::AbilityPowerModifier2).valueInitial = 100;
    const Zombie& target = PlaceAt(15);
    UseFor(2);
    EXPECT_NEAR(Blows(target), 2 * 5.5f, 0.1f);
    EXPECT_TRUE(target.HasEffect(ZombieDebuff::Stunned));
}

TEST_F(ThrowersTest, TheRacketFollowsTheBallsAndNoBallHitsAReusedBody) {
    StartWith("H_110_Newport");
    Talent(AbilityId::AbilityPowerModifier2);
    Talent(AbilityId::AbilityPowerModifier4).valueInitial = 100;
    const Zombie& target = PlaceAt(15);
    UseFor(6.5f);
    // Six balls of 4.5 and a blow of 6 make 33, and half as much again makes 49.5.
    EXPECT_NEAR(Blows(target), 1.5f * (6 * 4.5f + 6), 0.2f);
    EXPECT_TRUE(hero().IsAbilityActive());

    RunFor(1);
    // The bodies are exchanged 0.7 s into a second use.
    UseFor(0.7f);
    ExpectNewZombiesLeftAlone(1);
}

TEST_F(ThrowersTest, HarpoonsCarryAZombieOffOnceAndLetGoOfAReusedBody) {
    StartWith("H_108_Nantucket");
    Talent(AbilityId::AbilityPowerModifier).valueInitial = 100;
    const Zombie& target = PlaceAt(3);
    UseFor(1.9f);
    // She is still in the activated state at 1.9 s and has to be out of it half a second later.
    EXPECT_EQ(hero().currentState, hero().activatedState) << "at her third throw";
    RunFor(0.5);
    EXPECT_NE(hero().currentState, hero().activatedState);
    EXPECT_GT(XOf(target), 10);
    // One harpoon's damage, although she threw three times; three hits would make 12.
    EXPECT_NEAR(Blows(target), 4, 0.1f);
    ExpectNewZombiesLeftAlone(0.5f);
}

TEST_F(ThrowersTest, TheEpeeDragsItsLaneAlongAndLetsGoOfAReusedBody) {
    StartWith("H_116_Stanford");
    Talent(AbilityId::AbilityPowerModifier).chanceInitial = 100;
    const Zombie& inLane = PlaceAt(0);
    // In reach along the lane but 30 to the side, so it shows that the drag keeps to the lane.
    const Zombie& aside = Hold(*wave()[1], {0, 0, hero().transform().position().z - 30});
    UseFor(0.85f);
    EXPECT_GT(XOf(inLane), 5);
    EXPECT_TRUE(inLane.HasEffect(ZombieDebuff::Bleeding));
    EXPECT_LT(XOf(aside), 1);
    ExpectNewZombiesLeftAlone(0.2f);
}

TEST_F(ThrowersTest, AThrownScytheAddsTheSecondValue) {
    StartWith("H_115_Tombstone");
    // The tag alone makes the difference here: the row expects 6.5 without it, and 6.5 + 2 is 8.5.
    hero().meleeWeapon->tags.Add("Scythe");
    const Zombie& target = PlaceAt(15);
    UseFor(3);
    EXPECT_NEAR(Blows(target, AbilityDamageType::MeleeDamage), 6.5f + 2, 0.1f);
}

TEST_F(ThrowersTest, TheWhirlCatchesNewcomersInReusedBodiesAndLendsItsEffect) {
    StartWith("H_106_Reno");
    Talent(AbilityId::AbilityPowerModifier).chanceInitial = 100;
    LineUp();
    UseFor(1);
    Respawn();
    LineUp();
    RunFor(0.5);
    // One hit each, although these zombies stand in bodies that the whirl had already caught
    // before the respawn.
    for (const Zombie* zombie : wave()) EXPECT_NEAR(Blows(*zombie), 5.5f, 0.1f);
    EXPECT_EQ(CountWith(ZombieDebuff::Confused), wave().count());
    const Skill& effects = *SkillsManager::instance()->GetSkill(AbilityId::WeaponEffect);
    EXPECT_EQ(effects.GetWeaponEffectSkillValue(&hero(1), nullptr).count(), 1);
}

TEST_F(ThrowersTest, TheFenceThrowsBackThoseBehindItAndGoesWhenTheSquadWalksOn) {
    StartWith("H_113_Menlo");
    Talent(AbilityId::AbilityPowerModifier).valueInitial = 20;
    const Zombie& behind = PlaceAt(2);
    const Zombie& far = PlaceAt(16, 1);
    UseFor(0);
    // The knockback has only begun, so the way still to go is added to the position to get where
    // it will end.
    EXPECT_NEAR(XOf(behind) + behind.knockbackOffset.x, 10, 0.01f) << "5 beyond a wall at 5";
    EXPECT_NEAR(Blows(behind), 2, 0.05f);
    RunFor(0.2);
    EXPECT_FALSE(far.HasEffect(ZombieDebuff::Zapped));

    // Posted by hand in place of a squad that walks on. The zombie placed at 8 afterwards must not
    // be zapped.
    NotificationCenter::PostNotification("BackgroundStartedMoving");
    RunFor(0.1);
    EXPECT_FALSE(PlaceAt(8, 1).HasEffect(ZombieDebuff::Zapped));
}

TEST_F(ThrowersTest, ALatecomerIsStunnedOnlyForWhatIsLeftOfTheFreezeFrame) {
    StartWith("H_111_Malibu");
    Talent(AbilityId::AbilityPowerModifier).chanceInitial = 100;
    UseFor(3);
    const Zombie& late = PlaceAt(10);
    EXPECT_TRUE(late.HasEffect(ZombieDebuff::Stunned));
    EXPECT_TRUE(late.HasEffect(ZombieDebuff::Vulnerable));
    // The zombie came at about 3 s, so this is about 4.3 s. A full stun of 4 s of its own would
    // last until about 7 s.
    RunFor(1.2);
    EXPECT_FALSE(late.HasEffect(ZombieDebuff::Stunned));
}
