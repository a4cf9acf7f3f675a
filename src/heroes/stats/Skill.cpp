/*
 * Works out what one mechanic gains from talents, live buffs, rules and trinkets, and looks after
 * the list of those buffs. Talents and trinkets are read from the party at each query, while buffs
 * and rules come from the skill's own lists. Each source is filtered by what it must suit, such as
 * hero, weapon, enemy or game mode, before it is added up. Buffs enter through AddBuff, act in
 * Update, and leave through LateUpdate or ClearBuffs, which also take back their display records.
 */
#include "heroes/stats/Skill.h"

#include "battle/combat/weapons/Weapon.h"
#include "core/events/NotificationCenter.h"
#include "heroes/party/Party.h"
#include "heroes/rules/Rule.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/BuffDisplayManager.h"
#include "heroes/stats/HeldAbilities.h"
#include "heroes/stats/SkillsManager.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"

namespace {

// For a talent or a trinket ability of `owner`.
template <class Source>
bool Reaches(const Source& source, const Hero* owner, const StatTarget& target) {
    // If the target names no weapon, the weapon tags are not tested, so a source limited to
    // certain weapons still counts.
    return SkillsManager::CheckIfTagsApplyOnHero(source.heroTags, owner, target.hero) &&
           (!target.weapon || SkillsManager::CheckIfTagsApplyOnWeapon(source.weaponTags, target.weapon));
}

// A weapon named in the target goes before the one that the hero holds. With neither hero nor
// weapon the result is null.
const Weapon* WeaponInQuestion(const StatTarget& target) {
    return target.weapon || !target.hero ? target.weapon : target.hero->currentWeapon.get();
}

// Only a talent's weapon tags limit a buff.
bool BuffSuitsWeapon(const Buff& buff, const Weapon* weapon) {
    return !buff.skillTreeNode || SkillsManager::CheckIfTagsApplyOnWeapon(buff.skillTreeNode->weaponTags, weapon);
}

bool BuffCounts(const Buff& buff, const StatTarget& target, StatEnemy enemy, bool ofEveryHero) {
    // Weapon tags play no part in this case. With `ofEveryHero` the buffs of all heroes go on to
    // the tests below instead.
    if (!target.hero && !ofEveryHero) return buff.isPartyWide() && enemy.Passes(buff.enemyType);
    // A buff made for no hero fails here, so it does not show up in the value of a single hero.
    if (target.hero && buff.hero != target.hero) return false;
    // One-time buffs stay out of the sum unless the question is about an exact enemy type.
    if (buff.durationType == BuffDurationType::once && !enemy.isExactType()) return false;
    return enemy.Passes(buff.enemyType) && BuffSuitsWeapon(buff, WeaponInQuestion(target));
}

// Global is replaced by the mode of the current mission. Without a mission, or if a certain mode
// was asked for, the mode stays as it is.
GameMode ModeInForce(GameMode asked) {
    const Mission* mission = MissionManager::CurrentMission();
    return asked == GameMode::Global && mission ? mission->gameMode() : asked;
}

template <class Predicate>
GVNumber CombineRules(const List<Rule*>& rules, bool secondary, bool multiplying, Predicate counts) {
    // If no rule counts, the result is the neutral value: 1 for a caller who multiplies, 0 for one
    // who adds.
    GVNumber total = multiplying ? GVNumber(1) : GVNumber::Zero;
    for (const Rule* rule : rules) {
        if (!rule->isUnlocked || !counts(*rule)) continue;
        const GVNumber value = secondary ? GVNumber(rule->GetSecondaryValue()) : rule->GetValue();
        if (rule->isMultiplying || multiplying) {
            // A multiplying rule that meets a total of 0 sets it, since a product would stay 0.
            // The order of the list therefore matters when adding: a rule that adds 2 and then one
            // that multiplies by 3 give 6, but the other way round they give 3 + 2 = 5.
            total = total == GVNumber::Zero ? value : total * value;
        } else {
            total += value;
        }
    }
    return total;
}

bool CountsInMode(const Rule& rule, GameMode asked) {
    // A Global rule counts in every mode, any other only in the mode in force.
    return rule.gameMode == GameMode::Global || rule.gameMode == ModeInForce(asked);
}

bool CountsOnScreens(const Rule& rule) {
    return !rule.restrict_ui_calculations ||
           (rule.gameMode == GameMode::Global && rule.heroTags.Has(TagList::Keyword::All));
}

// The talents that tune an activated ability use their weapon effect for that ability alone.
bool GrantsWeaponEffect(const SkillTreeNode& node) {
    if (!node.skill || node.currentLevel == 0 || node.weaponEffectToApply == WeaponEffectType::None) return false;
    const AbilityId id = node.skill->skillID;
    return node.buffDurationType == BuffDurationType::permanent && id != AbilityId::AbilityPowerModifier &&
           id != AbilityId::AbilityPowerModifier2 && id != AbilityId::AbilityPowerModifier3 &&
           id != AbilityId::AbilityPowerModifier4;
}

void AddTalentEffects(List<WeaponEffect>& effects, const StatTarget& target, const Zombie* enemy) {
    for (const Hero* owner : Party()) {
        for (const SkillTreeNode& node : owner->data->skillTree().skills) {
            if (!GrantsWeaponEffect(node) || !Reaches(node, owner, target)) continue;
            // Without an enemy the talent's enemy type is not tested.
            if (enemy && !StatEnemy(enemy).Passes(node.enemyType)) continue;
            float teammates = 0;
            Skill::CheckEffectTeamConditionForNode(node, teammates);
            // The team's number comes on top of the plain chance: at 10 percent and a number of 2
            // the chance is 10 * (1 + 2) = 30. A negative number counts as 0, so it cannot lower
            // the chance.
            const float chance = node.GetCurrentChance() * (1 + std::max(0.f, teammates));
            effects.emplace_back(node.weaponEffectToApply, chance, node.GetCurrentSecondaryValue());
        }
    }
}

void AddTrinketEffects(List<WeaponEffect>& effects, const StatTarget& target) {
    for (const Hero* owner : Party()) {
        ForEachHeldAbility(*owner, [&](const auto& trinket, const TrinketAbility& ability, int) {
            if (ability.abilityId != AbilityId::WeaponEffect) return;
            if (ability.buffDurationType != BuffDurationType::permanent || !Reaches(ability, owner, target)) return;
            effects.emplace_back(ability.weaponEffectToApply, ability.GetChanceForStars(trinket->stars),
                                 ability.GetSecondaryValueForStars(trinket->stars));
        });
    }
}

}  // namespace

