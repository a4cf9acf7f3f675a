/*
 * Drives a hero through his states and checks which weapon is in hand, when he changes over, and
 * what survives from one battle to the next. The first tests hold a zombie nearer or farther away
 * and wait for the hero to react; later ones force a state or place heroes through HeroesManager.
 * Hold refills the zombie's health each time, so damage seen after it is new damage. After a
 * change of loadout, loadoutChanged is set and the game runs on before the new weapons are
 * checked.
 */
#include "battle/combat/heroes/HeroTest.h"
#include "battle/zombies/states/TauntedZombieState.h"
#include "heroes/gear/GearTypes.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "tutorial/FTUEManager.h"

namespace {

TEST_F(HeroTest, ShootsFromAfarSwingsUpCloseAndWaitsOnlySoLong) {
    StartQuietBattle({"H_009_Detroit"});
    // Without a special weapon the choice is between the ranged and the melee weapon alone.
    hero().data->RemoveWeapon(WeaponType::eSpecial);
    hero().data->loadoutChanged = true;
    const Vec3 slot = hero().transform().position();
    EXPECT_EQ(hero().transform().localPosition(), Vec3(0));
    Zombie& zombie = *battle().activeZombies[0];

    Hold(zombie, slot + Vec3(22, 0, 0));
    RunUntil([&] { return zombie.currentHp < zombie.hp; }, 4);
    EXPECT_EQ(hero().currentState, hero().rangedState);

    Hold(zombie, slot + Vec3(5, 0, 0));
    RunFor(0.5);
    EXPECT_EQ(hero().currentWeapon.get(), hero().meleeWeapon.get());
    EXPECT_TRUE(hero().additiveStates.empty());
    Hold(zombie, slot + Vec3(5, 0, 0));
    RunUntil([&] { return zombie.currentHp < zombie.hp; }, 3);

    hero().attackAllowed = false;
    RunFor(1);
    Hold(zombie, slot + Vec3(5, 0, 0)).SetEnabled(false);
    RunFrame();
    while (hero().meleeWeapon->HasTarget(2)) zombie.transform().Translate({1, 0, 0});
    // The hero keeps the melee state for a while after the last target is out of reach: still
    // there at 2.7 seconds, gone by 3.2.
    RunFor(2.7);
    EXPECT_EQ(hero().currentState, hero().meleeState);
    RunFor(0.5);
    EXPECT_EQ(hero().currentState, hero().rangedState);
}

TEST_F(HeroTest, TheSpecialWeaponIsEmptiedAndPutAway) {
    StartQuietBattle({"H_009_Detroit"});
    Root(Hold(*battle().activeZombies[0], hero().transform().position() + Vec3(16, 0, 0)));
    // The weapon starts the battle empty, so the test has to load it.
    ASSERT_EQ(hero().specialWeapon->ammoCurrent, 0);
    hero().specialWeapon->InstantReload();
    RunUntil([] { return hero().currentState == hero().specialState; }, 3);
    EXPECT_EQ(hero().currentWeapon.get(), hero().specialWeapon.get());
    RunUntil([] { return hero().currentState == hero().rangedState; }, 30);
    EXPECT_EQ(hero().specialWeapon->ammoCurrent, 0);
}

TEST_F(HeroTest, AFastGunKeepsItsRateAtAnyFrameRate) {
    StartQuietBattle();
    RangedWeapon& gun = *hero().rangedWeapon;
    gun.hitsPerSecond = 7;
    gun.ammoMaxCapacity = 1000;
    Zombie& zombie = *battle().activeZombies[0];
    // Seven shots a second for 5 seconds make 35. A shot is due every 4.29 frames at 30 fps; if
    // each waited for a whole number of frames and the remainder were lost, one in 5 frames would
    // give only 30.
    for (const float fps : {30.f, 60.f}) {
        gun.InstantReload();
        for (float elapsed = 0; elapsed < 5; elapsed += 1 / fps) {
            Hold(zombie, hero().transform().position() + Vec3(20, 0, 0));
            RunFrameOf(1 / fps);
        }
        EXPECT_NEAR(gun.GetAmmoCapacity() - gun.ammoCurrent, 35, 1) << fps;
    }
}

TEST_F(HeroTest, ADecoyIsThrownOnceForEachLoad) {
    StartQuietBattle({"H_009_Detroit"});
    Zombie& zombie = Hold(*battle().activeZombies[0], hero().transform().position() + Vec3(25, 0, 0));
    // Rooted, it stays in place when the taunt would set it walking.
    Root(zombie);
    const int decoy = InventoryManager::instance()->CreateNewWeapon("W_S_DCY_L_13");
    WeaponsManager::instance()->EquipWeapon(*hero().data, InventoryManager::GetWeaponData(decoy));
    hero().data->loadoutChanged = true;
    RunFor(0.5);
    ASSERT_EQ(hero().specialWeapon->ammoCurrent, 0);
    hero().specialWeapon->InstantReload();
    RunUntil([&] { return zombie.GetState() == zombie.taunt.get(); }, 3);
    RunUntil([] { return hero().currentState == hero().rangedState; }, 3);
    EXPECT_EQ(hero().specialWeapon->ammoCurrent, 0);
    // With nothing left to throw, the taunt has to run out.
    RunUntil([&] { return zombie.GetState() != zombie.taunt.get(); }, 6);
}

TEST_F(HeroTest, AForcedStateHoldsUntilItIsCancelledAndARunnerTurnsBack) {
    StartQuietBattle();
    hero().forcedState = hero().runState;
    // While a state is forced, the change to the default leads to it and even death is turned
    // away.
    hero().ChangeToDefaultState();
    hero().ChangeState(hero().dieState);
    EXPECT_EQ(hero().currentState, hero().runState);
    EXPECT_LT(hero().transform().localScale().x, 0);
    hero().CancelAbility();
    EXPECT_EQ(hero().currentState, hero().rangedState);
    hero().ChangeState(hero().startState);
    EXPECT_GT(hero().transform().localScale().x, 0);

    // The target stands at about 76 degrees, atan(20 / 5), so the limit of 35 decides.
    hero().LookAtTarget(hero().transform().position() + Vec3(5, 20, 0), 35);
    EXPECT_NEAR(DegreesOf(hero().aimBone.localPosition()), 35, 0.01);
}

TEST_F(HeroTest, EveryHeroOfTheRosterTakesTheField) {
    Launch();
    for (const auto& [id, data] : HeroesManager::heroRoster()) {
        HeroesManager::instance()->PlaceHero(id, 1, 0);
        RunFrame();
        EXPECT_EQ(hero().currentWeapon.get(), hero().rangedWeapon.get()) << id;
        // Cleared so that hero() is the next one placed.
        HeroesManager::instance()->DeleteHeroes();
    }
}

TEST_F(HeroTest, OnlyFourKnownHeroesArePlacedAndTheirStateOutlastsTheBattle) {
    StartQuietBattle();
    HeroesManager& heroes = *HeroesManager::instance();
    hero().RestoreShield(50);
    hero().currentHealth = hero().GetMaxHealth() * 0.25f;
    hero(1).Hit(hero(1).GetMaxHealth() * 2, nullptr);
    heroes.SaveHeroData();
    heroes.DeleteHeroes();

    // Six are listed: the unknown one is passed over without using up a place, and the fifth known
    // hero finds none left.
    mission().heroesInMission() = {kBillings, "H_999_Nobody", kHouston, "H_003_Topeka", "H_013_Fargo", "H_005_Barry"};
    heroes.PlaceHeroes();
    RunFrame();
    ASSERT_EQ(Party().count(), 4);
    EXPECT_NEAR(hero().GetPercentHealth(), 0.25, 1e-5);
    EXPECT_NEAR((hero().currentShieldValue / hero().GetShieldCapacity()).ToDouble_Unsafe(), 0.5, 1e-5);
    EXPECT_TRUE(hero(1).IsDead());
    EXPECT_EQ(heroes.GetHeroesCountForTag("Backline"), 2);
    for (int i = 0; i < 4; ++i) EXPECT_EQ(heroes.heroParentObstacles[i]->activeSelf(), i == 3);
}

TEST_F(HeroTest, TheFirstMissionListsItsTwoHeroesOnceHoweverOftenItIsResumed) {
    StartBattle({}, MissionId::FTUE);
    FTUEManager::instance()->ftueProgess()[FtueType::FtueMission] = FTUE_Step::activateAdditionalHero;
    HeroesManager::instance()->DeleteHeroes();
    HeroesManager::instance()->PlaceFtueHeroes();
    EXPECT_EQ(mission().heroesInMission(), (List<std::string>{kBillings, kHouston}));
    EXPECT_FALSE(hero(1).gameObject().activeSelf());
    // Asked from the second hero's own position, the search still passes over him because he is
    // inactive.
    EXPECT_EQ(HeroesManager::instance()->GetClosestHero(hero(1).transform().position()), &hero(0));
}

}  // namespace
