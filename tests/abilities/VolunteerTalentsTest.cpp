/*
 * Checks talents and special cases of single abilities, mostly by counting the health a zombie has
 * lost in shots of the hero's gun. Start sets up a battle with a gun that neither crits nor adds
 * effects, so the counts come out even, and a row of rooted zombies. Teach then switches on a
 * talent, Alone may clear the field down to one target, and Cast starts a use and lets time pass.
 * The order counts, since Teach and Alone change the battle that Start has made.
 */
#include "abilities/skyfall/Airstrike.h"
#include "battle/abilities/AbilityTest.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/zombies/states/TauntedZombieState.h"
#include "core/events/NotificationCenter.h"

// What the table of plain uses does not show of heroes 40 to 53.
class VolunteerTalentsTest : public AbilityTest {
protected:
    using enum ZombieDebuff;

    // In front of zombies that stand in a row, and with a gun that has no luck of its own.
    void Start(const std::string& heroId) {
        StartWith(heroId);
        // Far enough below zero that no ordinary bonus brings the chance back up to a critical
        // hit, which would upset the counts of Lost.
        hero().rangedWeapon->critChance = -1000;
        hero().rangedWeapon->weaponEffects.clear();
        for (Zombie* zombie : wave()) Root(*zombie);
        LineUp();
    }

    static void Cast(float seconds) {
        ability().status = AbilityStatus::READY;
        ability().Use();
        RunFor(seconds);
    }

    static SkillTreeNode& Teach(AbilityId id, int level = 1) {
        SkillTreeNode& node = *ability().GetNode(id);
        node.currentLevel = level;
        // Values worked out before the level changed are dropped here. Callers set the chance or
        // value on the returned node right after this, before the next Cast makes use of it.
        NotificationCenter::PostNotification("InvalidateCache");
        return node;
    }

    // Leaves one zombie on the field, which stays the strongest.
    static Zombie& Alone() {
        for (Zombie* zombie : wave()) Hold(*zombie, {200, 0, 0}).currentHp = 1;
        // The first zombie was sent away with 1 health like the rest; holding it again fills it
        // up, and Lost starts from zero.
        Zombie& zombie = Hold(*wave()[0], {12, 0, 0});
        RunFor(0.1);
        return zombie;
    }

    // In shots of the hero's gun.
    static float Lost(const Zombie& zombie) {
        return ((zombie.hp - zombie.currentHp) / hero().rangedWeapon->GetDamage(nullptr)).ToFloat_Unsafe();
    }
};

TEST_F(VolunteerTalentsTest, TheBurstSweepsAcrossTheRoadAndBackAndMayEndBeforeItsFirstShot) {
    Start("H_040_Bensonhurst");
    ability().Use();
    // Ends the use before any time has passed and so before the first shot; the sweep below must
    // then still start from the beginning.
    hero().CancelAbility();

    const int count = wave().count();
    for (int i = 0; i < count; ++i) Hold(*wave()[i], {12, 0, 4.0f * static_cast<float>(i)});
    // Shots come 0.3 s apart, so starting at 0.15 s reads the target halfway between two of them.
    Cast(0.15f);
    for (int shot = 0; shot < 2 * count; ++shot) {
        // For six zombies the shots go to 5, 4, 3, 2, 1, 0 and then 0, 1, 2, 3, 4, 5; the one at
        // the turn is aimed at twice in a row.
        EXPECT_EQ(hero().currentTarget.get(), wave()[shot < count ? count - 1 - shot : shot - count].get()) << shot;
        RunFor(0.3);
    }
}

TEST_F(VolunteerTalentsTest, TheBurstComesFromTheRequestedWeaponWhateverItsGrip) {
    Start("H_040_Bensonhurst");
    const Zombie& zombie = *wave()[0];
    auto& special = dynamic_cast<RangedWeapon&>(*hero().specialWeapon);
    special.id = "W_S_ASS_R_08";
    special.grip = EnumValues<decltype(special.grip)>().back();
    Teach(AbilityId::AbilityPowerModifier2);
    Cast(0);
    // Stops at the first loss of health, so that just one hit is measured: twice the damage of the
    // special weapon against this zombie.
    RunUntil([&] { return Lost(zombie) > 0; });
    EXPECT_EQ(hero().currentWeapon.get(), &special);
    EXPECT_NEAR(((zombie.hp - zombie.currentHp) / special.GetDamage(&zombie)).ToFloat_Unsafe(), 2, 0.1f);
}

TEST_F(VolunteerTalentsTest, TheCrossbowFiresTwiceFromAnEmptyMagazine) {
    Start("H_043_Worcester");
    const Zombie& zombie = Alone();
    Teach(AbilityId::HeroAbilityDoubleFire).valueInitial = 100;
    hero().rangedWeapon->ammoCurrent = 0;
    // With no ammunition and a reload in progress the gun could not fire by itself, yet both
    // volleys have to come: 2 * 18 = 36 shots' worth.
    hero().rangedWeapon->reloadCounter = 10;
    Cast(3);
    EXPECT_NEAR(Lost(zombie), 2 * 18, 2);
}

