#include <set>

#include "battle/combat/damage/DamageInformation.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/ZombiePool.h"
#include "battle/zombies/ZombieCommon.h"
#include "battle/zombies/ZombieCosmeticsJSON.h"
#include "battle/zombies/debuffs/ZombieAdditiveState.h"
#include "battle/zombies/kinds/RiotZombie.h"
#include "battle/zombies/states/AttackZombieState.h"
#include "battle/zombies/states/IdleZombieState.h"
#include "battle/zombies/states/WalkZombieState.h"
#include "engine/base/Assets.h"
#include "engine/physics/NavAgent.h"
#include "engine/physics/Ragdoll.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "engine/scene/Templates.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/skills/SkillTree.h"
#include "support/BattleTest.h"

namespace {

// One hero who holds his fire, and a wave that waits off the screen, so that a test's own zombies are all that moves.
class ZombieTest : public BattleTest {
protected:
    using Debuff = ZombieDebuff;

    void SetUp() override {
        BattleTest::SetUp();
        StartBattle({kBillings});
        for (Zombie* waiting : battle().activeZombies) {
            waiting->SetEnabled(false);
            waiting->agent->SetEnabled(false);
        }
        RunUntil([] { return hero().currentState != hero().startState; });
        hero().SetEnabled(false);
    }

    // It has 1000 health, and stands that far from the hero along x and z.
    static Zombie& Place(Vec2 fromHero = {25, 0}, ZombieTypes type = ZombieTypes::Zb_01) {
        Zombie& zombie = *Scenes::FindFirst<ZombiePool>()->SpawnZombieFromPool(type);
        zombie.agent->Warp(hero().transform().position() + Vec3(fromHero.x, 0, fromHero.y));
        zombie.ChangeState(*zombie.walk);
        zombie.hp = 1000;
        zombie.zombieDamage = hero().GetMaxHealth() / 40;
        zombie.Heal();
        battle().activeZombies.push_back(&zombie);
        battle().zombiesInCurrentWave += 1;
        RunFrame();
        return zombie;
    }

    static Zombie& PlaceAttacker() {
        Zombie& zombie = Place({11, 0});
        RunUntil([&] { return zombie.GetState() == zombie.attack.get(); });
        return zombie;
    }

    static void Apply(Zombie& zombie, Debuff kind, float parameter = 0) {
        zombie.ApplyDebuffStates(kind, parameter, &hero(), 0);
    }

    static DamageInformation Blow(double damage, WeaponEffectType effect = WeaponEffectType::None) {
        DamageInformation blow(damage, &hero(), {}, {1, 0, 0});
        if (effect != WeaponEffectType::None) blow.AddEffect({effect, 100, 0});
        return blow;
    }

    static double Lost(const Zombie& zombie) {
        return std::round((zombie.hp - zombie.currentHp).ToDouble_Unsafe() * 1e6) / 1e6;
    }
    static float X(const Zombie& zombie) { return zombie.transform().position().x; }

