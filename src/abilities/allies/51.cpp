/*
 * Two saucers are created once, hidden, and used again by each use. SpawnUFOs wakes one or both,
 * and while the ability is active its OnUpdate gives them the weakest zombies as targets. Each
 * saucer aims and counts down by itself, then triggers its clip, and the clip calls Fire, which
 * hits and restarts the countdown. The clean-up takes the targets away and starts the leaving
 * clip, which calls Hide at its end.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/tween/Animator.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// A saucer that beams its target. Its clips call Fire at the moment of a shot, and Hide once it has left.
class UFO : public Component {
public:
    void Spawn() {
        gameObject().SetActive(true);
        timer = kFirstShotSeconds;
        anim->SetTrigger("SPAWN");
    }

    void Despawn() {
        // Without a target Fire returns early, so a shot whose clip is already running does no
        // damage once the saucer is leaving.
        target = nullptr;
        // The clean-up calls this for both saucers, and one that was not called down has no
        // leaving clip to play.
        if (gameObject().activeSelf()) anim->SetTrigger("DESPAWN");
    }

    void Hide() { gameObject().SetActive(false); }

    void Fire() {
        // The target may have died between the start of the clip and this moment. The timer then
        // stays below 0, so a new target is shot at without another wait.
        if (!HasTarget() || !ability) return;
        Zombie& zombie = *target;
        // The node's value is a percentage: 150 gives 1.5 times the base damage.
        const GVNumber damage =
            ability->GetBaseAbilityDamage(nullptr) * (ability->NodeValue(AbilityId::HeroAbility) / 100);
        SoundManager::instance()->PlaySound("ability_saucer_beam");
        zombie.Hit(SkillUtils::AbilityHit(ability->hero(), damage, {}, {}, RagdollDamageHint::None));
        // Rolled for each shot, not once for the use.
        if (SkillUtils::Roll(ability->NodeChance(AbilityId::AbilityPowerModifier2)))
            zombie.ApplyDebuffStates(ZombieDebuff::Confused, kConfusionSeconds, &ability->hero(), 0);
        timer = fireTimer;
    }

    FIELDS(anim, aimRoot)

    Ref<ActivatedAbility> ability;
    SpawnRef<Zombie> target;
    // Seconds until the next shot may start, and between two.
    float timer = 0;
    float fireTimer = 0;

private:
    static constexpr float kFirstShotSeconds = 0.5f;
    static constexpr float kConfusionSeconds = 3;
    // The beam hangs down from aimRoot, and is this long at a scale of 1.
    static constexpr float kBeamLength = 200;
    static constexpr float kBeamWidthScale = 0.5f;

    bool HasTarget() const { return target && !target->IsDead(); }

    void OnUpdate() override {
        // Runs down even without a target, so a saucer that has waited long enough fires as soon
        // as it gets one.
        timer -= Time::delta();
        if (!HasTarget()) return;
        // Set in each frame until the clip reaches Fire, which puts the timer back above 0. That
        // change of sign is also how the next check tells a beam already fired from one still
        // being aimed.
        if (timer < 0) anim->SetTrigger("FIRE");
        // A beam that shows stays on the zombie that it struck.
        if (timer > 0 && anim->IsPlaying("fire")) return;
        const Vec3 reach = target->transform().position() - aimRoot->position();
        // Turns the beam from straight down toward the zombie, then stretches it to reach: a
        // distance of 300 gives a length scale of 1.5.
        aimRoot->SetRotation(Quat(Vec3(0, -1, 0), glm::normalize(reach)));
        aimRoot->SetLocalScale({kBeamWidthScale, glm::length(reach) / kBeamLength, kBeamWidthScale});
    }

    Ref<Animator> anim;
    Ref<Transform> aimRoot;
};

// Calls down a saucer, or by chance two, that shoot at the weakest zombies. Other Space heroes make them stay longer.
class ActivatedAbility51 : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override {
        // One is taken off for this hero. With 3 Space heroes, a secondary value of 10 and a
        // modifier of 2, the use lasts 10 + 2 * 2 = 14 seconds.
        const int others = HeroesManager::instance()->GetHeroesCountForTag("Space") - 1;
        return NodeSecondaryValue(AbilityId::HeroAbility) +
               NodeValue(AbilityId::AbilityPowerModifier) * static_cast<float>(others);
    }

    void SpawnUFOs() {
        ufos.front()->Spawn();
        if (!SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier))) return;
        ufos.back()->Spawn();
        // Half an interval more puts the two out of step. At an interval of 1, the first may shoot
        // from 0.5 seconds on and the second from 1. It has to follow Spawn, which sets the timer.
        ufos.back()->timer += ufoFireTimer / 2;
    }

    DERIVED_FIELDS(ActivatedAbility, ufoTemplate, ufo1Pos, ufo2Pos, ufoFireTimer)

private:
    void OnStart() override {
        ActivatedAbility::OnStart();
        for (const Vec3& position : {ufo1Pos, ufo2Pos}) {
            UFO& ufo = *ufos.emplace_back(Spawn(*ufoTemplate, position)->GetComponent<UFO>());
            ufo.Hide();
            // Spawn does not set these two, so they are given once and hold for all uses.
            ufo.fireTimer = ufoFireTimer;
            ufo.ability = this;
        }
    }

    void OnUpdate() override {
        ActivatedAbility::OnUpdate();
        if (status != AbilityStatus::ACTIVE) return;
        // Asks for as many zombies as there are saucers. If just one is left, front and back are
        // the same and both saucers shoot at it.
        const List<Ref<Zombie>> weakest = LevelManager::instance()->GetZombies_OrderByHP(ufos.count(), false, false);
        if (weakest.empty()) return;
        ufos.front()->target = weakest.front();
        ufos.back()->target = weakest.back();
    }

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void CleanupAbility() override {
        for (UFO* ufo : ufos) {
            if (ufo) ufo->Despawn();
        }
    }

    Ref<GameObject> ufoTemplate;
    Vec3 ufo1Pos{};
    Vec3 ufo2Pos{};
    float ufoFireTimer = 1;
    List<Ref<UFO>> ufos;
};

using AbilityState51 = BeginForwardingState<ActivatedAbility51, &ActivatedAbility51::SpawnUFOs>;

std::unique_ptr<ActivatedAbilityHeroState> ActivatedAbility51::CreateState() {
    return std::make_unique<AbilityState51>(hero());
}

REGISTER_COMPONENT(UFO)
REGISTER_ACTIONS(UFO, Fire, Hide)
REGISTER_COMPONENT(ActivatedAbility51)
