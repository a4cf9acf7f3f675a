/*
 * The animation drives a chain of zaps: on FIRE a beam is aimed at the front of the target list,
 * and on ZAP every zombie whose circle the beam's line crosses is shocked. The state counts the
 * plays and leaves after the last, while the component keeps the targets, the beam object and the
 * two ends of the line. StartAbility comes before the first beam, as it sets the zap time and
 * fills the list. ZapBeam works on the ends that the latest Beam stored.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Aims a beam at the weakest zombie, then at the next weakest, and shocks whoever stands in its line.
class EdisonActivatedAbility : public ActivatedAbility {
public:
    // Two extra zaps give 0.6 * 3 = 1.8 seconds. They are counted whether or not the roll in Begin
    // grants them.
    float GetBaseDurationTime() const override { return kSecondsPerZap * static_cast<float>(1 + ExtraZaps()); }
    int ExtraZaps() const { return static_cast<int>(NodeValue(AbilityId::AbilityPowerModifier)); }

    // How long a zombie stays zapped.
    float GetRealBaseDurationTime() const {
        // A node value of 4 with a total of 50 gives 4 * 1.5 = 6 seconds.
        return NodeValue(AbilityId::HeroAbility) * (1 + Total(AbilityId::AbilityDuration) / 100);
    }

    void StartAbility() {
        zapDuration = GetRealBaseDurationTime();
        ListTargets();
    }

    void Beam(bool zapTarget) {
        // Once all the listed targets have had their turn, the listing starts over from the
        // weakest. If it is still empty, there is nobody to aim at and the beam stays off.
        if (targetList.empty()) ListTargets();
        if (targetList.empty()) return;
        // Copied before the removal, after which a reference to the front would no longer name
        // this target.
        const SpawnRef<Zombie> target = targetList.front();
        targetList.RemoveAt(0);
        // A listed zombie can be gone by its turn, which is then spent without a beam.
        if (!target) return;

        zapFrom = HandPosition();
        zapTo = target->transform().position() + kChestOffset;
        beam->transform().SetPosition(zapFrom);
        // The beam leaves along its object's backward axis.
        beam->transform().LookAt(2.0f * zapFrom - zapTo);
        beam->SetActive(true);
        beam->GetComponent<ParticleSystem>()->Play();
        if (zapTarget) Zap(*target);
    }

    // Works on the ground plane, x and z, so height plays no part. The points where the line
    // enters and leaves a circle are not used.
    void ZapBeam() const {
        const Vec2 from(zapFrom.x, zapFrom.z);
        const Vec2 to(zapTo.x, zapTo.z);
        // Both ends are equal until a first beam has been aimed, and a line without length has no
        // direction.
        if (from == to) return;
        for (Zombie* zombie : SkillUtils::ZombiesInPlay()) {
            const Vec3 position = zombie->transform().position();
            Vec2 entry, exit;
            if (DamageManager::BetweenLineAndCircle({position.x, position.z}, zombie->radius, from, to, entry, exit) >
                0)
                Zap(*zombie);
        }
    }

    void HideBeam() const {
        if (beam) beam->SetActive(false);
    }

    // Sends a single bolt to the strongest zombie instead.
    void Bullet() {
        // The target is chosen at the moment of firing. MoveBullet stays with it even if another
        // zombie becomes the strongest.
        StartRoutine(MoveBullet(HandPosition(), LevelManager::instance()->AcquireStrongestTarget(&hero())));
    }

    DERIVED_FIELDS(ActivatedAbility, bulletTemplate, beamTemplate)

private:
    static constexpr float kSecondsPerZap = 0.6f;
    static constexpr float kBulletSeconds = 0.3f;
    static constexpr Vec3 kChestOffset{0, 3, 0};

    void OnStart() override {
        ActivatedAbility::OnStart();
        // One beam object serves every zap: Beam moves and shows it, HideBeam puts it away.
        beam = Spawn(*beamTemplate, transform().position());
        HideBeam();
    }

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { HideBeam(); }

    Vec3 HandPosition() const { return hero().skeleton->GetBone("hand23").worldPosition(); }
    void Zap(Zombie& zombie) const { zombie.ApplyDebuffStates(ZombieDebuff::Zapped, zapDuration, &hero(), 0); }

    void ListTargets() {
        const List<Ref<Zombie>> weakestFirst =
            LevelManager::instance()->GetZombies_OrderByHP(LevelManager::kAllZombies, false, false);
        // Kept as SpawnRefs because the list lasts over several plays, in which a zombie may go.
        targetList.assign(weakestFirst.begin(), weakestFirst.end());
    }

    Routine MoveBullet(Vec3 source, SpawnRef<Zombie> target) {
        if (!target) co_return;
        const Ref<GameObject> bullet = Spawn(*bulletTemplate, source);
        // The start stays fixed while the end follows the target, so after 0.15 of the 0.3 seconds
        // the bullet is halfway to where the chest is now. Losing the target ends the flight
        // early.
        for (float elapsed = 0; elapsed < kBulletSeconds && target; elapsed += Time::delta()) {
            const Vec3 chest = target->transform().position() + kChestOffset;
            bullet->transform().SetPosition(glm::mix(source, chest, elapsed / kBulletSeconds));
            co_await NextFrame();
        }
        // Reached on arrival and on loss of the target alike, so the bullet is removed in both
        // cases.
        Destroy(bullet);
        if (target) Zap(*target);
    }

    Ref<GameObject> bulletTemplate;
    Ref<GameObject> beamTemplate;
    Ref<GameObject> beam;
    Vec3 zapFrom{};
    Vec3 zapTo{};
    float zapDuration = 3;
    // Those still to be zapped, the weakest first.
    List<SpawnRef<Zombie>> targetList;
};

class EdisonAbilityState : public AbilityState<EdisonActivatedAbility> {
public:
    explicit EdisonAbilityState(Hero& hero) : AbilityState(hero, true) {}

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        crtZap = 0;
        numberOfZaps = 1;
        // One node gives both the chance and the count: with two extra zaps, a lucky roll makes
        // three plays and any other roll makes one.
        if (SkillUtils::Roll(ability().NodeChance(AbilityId::AbilityPowerModifier)))
            numberOfZaps += ability().ExtraZaps();
        alternate = SkillUtils::Roll(ability().NodeChance(AbilityId::AbilityPowerModifier2));
        // Has to come before the animation, whose FIRE event takes from the target list.
        ability().StartAbility();
        DoAbility();
    }

    void End(HeroState* nextState) override {
        AbilityState::End(nextState);
        // The state can be left in the middle of an animation, before OnAnimationComplete has
        // hidden the beam.
        ability().HideBeam();
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        if (event.name == "FIRE") ability().Beam(!alternate);
        if (event.name == "ZAP") ability().ZapBeam();
    }

private:
    void DoAbility() {
        PlayAbilityAnim(skeleton().FindAnimation(alternate ? "ability_Edison2" : "ability_Edison"), false);
    }

    void OnAnimationComplete(TrackRef) override {
        ability().HideBeam();
        // Counts the play that has just ended. With three zaps, the counts 1 and 2 play the
        // animation again and 3 leaves the state.
        if (++crtZap < numberOfZaps) return DoAbility();
        _hero->ChangeToDefaultState();
    }

    // The other animation, whose beam shocks only by its line.
    bool alternate = false;
    int numberOfZaps = 1;
    int crtZap = 0;
};

std::unique_ptr<ActivatedAbilityHeroState> EdisonActivatedAbility::CreateState() {
    return std::make_unique<EdisonAbilityState>(hero());
}

REGISTER_COMPONENT(EdisonActivatedAbility)
