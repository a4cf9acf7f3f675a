#include <list>

#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/Ground.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "battle/zombies/debuffs/ZombieAdditiveState.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Lobs a love arrow at the farthest zombie, which swoons. The others walk over to it and swoon too, until the time is
// up or it dies. All of that outlasts the use.
class CupidShreveActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    void FireArrow() {
        hero().currentTarget = LevelManager::instance()->AcquireFarthestTarget(&hero());
        if (!hero().currentTarget) return;
        StartRoutine(Move(hero().skeleton->GetBone(heroRangedBoneName).worldPosition(), hero().currentTarget));
    }

    DERIVED_FIELDS(ActivatedAbility, arrowTemplate, heightCurve, heightCurveMagnitude, totalFlightTime,
                   swooningTriggerRadius, heroRangedBoneName)

private:
    static constexpr float kSecondsBetweenSwoons = 1.0f / 6;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void OnDestroy() override {
        if (LevelManager::exists()) {
            for (TauntedZombies& suitors : courtships) suitors.Release();
        }
        ActivatedAbility::OnDestroy();
    }

    // From 0 at the curve's lowest key to 1 at its highest, whatever its own ranges are.
    float HeightAt(float progress) const {
        const List<Curve::Key>& keys = heightCurve.keys();
        const auto [lowest, highest] = std::ranges::minmax(keys, {}, &Curve::Key::value);
        const float height = heightCurve.Evaluate(Math::Lerp(keys.front().time, keys.back().time, progress));
        return Math::InverseLerp(lowest.value, highest.value, height);
    }

    Routine Move(Vec3 startingPosition, SpawnRef<Zombie> targetZombie) {
        const float swooningDuration = GetActiveDurationTime();
        const Ref<GameObject> arrow = Spawn(*arrowTemplate, startingPosition);
        Vec3 targetPosition = targetZombie->transform().position();
        bool applySwooning = true;
        for (float elapsed = 0; elapsed <= totalFlightTime; elapsed += Time::delta()) {
            applySwooning = applySwooning && SkillUtils::IsAliveInPlay(targetZombie);
            if (applySwooning) targetPosition = targetZombie->transform().position();
            const float progress = elapsed / totalFlightTime;
            Vec3 position = glm::mix(startingPosition, targetPosition, progress);
            position.y = startingPosition.y + HeightAt(progress) * heightCurveMagnitude;
            if (elapsed > 0) arrow->transform().LookAt(position);
            arrow->transform().SetPosition(position);
            co_await NextFrame();
        }
        arrow->SetActive(false);
        Destroy(arrow);
        if (!targetZombie || targetZombie->IsDead()) co_return;
        if (applySwooning) Swoon(*targetZombie, swooningDuration);
        co_await Court(targetZombie, targetPosition, swooningDuration);
    }

    Routine Court(SpawnRef<Zombie> beloved, Vec3 place, float seconds) {
        const auto suitors = courtships.emplace(courtships.end());
        for (Zombie* zombie : SkillUtils::ZombiesInPlay()) {
            if (zombie != beloved) suitors->Taunt(*zombie, beloved->gameObject());
        }

        List<SpawnRef<Zombie>> swooningZombies;
        for (float elapsed = 0, nextSwoons = 0; elapsed < seconds; elapsed += Time::delta()) {
            if (!beloved || beloved->IsDead()) {
                Wake(swooningZombies);
                break;
            }
            if (elapsed >= nextSwoons) {
                nextSwoons += kSecondsBetweenSwoons;
                swooningZombies.Append(SwoonAround(*beloved, place, seconds - elapsed));
            }
            co_await NextFrame();
        }
        suitors->Release();
        courtships.erase(suitors);
    }

    // Answers who swooned.
    List<SpawnRef<Zombie>> SwoonAround(Zombie& beloved, Vec3 place, float seconds) const {
        List<SpawnRef<Zombie>> smitten;
        for (Zombie* zombie : SkillUtils::ZombiesInPlay()) {
            if (zombie == &beloved || zombie->HasEffect(ZombieDebuff::Swooning)) continue;
            if (Ground::Distance(zombie->transform().position(), place) >= swooningTriggerRadius) continue;
            if (zombie->HasEffect(ZombieDebuff::Taunted)) zombie->UnTaunt(&beloved.gameObject());
            Swoon(*zombie, seconds);
            smitten.push_back(zombie);
        }
        return smitten;
    }

    void Swoon(Zombie& zombie, float seconds) const {
        zombie.ApplyDebuffStates(ZombieDebuff::Swooning, seconds, &hero(), 0);
    }

    static void Wake(const List<SpawnRef<Zombie>>& zombies) {
        for (const Zombie* zombie : zombies) {
            if (zombie && zombie->HasEffect(ZombieDebuff::Swooning))
                zombie->debuffState(ZombieDebuff::Swooning)->ForceExpire();
        }
    }

    Ref<GameObject> arrowTemplate;
    Curve heightCurve;
    float heightCurveMagnitude = 30;
    float totalFlightTime = 1;
    float swooningTriggerRadius = 12;
    std::string heroRangedBoneName = "cupid_shrev_string_MIDDLE";
    // Those drawn by each arrow that has landed.
    std::list<TauntedZombies> courtships;
};

using CupidShreveAbilityState =
    FireForwardingState<CupidShreveActivatedAbility, &CupidShreveActivatedAbility::FireArrow>;

std::unique_ptr<ActivatedAbilityHeroState> CupidShreveActivatedAbility::CreateState() {
    return std::make_unique<CupidShreveAbilityState>(hero());
}

REGISTER_COMPONENT(CupidShreveActivatedAbility)