TEST_F(VolunteerTalentsTest, AnAirstrikeMarchesTenBlastsASecondAndStartsOver) {
    Start("H_044_Colorado");
    List<Vec3> points;
    // Runs the sweep on its own beside the ability and notes where the blasts fall. The list is
    // held by reference, so it has to outlive the routine's calls.
    ability().StartRoutine(SweepWithExplosions(2, [&](Vec3 point) { points.push_back(point); }));
    Teach(AbilityId::AbilityPowerModifier).chanceInitial = 100;
    Cast(3.8f);
    ASSERT_EQ(points.count(), 20);
    // Ten blasts split the way from the spawn point to x = -30 into equal steps: the fifth lands
    // at 5/10 of it, halfway, and the tenth at the end. The eleventh starts over.
    EXPECT_NEAR(points[4].x, (battle().spawnPoint.x - 30) / 2, 0.01f);
    EXPECT_EQ(points[9].x, -30);
    EXPECT_EQ(CountWith(Slowed), 0);
    RunFor(0.4);
    EXPECT_EQ(CountWith(Slowed), wave().count());
}

TEST_F(VolunteerTalentsTest, EachSmallRayDealsAThirdAndBlinds) {
    Start("H_045_Socorro");
    const Zombie& zombie = Alone();
    // Of 2.7 the whole part counts, which gives two small rays. The big one takes 9 and each small
    // one a third of that, so the end is 9 + 2 * 3 = 15.
    Teach(AbilityId::AbilityPowerModifier).valueInitial = 2.7f;
    Teach(AbilityId::AbilityPowerModifier2);
    Cast(1.2f);
    EXPECT_NEAR(Lost(zombie), 9, 0.3f);
    RunFor(2);
    EXPECT_NEAR(Lost(zombie), 9 + 2 * 3, 0.5f);
    EXPECT_TRUE(zombie.HasEffect(Blinded));
}

TEST_F(VolunteerTalentsTest, MinesGoWithTheNextThrowOrTheSceneryAndScatterOnlyOnce) {
    Start("H_049_Omaha");
    const Zombie& zombie = *wave()[1];
    Teach(AbilityId::AbilityPowerModifier).valueInitial = 1;
    Teach(AbilityId::AbilityPowerModifier4).valueInitial = 100;
    Cast(5);
    EXPECT_NEAR(Lost(zombie), 2 * 2 * 3.5f, 0.5f);
    RunFor(19);
    EXPECT_GT(Lost(zombie), 2 * 2 * 3.5f + 1);
    EXPECT_TRUE(ability().IsAtRest());

    LineUp();
    Cast(2);
    // By now 5 s have passed since the first of these two throws, the time after which the mines
    // above had done their damage. Nobody is hurt, so the second throw has taken the first mines
    // away.
    Cast(3);
    EXPECT_EQ(CountHurt(), 0);
    NotificationCenter::PostNotification("BackgroundStartedMoving");
    RunFor(3);
    EXPECT_EQ(CountHurt(), 0);
    EXPECT_TRUE(ability().IsAtRest());
}

TEST_F(VolunteerTalentsTest, ASecondRoosterCrowsForItsWholeTime) {
    Start("H_051_Oregon");
    Teach(AbilityId::AbilityPowerModifier);
    Cast(3);
    // The first rooster's time runs out during these 5.5 s, as it began 3 s earlier. That must
    // neither end the taunt of the second nor bring on the slowing that follows a crow.
    Cast(5.5f);
    EXPECT_EQ(wave()[0]->GetState(), wave()[0]->taunt.get());
    EXPECT_EQ(CountWith(Slowed), 0);
    RunFor(1);
    EXPECT_NE(wave()[0]->GetState(), wave()[0]->taunt.get());
    EXPECT_EQ(CountWith(Slowed), wave().count());
}

TEST_F(VolunteerTalentsTest, SequelsFollowTheFirstBookAndTheSquadGetsItsEffect) {
    Start("H_052_Alexandria");
    const Zombie& zombie = Alone();
    Teach(AbilityId::AbilityPowerModifier2).valueInitial = 2.7f;
    Teach(AbilityId::AbilityPowerModifier).valueInitial = 100;
    Cast(4);
    // The first book counts 4 and the two sequels 2 each, again from the whole part of 2.7, and
    // doubled this makes 16.
    EXPECT_NEAR(Lost(zombie), 2 * (4 + 2 + 2), 0.5f);
    const Skill& effects = *SkillsManager::instance()->GetSkill(AbilityId::WeaponEffect);
    const List<WeaponEffect> granted = effects.GetWeaponEffectSkillValue(hero(1).rangedWeapon.get());
    // Has to stop the test on failure, since the next line reads the first element.
    ASSERT_EQ(granted.count(), 1);
    EXPECT_EQ(granted[0].type, WeaponEffectType::Slow);
}

TEST_F(VolunteerTalentsTest, TheDanceTakesItsDurationTalentThroughHerGun) {
    StartWith("H_041_SantaFe");
    Talent(AbilityId::AbilityDuration).valueInitial = 50;
    // The value was changed after Talent returned, so what was worked out before is dropped. The
    // duration becomes 6 * 1.5 = 9 s, of which 1 s is used up.
    NotificationCenter::PostNotification("InvalidateCache");
    UseFor(1);
    EXPECT_NEAR(ability().GetActiveTimeLeft(), 6 * 1.5 - 1, 0.1);
}
