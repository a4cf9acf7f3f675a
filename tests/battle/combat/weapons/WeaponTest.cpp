/*
 * Fires weapons at zombies placed by hand and checks who is hurt, by how much, and that bullets,
 * trails and texts go back to their pools. Arm builds a weapon with known figures, Stand places a
 * zombie with full health, and Wounds turns the loss into multiples of the hero's own damage, so a
 * plain hit reads 10 whatever the hero's level. Bullets need game time to land, hence the short
 * runs between a shot and its check. Weapon damage is read through a cache, which keeps its figure
 * until it is invalidated.
 */
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/texts/FloatingText.h"
#include "battle/combat/weapons/Bullet.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/scenery/BackgroundChooser.h"
#include "core/events/NotificationCenter.h"
#include "core/pools/PoolManager.h"
#include "engine/physics/NavAgent.h"
#include "engine/render/Camera.h"
#include "engine/render/renderers/TrailRenderer.h"
#include "engine/scene/Templates.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "engine/text/WorldLabel.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroNumbers.h"
#include "heroes/stats/SkillsManager.h"
#include "support/BattleTest.h"

namespace {

constexpr char kPistol[] = "W_R_HDG_C_02";
constexpr char kBow[] = "W_R_BOW_C_01";
constexpr char kShotgun[] = "W_R_STG_C_01";
constexpr char kSniper[] = "W_R_RIF_L_04";
constexpr char kMachete[] = "W_M_SWD_C_02";
constexpr char kShovel[] = "W_M_HVM_C_01";
constexpr char kSledge[] = "W_M_HVM_R_02";

// A shooting range: one hero who holds his fire, and zombies that stand where they are put.
class WeaponTest : public BattleTest {
protected:
    // In multiples of the hero's damage, and well above the largest wound tested, 250.
    static constexpr float kHealth = 1000;

    void SetUp() override {
        BattleTest::SetUp();
        StartBattle({kBillings});
        JumpTo(3, 1);
        // The tests address zombies by the indices 0 to 2, so three must be there before a test
        // starts.
        RunUntil([] { return battle().activeZombies.count() >= 3; });
        hero().attackAllowed = false;
        hero().SetEnabled(false);
        for (int i = 0; i < battle().activeZombies.count(); ++i) Stand(i, {300, 0, 0});
    }

    // The design with a factor of 10, and without criticals or effects.
    static Weapon& Arm(const std::string& id) {
        // The changes go to an instance under the hero's skeleton, and the shared design keeps its
        // own figures. Nothing here removes an earlier weapon, so a test that calls this twice has
        // both.
        Weapon& design = *WeaponsManager::instance()->weaponDictionary.At(id);
        Weapon& weapon = *Instantiate(design.gameObject(), &hero().skeleton->gameObject())->GetComponent<Weapon>();
        weapon._hero = &hero();
        weapon.baseDamage = 10;
        weapon.critChance = 0;
        weapon.weaponEffects.clear();
        weapon.OnEquip();
        weapon.InstantReload();
        RunFrame();
        return weapon;
    }

    // Also the way to heal a zombie: each call restores full health, so Wounds starts again from
    // 0. Both the zombie and its agent are switched off, or it could leave its spot. The radius of
    // 1.5 enters the reach tests below.
    static Zombie& Stand(int index, Vec3 fromHero) {
        Zombie& zombie = *battle().activeZombies[index];
        zombie.SetEnabled(false);
        zombie.agent->SetEnabled(false);
        zombie.transform().SetPosition(hero().transform().position() + fromHero);
        zombie.radius = 1.5f;
        zombie.currentHp = zombie.hp = HeroDamage() * kHealth;
        return zombie;
    }

    static GVNumber HeroDamage() {
        return HeroNumbers::instance()->GetHeroDamage(*hero().data) * hero().data->CalculateEquipBonus().multiplier;
    }

    // What it has lost, in units of the hero's damage.
    static int Wounds(const Zombie& zombie) {
        return Math::RoundToInt(((zombie.hp - zombie.currentHp) / HeroDamage()).ToFloat_Unsafe());
    }