GVNumber Skill::GetSkillAndBuffsValue(const StatTarget& target, StatEnemy enemy, bool secondary,
                                      bool getTotalBuffValueFromSkill) const {
    const GVNumber value = GetValueForHeroAndWeapon(target, enemy, secondary, getTotalBuffValueFromSkill);
    // The cap holds down the sum, not its parts: with a cap of 50, talents worth 30 and buffs
    // worth 40 give 50. Values from rules and trinkets are not part of it.
    return valueCap > 0 && value > GVNumber(valueCap) ? GVNumber(valueCap) : value;
}

GVNumber Skill::GetValueForHeroAndWeapon(const StatTarget& target, StatEnemy enemy, bool secondary,
                                         bool getTotalBuffValueFromSkill) const {
    GVNumber sum = TalentsValue(target, enemy, secondary);
    for (const auto& buff : buffs_) {
        // Expiry is not tested, so a buff is asked for its value until LateUpdate takes it out.
        if (!BuffCounts(*buff, target, enemy, getTotalBuffValueFromSkill)) continue;
        sum += secondary ? buff->GetSecondaryValue() : buff->GetValue();
    }
    return sum;
}

GVNumber Skill::TalentsValue(const StatTarget& target, StatEnemy enemy, bool secondary) const {
    GVNumber sum;
    for (const Hero* owner : Party()) {
        for (SkillTreeNode& node : owner->data->skillTree().skills) {
            if (node.skill != this && node.secondarySkill != this) continue;
            // Talents of other durations bring their value through the buffs they make, and would
            // count twice if added here.
            if (node.currentLevel == 0 || node.buffDurationType != BuffDurationType::permanent) continue;
            if (!enemy.Passes(node.enemyType) || !Reaches(node, owner, target)) continue;

            float multiplier = 1;
            // The team check must stand first, because it also fills in the multiplier. With
            // `secondary` in front, the short circuit would skip it.
            bool useSecondary = CheckTeamConditionForNode(node, multiplier) || secondary || node.skill != this;
            if (!useSecondary && CheckSecondaryTeamConditionForNode(node)) {
                // The second condition grants the plain secondary value, so a multiplier left by
                // the first check must not scale it.
                multiplier = 1;
                useSecondary = true;
            }
            // With a value of 5, a secondary value of 8 and a multiplier of 3, a met team
            // condition gives 8 * 3 = 24, while the second condition alone gives 8.
            sum += GVNumber(useSecondary ? node.GetCurrentSecondaryValue() : node.GetCurrentValue()) * multiplier;
            // A talent can name this skill in both places, and then both values count, such as 5 +
            // 8 = 13. The second is added unscaled, and is left out for an exact enemy type.
            if (!useSecondary && node.secondarySkill == this && !enemy.isExactType())
                sum += GVNumber(node.GetCurrentSecondaryValue());
        }
    }
    return sum;
}

