/*
 * The taunt comes from the shared base, and this class adds a push that repeats while the taunt is
 * under way. On every third update the active zombies within the trigger radius are knocked
 * straight away from the ability's own position.
 */
#include "battle/abilities/Taunting.h"
#include "battle/combat/damage/Ground.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"

// Calls every zombie to his door, and throws out each one that comes near.
class KensingtonActivatedAbility : public SharedTauntAbility {
public:
    void DoTaunt() override {
        // Reset before the base starts the taunt, so that the first push doesn't wait for a count
        // left over from the last use.
        frameNumber = 0;
        SharedTauntAbility::DoTaunt();
    }

    DERIVED_FIELDS(ActivatedAbility, knockbackDistance, knockbackTriggerRadius)

private:
    static constexpr int kFramesBetweenPushes = 3;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override {
        return std::make_unique<TauntingAbilityState<KensingtonActivatedAbility>>(hero());
    }

    void OnUpdate() override {
        SharedTauntAbility::OnUpdate();
        // The counter moves only once the taunt has started: counts 0, 3 and 6 push, and the two
        // updates between them don't.
        if (startedTaunt && frameNumber++ % kFramesBetweenPushes == 0) PushNearZombies();
    }

    void PushNearZombies() {
        const Vec3 door = transform().position();
        for (Zombie* zombie : LevelManager::instance()->activeZombies) {
            const Vec3 position = zombie->transform().position();
            if (Ground::Distance(door, position) < knockbackTriggerRadius)
                zombie->Knockback(Ground::Direction(door, position), &hero(), 0, knockbackDistance);
        }
    }

    float knockbackDistance = 45;
    float knockbackTriggerRadius = 12;
    int frameNumber = 0;
};

REGISTER_COMPONENT(KensingtonActivatedAbility)
