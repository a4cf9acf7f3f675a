/*
 * Plays single uses of the holiday and ballpark heroes in a small battle and checks health,
 * debuffs, targets and positions at chosen moments. StartWith sets the scene: the hero under test
 * comes first, the companion second, weapons are held and the zombies are rooted in a line. A test
 * then changes talent or ability values, starts a use with UseFor and lets time pass with RunFor.
 * The moments matter, since many checks lie just before or just after something is due to end.
 */
#include "battle/abilities/AbilityTest.h"
#include "battle/zombies/states/TauntedZombieState.h"

// What the rows of these heroes cannot show: talents, uses that overlap, and bodies that come back from the pool.
class HolidayAndBallparkTest : public AbilityTest {
protected:
    // The hero under test is hero() and the companion is hero(1). Weapons are held, so the blows
    // that a test counts are those of the ability.
    void StartWith(const std::string& heroId, const std::string& companion = kHouston) {
        StartBattle({heroId, companion});
        HoldFire();
        for (Zombie* zombie : wave()) Root(*zombie);
        LineUp();
    }

    // Reads the first zombie alone; 1 is full health and 0.6 means that 40 per cent is gone.
    static float HealthShare() { return (wave()[0]->currentHp / wave()[0]->hp).ToFloat_Unsafe(); }

    // What the first zombie takes.
    static float BlowsOfAUseAt(int rate, int seconds) {
        // Refilled at each call, so that a loop over several frame rates measures one use at a
        // time and not their sum.
        wave()[0]->currentHp = wave()[0]->hp;
        UseFor(0);
        // The same game time in frames of another length: 7 s are 210 frames at a rate of 30 and
        // 1008 at 144.
        for (int frame = 0; frame < seconds * rate; ++frame) RunFrameOf(1.0f / static_cast<float>(rate));
        return Blows(*wave()[0]);
    }
};

TEST_F(HolidayAndBallparkTest, TheAirlinerLeavesLatecomersAloneAndMayDrawTheWave) {
    StartWith("H_118_OHare");
    Talent(AbilityId::AbilityPowerModifier).valueInitial = 100;
    UseFor(0.2f);
    Respawn();
    LineUp();
    // Aimed at the companion first, so that the last check passes only if the use itself turns
    // them to the hero.
    for (Zombie* zombie : wave()) zombie->SetTarget(&hero(1));
    RunFor(3);
    EXPECT_EQ(CountHurt(), 0);
    for (const Zombie* zombie : wave()) EXPECT_EQ(zombie->target, &hero());
}

// Two heroes at 20 per cent each cut 40 per cent, which leaves 0.6.
TEST_F(HolidayAndBallparkTest, TheSatelliteCutsByEachSoldierAndOnlyOnceWhenUsesOverlap) {
    StartWith("H_119_Roswell", "H_130_TomTurkey");
    Talent(AbilityId::AbilityPowerModifier2).valueInitial = 20;
    UseFor(1.5f);
    EXPECT_NEAR(HealthShare(), 0.6f, 0.01f);
    // The second use starts while the first cut still holds. If the cuts added up, far less than
    // 0.6 would be left.
    hero().CancelAbility();
    UseFor(1.5f);
    EXPECT_NEAR(HealthShare(), 0.6f, 0.01f);
    // By now the cut has to be given back; the tolerance of 0.03 leaves room for the damage that
    // stays.
    RunFor(8);
    // Less the blows of two uses.
    EXPECT_NEAR(HealthShare(), 1, 0.03f);
}

TEST_F(HolidayAndBallparkTest, TheWreckGoesAlsoWhenTheUseOutlastsItsRadiation) {
    StartWith("H_119_Roswell");
    UseFor(2);
    // Makes the use longer than what it leaves behind, the reverse of the usual order, and then
    // waits for twice that length.
    ability().IncreaseDuration(100);
    RunFor(2 * ability().GetActiveDurationTime() + 1);
    EXPECT_TRUE(ability().IsAtRest());
}