    // What the hero loses in that time.
    static double HarmIn(double seconds) {
        hero().InitializeHealth();
        const GVNumber before = hero().currentHealth;
        battle().ResetEnrage();
        RunFor(seconds);
        return (before - hero().currentHealth).ToDouble_Unsafe();
    }
};

TEST_F(ZombieTest, EveryKindShowsEveryDebuffUntilItEnds) {
    for (const auto& [type, definition] : MissionManager::instance()->zombieDefinitions) {
        if (type == ZombieTypes::Zb_Boss_02 || type == ZombieTypes::Zb_Boss_03) continue;
        Zombie& zombie = Place({25, 0}, type);
        zombie.hp = zombie.currentHp = 1e9;
        for (const GameObject* icon : zombie.common->EffectsBar->children()) {
            const auto kind = ParseEnum<Debuff>(icon->name());
            SCOPED_TRACE(EnumName(type) + " " + icon->name());
            kind == Debuff::Taunted ? zombie.Taunt(&hero()) : Apply(zombie, kind, 1);
            zombie.common->PlayDebuffParticle(kind);
            RunFrame();
            const bool immune = type == ZombieTypes::Zb_S_Shield && (kind == Debuff::Slowed || kind == Debuff::Sedated);
            EXPECT_EQ(icon->activeInHierarchy(), !immune);
            if (kind == Debuff::Taunted) zombie.UnTaunt(&hero());
            if (ZombieAdditiveState* state = zombie.debuffState(kind)) state->ForceExpire();
            RunFor(0.05);
            EXPECT_FALSE(icon->activeInHierarchy());
            EXPECT_EQ(zombie.adjustedSpeed, zombie.defaultAdjustedSpeed);
        }
        zombie.gameObject().SetActive(false);
    }
}

TEST_F(ZombieTest, StoppingDebuffsHoldAWalkerAndAnAttackerUntilTheyEnd) {
    Zombie& attacker = PlaceAttacker();
    for (const Debuff kind : {Debuff::Stunned, Debuff::Frozen, Debuff::Sleeping, Debuff::Zapped, Debuff::Headbanging,
                              Debuff::Swooning, Debuff::Holdup}) {
        SCOPED_TRACE(EnumName(kind));
        Zombie& walker = Place({30, 10});
        const float start = X(walker);
        Apply(walker, kind);
        Apply(attacker, kind);
        EXPECT_EQ(HarmIn(2.9), 0);
        EXPECT_NEAR(X(walker), start, 0.01);
        EXPECT_GT(HarmIn(2.5), 0);
        EXPECT_LT(X(walker), start - 5);
        walker.gameObject().SetActive(false);
    }
}

TEST_F(ZombieTest, OnlyTheLastStoppingDebuffFreesTheZombie) {
    Zombie& zombie = PlaceAttacker();
    Apply(zombie, Debuff::Stunned, 1);
    Apply(zombie, Debuff::Frozen, 4);
    EXPECT_EQ(HarmIn(3.9), 0);
    EXPECT_EQ(zombie.GetState(), zombie.idle.get());
    RunFor(0.2);
    EXPECT_EQ(zombie.GetState(), zombie.attack.get());
    EXPECT_EQ(zombie.skeleton->color(), Colors::kWhite);
}

TEST_F(ZombieTest, SedationBlindnessAndWeaknessBluntItsAttacks) {
    Zombie& zombie = PlaceAttacker();
    RunFor(2);
    const double usual = HarmIn(20);
    for (const auto& [kind, parameter] : {std::pair(Debuff::Sedated, 99.f), {Debuff::Incapacitated, 0.f}}) {
        Apply(zombie, kind, parameter);
        EXPECT_NEAR(HarmIn(20) / usual, 0.5, 0.08) << EnumName(kind);
        zombie.RemoveAllAdditiveStates();
    }
    // A blind blow lands by luck, so it takes many to tell.
    constexpr int kTries = 10;
    double blindHarm = 0;
    Apply(zombie, Debuff::Blinded, 999);
    for (int i = 0; i < kTries; ++i) blindHarm += HarmIn(20);
    EXPECT_NEAR(blindHarm / kTries / usual, 0.25, 0.12);
    zombie.RemoveAllAdditiveStates();
    EXPECT_NEAR(HarmIn(20) / usual, 1, 0.12);
}

TEST_F(ZombieTest, SlownessAndVulnerabilityScaleSpeedAndDamage) {
    Zombie& zombie = Place();
    zombie.Hit(Blow(100, WeaponEffectType::Vulnerable));
    zombie.Hit(Blow(100, WeaponEffectType::Slow));
    EXPECT_EQ(Lost(zombie), 250);
    RunFor(1);
    EXPECT_NEAR(zombie.agent->actualSpeed(), zombie.defaultAdjustedSpeed / 4, 0.01);
    RunFor(2.5);
    EXPECT_NEAR(zombie.agent->actualSpeed(), zombie.defaultAdjustedSpeed, 0.1);
}

TEST_F(ZombieTest, BleedingAddsUpAndAKillingZapLeavesACorpse) {
    Zombie& zombie = Place();
    const double heroDamage = hero().GetCurrentDamage(&zombie).ToDouble_Unsafe();
    Apply(zombie, Debuff::Bleeding);
    Apply(zombie, Debuff::Bleeding, 30);
    RunFor(1.5);
    EXPECT_NEAR(Lost(zombie), 2 * 0.4 * heroDamage, 1e-4);

    zombie.currentHp = heroDamage / 5;
    Apply(zombie, Debuff::Zapped, 0.001f);
    RunFor(0.1);
    EXPECT_TRUE(zombie.IsDead() && zombie.gameObject().activeSelf());
}

TEST_F(ZombieTest, ConfusionAndFearLeadItAwayAndFearMayKill) {
    Zombie& confused = Place();
    Zombie& brave = Place({25, 8});
    Zombie& doomed = Place({25, -8});
    Apply(confused, Debuff::Confused);
    Apply(brave, Debuff::Scared, 1);
    Apply(doomed, Debuff::Scared, -1);
    RunFor(2.5);
    EXPECT_FALSE(confused.target);
    EXPECT_FALSE(brave.IsOnScreen());
    RunFor(6);
    EXPECT_EQ(confused.target, &hero());
    EXPECT_TRUE(doomed.IsDead());
    RunUntil([&] { return brave.GetState() == brave.attack.get(); }, 30);

    Apply(brave, Debuff::Scared, -1);
    brave.ResetZombie();
    RunFor(0.5);
    EXPECT_FALSE(brave.IsDead()) << "the fear of one life killed it in the next";
}

TEST_F(ZombieTest, AShoveStopsAtTheEntryLineAndAPierceGoesDownTheLine) {
    Zombie& first = Place({12, 0});
    Zombie& behind = Place({25, 0});
    Zombie& aside = Place({25, 12});
    Zombie& boss = Place({12, -12});
    boss.isBoss = true;
    first.Hit(Blow(10, WeaponEffectType::Pierce));
    EXPECT_EQ(List<double>({Lost(first), Lost(behind), Lost(aside)}), List<double>({10, 10, 0}));

    const float start = X(first);
    first.Hit(Blow(0, WeaponEffectType::Pushback));
    aside.Hit(Blow(0, WeaponEffectType::Knockback));
    EXPECT_FLOAT_EQ(X(aside) + aside.knockbackOffset.x, std::min(X(aside) + 30, battle().minPositionForTarget));
    boss.Hit(Blow(0, WeaponEffectType::Knockback));
    EXPECT_FLOAT_EQ(boss.knockbackOffset.x, 7.5f);
    RunFor(0.5);
    EXPECT_NEAR(X(first), start + 10, 0.3);
}

TEST_F(ZombieTest, AKnockbackSlowsAsOftenAsTheTalentSays) {
    Zombie& zombie = Place();
    const auto slowedOf = [&](int trials) {
        int slowed = 0;
        for (int i = 0; i < trials; ++i) {
            zombie.Hit(Blow(0, WeaponEffectType::Knockback));
            slowed += zombie.HasEffect(Debuff::Slowed);
            zombie.RemoveAllAdditiveStates();
        }
        return slowed;
    };
    EXPECT_EQ(slowedOf(50), 0);
    // 20% + 3 × 10%
    hero().data->skillTree().GetFirstNodeForSkill(AbilityId::WeaponKnockbackRange)->currentLevel = 4;
    EXPECT_NEAR(slowedOf(400), 200, 50);
}

TEST_F(ZombieTest, TheShieldBlocksUntilItIsBrokenAndPaddingCapsAHit) {
    auto& riot = dynamic_cast<RiotZombie&>(Place({25, 0}, ZombieTypes::Zb_S_Shield));
    DamageInformation blast = Blow(100);
    riot.Hit(blast);
    blast.ragdollDamageHint = RagdollDamageHint::Explosion;
    riot.Hit(blast);
    riot.Hit(Blow(100, WeaponEffectType::Stun));
    EXPECT_EQ(Lost(riot), 101);
    RunFor(2);
    riot.Hit(Blow(100));
    EXPECT_EQ(Lost(riot), 201);

    for (int i = 0; i < 100; ++i) Apply(riot, Debuff::Random);
    EXPECT_TRUE(riot.HasEffect(Debuff::Scared));
    EXPECT_FALSE(riot.HasEffect(Debuff::Slowed) || riot.HasEffect(Debuff::Sedated));

    riot.ResetZombie();
    EXPECT_TRUE(riot.shieldUp());
    riot.QueueDieByHeroInstantly(&hero());
    RunFor(0.2);
    EXPECT_TRUE(riot.IsDead());

    // Each blow takes a fifth, and the health bar warns in time.
    Zombie& tough = Place({25, 0}, ZombieTypes::Zb_S_Football);
    constexpr Color kOrange{1, 0.7f, 0, 1};
    for (const auto& [blows, color] : {std::pair(1, Colors::kGreen), {2, kOrange}, {3, kOrange}, {4, Colors::kRed}}) {
        tough.Hit(Blow(5000));
        EXPECT_NEAR(Lost(tough), 200 * blows, 0.001);
        RunFrame();
        EXPECT_EQ(tough.common->HealthBar->color, color) << blows;
    }
}

TEST_F(ZombieTest, AColdZombieFreezesItsNeighboursAsItDies) {
    Zombie& near = Place({25, 5});
    Place({25, 0}, ZombieTypes::Zb_S_Frozen).Hit(Blow(5000));
    EXPECT_TRUE(near.HasEffect(Debuff::Frozen));
}

TEST_F(ZombieTest, AnExplosiveZombieHitsItsNeighboursThroughShieldsAndSetsOffAnother) {
    const double shot = hero().rangedWeapon->GetDamage(nullptr).ToDouble_Unsafe();
    Zombie& riot = Place({25, 5}, ZombieTypes::Zb_S_Shield);
    Zombie& second = Place({30, 0}, ZombieTypes::Zb_S_Explosive);
    Zombie& beyondTheFirst = Place({40, 0});
    second.currentHp = shot / 2;
    Place({25, 0}, ZombieTypes::Zb_S_Explosive).Hit(Blow(5000));
    EXPECT_TRUE(second.IsDead());
    EXPECT_NEAR(Lost(riot), 2 * shot, 0.01);
    EXPECT_NEAR(Lost(beyondTheFirst), shot, 0.01);
}

TEST_F(ZombieTest, TenCorpsesAtMostAreRagdollsAndAllReturnToThePool) {
    DamageInformation swing = Blow(5000);
    swing.sourceWeapon = hero().meleeWeapon;
    List<Zombie*> victims;
    for (int count = 0; count < 12; ++count) victims.push_back(&Place());
    for (Zombie* victim : victims) {
        hero().meleeWeapon->ragdollHint = static_cast<RagdollHint>(1 + victims.IndexOf(victim) % 8);
        victim->Hit(swing);
    }
    EXPECT_EQ(Ragdoll::appliedCount(), 10);
    RunFor(2.5);
    EXPECT_EQ(Ragdoll::appliedCount(), 0);

    const GVNumber left = battle().zombiesInCurrentWave;
    for (Zombie* victim : victims) {
        EXPECT_FALSE(victim->gameObject().activeSelf());
        victim->Hit(swing);
    }
    EXPECT_EQ(battle().zombiesInCurrentWave, left) << "a late hit killed a pooled zombie again";
}

TEST_F(ZombieTest, AnAttackerIsDrawnAtItsSlotWithoutLeavingItsPlace) {
    Zombie& zombie = PlaceAttacker();
    const Vec3 place = zombie.transform().position();
    zombie.targetPosition = place + Vec3(2, 0, 4);
    RunFor(1);
    EXPECT_EQ(zombie.transform().position(), place);
    EXPECT_LT(glm::distance(zombie.skeleton->transform().position(), zombie.targetPosition), 0.01f);

    zombie.ResetZombie();
    EXPECT_EQ(zombie.skeleton->transform().position(), zombie.transform().position());
}

using ZombieCosmeticsTest = GameTest;

TEST_F(ZombieCosmeticsTest, DrawsFromWhatIsInSeason) {
    Launch();
    Assets::Provide("skeletons/dummy.xml", R"(<skeleton><bone name="hat"/><slot name="hat" show="-"/>
        <skin name="default" pieces="hat:a=zfx_star hat:b=zfx_drop"/>
        <skin name="plain"/><skin name="witch"/><skin name="bks_gold"/></skeleton>)");
    Assets::Provide("cosmetics/dummy.json",
                    R"({"cosmetics": [{"skin": ["plain", "Halloween:witch"], "hat": "*o"}, {"skin": "bks_gold"}]})");
    const Ref<GameObject> dummy =
        Build(R"(<Object><WorldSkeleton data="dummy"/><ZombieCosmeticsJSON text="dummy"/></Object>)");
    WorldSkeleton& skeleton = *dummy->GetComponent<WorldSkeleton>();
    std::set<std::string> looks;
    for (int draw = 0; draw < 60; ++draw) {
        dummy->GetComponent<ZombieCosmeticsJSON>()->ApplyRandomPreset();
        const Attachment* hat = skeleton.GetSlot("hat").attachment();
        looks.insert(skeleton.skin().name() + ":" + (hat ? hat->name : ""));
    }
    EXPECT_EQ(looks, std::set<std::string>({"plain:", "plain:a", "plain:b"}));
}

}  // namespace