// A null hero or weapon skips the test of that part, so rules count whatever they ask of it.
GVNumber Skill::GetRuleValueForHeroAndWeapon(const StatTarget& target, bool secondary, GameMode gameMode,
                                             bool multiplying, bool UIOnly) const {
    return CombineRules(rules_, secondary, multiplying, [&](const Rule& rule) {
        return CountsInMode(rule, gameMode) && (!UIOnly || CountsOnScreens(rule)) &&
               (!target.hero || SkillsManager::CheckIfRuleAppliesOnHero(rule, target.hero)) &&
               (!target.weapon || SkillsManager::CheckIfTagsApplyOnWeapon(rule.weaponTags, target.weapon));
    });
}

GVNumber Skill::GetRuleValueForHeroData(const HeroData& heroData, bool secondary, GameMode gameMode,
                                        bool multiplying) const {
    // Weapon tags are not looked at, so a rule limited to certain weapons counts in full.
    return CombineRules(rules_, secondary, multiplying, [&](const Rule& rule) {
        return CountsInMode(rule, gameMode) && SkillsManager::CheckIfRuleAppliesOnHero(rule, &heroData);
    });
}

// Adds up the main values, with no regard to game mode.
GVNumber Skill::GetRuleValueForTrinket(const TrinketInstance& trinket) const {
    return CombineRules(rules_, false, false,
                        [&](const Rule& rule) { return SkillsManager::CheckIfRuleAppliesOnTrinket(rule, trinket); });
}

GVNumber Skill::GetTrinketsValueForHeroAndWeapon(const StatTarget& target, StatEnemy enemy) const {
    GVNumber sum;
    for (const Hero* owner : Party()) {
        ForEachHeldAbility(*owner, [&](const auto& trinket, const TrinketAbility& ability, int) {
            // Abilities are matched by id, as they hold no pointer to their skill the way talents
            // do.
            if (ability.abilityId != skillID || ability.buffDurationType != BuffDurationType::permanent) return;
            if (enemy.Passes(ability.enemyType) && Reaches(ability, owner, target))
                sum += GVNumber(ability.GetValueForStars(trinket->stars));
        });
    }
    return sum;
}

