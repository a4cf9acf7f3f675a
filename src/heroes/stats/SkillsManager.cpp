/*
 * Answers what a mechanic is worth for a stat target, and decides which heroes, weapons and
 * trinkets a list of tags reaches. The skill list fills the table of Skill objects first. A query
 * then finds its Skill by id and asks it separately for talents with buffs, for rules and for
 * trinkets. The total adds these three sources up, while the two functions that raise a base value
 * multiply them. The tag checks keep no state of their own and read the current party.
 */
#include "heroes/stats/SkillsManager.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/Weapon.h"
#include "core/tables/Tables.h"
#include "core/util/CommonUtils.h"
#include "heroes/gear/TrinketInstance.h"
#include "heroes/party/Party.h"
#include "heroes/rules/Rule.h"

REGISTER_COMPONENT(SkillsManager)

namespace {

const Skill* SkillOf(AbilityId id) {
    return SkillsManager::instance()->GetSkill(id);
}

// Turns percent points into a factor: 25 gives 1 + 25 / 100 = 1.25, and 0 gives 1, which changes
// nothing.
GVNumber PercentAsFactor(const GVNumber& percent) {
    return GVNumber(1) + percent / GVNumber(100);
}

// Holds the part that the percent and the factor variants share. The caller has already worked the
// rules into the value, because only their reading differs between the two.
GVNumber RaiseByTalentsAndTrinkets(const GVNumber& value, const StatTarget& target, AbilityId id, StatEnemy enemy,
                                   bool secondary) {
    const GVNumber talents = SkillsManager::GetSkillTreeAndBuffsValue(target, id, enemy, GameMode::Global, secondary);
    return value * PercentAsFactor(talents) * PercentAsFactor(SkillsManager::GetTrinketsValue(target, id, enemy));
}

// A party of one stands in both rows at once, whatever its slot. Otherwise the hero has to be
// found in the party before its slot is tested.
bool StandsInRow(const Hero* hero, bool (*isInRow)(int slot, int partySize)) {
    const auto& party = Party();
    const int slot = party.IndexOf(hero);
    return party.count() == 1 || (slot >= 0 && isInRow(slot, party.count()));
}

// Compares each hero with the leader, not with the others: if the leader is in squads A and B, one
// hero in A and another in B still pass. Tags that are hero classes do not count as squads. The
// early return for an empty party also keeps front() from being called on an empty list.
bool PartySharesSquads() {
    if (Party().empty()) return true;
    const auto& squads = HeroesManager::instance()->squadData->entries;
    const auto& leaderTags = Party().front()->data->Tags();
    return std::ranges::all_of(Party(), [&](const Ref<Hero>& hero) {
        return std::ranges::any_of(squads, [&](const SquadEntry& squad) {
            return leaderTags.Contains(squad.tagName) && hero->data->Tags().Contains(squad.tagName) &&
                   !CommonUtils::IsHeroClassString(squad.tagName);
        });
    });
}

// A rule without hero tags reaches everybody. This is tested before the hero is looked at, so such
// a rule applies even to a null hero.
bool IsForEveryHero(const Rule& rule) {
    return rule.heroTags.empty() || rule.heroTags.Has(TagList::Keyword::All);
}

}  // namespace

void SkillsManager::OnCreate() {
    LoomSingleton::OnCreate();
    LoadSkillList();
}

void SkillsManager::LoadSkillList() {
    for (const SkillEntry& row : SkillListData::Get().list)
        CreateSkill(AbilityId::FromString(row.skill_id), static_cast<float>(row.value_cap), row.buff_display);
}

// An id that already has a Skill keeps the same object and only gets the new cap and display type,
// so pointers handed out by GetSkill stay valid when the list is loaded again.
void SkillsManager::CreateSkill(AbilityId id, float valueCap, BuffDisplayType buffDisplayType) {
    if (!id) return;
    if (!GetSkill(id)) {
        // Grows the table just far enough and never shrinks it: with 5 entries, index 8 makes it 9
        // long, while index 2 leaves it at 5. The raw pointers stored here stay good when the list
        // of skills grows, since each Skill is allocated on its own.
        skillById.resize(std::max(skillById.count(), id.index() + 1));
        skillById[id.index()] = skills.emplace_back(std::make_unique<Skill>(id)).get();
    }
    GetSkill(id)->valueCap = valueCap;
    GetSkill(id)->buffDisplayType = buffDisplayType;
}

