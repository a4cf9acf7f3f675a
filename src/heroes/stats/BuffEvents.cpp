// The half of SkillsManager that makes and ends buffs.

#include "battle/combat/weapons/Weapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "core/util/RandomLists.h"
#include "heroes/party/Party.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/HeldAbilities.h"
#include "heroes/stats/SkillsManager.h"

namespace {

// Skill::AddBuff leaves the notification to its callers. They gather `made` over a batch of buffs
// and post once at its end, or not at all if no buff was made.
void InvalidateCacheIf(bool changed) {
    if (changed) NotificationCenter::PostNotification("InvalidateCache");
}

// A chance that is not positive is not rolled.
bool PassesRoll(float percent) {
    // Chances are held in percent, so 25 is checked as 0.25.
    return percent <= 0 || Chances::Check(percent / 100);
}

// A negative chance is rolled once for all targets.
bool PassesGroupRoll(float percent) {
    // At -30 this rolls once at 0.3, and PassesRoll in CreateNewBuff then lets every target
    // through. At 30 it passes without a roll, and CreateNewBuff rolls for each target.
    return PassesRoll(-percent);
}

// Visits the source hero alone, or with `except` the party without him. With a null source the
// whole party is visited, whatever `except` says.
template <class Visit>
void ForEachSource(Hero* sourceHero, bool except, Visit visit) {
    if (sourceHero && !except) return visit(*sourceHero);
    for (Hero* hero : Party()) {
        if (hero != sourceHero) visit(*hero);
    }
}

// Visitors may use node.skill without a null check, since talents without a skill or a level are
// passed over.
template <class Visit>
void ForEachLearnedTalent(const Hero& hero, Visit visit) {
    for (SkillTreeNode& node : hero.data->skillTree().skills) {
        if (node.skill && node.currentLevel > 0) visit(node);
    }
}

// Whether buff(target) made a buff for any of those whom the tags select.
template <class MakeBuff>
bool BuffTargets(const TagList& tags, Hero& owner, Hero* triggerHero, MakeBuff buff) {
    bool made = false;
    // The |= calls buff for every target. A short-circuiting || would stop at the first hero who
    // got a buff.
    for (Hero* target : HeroesManager::instance()->GetCurrentHerosWithTags(tags, &owner, triggerHero))
        made |= buff(target);
    return made;
}

// The result says only whether there was a skill to add to. Rolls and caps are the caller's
// business.
bool AddTalentBuff(Skill* skill, Hero* hero, const SkillTreeNode& node, ActivatedAbility* ability, bool secondary,
                   float multiplier = 1) {
    if (skill) skill->AddBuff(std::make_shared<Buff>(hero, node, ability, secondary, multiplier));
    return skill != nullptr;
}

// A GLOBAL talent makes one buff for no hero, without a roll, and marks it secondary on an unlucky
// wave. Otherwise a lucky wave gives the main skill to the tagged heroes, and an unlucky one gives
// the secondary skill to the owner alone.
bool AddLuckBuffs(Hero& owner, const SkillTreeNode& node, bool lucky) {
    if (node.heroTags.Contains("GLOBAL")) return AddTalentBuff(node.skill, nullptr, node, nullptr, !lucky);
    if (lucky) {
        return BuffTargets(node.heroTags, owner, &owner,
                           [&](Hero* target) { return AddTalentBuff(node.skill, target, node, nullptr, false); });
    }
    // This is the chance to escape, so at 30 the buff lands 70 times in 100. PassesRoll would not
    // do here: it lets a chance of 0 pass, which would spare the owner each time.
    const bool spared = Chances::Check(node.GetCurrentChance() / 100);
    return !spared && AddTalentBuff(node.secondarySkill, &owner, node, nullptr, true);
}

// For a talent or a trinket ability, with that many live buffs worth `value` each.
template <class Source>
bool IsAtCap(const Source& source, int liveBuffs, float value) {
    // Either limit is enough, and a capStack below 1 or a capValue of 0 or less sets none. With
    // capValue 50 and buffs worth 20, two live ones make 40 and leave room for a third; at 60 no
    // more are added. The total can thus end above capValue.
    return (source.capStack >= 1 && liveBuffs >= source.capStack) ||
           (source.capValue > 0 && source.capValue <= value * static_cast<float>(liveBuffs));
}

}  // namespace

void SkillsManager::OnUpdate() {
    // Every skill is updated before the first one drops its expired buffs.
    for (const auto& skill : skills) skill->Update(Time::delta());
    for (const auto& skill : skills) skill->LateUpdate();
}

