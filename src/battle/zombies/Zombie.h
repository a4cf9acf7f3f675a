#pragma once

#include <array>
#include <memory>

#include "core/enums/EnemyType.h"
#include "core/enums/ZombieDebuff.h"
#include "core/enums/ZombieTypes.h"
#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"
#include "engine/skeleton/BoneRef.h"

class AttackZombieState;
class Bullet;
class DieZombieState;
class Hero;
class IdleZombieState;
class NavAgent;
class Ragdoll;
class TauntedZombieState;
class WaitingZombieState;
class WalkZombieState;
class WorldSkeleton;
class ZombieAdditiveState;
class ZombieCommon;
class ZombieCosmeticsJSON;
class ZombieCustomBehaviour;
class ZombieState;
enum class WeaponEffectType;
struct DamageInformation;

// What a zombie does to its neighbours when it dies.
ENUM(SpecialType, eNone, eExploding, eCold);

// A factor on a zombie's speed. It is removed by identity, since several may be equal.
struct ZombieSpeedMultiplier {
    float multiplier = 1;
};

// One enemy on the battlefield, taken from a pool for each life. It is in one main state at a time, with any number of
// debuffs running beside it. It comes from large x, and can be targeted once it has crossed the entry line.
class Zombie : public Component {
public:
    Zombie();
    ~Zombie() override;

    // Begins a life: idle, at full health, with no debuff, target or ragdoll, and newly dressed.
    virtual void ResetZombie();
    void ResetZombieForHorde();
    void Heal() { currentHp = hp; }

    // All damage comes this way. Ignored outside a mission and while the zombie is in its pool.
    virtual void Hit(DamageInformation damageInfo);
    void Hit(Bullet& bullet);
    virtual void TakeDamage(GVNumber damage);
    // It dies a moment later, on that hero's account.
    virtual void QueueDieByHeroInstantly(Hero* sourceHero);
    void Knockback(Vec3 direction, Hero* sourceHero, float chanceToSlow, float distance);
    // See DamageManager.
    static int BetweenLineAndCircle(Vec2 centre, float radius, Vec2 point1, Vec2 point2, Vec2& intersection1,
                                    Vec2& intersection2);
    static ZombieDebuff GetZombieDebuffForWeaponEffect(WeaponEffectType type);
    // What Random stands for this time.
    static ZombieDebuff DrawRandomDebuff();

    virtual void ChangeState(ZombieState& state);
    ZombieState* GetState() const { return currentState; }

    // Starts or renews a debuff. `effectParam` says how long it lasts, but for Bleeding, Incapacitated, Vulnerable and
    // Scared how strong it is; 0 is the default. `debuffIdx` stacks the texts of one hit.
    virtual void ApplyDebuffStates(ZombieDebuff effectToApply, float effectParam, Hero* sourceHero, int debuffIdx);
    void AddState(ZombieAdditiveState& state);
    void RemoveState(ZombieAdditiveState& state);
    void RemoveAllAdditiveStates();
    bool HasState(const ZombieAdditiveState& state) const;
    bool HasEffect(ZombieDebuff kind) const;
    float GetStateParam(ZombieDebuff kind) const;
    // Null until the zombie first suffers it.
    ZombieAdditiveState* debuffState(ZombieDebuff kind) const { return debuffStates[static_cast<int>(kind)].get(); }
    bool IsOfType(EnemyType type) const;
    bool IsInAMovementStopState() const { return (activeDebuffs & kMovementStopDebuffs) != 0; }
    bool HasVisualEffectsToShow() const;
    void UpdateEffectsBar();

    void AddSpeedMultiplier(std::shared_ptr<const ZombieSpeedMultiplier> multiplier);
    void RemoveSpeedMultiplier(const std::shared_ptr<const ZombieSpeedMultiplier>& multiplier);
    void ResetSpeed();

    void SetTarget(Hero* hero);
    void CheckAndUpdateTarget();
    bool CanHitTarget() const;
    void Taunt(Hero* hero);
    void Taunt(GameObject* object);
    void UnTaunt(Hero* hero);
    void UnTaunt(GameObject* object);

    // Dying, or back in its pool.
    bool IsDead() const;
    bool IsOnScreen() const;
    // Whether the last tap selected it.
    bool IsZombieFollowed() const;
    GVNumber GetNormalizedHealth() const;

