/*
 * Throws one or two balls that roll along the x axis and strike the zombies they come near. The
 * state rolls the number of balls, plays the matching animation and asks the ability for a throw
 * at each fire event until none is left. Each throw spawns a ball and starts a routine of its own,
 * which moves the ball, checks for zombies as it goes and destroys it at the end.
 */
#include "battle/abilities/AbilityManager.h"
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/combat/damage/Ground.h"
#include "battle/driver/LevelManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/Pose.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Bowls one ball, or two, down his lane. Each hits a zombie once, and with talents may knock it aside or slow it.
class BrunswickActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return 3; }

    void ThrowBall() {
        const Vec3 hand = hero().skeleton->GetBone("abillity_brunswick").worldPosition();
        const Ref<GameObject> ball = Spawn(*ballTemplate, transform().position());
        BackgroundChooser::TempAttach(ball);
        if (!isInstantAbility) AbilityManager::instance()->Show(ball);
        // The ball starts at the hand's x and z but at a fixed height of 1, and heads for a point
        // 70 units along x from the hero: from x = -5 it goes to 65.
        StartRoutine(Move(&ball->transform(), {{hand.x, kStartHeight, hand.z}, transform().position() + kRoll}));
    }

    DERIVED_FIELDS(ActivatedAbility, ballTemplate, ballAnimTime, ballRange)

private:
    static constexpr float kStartHeight = 1;
    static constexpr Vec3 kRoll{70, 0, 0};
    static constexpr float kSlowSeconds = 75;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Routine Move(Ref<Transform> ball, Arc lane) {
        // Worked out once at the throw, so one ball deals the same damage all the way.
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * NodeValue(AbilityId::HeroAbility) / 100;
        const DamageInformation hit = SkillUtils::AbilityHit(hero(), damage, Ground::Flat(ball->position()), {0, 1, 0},
                                                             RagdollDamageHint::Explosion);
        // The list belongs to this one flight, so a second ball may hit the same zombies again.
        List<SpawnRef<Zombie>> hitList;
        co_await FlyOnArc(ball, lane, ballAnimTime, [&](Vec3 movement) {
            // Turns the ball to the direction of its movement in the x-y plane.
            ball->SetEulerAngles({0, 0, DegreesOf(Vec2(movement))});
            CheckZombies(ball->position(), hitList, hit);
        });
        Destroy(&ball->gameObject());
    }

    void CheckZombies(Vec3 pos, List<SpawnRef<Zombie>>& hitList, const DamageInformation& hit) const {
        // Goes through a copy, because a hit may change the list of active zombies during the
        // loop.
        for (Zombie* zombie : List(LevelManager::instance()->activeZombies)) {
            const Vec3 position = zombie->transform().position();
            if (hitList.Contains(zombie) || Ground::Distance(pos, position) > ballRange) continue;
            // Listed before the hit, so later steps of this flight pass the zombie over whatever
            // the hit does to it.
            hitList.push_back(zombie);
            zombie->Hit(hit);
            // Pushed away from the ball, not from the hero. This roll and the next are separate,
            // so one zombie may get both effects, either or neither.
            if (SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier)))
                zombie->Knockback(Ground::Direction(pos, position), &hero(), 0, ballRange);
            if (SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier2)))
                zombie->ApplyDebuffStates(ZombieDebuff::Slowed, kSlowSeconds, &hero(), 0);
        }
    }

    Ref<GameObject> ballTemplate;
    float ballAnimTime = 1;
    // How near it hits, and how far it knocks.
    float ballRange = 1;
};

class BrunswickAbilityState : public AbilityState<BrunswickActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        ballsLeft = SkillUtils::Roll(ability().NodeValue(AbilityId::AbilityPowerModifier3)) ? 2 : 1;
        // The animation has to match the roll, as its fire events release the balls.
        PlayAlone(ballsLeft == 2 ? "ability_Brunswick2" : "ability_Brunswick");
        AimForThrow(*_hero);
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        // The count guards against surplus events: with two balls it goes from 2 to 1 to 0, and a
        // third fire event throws nothing.
        if (event.name != _heroEvents->fire || ballsLeft == 0) return;
        --ballsLeft;
        ability().ThrowBall();
    }

private:
    int ballsLeft = 0;
};

std::unique_ptr<ActivatedAbilityHeroState> BrunswickActivatedAbility::CreateState() {
    return std::make_unique<BrunswickAbilityState>(hero());
}

REGISTER_COMPONENT(BrunswickActivatedAbility)