GVNumber SkillsManager::GetTotalSkillValue(const StatTarget& target, AbilityId id, const Zombie* enemy,
                                           GameMode gameMode, bool secondary, bool getTotalBuffValueFromSkill) {
    return GetSkillTreeAndBuffsValue(target, id, enemy, gameMode, secondary, getTotalBuffValueFromSkill) +
           GetRulesValue(target, id, enemy, secondary, gameMode) + GetTrinketsValue(target, id, enemy);
}

GVNumber SkillsManager::GetTotalSkillValue(AbilityId id, const Zombie* enemy, GameMode gameMode, bool secondary,
                                           bool getTotalBuffValueFromSkill) {
    return GetTotalSkillValue(StatTarget(), id, enemy, gameMode, secondary, getTotalBuffValueFromSkill);
}

// The game mode has no influence here. The request for the total buff value is dropped when the
// target is a weapon.
GVNumber SkillsManager::GetSkillTreeAndBuffsValue(const StatTarget& target, AbilityId id, StatEnemy enemy, GameMode,
                                                  bool secondary, bool getTotalBuffValueFromSkill) {
    const Skill* skill = SkillOf(id);
    if (!skill) return GVNumber::Zero;
    return skill->GetSkillAndBuffsValue(target, enemy, secondary, getTotalBuffValueFromSkill && !target.weapon);
}

// The enemy is not used, so rules give the same value against every zombie. A roster record is
// answered first and ignores UIOnly, which has an effect only when the target has a weapon.
GVNumber SkillsManager::GetRulesValue(const StatTarget& target, AbilityId id, const Zombie*, bool secondary,
                                      GameMode gameMode, bool multiply, bool UIOnly) {
    const Skill* skill = SkillOf(id);
    if (!skill) return 1;
    if (target.record) return skill->GetRuleValueForHeroData(*target.record, secondary, gameMode, multiply);
    return skill->GetRuleValueForHeroAndWeapon(target, secondary, gameMode, multiply, UIOnly && target.weapon);
}

GVNumber SkillsManager::GetTrinketsValue(const StatTarget& target, AbilityId id, StatEnemy enemy) {
    const Skill* skill = SkillOf(id);
    return skill && !target.record ? skill->GetTrinketsValueForHeroAndWeapon(target, enemy) : GVNumber(1);
}

// The sources compound. With a base of 200, rules of 10, talents of 20 and trinkets of 5, the
// result is 200 * 1.1 * 1.2 * 1.05 = 277.2, not the 270 that a sum of 35% would give.
GVNumber SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(GVNumber base, const StatTarget& target, AbilityId id,
                                                             const Zombie* enemy, GameMode gameMode, bool secondary) {
    const GVNumber rules = PercentAsFactor(GetRulesValue(target, id, enemy, secondary, gameMode));
    return RaiseByTalentsAndTrinkets(base * rules, target, id, enemy, secondary);
}

GVNumber SkillsManager::ApplyTotalMultiplyingIncreaseOnBaseValue(GVNumber base, const StatTarget& target, AbilityId id,
                                                                 const Zombie* enemy, GameMode gameMode,
                                                                 bool secondary) {
    // Passing true for multiply asks for rule values that are factors already, so they must not go
    // through PercentAsFactor: 1.5 is meant to turn 200 into 300, not into 203.
    const GVNumber rules = GetRulesValue(target, id, enemy, secondary, gameMode, true);
    return RaiseByTalentsAndTrinkets(base * rules, target, id, enemy, secondary);
}

