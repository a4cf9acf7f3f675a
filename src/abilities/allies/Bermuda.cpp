/*
 * Takes krakens from the pool one by one and lets their attack animation decide when damage falls.
 * SpawnKraken listens to the events of each attack track, and DealDamage answers each "FIRE" with
 * a hit on the whole field. The hit and the confusion roll are made once in StartAbility and
 * shared by all krakens. krakenAttacks remembers the tracks, so that the clean-up can stop
 * listening before the krakens are used again.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"
#include "engine/base/Random.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// Calls up a row of krakens. Every blow of each strikes all the zombies in play.
class BermudaActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeChance(AbilityId::HeroAbility); }

    void StartAbility() {
        StartRoutine(IE_SpawnKrakens());
        // The two values are added as percentages: 100 and 50 give 1.5 times the base damage.
        // DealDamage reads the result at each blow, so it may be filled after the routine has
        // started, but has to be ready before the first "FIRE".
        const float percent = NodeValue(AbilityId::HeroAbility) + NodeValue(AbilityId::AbilityPowerModifier);
        damageInfo = SkillUtils::AbilityHit(hero(), GetBaseAbilityDamage(nullptr) * (percent / 100), Vec3(0),
                                            {0, -1, 0}, RagdollDamageHint::Ability);
        applyConfuseEffect = SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier2));
    }

    DERIVED_FIELDS(ActivatedAbility, numberOfKrakensToSpawn, startingXPostion, startingZPostion, zAxisOffsetToAdd,
                   krakenTemplate, randomAnimationSpeedList)

private:
    static constexpr Vec2 kSecondsBetweenKrakens{0.2f, 0.5f};

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAbility(); }

    // The krakens themselves go back to their pool with `objectsToRelease`.
    void StopAbility() {
        // Comes first, so that no further kraken can appear and add a listener after the list has
        // been emptied.
        StopAllRoutines();
        // A pooled kraken keeps its track. A listener left on it would go on calling this ability,
        // and a second Add in the next use would make each blow count twice. The exchange empties
        // the list, so calling this again does nothing.
        for (const TrackRef& attack : std::exchange(krakenAttacks, {}))
            attack->onEvent.Remove({this, &BermudaActivatedAbility::DealDamage});
    }

    Routine IE_SpawnKrakens() {
        for (int i = 0; i < numberOfKrakensToSpawn; ++i) {
            // The defaults put the four at a z of 40, 25, 10 and -5, all at an x of 20.
            SpawnKraken({startingXPostion, 0, startingZPostion - zAxisOffsetToAdd * static_cast<float>(i)});
            // Three gaps lie between four krakens, so the row is complete after 0.6 to 1.5
            // seconds.
            co_await Seconds(Random::Range(kSecondsBetweenKrakens.x, kSecondsBetweenKrakens.y));
        }
    }

    void SpawnKraken(Vec3 position) {
        const Ref<GameObject> kraken = objectsToRelease.Take(krakenTemplate);
        kraken->transform().SetPosition(position);
        BackgroundChooser::TempAttach(kraken);

        const TrackRef attack = kraken->GetComponentInChildren<WorldSkeleton>()->state().GetCurrent(0);
        // One that comes from the pool would go on where it was put away.
        attack->SetTime(0);
        // Set even when the list is empty, since a pooled track may still have the speed of its
        // last use. Different speeds keep the krakens from striking in unison.
        attack->timeScale = randomAnimationSpeedList.empty() ? 1 : Random::Pick(randomAnimationSpeedList);
        attack->onEvent.Add({this, &BermudaActivatedAbility::DealDamage});
        krakenAttacks.push_back(attack);
    }

    void DealDamage(TrackRef, const AnimationEvent& event) {
        // The track may send other events too, and these must do no damage.
        if (event.name != "FIRE") return;
        SoundManager::instance()->PlaySound("ability_splash");
        for (Zombie* zombie : SkillUtils::ZombiesInPlay()) {
            if (!SkillUtils::IsAliveInPlay(zombie)) continue;
            zombie->Hit(damageInfo);
            // Looks again after the hit, so that a zombie killed by this blow gets no debuff.
            if (applyConfuseEffect && !zombie->IsDead())
                zombie->ApplyDebuffStates(ZombieDebuff::Confused, activeDurationTimer, &hero(), 0);
        }
    }

    int numberOfKrakensToSpawn = 4;
    float startingXPostion = 20;
    float startingZPostion = 40;
    // From one kraken to the next, toward the camera.
    float zAxisOffsetToAdd = 15;
    // Its puppet plays the attack on track 0, with a "FIRE" event at each blow.
    Ref<GameObject> krakenTemplate;
    List<float> randomAnimationSpeedList;

    bool applyConfuseEffect = false;
    DamageInformation damageInfo;
    List<TrackRef> krakenAttacks;
};

using BermudaAbilityState = BeginForwardingState<BermudaActivatedAbility, &BermudaActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> BermudaActivatedAbility::CreateState() {
    return std::make_unique<BermudaAbilityState>(hero());
}

REGISTER_COMPONENT(BermudaActivatedAbility)
