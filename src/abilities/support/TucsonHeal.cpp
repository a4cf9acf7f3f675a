#include "battle/abilities/ActivatedAbility.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "heroes/party/Party.h"
#include "heroes/stats/SkillsManager.h"

// A cure-all with side effects: unless the wave is a lucky one, it makes the squad drowsy and the zombies angry.
class TucsonHealActivatedAbility : public ActivatedAbility {
    static constexpr float kDrowsyPercent = -50;

    void CustomUseHandler() override {
        ActivatedAbility::CustomUseHandler();
        HealAll();
    }

    void HealAll() const {
        LevelManager& level = *LevelManager::instance();
        for (Hero* member : Party()) {
            if (!member->IsDead()) member->Heal(100, true);
            if (!level.luckyWave) MakeDrowsy(*member);
        }
        if (level.luckyWave) return FreezeZombies();
        NotificationCenter::PostNotification("InvalidateCache");
        level.TriggerEnrage();
    }

    // Once in a wave: a second dose would stop their weapons altogether.
    void MakeDrowsy(Hero& member) const {
        const Skill& speed = *SkillsManager::instance()->GetSkill(AbilityId::WeaponAttackSpeed);
        if (speed.GetNumberOfBuffInstances(&member, *GetNode(AbilityId::HeroAbility)) > 0) return;
        SkillUtils::AddBuff(hero(), member, AbilityId::WeaponAttackSpeed, kDrowsyPercent,
                            BuffDurationType::during_current_wave, 0);
    }

    void FreezeZombies() const {
        const float seconds = Total(AbilityId::AbilityPowerModifier);
        if (seconds > 0) SkillUtils::DebuffWave(hero(), ZombieDebuff::Frozen, seconds);
    }
};

REGISTER_COMPONENT(TucsonHealActivatedAbility)