    // Where heroes aim.
    Vec3 GetAttackPosition(bool critical) const;
    Vec3 GetDamageTextPosition() const;
    Vec3 GetCombatFeedbackTextPosition(int debuffIdx) const;
    void LookAtPosition(Vec3 point);
    void UpdateDirection(Vec3 direction);
    // Takes down the ragdoll of its last death, if there is one.
    void RemoveRagdoll();

    FIELDS(Type, specialType, radius, attackRange, attackRate, tapTargetArea, common)

    ZombieTypes Type = ZombieTypes::Zb_01;
    SpecialType specialType = SpecialType::eNone;
    // Of its body on the ground.
    float radius = 2;
    // How far from a hero it stands to attack.
    float attackRange = 4;
    // Attacks a second.
    float attackRate = 1;
    // x, y, width and height of what can be tapped, from its feet, as the camera sees it.
    Vec4 tapTargetArea;
    Ref<ZombieCommon> common;

    // The spawner writes these after the reset.
    GVNumber hp = 100;
    GVNumber zombieDamage = 3;
    bool isBoss = false;
    bool isInHorde = false;

    GVNumber currentHp;
    // Units a second: the kind's, this life's, and that times every multiplier.
    float speed = 3;
    float defaultAdjustedSpeed = 0;
    float adjustedSpeed = 0;
    // A fraction added to the walking speed.
    float speedBoost = 0;
    Ref<Hero> target;
    // The hero that it last turned to.
    Ref<Hero> oldTarget;
    // The attack slot beside the target, or where it wanders or flees while it has none.
    Vec3 targetPosition;
    Vec3 knockbackOffset;
    // Once it has come in, it is not pushed out again.
    bool inPlayArea = false;
    bool ragdollApplied = false;

    std::unique_ptr<IdleZombieState> idle;
    std::unique_ptr<WaitingZombieState> waiting;
    std::unique_ptr<WalkZombieState> walk;
    std::unique_ptr<AttackZombieState> attack;
    std::unique_ptr<DieZombieState> die;
    std::unique_ptr<TauntedZombieState> taunt;
    // Where it returns once the last debuff that stops it has ended.
    ZombieState* stateBeforeStop = nullptr;

    Ref<WorldSkeleton> skeleton;
    Ref<NavAgent> agent;
    // Empty for a kind that always dies by animation.
    Ref<Ragdoll> ragdoll;
    BoneRef healthBarBone;
    BoneRef hitBone;
    BoneRef hitBoneCritical;
    BoneRef aimBone;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

    void ShowDebuffText(const std::string& key, int debuffIdx) const;

private:
    // What the effects of one hit ask for once its damage is dealt.
    struct Shove {
        bool knockback = false;
        bool pushback = false;
    };

    void ResetLook();
    void StayInPlayArea();
    void UpdateDebuffs(float dt);
    void ShuffleToAttackSlot(float dt);
    void UpdateGrowl(float dt);
    void AdjustZombieSpeed();
    void LeaveTaunt();
    DebuffSet CurrentEffects() const;
    ZombieAdditiveState& CreateDebuffState(ZombieDebuff kind);

    void ShowHitFeedback();
    void UpdateHitFlash(float dt);
    void PaintHitFlash();
    void FireCriticalEvents(Hero* sourceHero);
    Shove ProcessWeaponEffects(const DamageInformation& damageInfo);
    bool RollPierce(DamageInformation& damageInfo);
    void Pierce(const DamageInformation& damageInfo);
    void ApplyShove(Shove shove, const DamageInformation& damageInfo);
    void Kill(const DamageInformation& damageInfo);
    Routine DieByHero(Ref<Hero> sourceHero);

    ZombieState* currentState = nullptr;
    std::array<std::unique_ptr<ZombieAdditiveState>, kZombieDebuffCount> debuffStates;
    // The active debuffs in the order they began, and their kinds.
    List<ZombieAdditiveState*> additiveStates;
    DebuffSet activeDebuffs = 0;
    List<std::shared_ptr<const ZombieSpeedMultiplier>> zombieSpeedMultiplierList;
    Ref<ZombieCustomBehaviour> customBehaviour;
    Ref<ZombieCosmeticsJSON> cosmetics;
    // Seconds left of the hit flash, and until the next growl.
    float hitTimer = 0;
    float growlTimer = 3;
};
