/*
 * CreateWall shows the wall and throws back those behind it once, and from then on OnUpdate zaps
 * whoever is near for as long as the wall is visible. That visibility is the only switch:
 * DestroyWall turns the zapping off, whether the cleanup or the moving background calls it.
 * OnStart makes the wall and starts listening for the background, and OnDestroy stops listening.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/driver/LevelManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "heroes/stats/AbilityId.h"

// Raises a wall that throws back the zombies behind it and zaps all that come near, until the use ends or the squad
// walks on. Her first enhancement moves it up the road, and makes the throw hurt.
class MenloActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    void CreateWall() {
        wall->SetActive(true);
        // Set for each use, since the node's value may have grown since the last one.
        wall->transform().SetPosition({WallX(), wallpos.y, wallpos.z});
        BackgroundChooser::TempAttach(wall);

        // At 0 the zombies are thrown but not hit. At 0.5 each takes half of the base damage.
        const float factor = NodeSecondaryValue(AbilityId::AbilityPowerModifier);
        DamageInformation hit(GetBaseAbilityDamage(nullptr) * factor, &hero(), transform().position(), kUpTheRoad);
        hit.ragdollDamageHint = RagdollDamageHint::Ability;
        // Walks a copy, as a hit may kill and so change the list of active zombies.
        for (Zombie* zombie : List(LevelManager::instance()->activeZombies)) {
            const float behind = WallX() - zombie->transform().position().x;
            if (behind <= 0) continue;
            // With the wall at x 5 and a zombie at 2, behind is 3 and the throw is 8, which aims
            // it at 10, five past the wall. The distance grows with how far a zombie had come, so
            // all are aimed at the same x.
            zombie->Knockback(kUpTheRoad, &hero(), 0, behind + kThrownBeyond);
            if (factor > 0) zombie->Hit(hit);
        }
    }

    DERIVED_FIELDS(ActivatedAbility, wallTemplate, wallpos)

private:
    static constexpr Vec3 kUpTheRoad{1, 0, 0};
    static constexpr float kAdvancePerPoint = 0.25f;
    static constexpr float kThrownBeyond = 5;
    static constexpr float kZapReach = 10;

    void OnStart() override {
        ActivatedAbility::OnStart();
        wall = Spawn(*wallTemplate, wallpos);
        // Only hides the new wall until the first use.
        DestroyWall();
        NotificationCenter::AddObserver({this, &MenloActivatedAbility::BackgroundAdvanced}, "BackgroundStartedMoving");
    }

    void OnUpdate() override {
        ActivatedAbility::OnUpdate();
        // Asks for the wall and not for the ability's status, because the wall can go while the
        // use still runs.
        if (!wall || !wall->activeSelf()) return;
        const float wallX = WallX();
        for (Zombie* zombie : LevelManager::instance()->activeZombies) {
            // Counts on both sides: a wall at x 5 zaps between -5 and 15. A zombie that is still
            // near when its zap runs out is zapped again.
            if (std::abs(zombie->transform().position().x - wallX) < kZapReach &&
                !zombie->HasEffect(ZombieDebuff::Zapped))
                zombie->ApplyDebuffStates(ZombieDebuff::Zapped, NodeSecondaryValue(AbilityId::HeroAbility), &hero(), 0);
        }
    }

    void OnDestroy() override {
        // Has to name the same method and event as in OnStart, or the observer would outlive the
        // component.
        NotificationCenter::RemoveObserver({this, &MenloActivatedAbility::BackgroundAdvanced},
                                           "BackgroundStartedMoving", true);
        ActivatedAbility::OnDestroy();
    }

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { DestroyWall(); }
    void BackgroundAdvanced(const Notification&) { DestroyWall(); }

    // The one wall serves every use.
    void DestroyWall() {
        if (wall) wall->SetActive(false);
    }

    // A value of 20 moves the wall 20 * 0.25 = 5 up the road.
    float WallX() const { return wallpos.x + NodeValue(AbilityId::AbilityPowerModifier) * kAdvancePerPoint; }

    Ref<GameObject> wallTemplate;
    Vec3 wallpos{0, 3, 22};
    Ref<GameObject> wall;
};

using MenloAbilityState = BeginForwardingState<MenloActivatedAbility, &MenloActivatedAbility::CreateWall>;

std::unique_ptr<ActivatedAbilityHeroState> MenloActivatedAbility::CreateState() {
    return std::make_unique<MenloAbilityState>(hero());
}

REGISTER_COMPONENT(MenloActivatedAbility)