    // Relies on returned objects being inactive in the pool; the false leaves those out.
    template <class T>
    static List<Ref<T>> InUse() {
        return PoolManager::instance()->GetComponentsInChildren<T>(false);
    }
};

TEST_F(WeaponTest, EachKindHitsWhomItReaches) {
    struct Case {
        const char* id;
        // Of the target at 6, of one behind it at 9, and of one beside it.
        std::array<int, 3> wounds;
    };
    for (const auto& [id, wounds] :
         {Case{kPistol, {10, 0, 0}}, Case{kBow, {10, 0, 0}}, Case{kSniper, {10, 0, 0}}, Case{kShotgun, {10, 10, 0}},
          Case{kMachete, {10, 0, 0}}, Case{kShovel, {10, 10, 0}}, Case{kSledge, {10, 10, 10}}}) {
        // Each case starts with three healthy zombies: two in line with the hero and one 7 to the
        // side, which only the sledge reaches.
        const std::array zombies{&Stand(0, {6, 0, 0}), &Stand(1, {9, 0, 0}), &Stand(2, {6, 0, 7})};
        Arm(id).Fire(zombies[0], 0, false);
        RunFor(0.3);
        EXPECT_EQ((std::array{Wounds(*zombies[0]), Wounds(*zombies[1]), Wounds(*zombies[2])}), wounds) << id;
    }
    EXPECT_TRUE(InUse<Bullet>().empty());
}

TEST_F(WeaponTest, BulletsTakeCriticalsAndTheBossFactorTwice) {
    Enact(AbilityId::WeaponCritDamage, 50);
    Enact(AbilityId::WeaponExtraBossDamage, 100);
    // The critical factor is 2 plus 0.5 from the talent, 2.5, and the boss factor is 2. Applied
    // once they give 10 * 2.5 * 2 = 50; applied twice, as for the pistol's bullet, 50 * 2.5 * 2 =
    // 250.
    for (const auto& [id, wounds] : {std::pair{kSniper, 50}, {kMachete, 50}, {kPistol, 250}}) {
        Zombie& boss = Stand(0, {8, 0, 0});
        boss.isBoss = true;
        Weapon& weapon = Arm(id);
        weapon.critChance = 100;
        weapon.critValue = 2;
        weapon.Fire(&boss, 0, false);
        RunFor(0.3);
        EXPECT_EQ(Wounds(boss), wounds) << id;
    }
}

TEST_F(WeaponTest, DamageIsCachedUntilItIsInvalidated) {
    Weapon& weapon = Arm(kPistol);
    const auto factor = [&] { return (weapon.GetDamage(nullptr) / HeroDamage()).ToFloat_Unsafe(); };
    EXPECT_FLOAT_EQ(factor(), 10);
    Enact(AbilityId::WeaponDamage, 3);
    // The talent is in force, but the cached figure still answers; after the notification it
    // becomes 10 * 3 = 30.
    EXPECT_FLOAT_EQ(factor(), 10);
    NotificationCenter::PostNotification("InvalidateCache");
    EXPECT_FLOAT_EQ(factor(), 30);
}

TEST_F(WeaponTest, TheZombieThatFillsTheCacheKeepsItsDebuffBonusToItself) {
    const auto bonus = std::make_shared<Buff>(&hero(), BuffDurationType::timer, 60, 50, nullptr);
    bonus->enemyType = EnemyType::Frozen;
    bonus->skill = SkillsManager::instance()->GetSkill(AbilityId::WeaponDamage);
    bonus->skill->AddBuff(bonus);
    Zombie& frozen = Stand(0, {20, 0, 0});
    frozen.ApplyDebuffStates(ZombieDebuff::Frozen, 0, nullptr, 0);
    Weapon& weapon = Arm(kPistol);
    // The frozen zombie is asked about first. If its bonus of 50 percent were stored with the
    // cached damage, the second zombie would show 15 as well.
    EXPECT_FLOAT_EQ((weapon.GetDamage(&frozen) / HeroDamage()).ToFloat_Unsafe(), 15);
    EXPECT_FLOAT_EQ((weapon.GetDamage(&Stand(1, {20, 0, 5})) / HeroDamage()).ToFloat_Unsafe(), 10);
}

TEST_F(WeaponTest, AnEmptyMagazineHoldsFireUntilItIsReloaded) {
    Enact(AbilityId::WeaponCapacity, 19);
    Zombie& zombie = Stand(0, {20, 0, 0});
    Weapon& weapon = Arm(kSniper);
    weapon.ammoMaxCapacity = 10;
    weapon.reloadTime = 1;
    weapon.InstantReload();
    // The capacity of 10 grows by 19 percent to 11.9 and is cut to 11. Eleven of the fifteen shots
    // hit for 10 each, which makes 110; the other four do nothing.
    for (int shot = 0; shot < 15; ++shot) weapon.Fire(&zombie, 0, false);
    EXPECT_EQ(Wounds(zombie), 110);
    RunFor(0.9);
    EXPECT_EQ(weapon.status, WeaponStatus::Reloading);
    RunFor(0.2);
    EXPECT_EQ(weapon.status, WeaponStatus::Ready);
    EXPECT_EQ(weapon.ammoCurrent, 11);
}

TEST_F(WeaponTest, ABulletCarriesItsEffectsAndPushesAlongItsFlight) {
    // At 24 and 18 the distance is 30, which gives the flight direction (0.8, 0, 0.6).
    Zombie& zombie = Stand(0, {24, 0, 18});
    Weapon& weapon = Arm(kPistol);
    weapon.weaponEffects.emplace_back(WeaponEffectType::Freeze, 0, 2).chanceToTrigger = 100;
    // Its chance is not set here, so the stun does not take hold; the 100 is not the chance.
    weapon.weaponEffects.emplace_back(WeaponEffectType::Stun, 100, 2);
    weapon.Fire(&zombie, 0, false);
    EXPECT_EQ(weapon.GetActiveVisualEffect(), WeaponEffectType::Freeze);
    EXPECT_LT(glm::distance(InUse<Bullet>()[0]->damageInfo.direction, Vec3(0.8f, 0, 0.6f)), 0.1f);
    EXPECT_EQ(Wounds(zombie), 0);
    RunFor(0.3);
    EXPECT_TRUE(zombie.HasEffect(ZombieDebuff::Frozen));
    EXPECT_FALSE(zombie.HasEffect(ZombieDebuff::Stunned));
}

TEST_F(WeaponTest, OnlyItsOwnBulletsGoWithAWeapon) {
    Zombie& zombie = Stand(0, {40, 0, 0});
    Weapon& kept = Arm(kPistol);
    Weapon& replaced = Arm(kPistol);
    kept.Fire(&zombie, 0, false);
    replaced.Fire(&zombie, 0, false);
    // This one goes into the air and wounds nobody, yet has to return to the pool as well.
    kept.Fire(Vec3(20, 30, 0), 0);
    Destroy(replaced.gameObject());
    RunFor(0.6);
    EXPECT_EQ(Wounds(zombie), 10);
    EXPECT_TRUE(InUse<Bullet>().empty());
}

TEST_F(WeaponTest, EveryDesignFiresAndItsBulletsReturn) {
    for (const auto& [id, design] : WeaponsManager::instance()->weaponDictionary) {
        Zombie& zombie = Stand(0, {8, 0, 0});
        Arm(id).Fire(&zombie, 0, false);
        RunFor(0.25);
        EXPECT_EQ(Wounds(zombie), design->weaponType == "Decoy" ? 0 : 10) << id;
    }
    RunFor(2.1);
    EXPECT_TRUE(InUse<TrailRenderer>().empty());
    EXPECT_TRUE(InUse<Bullet>().empty());
}

TEST_F(WeaponTest, ReachEndsAtTheEdgeOfEachShape) {
    hero().radius = 2;
    Weapon& machete = Arm(kMachete);
    // With a zombie radius of 1.5 the limit lies between 12.4 and 12.6 from centre to centre. At
    // 12.6 the zombie is out of reach, and an argument of 1 instead of 0 brings it back in.
    EXPECT_TRUE(machete.StillHasTarget(&Stand(0, {12.4f, 0, 0}), 0));
    EXPECT_FALSE(machete.StillHasTarget(&Stand(0, {12.6f, 0, 0}), 0));
    EXPECT_FALSE(machete.HasTarget(0));
    EXPECT_TRUE(machete.HasTarget(1));

    Weapon& shovel = Arm(kShovel);
    EXPECT_TRUE(DamageManager::TargetCircle(&hero(), &shovel, &Stand(0, {8, 0, -4.7f}), 0));
    EXPECT_FALSE(DamageManager::TargetCircle(&hero(), &shovel, &Stand(0, {8, 0, -4.9f}), 0));

    // The band runs along z towards the first zombie. Its half width and the zombie's radius come
    // to about 3, so 2.9 to one side is caught and 3.1 to the other is not.
    const List<Ref<Zombie>> inBand{&Stand(0, {0, 0, 8}), &Stand(1, {2.9f, 0, 5})};
    Stand(2, {-3.1f, 0, 5});
    List<Ref<Zombie>> caught;
    DamageManager::TargetRectangle(&hero(), &shovel, inBand[0], &caught, 0);
    EXPECT_TRUE(caught == inBand);
}

TEST_F(WeaponTest, ABlastReachesTheEdgesOfZombiesThatAreNotSpared) {
    // The blast of 10 plus the radius of 1.5 reaches 11.5, so 11.4 is hit and 11.6 is not. Height
    // does not count: with its 9 the first zombie would be 14.5 away.
    const std::array zombies{&Stand(0, {11.4f, 9, 0}), &Stand(1, {11.6f, 0, 0}), &Stand(2, {1, 0, 0})};
    const DamageInformation blast(HeroDamage() * 5.f, &hero(), hero().transform().position(), {});
    const List<Ref<Zombie>> spared{zombies[2]};
    List<Ref<Zombie>> hit;
    // Two blasts of 5 wound for 10, but the shared list names the zombie once.
    for (int i = 0; i < 2; ++i) DamageManager::instance()->DealDamageAoE(blast, 10, &hit, BuffEventType::none, &spared);
    EXPECT_EQ((std::array{Wounds(*zombies[0]), Wounds(*zombies[1]), Wounds(*zombies[2])}), (std::array{10, 0, 0}));
    EXPECT_EQ(hit.count(), 1);
}

TEST_F(WeaponTest, ADecoyLuresZombiesUntilItsWeaponGoes) {
    Zombie& zombie = Stand(0, {15, 0, 0});
    const Ref<Weapon> weapon = Instantiate(Templates::Load<Weapon>("Weapons/Decoy"), &hero().gameObject());
    weapon->_hero = &hero();
    const ZombieState* before = zombie.GetState();
    weapon->Fire(&zombie, 0, false);
    RunFor(1.5);
    const ZombieState* lured = zombie.GetState();
    EXPECT_NE(lured, before);
    EXPECT_NEAR(zombie.targetPosition.x, 12.5f, 3);
    // The squad walks on, and leaves it behind.
    const float landing = zombie.targetPosition.x;
    BackgroundChooser::world->Translate({-10, 0, 0});
    RunFrame();
    EXPECT_NEAR(zombie.targetPosition.x, landing - 10, 0.01f);
    Destroy(weapon->gameObject());
    RunFrame();
    EXPECT_NE(zombie.GetState(), lured);
}

TEST_F(WeaponTest, TextsAreCappedRiseAndReturnToTheirPools) {
    RunFor(1.1);
    DamageManager& texts = *DamageManager::instance();
    DamageInformation hit(1, nullptr, {}, {});
    texts.ShowDamageText(hit, {});
    EXPECT_TRUE(InUse<DamageText>().empty());

    hit.damage = 1500;
    for (int i = 0; i < 30; ++i) {
        texts.ShowDamageText(hit, {});
        texts.ShowCombatFeedback("Ouch", {}, Colors::kWhite, false, 0.6f);
    }
    // After a quiet spell the first window is followed at once by a second.
    EXPECT_EQ(InUse<DamageText>().count(), 21);
    EXPECT_EQ(InUse<CombatFeedbackText>().count(), 12);
    const Ref<DamageText> number = InUse<DamageText>()[0];
    EXPECT_EQ(number->GetComponent<WorldLabel>()->text(), "1.50K");
    RunFor(0.9);
    EXPECT_TRUE(InUse<CombatFeedbackText>().empty());
    float heights = 0;
    for (const DamageText* each : InUse<DamageText>()) heights += each->transform().position().y;
    EXPECT_NEAR(heights / 21, 6, 1.1f);
    RunFor(0.2);
    EXPECT_TRUE(InUse<DamageText>().empty());
}

TEST_F(WeaponTest, NumbersAtTheEdgeStayWhollyOnTheScreen) {
    RunFor(1.1);
    DamageInformation hit(123456, nullptr, {}, {});
    hit.ragdollDamageHint = RagdollDamageHint::Critical;
    for (int i = 0; i < 10; ++i) DamageManager::instance()->ShowDamageText(hit, {24, 10, 0});
    ASSERT_FALSE(InUse<DamageText>().empty());
    // The condition is also the check: until the last number is gone, it tests the right edge of
    // each, centre plus half the scaled width, against the viewport's edge at 1.
    RunUntil([] {
        for (DamageText* number : InUse<DamageText>()) {
            const Transform& place = number->transform();
            const float halfWidth = number->GetComponent<WorldLabel>()->Measure().x * place.localScale().x / 2;
            EXPECT_LE(Camera::main()->WorldToViewportPoint(place.position() + Vec3(halfWidth, 0, 0)).x, 1.001f);
        }
        return InUse<DamageText>().empty();
    });
}

TEST(LineAndCircleTest, CountsTheCrossingsOfTheWholeLine) {
    Vec2 first, second;
    EXPECT_EQ(DamageManager::BetweenLineAndCircle({0, 0}, 5, {1, 1}, {1, 1}, first, second), 0);
    EXPECT_EQ(DamageManager::BetweenLineAndCircle({0, 0}, 5, {0, 6}, {1, 6}, first, second), 0);
    EXPECT_EQ(DamageManager::BetweenLineAndCircle({0, 0}, 5, {-2, 5}, {2, 5}, first, second), 1);
    // Both points lie inside the circle, so the crossings are on the line beyond them: x is plus
    // or minus sqrt(25 - 9) = 4. The one in the direction from the first point to the second comes
    // first.
    EXPECT_EQ(DamageManager::BetweenLineAndCircle({0, 0}, 5, {0, 3}, {1, 3}, first, second), 2);
    EXPECT_EQ(first, Vec2(4, 3));
    EXPECT_EQ(second, Vec2(-4, 3));
}

}  // namespace
