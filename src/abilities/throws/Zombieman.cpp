#include "abilities/throws/LobbingAbility.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/Ground.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/util/RandomLists.h"
#include "engine/base/Random.h"
#include "heroes/stats/AbilityId.h"

// Lobs a volley of grenades at random zombies, one for each before any gets a second. Nothing stops them once thrown.
class ZombiemanActivatedAbility : public LobbingAbility {
public:
    void ThrowVolley() {
        ThrowGrenades(SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier)) ? kBigVolley : kVolley);
    }

private:
    static constexpr int kVolley = 5, kBigVolley = 10;
    static constexpr float kLowestArc = 10, kHighestArc = 30;
    // For the highest arc.
    static constexpr float kExtraSeconds = 0.3f;
    static constexpr float kDegreesPerSecond = -500;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void ThrowGrenades(int count) {
        const List<Ref<Zombie>>& wave = LevelManager::instance()->activeZombies;
        if (wave.empty()) return;
        List<Ref<Zombie>> picks;
        for (int thrown = 0; thrown < count; ++thrown) {
            if (picks.empty()) picks = wave;
            const Vec3 target = RemoveRandom(picks)->transform().position();
            const float loft = Random::Value();
            const Arc arc{HandPoint(hero()), target, grenadeAnimationCurve, Math::Lerp(kLowestArc, kHighestArc, loft)};
            StartRoutine(Move(MakeGrenade(*grenadeTemplate), arc, grenadeAnimTime + kExtraSeconds * loft));
        }
    }

    Routine Move(Ref<Transform> grenade, Arc arc, float seconds) {
        co_await Tumble(grenade, arc, seconds, kDegreesPerSecond);
        const float percent = SkillUtils::TeamConditionedValue(*this, AbilityId::HeroAbility);
        for (Zombie* zombie : HitAround(*grenade, GetBaseAbilityDamage(nullptr) * (percent / 100))) {
            if (SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier2)) && SkillUtils::IsAliveInPlay(zombie))
                zombie->ApplyDebuffStates(ZombieDebuff::Stunned, NodeSecondaryValue(AbilityId::AbilityPowerModifier2),
                                          &hero(), 0);
        }
        Burst(*grenade, Ground::Flat(grenade->position()));
    }
};

using ZombiemanAbilityState = FireForwardingState<ZombiemanActivatedAbility, &ZombiemanActivatedAbility::ThrowVolley>;

std::unique_ptr<ActivatedAbilityHeroState> ZombiemanActivatedAbility::CreateState() {
    return std::make_unique<ZombiemanAbilityState>(hero());
}

REGISTER_COMPONENT(ZombiemanActivatedAbility)
