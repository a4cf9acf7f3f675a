/*
 * Raises weapon damage in StartAbility and afterwards runs ThrowCookies, a show that has no part
 * in the buff. BeginAndFireState receives both methods and links them to the hero's animation
 * state. The throw is a routine on this ability and its cookies are pooled, so the clean-up has to
 * stop it.
 */
#include "abilities/support/FanThrow.h"
#include "battle/abilities/BeginAndFireState.h"
#include "battle/abilities/SkillUtils.h"
#include "heroes/stats/AbilityId.h"

// Raises the whole squad's weapon damage at once, and then throws everyone a cookie to show it.
class SavannahActivatedAbility : public ActivatedAbility {
public:
    // The duration sits in the node's chance slot. The damage percentage is looked up from the
    // same node.
    float GetBaseDurationTime() const override { return NodeChance(AbilityId::HeroAbility); }

    void StartAbility() {
        // The percentage comes from the team-conditioned lookup and not straight from NodeValue.
        // Like elsewhere, the field wants a percentage, not a factor.
        SkillUtils::ModifyWeaponDamage(
            {.hero = &hero(),
             .duration = GetActiveDurationTime(),
             .damageMultiplier = SkillUtils::TeamConditionedValue(*this, AbilityId::HeroAbility)});
    }

    void ThrowCookies() {
        // The rotation speed is left out and so keeps its default of 0: the cookies fly without
        // turning.
        StartRoutine(ThrowToSquad(*this, {.itemTemplate = cookieTemplate,
                                          .sprites = cookiesSprites,
                                          .glowEffect = glowEffect,
                                          .flyTime = cookieFlyTime,
                                          .landTime = cookieLandTime,
                                          .timeBetweenItems = timeBetweenCookies,
                                          .throwHeight = cookieThrowHeight,
                                          .handYOffset = handYOffset,
                                          .spreadOffset = cookieSpreadOffset}));
    }

    DERIVED_FIELDS(ActivatedAbility, glowEffect, cookieTemplate, cookieFlyTime, cookieLandTime, timeBetweenCookies,
                   cookieThrowHeight, handYOffset, cookieSpreadOffset, cookiesSprites)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    // Ends the throw and each cookie's flight, which would otherwise keep moving cookies after
    // their release.
    void CleanupAbility() override { StopAllRoutines(); }

    Ref<GameObject> glowEffect;
    Ref<GameObject> cookieTemplate;
    float cookieFlyTime = 0.1f;
    float cookieLandTime = 0.1f;
    float timeBetweenCookies = 0.1f;
    // The height of the tops themselves, not a distance added to the hand, whereas handYOffset is
    // added to the hand's position.
    float cookieThrowHeight = 30;
    float handYOffset = 3;
    // With 1.5, the first four tops lie 1.5 to the right, 1.5 to the left, 3 to the right and 3 to
    // the left of the hand.
    float cookieSpreadOffset = 1.5f;
    // Must not be empty when the throw starts. With three sprites, the fourth cookie shows the
    // first one again.
    List<const Sprite*> cookiesSprites;
};

using SavannahAbilityState = BeginAndFireState<SavannahActivatedAbility, &SavannahActivatedAbility::StartAbility,
                                               &SavannahActivatedAbility::ThrowCookies>;

std::unique_ptr<ActivatedAbilityHeroState> SavannahActivatedAbility::CreateState() {
    return std::make_unique<SavannahAbilityState>(hero());
}

REGISTER_COMPONENT(SavannahActivatedAbility)
