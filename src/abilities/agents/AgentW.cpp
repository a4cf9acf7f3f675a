/*
 * Sets up the hand and two debuffs, starts the frame routine and sends the hero back to her
 * default state at once. From then on the routine alone carries the ability: ApplyToField renews
 * both debuffs in each frame and near the end tells the hand to leave. The hand comes from
 * objectsToRelease, so it stays until the use is cleaned up and not merely until her state ends.
 */
#include "abilities/agents/AgentAbility.h"
#include "engine/tween/Animator.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// Her shadow play: while a huge hand looms over the field, the zombies wander about confused and she fights on. Each
// zombie gets one roll for Vulnerable.
class AgentWActivatedAbility : public AgentAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    void ProcessAbility() {
        const Ref<GameObject> hand = objectsToRelease.Take(handTemplate);
        hand->transform().SetPosition(handStartPosition);
        // Kept in a field because ApplyToField needs it later for the exit. It has to be set
        // before the routine starts.
        animator = hand->GetComponentInChildren<Animator>();
        if (!handAnimationName.empty()) {
            animator->Play(handAnimationName);
            animator->SetSpeed(kAnimationSpeed);
        }

        confusion = FieldDebuff(ZombieDebuff::Confused);
        vulnerability = FieldDebuff(ZombieDebuff::Vulnerable);
        // ApplyToField passes this parameter on in every frame, so a plain chance would be rolled
        // again and again until it struck nearly everyone. The individual check and the watch list
        // are what hold it to one roll for each zombie.
        vulnerability.basedOnChance = vulnerability.checkChanceIndividually = true;
        vulnerability.chance = NodeValue(AbilityId::AbilityPowerModifier);
        vulnerability.addZombiesToWatchList = true;

        PlayEffectAt(torchFlashParticles, torchFlashStartPosition);
        SoundManager::instance()->PlaySound("ability_shadow_play");
        StartRoutine(ApplyContinuousAbility());
        // The state must not clean up when it ends, as that would stop the routine just started.
        hero().ChangeToDefaultState();
    }

    DERIVED_FIELDS(ActivatedAbility, handTemplate, torchFlashParticles, handStartPosition, torchFlashStartPosition,
                   spareTimeBeforeTriggeringExitAnimation, handAnimationName)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void ApplyToField(float secondsLeft) override {
        SkillUtils::ApplyDebuffToZombie(confusion);
        SkillUtils::ApplyDebuffToZombie(vulnerability);
        // True in each frame from that moment on, so the trigger is set repeatedly. With 5 seconds
        // of duration and a spare time of 1, the hand begins to leave after about 4.
        if (secondsLeft <= spareTimeBeforeTriggeringExitAnimation) animator->SetTrigger("Exit");
    }

    Ref<GameObject> handTemplate;
    Ref<GameObject> torchFlashParticles;
    Vec3 handStartPosition{};
    Vec3 torchFlashStartPosition{};
    float spareTimeBeforeTriggeringExitAnimation = 0;
    std::string handAnimationName;
    AbilityDebuffParamter confusion;
    AbilityDebuffParamter vulnerability;
    Ref<Animator> animator;
};

using AgentWAbilityState = BeginForwardingState<AgentWActivatedAbility, &AgentWActivatedAbility::ProcessAbility>;

std::unique_ptr<ActivatedAbilityHeroState> AgentWActivatedAbility::CreateState() {
    return std::make_unique<AgentWAbilityState>(hero());
}

REGISTER_COMPONENT(AgentWActivatedAbility)
