/*
 * Flies a copy of the hero's melee weapon along a path drawn by two curves, and damages the
 * zombies near it. The state calls DrawWeapon and then ThrowBoomerang, which spawns the copy and
 * starts Move. In each frame Move places and turns the copy, then calls DamageEnemies with a list
 * of those already cut, kept for that flight. Leaving the state runs Cleanup, which ends the
 * flight and removes the copy.
 */
#include "abilities/missiles/Cutting.h"
#include "battle/abilities/BeginAndFireState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sprites/SpriteManager.h"

// Throws his own melee weapon in a loop, on which it cuts each zombie once. A scythe cuts deeper.
class TombstoneActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return totalFlightTime + kThrowSeconds; }

    GVNumber GetBaseAbilityDamage(const Zombie* target) const override {
        return SkillUtils::BaseDamage(hero(), AbilityDamageType::MeleeDamage, target);
    }

    void DrawWeapon() {
        hero().EquipWeaponInstant(hero().meleeWeapon);
        AimForThrow(hero());
    }

    void ThrowBoomerang() {
        Cleanup();
        hero().HideAllWeapons(true);
        boomerangInstance = Spawn(*boomerangTemplate, transform().position());
        SpriteRenderer& picture = *boomerangInstance->GetComponentInChildren<SpriteRenderer>();
        picture.sprite = SpriteManager::instance()->GetWeaponSprite(hero().meleeWeapon->id);
        // A weapon's pivot is its grip, but it spins about its middle.
        picture.transform().SetLocalPosition(Vec3(-picture.bounds().center(), 0));
        StartRoutine(
            Move(&boomerangInstance->transform(), hero().skeleton->GetBone(heroRangedBoneName).worldPosition()));
    }

    void Cleanup() {
        // The routine has to stop before its object goes, because Move writes to that transform
        // every frame. The exchange leaves the field null, so a repeated call does not destroy the
        // same object twice.
        StopAllRoutines();
        Destroy(std::exchange(boomerangInstance, nullptr));
    }

    DERIVED_FIELDS(ActivatedAbility, boomerangTemplate, majorAxisCurve, majorAxisMagnitude, minorAxisCurve,
                   minorAxisMagnitude, verticalFlipOfMinorAxis, totalFlightTime, skewAngleX, rotationSpeedZ,
                   reverseRotationZ, damageRadius, heroRangedBoneName, bloodParticles)

private:
    static constexpr float kThrowSeconds = 0.5f;
    static constexpr float kDegreesPerSpeed = 20;

    // The curve with its keys' times, and their values, stretched to run from 0 to 1.
    static float EvaluateNormalised(const Curve& curve, float progress) {
        // The range comes from the keys, so the curve needs two keys with different values, or the
        // spread that divides below is 0. With keys from 1 to 5, a value of 3 gives 0.5.
        const auto [lowest, highest] = std::ranges::minmax(curve.keys(), {}, &Curve::Key::value);
        const float value = curve.Evaluate(Math::Lerp(curve.keys().front().time, curve.endTime(), progress));
        return (value - lowest.value) / (highest.value - lowest.value);
    }

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Routine Move(Ref<Transform> boomerang, Vec3 start) {
        // A negative width mirrors the path across its middle: with the default 10, a curve at 0
        // puts the weapon at -10, and at +10 when flipped.
        const float width = verticalFlipOfMinorAxis ? -minorAxisMagnitude : minorAxisMagnitude;
        // The defaults give -50 * 20 = -1000 degrees a second, close to 5.6 turns in a flight of 2
        // s.
        const float degreesPerSecond = (reverseRotationZ ? rotationSpeedZ : -rotationSpeedZ) * kDegreesPerSpeed;
        List<SpawnRef<Zombie>> excluded;
        for (float elapsed = 0; elapsed <= totalFlightTime; elapsed += Time::delta()) {
            const float progress = elapsed / totalFlightTime;
            const float along = EvaluateNormalised(majorAxisCurve, progress) * majorAxisMagnitude;
            const float across = Math::Lerp(-width, width, EvaluateNormalised(minorAxisCurve, progress));
            // Placed from the fixed start and not from the last frame, so the path depends neither
            // on the frame rate nor on where the hero moves.
            boomerang->SetPosition(start + Vec3(along, 0, across));
            boomerang->SetLocalEulerAngles({skewAngleX, 0, degreesPerSecond * elapsed});
            DamageEnemies(boomerang->position(), excluded);
            co_await NextFrame();
        }
    }

    void DamageEnemies(Vec3 origin, List<SpawnRef<Zombie>>& excluded) {
        const bool isScythe = hero().meleeWeapon->tags.Contains("Scythe");
        // With a node value of 150 and a secondary value of 50, a scythe deals 200 percent of the
        // melee damage and another weapon 150.
        const float percent =
            NodeValue(AbilityId::HeroAbility) + (isScythe ? NodeSecondaryValue(AbilityId::HeroAbility) : 0);
        DamageInformation hit =
            SkillUtils::AbilityHit(hero(), GetBaseAbilityDamage(nullptr) * (percent / 100), origin, {0, 1, 0},
                                   isScythe ? RagdollDamageHint::Cut_Head : RagdollDamageHint::Explosion);
        hit.sourceWeapon = hero().meleeWeapon;
        CutThoseNear(*this, hit, damageRadius, bloodParticles, excluded);
    }

    Ref<GameObject> boomerangTemplate;
    // Its way along the road, and across it.
    Curve majorAxisCurve;
    float majorAxisMagnitude = 40;
    Curve minorAxisCurve;
    float minorAxisMagnitude = 10;
    bool verticalFlipOfMinorAxis = false;
    float totalFlightTime = 2;
    float skewAngleX = 45;
    float rotationSpeedZ = 50;
    bool reverseRotationZ = false;
    float damageRadius = 5;
    std::string heroRangedBoneName = "hand23";
    Ref<GameObject> bloodParticles;
    // Move leaves it in place when the flight ends; Cleanup is what destroys it.
    Ref<GameObject> boomerangInstance;
};

// He stays in it until the weapon is back.
class TombstoneAbilityState
    : public BeginAndFireState<TombstoneActivatedAbility, &TombstoneActivatedAbility::DrawWeapon,
                               &TombstoneActivatedAbility::ThrowBoomerang> {
public:
    using BeginAndFireState::BeginAndFireState;

    void End(HeroState* nextState) override {
        BeginAndFireState::End(nextState);
        ability().Cleanup();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> TombstoneActivatedAbility::CreateState() {
    return std::make_unique<TombstoneAbilityState>(hero());
}

REGISTER_COMPONENT(TombstoneActivatedAbility)