TEST_F(HolidayAndBallparkTest, ASecondCookAddsToTheCoalAndToItsSauce) {
    StartWith("H_123_BKS_Spokane", "H_112_BKS_Shreve");
    Talent(AbilityId::AbilityPowerModifier2);
    UseFor(2);
    // His row expects 2 * 2 when he is the one cook. The companion makes it 2 * 3, and the factor
    // of 1.2 brings it to 7.2.
    EXPECT_NEAR(Blows(*wave()[0]), 2 * 3 * 1.2f, 0.1f);
}

TEST_F(HolidayAndBallparkTest, ThePitcherThrowsTwiceByHisTalent) {
    StartWith("H_121_Louisville");
    Talent(AbilityId::AbilityPowerModifier).valueInitial = 100;
    UseFor(2);
    EXPECT_NEAR(Blows(*wave()[0], AbilityDamageType::MeleeDamage), 2 * 6.5f, 0.1f);
}

TEST_F(HolidayAndBallparkTest, IcingTakesEachZombieOnceAndAReusedBodyAnew) {
    StartWith("H_125_MrsClaus");
    // The freeze lasts 3.5 s, so after 4.5 s a zombie that is still frozen would have been caught
    // a second time.
    UseFor(4.5f);
    EXPECT_EQ(CountWith(ZombieDebuff::Frozen), 0);
    Respawn();
    LineUp();
    EXPECT_GT(CountWith(ZombieDebuff::Frozen), 0);
}

TEST_F(HolidayAndBallparkTest, TheSwitchDrawsZombiesOffTheCompanionForItsSeconds) {
    StartWith("H_126_Krampus");
    Zombie& zombie = *wave()[0];
    zombie.SetTarget(&hero(1));
    // Together with the 0.4 s below this brackets the end of the taunt: it must hold at 5.8 s and
    // be over at 6.2 s.
    UseFor(5.8f);
    EXPECT_EQ(zombie.GetState(), zombie.taunt.get());
    EXPECT_EQ(zombie.target, &hero());
    RunFor(0.4);
    EXPECT_NE(zombie.GetState(), zombie.taunt.get());
}

TEST_F(HolidayAndBallparkTest, TheSniperPlaysTheRiflesVolleyWithAGripThatHasNone) {
    StartWith("H_127_SnowTrooper");
    Talent(AbilityId::AbilityPowerModifier).valueInitial = 100;
    hero().rangedWeapon->grip = WeaponGripTypeRanged::smg;
    UseFor(0);
    EXPECT_NEAR(ability().GetActiveTimeLeft(), 1.45f, 0.05f);
}

TEST_F(HolidayAndBallparkTest, ASleighThatNeverTookOffLeavesTheHeroInPlace) {
    StartWith("H_128_SantaClaus");
    const Vec3 home = hero().transform().position();
    // Cancelled well before the take-off at 0.6 s.
    UseFor(0.2f);
    hero().CancelAbility();
    EXPECT_LT(glm::distance(hero().transform().position(), home), 0.01f);
}

// Otherwise it would vanish in mid-air.
TEST_F(HolidayAndBallparkTest, TheSleighIsHomeWhenTheRideEndsHoweverLongItIs) {
    StartWith("H_128_SantaClaus");
    const BoneRef sleigh = hero().skeleton->GetBone("ability_santaclaus");
    const Vec3 home = sleigh.worldPosition();
    for (const float ability : {4.0f, 4.7f, 5.6f}) {
        abilityNode().valueInitial = ability;
        float farthest = 0, last = 0;
        for (UseFor(0); hero().IsAbilityActive(); RunFor(0.02f)) {
            // Read only while the use is active, so after the loop this is the distance at the
            // last step before the end.
            last = glm::distance(sleigh.worldPosition(), home);
            farthest = std::max(farthest, last);
        }
        EXPECT_GT(farthest, 25) << ability;
        EXPECT_LT(last, 2) << ability;
    }
}