// Rules enter only into the answer for EnemyType::All. For a single type the starting value is 1,
// which leaves just the talents, buffs and trinkets that apply to that type.
GVNumber SkillsManager::GetDamageMultiplierForTargetType(const Weapon* weapon, EnemyType enemyType) {
    const AbilityId id = AbilityId::WeaponDamage;
    const GVNumber rules =
        enemyType == EnemyType::All ? GetRulesValue(weapon, id, nullptr, false, GameMode::Global, true) : GVNumber(1);
    return RaiseByTalentsAndTrinkets(rules, weapon, id, enemyType, false);
}

GVNumber SkillsManager::GetMultiplierForTrinket(const TrinketInstance& trinket, AbilityId id) {
    const Skill* skill = SkillOf(id);
    // Unlike the queries above, this one has no neutral answer for a mechanic that is not in the
    // list, and throws.
    if (!skill) throw GameError("the skill list lacks the mechanic " + id.value());
    return skill->GetRuleValueForTrinket(trinket);
}

// The order of the tests matters. All and Team pass even without a target. Self or Others can
// accept the hero, but when they do not match, the later words still get their turn. Frontline,
// Backline and SameSquad settle the answer at once, so plain tags listed beside them are not read.
bool SkillsManager::CheckIfTagsApplyOnHero(const TagList& heroTags, const Hero* currentHero, const Hero* targetHero) {
    using enum TagList::Keyword;
    if (heroTags.HasAllOrTeam()) return true;
    if (!targetHero) return false;
    // Rules pass no current hero. A target is then never Self, and the word Others reaches every
    // hero.
    const bool isSelf = targetHero == currentHero;
    if (heroTags.Has(isSelf ? Self : Others)) return true;
    if (heroTags.Has(Frontline)) return StandsInRow(targetHero, IsFrontlineSlot);
    if (heroTags.Has(Backline)) return StandsInRow(targetHero, IsBacklineSlot);
    if (heroTags.Has(SameSquad)) return PartySharesSquads();

    const auto& tags = targetHero->data->Tags();
    // For the owner, "Self_Is_X" is decided by X alone. Other heroes go on to the plain tags
    // below.
    if (isSelf && !heroTags.selfCondition().empty()) return CommonUtils::CheckTags(heroTags.selfCondition(), tags);
    // No hero is tagged with these two words, and most talents have one of them, so the search is worth saving.
    return !heroTags.Has(Self) && !heroTags.Has(Others) && CommonUtils::CheckTags(heroTags.words(), tags);
}

// A roster record has no owner to compare with and no slot in a row, so apart from All and Team
// the words are only matched against the record's tags.
bool SkillsManager::CheckIfTagsApplyOnHero(const TagList& heroTags, const HeroData* heroData) {
    return heroTags.HasAllOrTeam() || (heroData && CommonUtils::CheckTags(heroTags.words(), heroData->Tags()));
}

// The word All passes even when there is no weapon.
bool SkillsManager::CheckIfTagsApplyOnWeapon(const TagList& weaponTags, const Weapon* weapon) {
    return weaponTags.Has(TagList::Keyword::All) ||
           (weapon && CommonUtils::CheckTags(weaponTags.words(), weapon->tags));
}

bool SkillsManager::CheckIfSkillAppliesOnHero(const SkillTreeNode& node, const Hero* currentHero,
                                              const Hero* targetHero) {
    return CheckIfTagsApplyOnHero(node.heroTags, currentHero, targetHero);
}

bool SkillsManager::CheckIfRuleAppliesOnHero(const Rule& rule, const Hero* hero) {
    return IsForEveryHero(rule) || CheckIfTagsApplyOnHero(rule.heroTags, nullptr, hero);
}

bool SkillsManager::CheckIfRuleAppliesOnHero(const Rule& rule, const HeroData* heroData) {
    return IsForEveryHero(rule) || CheckIfTagsApplyOnHero(rule.heroTags, heroData);
}

// The rule must name exactly one weapon tag, and it must be the trinket's type. A rule with two
// tags reaches no trinket, even if one of them fits. The count is tested first, which keeps the
// index valid.
bool SkillsManager::CheckIfRuleAppliesOnTrinket(const Rule& rule, const TrinketInstance& trinket) {
    return rule.weaponTags.count() == 1 && rule.weaponTags[0] == trinket.trinketType();
}
