/*
 * The state counts the grenades on entry, and each fire event releases the next until the count is
 * reached. Each grenade flies in its own routine on the ability, so it can still be in the air
 * when the hero is back in her default state. The first one carries the full blast damage and the
 * later ones a share of the base damage set by a talent. Before the throws, a single roll decides
 * whether the squad's weapons gain an effect.
 */
#include "battle/abilities/AbilityManager.h"
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/damage/Ground.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "engine/tween/Curve.h"
#include "heroes/party/Party.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// Throws one grenade after another at the strongest zombie. Each hits what it passes over, and again where it bursts.
class AlexandriaActivatedAbility : public ActivatedAbility {
public:
    // A second for each.
    float GetBaseDurationTime() const override { return static_cast<float>(CountGrenades()); }
    // A talent value of 0 leaves one grenade and a value of 2 makes three. Fractions are cut off,
    // so 1.9 makes two.
    int CountGrenades() const { return 1 + static_cast<int>(NodeValue(AbilityId::AbilityPowerModifier2)); }

    void TryToArmTheSquad() const {
        // One roll for the whole squad, so either each member gets the buff or nobody does. The
        // talent's value is the chance of this roll, while its NodeChance goes into the buff
        // itself.
        if (!SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier))) return;
        for (Hero* member : Party()) {
            SkillUtils::AddBuff(hero(), *member, AbilityId::WeaponEffect, NodeChance(AbilityId::AbilityPowerModifier),
                                BuffDurationType::during_current_wave, 1, SkillUtils::BuffNode::NextTalent);
        }
        // Sent once, after the last member has the buff, so that whoever recalculates on it finds
        // them all in place.
        NotificationCenter::PostNotification("InvalidateCache", &hero());
    }

    void ThrowGrenade(int i) {
        const LevelManager& level = *LevelManager::instance();
        const Zombie* target = level.AcquireStrongestTarget(&hero());
        const Vec3 aim =
            target ? target->transform().position() : Vec3(level.spawnPoint.x, 0, transform().position().z);
        const Vec3 start = HandPoint(hero());
        const Ref<GameObject> grenade = Spawn(*grenadeTemplate, transform().position());
        if (!isInstantAbility) AbilityManager::instance()->Show(grenade);
        // The end of the arc is fixed here, 10 above the aimed point, so the grenade doesn't
        // follow a zombie that walks on.
        StartRoutine(Move(&grenade->transform(), {start, aim + kBurstHeight, grenadeAnimationCurve, kArcHeight},
                          i == 0 ? SkillUtils::BlastDamage(*this) : LaterDamage()));
    }

    DERIVED_FIELDS(ActivatedAbility, grenadeTemplate, grenadeAnimationCurve, explosionParticles, grenadeAnimTime)

private:
    static constexpr Vec3 kBurstHeight{0, 10, 0};
    static constexpr float kArcHeight = 8;
    static constexpr float kDegreesPerSecond = -1000;
    static constexpr float kPassingRange = 5;
    static constexpr float kBlastRange = 10;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    GVNumber LaterDamage() const {
        // The secondary value is a percentage: 50 makes each later grenade half as strong as the
        // base damage. That base is worked out for the hero's current target, which need not be
        // the zombie aimed at.
        return GetBaseAbilityDamage(hero().currentTarget.get()) *
               (NodeSecondaryValue(AbilityId::AbilityPowerModifier2) / 100);
    }

    Routine Move(Ref<Transform> grenade, Arc arc, GVNumber damage) {
        // One record serves the hits in passing and the burst. Its position is the ground below
        // the starting point until the flight is over, and is then moved below the burst.
        DamageInformation hit = SkillUtils::AbilityHit(hero(), damage, Ground::Flat(grenade->position()), {0, 1, 0},
                                                       RagdollDamageHint::Explosion);
        // Belongs to this one flight, so a zombie is hit in passing at most once by each grenade
        // but can be hit again by the next.
        List<SpawnRef<Zombie>> passed;
        float angle = 0;
        co_await FlyOnArc(grenade, arc, grenadeAnimTime, [&](Vec3) {
            // Scaled by the frame's time to keep the spin even at any frame rate: a frame of 0.02
            // seconds turns it by 20 degrees.
            grenade->SetEulerAngles({0, 0, angle += kDegreesPerSecond * Time::delta()});
            HitThoseBelow(grenade->position(), passed, hit);
        });

        hit.position = Ground::Flat(grenade->position());
        List<Ref<Zombie>> blasted;
        DamageManager::instance()->DealDamageAoE(hit, kBlastRange, &blasted);
        // A separate roll from the one in passing, so a zombie caught by both has two chances to
        // bleed.
        for (Zombie* zombie : blasted) ChanceToBleed(*zombie);
        PlayParticlesInstant(explosionParticles, grenade->position());
        SoundManager::instance()->PlaySound("ability_book_slam");
        // Last, because the effect above still reads the grenade's position.
        Destroy(&grenade->gameObject());
    }

    void HitThoseBelow(Vec3 point, List<SpawnRef<Zombie>>& passed, const DamageInformation& hit) const {
        // A copy, since a hit may kill a zombie and so change the list during the loop.
        for (Zombie* zombie : List(LevelManager::instance()->activeZombies)) {
            // Measured to the zombie's edge: at a distance of 7 with a radius of 3 the gap is 4,
            // which is below the range of 5 and counts as a hit.
            const float gap = Ground::Distance(point, zombie->transform().position()) - zombie->radius;
            if (gap >= kPassingRange || passed.Contains(zombie)) continue;
            passed.push_back(zombie);
            zombie->Hit(hit);
            ChanceToBleed(*zombie);
        }
    }

    void ChanceToBleed(Zombie& zombie) const {
        if (SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier3)))
            zombie.ApplyDebuffStates(ZombieDebuff::Bleeding, 0, &hero(), 0);
    }

    Ref<GameObject> grenadeTemplate;
    Curve grenadeAnimationCurve;
    Ref<GameObject> explosionParticles;
    float grenadeAnimTime = 1;
};

// Her throw loops until the last grenade has left her hand.
class AlexandriaAbilityState : public AbilityState<AlexandriaActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        nrOfGrenades = ability().CountGrenades();
        crtGrenade = 0;
        ability().TryToArmTheSquad();
        AimForThrow(*_hero);
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        // The animation can raise the event again after the last throw, and such extra events are
        // dropped.
        if (event.name != _heroEvents->fire || crtGrenade >= nrOfGrenades) return;
        // The index is passed before it goes up, so the first throw is number 0, the one that gets
        // the full damage.
        ability().ThrowGrenade(crtGrenade++);
        if (crtGrenade == nrOfGrenades) _hero->ChangeToDefaultState();
    }

private:
    int nrOfGrenades = 0;
    int crtGrenade = 0;
};

std::unique_ptr<ActivatedAbilityHeroState> AlexandriaActivatedAbility::CreateState() {
    return std::make_unique<AlexandriaAbilityState>(hero());
}

REGISTER_COMPONENT(AlexandriaActivatedAbility)