// The effects are listed one by one, not merged, so the same type can occur more than once.
List<WeaponEffect> Skill::GetWeaponEffectSkillValue(const StatTarget& target, const Zombie* enemy) const {
    List<WeaponEffect> effects;
    AddTalentEffects(effects, target, enemy);
    for (const auto& buff : buffs_) {
        const SkillTreeNode* node = buff->skillTreeNode;
        // The effect type is read from the talent, so buffs without one are passed over, as are
        // all buffs when no hero is asked about.
        if (!target.hero || buff->hero != target.hero || !node) continue;
        if (node->weaponEffectToApply == WeaponEffectType::None) continue;
        if (!StatEnemy(enemy).Passes(buff->enemyType) || !BuffSuitsWeapon(*buff, WeaponInQuestion(target))) continue;
        // The chance goes along with the effect because CreateNewBuff does not roll it for weapon
        // effects.
        effects.emplace_back(node->weaponEffectToApply, node->GetCurrentChance(),
                             buff->GetSecondaryValue().ToFloat_Unsafe());
    }
    AddTrinketEffects(effects, target);
    return effects;
}

void Skill::AddBuff(std::shared_ptr<Buff> buff) {
    buffs_.push_back(buff);
    buff->skill = this;
    if (buffDisplayType == BuffDisplayType::none) return;
    // A value of exactly 0 is announced as negative, with a minus sign and in the debuff colour.
    BuffDisplayManager::instance()->AddBuffDisplay(buff->hero, buffDisplayType, buff->GetValue() > GVNumber::Zero);
}

int Skill::GetNumberOfBuffInstances(const Hero* hero, const SkillTreeNode& node) const {
    return static_cast<int>(std::ranges::count_if(buffs_, [&](const auto& buff) {
        // Expired buffs that still wait for removal do not take up room under a cap. The talent is
        // compared by address.
        return buff->hero == hero && buff->skillTreeNode == &node && !buff->IsExpired();
    }));
}

int Skill::GetNumberOfBuffInstances(const Hero* hero, const TrinketInstance& trinket) const {
    return static_cast<int>(std::ranges::count_if(buffs_, [&](const auto& buff) {
        // Compared by address, so two trinkets of the same kind are counted apart.
        return buff->hero == hero && buff->trinketInstance.get() == &trinket && !buff->IsExpired();
    }));
}

void Skill::ExpireBuffsForDurationEvent(BuffDurationType durationEvent, const Hero* hero) {
    // The list is walked directly, so the trigger must not add or remove buffs of this skill.
    for (const auto& buff : buffs_) buff->CheckExpirationTrigger(durationEvent, hero);
}

// Goes by index and reads the count anew each time, since adding a buff may move the list's
// storage. The copied shared_ptr keeps the acting buff alive even if the list lets go of it.
void Skill::Update(float dt) {
    // A buff's action can add buffs to this very list, and those are due in this pass too.
    for (int i = 0; i < buffs_.count(); ++i) std::shared_ptr(buffs_[i])->Update(dt);
}

template <class Predicate>
int Skill::RemoveBuffsIf(Predicate matches) {
    // The predicate also takes back one display record for each buff that goes, so it must run
    // just once per buff.
    return buffs_.RemoveIf([&](const std::shared_ptr<Buff>& buff) {
        if (!matches(*buff)) return false;
        if (buffDisplayType != BuffDisplayType::none)
            BuffDisplayManager::instance()->RemoveBuffDisplay(buff->hero, buffDisplayType);
        return true;
    });
}

void Skill::LateUpdate() {
    // One post covers all buffs removed in this pass, and a pass that removes none leaves the
    // cache alone.
    if (RemoveBuffsIf(std::mem_fn(&Buff::IsExpired)) > 0) NotificationCenter::PostNotification("InvalidateCache");
}

// Posts nothing itself, so the caller has to announce the change.
void Skill::ClearBuffs() {
    RemoveBuffsIf([](const Buff&) { return true; });
}
