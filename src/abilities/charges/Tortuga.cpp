/*
 * Deals damage along the path of a bone while one animation plays. Entering the state calls
 * StartAbility, which forgets the last use's victims and hands out the squad's buff; each Update
 * then calls StrikeNewcomers, which measures from the leg to every active zombie and strikes those
 * not yet on the list. The end of the animation sends the hero back to her default state.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/Ground.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/AbilityId.h"

// Spins across the field, striking once each zombie that her leg comes near. A talent raises the squad's damage too.
class TortugaActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return kSeconds; }

    GVNumber GetBaseAbilityDamage(const Zombie* target) const override {
        // The percentage scales melee damage, so 150 gives one and a half times the base.
        const float percent = SkillUtils::TeamConditionedValue(*this, AbilityId::HeroAbility);
        return SkillUtils::BaseDamage(hero(), AbilityDamageType::MeleeDamage, target) * (percent / 100);
    }

    void StartAbility() {
        hitZombies.clear();
        RallyTheCrew();
        // Posted after the buffs have been added, so that whoever answers it already finds them in
        // place.
        NotificationCenter::PostNotification("InvalidateCache", &hero());
    }

    void StrikeNewcomers() {
        const Vec3 leg = hero().skeleton->GetBone("leg13").worldPosition();
        // A copy, because the filter below removes entries and the level's own list must stay
        // whole.
        List<Ref<Zombie>> newHitZombies = LevelManager::instance()->activeZombies;
        newHitZombies.RemoveIf([&](Zombie* zombie) {
            // The limit itself is out of reach: at a range of 30, a zombie at 29.9 is struck and
            // one at 30 is not.
            return hitZombies.Contains(zombie) || Ground::Distance(leg, zombie->transform().position()) >= range;
        });
        if (newHitZombies.empty()) return;

        // Worked out once without a target, so all who are struck in this frame take the same hit.
        DamageInformation hit(GetBaseAbilityDamage(nullptr), nullptr, Vec3(0), Vec3(0));
        hit.sourceType = DamageSourceType::Ability;
        hit.ragdollDamageHint = RagdollDamageHint::Headshot;
        // Rolled once for everyone struck in this frame, whereas bleeding is rolled for each
        // zombie.
        const bool incapacitates = SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier3));
        for (Zombie* zombie : newHitZombies) {
            // Listed at the first strike, so that later frames pass it over for the rest of the
            // use.
            hitZombies.push_back(zombie);
            zombie->Hit(hit);
            const bool bleeds = SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier));
            if (bleeds) zombie->ApplyDebuffStates(ZombieDebuff::Bleeding, kBleedPercent, &hero(), 0);
            if (incapacitates)
                zombie->ApplyDebuffStates(ZombieDebuff::Incapacitated, kIncapacitatePercent, &hero(), bleeds ? 1 : 0);
        }
    }

    DERIVED_FIELDS(ActivatedAbility, range)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void RallyTheCrew() const {
        const SkillTreeNode* node = GetNode(AbilityId::AbilityPowerModifier2);
        // An unlearned talent gives no buff.
        if (!node || node->currentLevel <= 0) return;
        for (Hero* member : Party()) {
            // With a value of 20 and a secondary value of 10, a member tagged Seafarer gets 30 and
            // the others 20.
            const float extra = member->data->Tags().Contains("Seafarer") ? node->GetCurrentSecondaryValue() : 0;
            SkillUtils::AddBuff(hero(), *member, AbilityId::WeaponDamage, node->GetCurrentValue() + extra,
                                BuffDurationType::timer, GetActiveDurationTime(), SkillUtils::BuffNode::NextTalent);
        }
    }

    static constexpr float kSeconds = 4;
    static constexpr float kBleedPercent = 10;
    static constexpr float kIncapacitatePercent = 50;

    float range = 30;
    // Still filled after a use has ended; the next StartAbility empties it.
    List<SpawnRef<Zombie>> hitZombies;
};

class TortugaAbilityState
    : public BeginForwardingState<TortugaActivatedAbility, &TortugaActivatedAbility::StartAbility> {
public:
    using BeginForwardingState::BeginForwardingState;

    void Update(float dt) override {
        BeginForwardingState::Update(dt);
        // Runs on each update, since the leg moves on and new zombies come within range.
        ability().StrikeNewcomers();
    }

private:
    void OnAnimationComplete(TrackRef) override { _hero->ChangeToDefaultState(); }
};

std::unique_ptr<ActivatedAbilityHeroState> TortugaActivatedAbility::CreateState() {
    return std::make_unique<TortugaAbilityState>(hero());
}

REGISTER_COMPONENT(TortugaActivatedAbility)