// `sourceHero` and `except` decide whose talents and trinkets answer the event, while
// `triggerHero` only takes part in choosing the targets.
void SkillsManager::CreateBuffsForEvent(BuffEventType eventType, Hero* sourceHero, bool except, Hero* triggerHero) {
    ForEachSource(sourceHero, except, [&](Hero& owner) {
        bool made = false;
        ForEachLearnedTalent(owner, [&](SkillTreeNode& node) {
            if (node.buffEventType != eventType || !PassesGroupRoll(node.GetCurrentChance())) return;
            made |=
                BuffTargets(node.heroTags, owner, triggerHero, [&](Hero* hero) { return CreateNewBuff(hero, node); });
        });
        ForEachHeldAbility(owner, [&](const auto& trinket, const TrinketAbility& ability, int index) {
            if (ability.buffEventType != eventType) return;
            if (!PassesGroupRoll(ability.GetChanceForStars(trinket->stars))) return;
            made |= BuffTargets(ability.heroTags, owner, triggerHero,
                                [&](Hero* hero) { return CreateNewBuff(hero, trinket, index); });
        });
        InvalidateCacheIf(made);
    });
}

void SkillsManager::CreateBuffsForHealthDropEvent(Hero* sourceHero, float oldHealthRatio, float newHealthRatio) {
    const auto fellTo = [&](float percent) {
        // Holds only in the call that crosses the threshold. At 25 percent, a fall from 0.5 to
        // 0.25 counts, but one from 0.25 to 0.1 does not, because the old ratio must lie above it.
        return oldHealthRatio > percent / 100 && percent / 100 >= newHealthRatio;
    };
    bool made = false;
    for (Hero* owner : Party()) {
        // The whole party is asked, and the hero who lost health answers to a different event than
        // his teammates do.
        const BuffEventType event =
            owner == sourceHero ? BuffEventType::on_own_health_below_value : BuffEventType::on_other_health_below_value;
        ForEachLearnedTalent(*owner, [&](SkillTreeNode& node) {
            // The secondary value serves as the health threshold in percent here.
            if (node.buffEventType != event || !fellTo(node.GetCurrentSecondaryValue())) return;
            made |=
                BuffTargets(node.heroTags, *owner, sourceHero, [&](Hero* hero) { return CreateNewBuff(hero, node); });
        });
        ForEachHeldAbility(*owner, [&](const auto& trinket, const TrinketAbility& ability, int index) {
            if (ability.buffEventType != event || !fellTo(ability.GetSecondaryValueForStars(trinket->stars))) return;
            made |= BuffTargets(ability.heroTags, *owner, sourceHero,
                                [&](Hero* hero) { return CreateNewBuff(hero, trinket, index); });
        });
    }
    InvalidateCacheIf(made);
}

void SkillsManager::CreateBuffsWhileActivatedAbility(ActivatedAbility* ability, Hero* sourceHero) {
    ForEachSource(sourceHero, false, [&](Hero& owner) {
        bool made = false;
        ForEachLearnedTalent(owner, [&](SkillTreeNode& node) {
            // The duration type picks the talents here, not the event type, and trinkets are not
            // asked.
            if (node.buffDurationType != BuffDurationType::while_ability_active) return;
            made |= BuffTargets(node.heroTags, owner, &owner,
                                [&](Hero* hero) { return CreateNewBuff(hero, node, ability); });
        });
        InvalidateCacheIf(made);
    });
}

void SkillsManager::CreateTucsonWaveStartBuffs(Hero* sourceHero) {
    ForEachSource(sourceHero, false, [](Hero& owner) {
        bool made = false;
        ForEachLearnedTalent(owner, [&](const SkillTreeNode& node) {
            if (node.buffEventType != BuffEventType::on_wave_start_tucson) return;
            // The wave's luck is read at this moment, so it must be settled before the call. These
            // buffs bypass CreateNewBuff and with it the caps.
            made |= AddLuckBuffs(owner, node, LevelManager::instance()->luckyWave);
        });
        InvalidateCacheIf(made);
    });
}

