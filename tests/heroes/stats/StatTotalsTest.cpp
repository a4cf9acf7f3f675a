#include <deque>

#include "PartyTest.h"
#include "heroes/rules/Rule.h"

namespace {

constexpr AbilityId kDamage = AbilityId::WeaponDamage;

class StatTotalsTest : public PartyTest {
protected:
    Rule& Enact(float value, bool multiplying = false) {
        Rule& rule = rules.emplace_back();
        rule.valueInitial = value;
        rule.valueIncrement = 1;
        rule.isMultiplying = multiplying;
        rule.currentLevel = 1;
        rule.isUnlocked = true;
        skills().GetSkill(kDamage)->AddRule(rule);
        return rule;
    }

    std::deque<Rule> rules;
};

TEST_F(StatTotalsTest, HeroTagsDecideWhomATalentReaches) {
    SkillTreeNode& node = Learn(0, kDamage, 10);
    node.valueIncrement = 5;
    node.currentLevel = 3;
    // The three heroes, then a query without a target.
    const std::pair<const char*, std::array<double, 4>> cases[] = {
        {"Self", {20, 0, 0, 0}},         {"Others", {0, 20, 20, 0}},       {"Team", {20, 20, 20, 20}},
        {"Frontline", {0, 20, 0, 0}},    {"Backline", {20, 0, 20, 0}},     {"Female", {0, 20, 20, 0}},
        {"Self_Is_Tank", {20, 0, 0, 0}}, {"Self_Is_Female", {0, 0, 0, 0}}, {"", {20, 20, 20, 0}},
        {"SameSquad", {0, 0, 0, 0}}};
    for (const auto& [tag, expected] : cases) {
        node.heroTags = TagList::Parse(tag);
        const std::array totals{Total(hero(0), kDamage), Total(hero(1), kDamage), Total(hero(2), kDamage),
                                Total({}, kDamage)};
        EXPECT_EQ(totals, expected) << tag;
    }
}

TEST_F(StatTotalsTest, TeamConditionsScaleOrSwitchTheValue) {
    SkillTreeNode& node = Learn(0, kDamage, 10);
    node.secondaryValueInitial = 7;
    node.teamConditionTag = "Female";
    MissionManager::instance()->currentMission = AddRunningMission("Test", GameMode::Raid);
    const std::tuple<int, std::string, double> cases[] = {{0, "", 20},
                                                          {-1, "", 10},
                                                          {2, "", 7},
                                                          {3, "", 10},
                                                          {0, "Tank", 7},
                                                          {0, "Support", 20},
                                                          {0, "Support||Raid", 7},
                                                          {0, "Tank&&Story", 20},
                                                          {0, "Tank&&DPS||Male", 20},
                                                          {0, hero(0)->rangedWeapon->id, 7},
                                                          {0, "T_1_C_01", 20}};
    for (const auto& [number, second, expected] : cases) {
        node.teamConditionNumber = number;
        node.secondaryTeamConditionTag = second;
        node.operatorType = SkillTreeNode::ConditionTagOperator::None;
        EXPECT_EQ(Total(hero(0), kDamage), expected) << number << second;
    }
}

TEST_F(StatTotalsTest, SourcesAddOrMultiplyAndOnlyTalentsAreCapped) {
    Learn(0, kDamage, 70);
    skills().GetSkill(kDamage)->valueCap = 20;
    Enact(10);
    Hold(1, kDamage, 50, "Team");
    EXPECT_EQ(Total(hero(0), kDamage), 80);
    EXPECT_NEAR(SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(100, hero(0), kDamage).ToDouble_Unsafe(), 198,
                1e-9);
    EXPECT_NEAR(SkillsManager::ApplyTotalMultiplyingIncreaseOnBaseValue(100, hero(0), kDamage).ToDouble_Unsafe(), 1800,
                1e-9);
    EXPECT_EQ(Total(hero(0), AbilityId::FromString("mec_not_listed")), 2);
}

TEST_F(StatTotalsTest, RulesCombineInOrderAndKeepToTheirModeAndWeapons) {
    Enact(1.5f, true);
    Enact(10);
    Enact(2, true).weaponTags = {"Melee"};
    Enact(100).gameMode = GameMode::Raid;
    EXPECT_EQ(Total(hero(0)->rangedWeapon, kDamage), 11.5);
    EXPECT_EQ(Total(hero(0)->meleeWeapon, kDamage), 23);
    MissionManager::instance()->currentMission = AddRunningMission("Test", GameMode::Raid);
    EXPECT_EQ(Total(hero(0)->rangedWeapon, kDamage), 111.5);
}

TEST_F(StatTotalsTest, AnEnemyTypeCountsOnlyItsOwnPerks) {
    Learn(0, kDamage, 100);
    Learn(0, kDamage, 50).enemyType = EnemyType::Frozen;
    Enact(3, true);
    Zombie* zombie = NewZombie();
    EXPECT_EQ(Total(hero(0), kDamage, zombie), 103);
    zombie->ApplyDebuffStates(ZombieDebuff::Frozen, 0, hero(0), 0);
    EXPECT_EQ(Total(hero(0), kDamage, zombie), 153);
    EXPECT_EQ(SkillsManager::GetDamageMultiplierForTargetType(hero(0)->rangedWeapon, EnemyType::Frozen), GVNumber(1.5));
    EXPECT_EQ(SkillsManager::GetDamageMultiplierForTargetType(hero(0)->rangedWeapon, EnemyType::All), GVNumber(6));
}

TEST_F(StatTotalsTest, WeaponEffectsComeFromTalentsAndTrinketsButNotFromTuning) {
    SkillTreeNode& node = Learn(0, AbilityId::WeaponEffect, 0);
    node.weaponEffectToApply = WeaponEffectType::Freeze;
    node.chanceInitial = 5;
    node.teamConditionTag = "Female";
    Learn(0, AbilityId::AbilityPowerModifier, 0).weaponEffectToApply = WeaponEffectType::Stun;
    Hold(1, AbilityId::WeaponEffect, 0, "Team").weaponEffectToApply = WeaponEffectType::Slow;
    const auto effects = skills().GetSkill(AbilityId::WeaponEffect)->GetWeaponEffectSkillValue(hero(0)->rangedWeapon);
    ASSERT_EQ(effects.count(), 2);
    EXPECT_EQ(effects[0].chanceToTriggerCurrent, 15);
    EXPECT_EQ(effects[1].type, WeaponEffectType::Slow);
}

TEST_F(StatTotalsTest, ATrinketWorksForAFighterOnlyWhileHeHoldsIt) {
    const std::shared_ptr<TrinketInstance> helmet = NewTrinket("T_1_C_01").shared_from_this();
    TrinketsManager::EquipTrinketOnHero(hero(0)->data->id(), *helmet);
    RunFrame();
    EXPECT_EQ(hero(0)->trinkets[0], helmet);

    // To a hero who is not in the battle.
    TrinketsManager::EquipTrinketOnHero("H_017_Charlotte", *helmet);
    RunFrame();
    EXPECT_EQ(hero(0)->trinkets[0], nullptr);
}

}  // namespace