TEST_F(HolidayAndBallparkTest, AsManyPresentsFallAtAnyFrameRate) {
    StartWith("H_128_SantaClaus");
    abilityNode().valueInitial = 4;
    // With this value a present counts as 1, so the damage equals the number of presents.
    abilityNode().secondaryValueInitial = 100;
    // Wide enough for the first zombie to be hit by each present, wherever it falls. The nine fall
    // at 0.6 s, 1.1 s and so on up to 4.6 s.
    wave()[0]->radius = 100;
    // One each half second, from the take-off at 0.6 s to the end of 4 + 1 s.
    for (const int rate : {30, 60, 144}) EXPECT_NEAR(BlowsOfAUseAt(rate, 7), 9, 0.1f) << rate;
}

TEST_F(HolidayAndBallparkTest, EveryRankOfSoldiersBlowsUpAtAnyFrameRate) {
    StartWith("H_129_NorthPole");
    abilityNode().secondaryValueInitial = 100;
    const float soldiers = abilityNode().valueInitial, centre = HeroesManager::instance()->GetZAxisCenter();
    // Three lanes, as i % 3 - 1 gives -1, 0 and 1: 15 to one side, the centre, and 15 to the other
    // side.
    for (int i = 0; i < wave().count(); ++i) Hold(*wave()[i], {15, 0, centre + (i % 3 - 1) * 15.0f});
    wave()[0]->radius = 100;
    for (const int rate : {30, 60, 144}) EXPECT_NEAR(BlowsOfAUseAt(rate, 8), soldiers, 0.1f) << rate;
}

TEST_F(HolidayAndBallparkTest, TheCleanUpOfOneParadeSparesTheNext) {
    StartWith("H_129_NorthPole");
    // Out of reach, so that the first parade adds nothing to the 2.6 expected of the second.
    for (Zombie* zombie : wave()) Hold(*zombie, {200, 0, 0});
    UseFor(0.1f);
    hero().CancelAbility();
    // Brings the clock to 5 s after the first start, so that a late clean-up of the cancelled
    // parade could fall into the next one.
    RunFor(4.9f);

    // A lone soldier, who has to march in the middle to find them.
    abilityNode().valueInitial = abilityNode().valueIncrement = 1;
    for (Zombie* zombie : wave()) Hold(*zombie, {15, 0, HeroesManager::instance()->GetZAxisCenter()});
    UseFor(3);
    EXPECT_NEAR(Blows(*wave()[0]), 2.6f, 0.05f);

    hero().CancelAbility();
    abilityNode().valueIncrement = 0.5f;
    EXPECT_EQ(ability().GetBaseDurationTime(), 5);
}

TEST_F(HolidayAndBallparkTest, TheGobbleBlastsTwiceAsHardInHolidayCompany) {
    StartWith("H_130_TomTurkey", "H_126_Krampus");
    Talent(AbilityId::AbilityPowerModifier);
    UseFor(1);
    EXPECT_NEAR(Blows(*wave()[0]), 2 * 2, 0.05f);
}

TEST_F(HolidayAndBallparkTest, CarvingOutlastsTheUseAndCutsAReusedBodyAnew) {
    StartWith("H_131_PilgrimShreve", "H_126_Krampus");
    Talent(AbilityId::AbilityPowerModifier).chanceInitial = 100;
    UseFor(5.5f);
    Respawn();
    LineUp();
    // Long enough for the new zombies to lose a tenth of their health, although they came after
    // 5.5 s. The 3 s that follow must give it back.
    RunFor(0.6);
    EXPECT_NEAR(HealthShare(), 0.9f, 0.01f);
    RunFor(3);
    EXPECT_NEAR(HealthShare(), 1, 0.01f);
}

TEST_F(HolidayAndBallparkTest, ABumperCropIsThreeBales) {
    StartWith("H_132_PilgrimTopeka");
    Talent(AbilityId::AbilityPowerModifier2).chanceInitial = 100;
    UseFor(4);
    // One bale deals 5, as in her row, so three make 15.
    EXPECT_NEAR(Blows(*wave()[0], AbilityDamageType::MeleeDamage), 3 * 5, 0.1f);
}