void SkillsManager::CreateDebuffsForZombieEvent(Zombie* zombie, BuffEventType eventType, Hero* sourceHero) {
    // Talents and abilities whose event type is `none` would otherwise all match.
    if (eventType == BuffEventType::none) return;
    const Weapon* sourceWeapon = sourceHero ? sourceHero->currentWeapon.get() : nullptr;
    const auto answers = [&](const auto& source, const Hero* owner, const Weapon* weapon) {
        return source.buffEventType == eventType && CheckIfTagsApplyOnHero(source.heroTags, owner, sourceHero) &&
               CheckIfTagsApplyOnWeapon(source.weaponTags, weapon);
    };

    // Runs on through both loops, so the debuffs of one call are numbered 0, 1, 2 and so on. One
    // that fails its roll uses up no number.
    int applied = 0;
    for (const Hero* owner : Party()) {
        ForEachLearnedTalent(*owner, [&](const SkillTreeNode& node) {
            if (node.skill->skillID != AbilityId::HeroAuraZombieDebuff) return;
            if (!answers(node, owner, sourceWeapon) || !PassesRoll(node.GetCurrentChance())) return;
            zombie->ApplyDebuffStates(node.zombieDebuff, node.GetCurrentSecondaryValue(), sourceHero, applied++);
        });
    }
    for (Hero* owner : Party()) {
        ForEachHeldAbility(*owner, [&](const auto& trinket, const TrinketAbility& ability, int) {
            if (ability.abilityId != AbilityId::HeroAuraZombieDebuff) return;
            if (ability.buffDurationType != BuffDurationType::once) return;
            const int stars = trinket->stars;
            // A trinket is tested against its holder's weapon and passes the holder on, whereas a
            // talent uses the source hero and his weapon.
            if (!answers(ability, owner, owner->currentWeapon) || !PassesRoll(ability.GetChanceForStars(stars))) return;
            zombie->ApplyDebuffStates(ability.zombieDebuff, ability.GetSecondaryValueForStars(stars), owner, applied++);
        });
    }
}

// Each buff judges for itself whether the event ends it. Removal waits for Skill::LateUpdate.
void SkillsManager::CheckExpireBuffsForDuration(BuffDurationType durationEvent, Hero* sourceHero, bool except) {
    ForEachSource(sourceHero, except, [&](const Hero& hero) {
        for (const auto& skill : skills) skill->ExpireBuffsForDurationEvent(durationEvent, &hero);
    });
}

void SkillsManager::ExpireWaveLongBuffs() {
    for (const auto& skill : skills) {
        for (const auto& buff : skill->buffs()) {
            // Setting a flag leaves the list intact while it is being walked.
            if (buff->durationType == BuffDurationType::during_current_wave) buff->eventExpired = true;
        }
    }
}

bool SkillsManager::CreateNewBuff(Hero* hero, SkillTreeNode& node, ActivatedAbility* ability) {
    if (!node.skill) return false;
    // A weapon effect's chance is that of each hit.
    if (node.skill->skillID != AbilityId::WeaponEffect && !PassesRoll(node.GetCurrentChance())) return false;
    // Only the main skill's live buffs are counted, though a talent with a secondary skill adds a
    // buff there as well.
    if (CapReached(hero, node)) return false;

    float multiplier = 1;
    // The multiplier stays 1 unless the first check changes it, and it goes to the main buff only.
    // The secondary skill's buff keeps the default of 1.
    const bool conditionMet =
        Skill::CheckTeamConditionForNode(node, multiplier) || Skill::CheckSecondaryTeamConditionForNode(node);
    AddTalentBuff(node.skill, hero, node, ability, conditionMet, multiplier);
    AddTalentBuff(node.secondarySkill, hero, node, ability, true);
    return true;
}

bool SkillsManager::CreateNewBuff(Hero* hero, const std::shared_ptr<TrinketInstance>& trinket, int abilityIndex) {
    const TrinketAbility& ability = trinket->abilities()[abilityIndex];
    // An ability names its skill by id, so an id that finds no skill makes no buff.
    Skill* skill = GetSkill(ability.abilityId);
    if (!skill || !PassesRoll(ability.GetChanceForStars(trinket->stars))) return false;
    if (CapReached(hero, *trinket, abilityIndex)) return false;
    skill->AddBuff(std::make_shared<Buff>(hero, trinket, abilityIndex));
    return true;
}

bool SkillsManager::CapReached(const Hero* hero, const SkillTreeNode& node) const {
    return node.skill && IsAtCap(node, node.skill->GetNumberOfBuffInstances(hero, node), node.GetCurrentValue());
}

bool SkillsManager::CapReached(const Hero* hero, const TrinketInstance& trinket, int abilityIndex) const {
    const TrinketAbility& ability = trinket.abilities()[abilityIndex];
    const Skill* skill = GetSkill(ability.abilityId);
    // The count is per trinket, not per ability, so two abilities of one trinket that feed the
    // same skill share their room.
    return skill &&
           IsAtCap(ability, skill->GetNumberOfBuffInstances(hero, trinket), ability.GetValueForStars(trinket.stars));
}

void SkillsManager::ClearBuffs() {
    for (const auto& skill : skills) skill->ClearBuffs();
    // Posted even if there was nothing to clear.
    NotificationCenter::PostNotification("InvalidateCache");
}
