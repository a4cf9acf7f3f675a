/*
 * Reloads and heals the other heroes in StartAbility, then has ThrowAmmo start a routine that
 * tosses an item to each party member. Both methods are template arguments of BeginAndFireState,
 * which ties them to the hero's animation state. The help is complete before the first item flies,
 * so cutting the throw short costs nobody anything. The flying items are pooled objects tracked by
 * the ability, which is why the clean-up stops the routines.
 */
#include "abilities/support/FanThrow.h"
#include "battle/abilities/BeginAndFireState.h"
#include "battle/combat/weapons/Weapon.h"
#include "heroes/party/Party.h"
#include "heroes/stats/AbilityId.h"

// Reloads and heals the others at once, and then throws everyone a pack to show it.
class DaytonaActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return kSeconds; }

    void StartAbility() {
        for (Hero* member : Party()) {
            // The weapon is tested before it is used below. The test covers the healing as well: a
            // living member without a weapon gets neither.
            if (member == &hero() || member->IsDead() || !member->currentWeapon) continue;
            member->currentWeapon->InstantReload();
            member->Heal(NodeValue(AbilityId::HeroAbility), true);
        }
    }

    void ThrowAmmo() {
        // Designated initialisers must keep the order in which FanThrow declares its fields, or
        // this does not compile.
        StartRoutine(ThrowToSquad(*this, {.itemTemplate = ammoTemplate,
                                          .sprites = ammoSprites,
                                          .glowEffect = glowEffect,
                                          .flyTime = ammoFlyTime,
                                          .landTime = ammoLandTime,
                                          .timeBetweenItems = timeBetweenAmmo,
                                          .rotationSpeed = ammoRotationSpeed,
                                          .throwHeight = ammoThrowHeight,
                                          .handYOffset = handYOffset,
                                          .spreadOffset = ammoSpreadOffset}));
    }

    DERIVED_FIELDS(ActivatedAbility, glowEffect, ammoTemplate, ammoFlyTime, ammoLandTime, ammoRotationSpeed,
                   timeBetweenAmmo, ammoThrowHeight, handYOffset, ammoSpreadOffset, ammoSprites)

private:
    static constexpr float kSeconds = 3;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    // Covers the throwing routine and the flights it started, since both run on this ability. Left
    // running, they would go on moving items that had already been released.
    void CleanupAbility() override { StopAllRoutines(); }

    Ref<GameObject> glowEffect;
    Ref<GameObject> ammoTemplate;
    // With these defaults and four heroes, the last item leaves 0.3 seconds after the first and
    // lands at about 0.5, well within kSeconds.
    float ammoFlyTime = 0.1f;
    float ammoLandTime = 0.1f;
    float ammoRotationSpeed = 0.1f;
    float timeBetweenAmmo = 0.1f;
    float ammoThrowHeight = 30;
    float handYOffset = 3;
    float ammoSpreadOffset = 1.5f;
    // Needs at least one sprite, because the throw takes the item's index modulo the count.
    List<const Sprite*> ammoSprites;
};

using DaytonaAbilityState = BeginAndFireState<DaytonaActivatedAbility, &DaytonaActivatedAbility::StartAbility,
                                              &DaytonaActivatedAbility::ThrowAmmo>;

std::unique_ptr<ActivatedAbilityHeroState> DaytonaActivatedAbility::CreateState() {
    return std::make_unique<DaytonaAbilityState>(hero());
}

REGISTER_COMPONENT(DaytonaActivatedAbility)
