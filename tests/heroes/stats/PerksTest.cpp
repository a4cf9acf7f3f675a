/*
 * Tests the perks outside battle: skill trees, trinket abilities and rules, first their arithmetic
 * and then the shipped data. Replay sets Walt's level, resets his tree and reapplies a saved list
 * of points, so one call shows which points survive. The rule tests change levels, costs and
 * missions directly and watch cost, value and blocking respond. The last test goes over all
 * heroes, trinkets and rules in both languages to find missing text, icons, skills or costs.
 */
#include "core/locale/Locale.h"
#include "core/tables/Tables.h"
#include "engine/base/Strings.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/SkillsManager.h"
#include "support/GearTest.h"
#include "support/MissionSupport.h"

namespace {

class PerksTest : public GearTest {
protected:
    // The reset comes before the points, so calls do not build on each other. The saved list may
    // be shorter than the tree, as the result has a level for each node either way.
    static List<int> Replay(int heroLevel, const List<int>& saved) {
        walt().HeroSave().heroMaxLevel = heroLevel;
        walt().skillTree().ResetSkillTree(walt());
        walt().skillTree().AddPoints(walt(), saved);
        List<int> levels;
        for (const SkillTreeNode& node : walt().skillTree().skills) levels.push_back(node.currentLevel);
        return levels;
    }
    static RulesManager& rules() { return *RulesManager::instance(); }
};

TEST_F(PerksTest, AReplayFollowsTheLinksAndKeepsToThePointsAndHeroLevels) {
    Launch();
    // The point saved for node 0 is dropped, because none of the nodes leading to it has been
    // started.
    EXPECT_EQ(Replay(10, {1, 0, 0, 0, 0, 3}), (List<int>{0, 0, 0, 0, 0, 3, 0, 0, 0, 0, 0}));
    // Node 0 stays shut at hero level 19 although its neighbour, node 2, has a point. One level
    // more opens it in the next line. Node 5 shows level 1 without any saved point.
    EXPECT_EQ(Replay(19, {1, 0, 1, 0, 2}), (List<int>{0, 0, 1, 0, 2, 1, 0, 0, 0, 0, 0}));
    EXPECT_EQ(Replay(20, {1, 0, 1, 0, 2}), (List<int>{1, 0, 1, 0, 2, 1, 0, 0, 0, 0, 0}));
    // Nine points are asked for node 4, but a level 3 hero can pay for two.
    EXPECT_EQ(Replay(3, {0, 0, 0, 0, 9, 1}), (List<int>{0, 0, 0, 0, 2, 1, 0, 0, 0, 0, 0}));
    // Huge saved values stop at each node's own limit, 9 or 10 for node 5, instead of overflowing,
    // and they use up every point.
    EXPECT_EQ(Replay(150, List<int>(11, INT32_MAX)), (List<int>{9, 9, 9, 9, 9, 10, 9, 9, 9, 9, 9}));
    EXPECT_EQ(walt().skillTree().points(), 0);
}

TEST_F(PerksTest, EveryHeroCanSpendAllPoints) {
    Launch();
    for (const auto& [id, hero] : HeroesManager::heroRoster()) {
        hero->HeroSave().heroMaxLevel = 150;
        hero->skillTree().ResetSkillTree(*hero);
        // Makes sure there was something to spend, otherwise the zero below would prove nothing.
        EXPECT_GT(hero->skillTreePoints(), 90) << id;
        hero->skillTree().AddPoints(*hero, List<int>(11, INT32_MAX));
        EXPECT_EQ(hero->skillTreePoints(), 0) << id;
    }
}

TEST_F(PerksTest, SpendingUnlocksNeighboursAndIsDescribed) {
    Launch();
    Replay(30, {});
    auto& nodes = walt().skillTree().skills;
    EXPECT_EQ(nodes[4].GetDescription(true), "Has 15% more health.");
    EXPECT_FALSE(nodes[2].IsUnlocked(walt()));
    walt().skillTree().AddPoint(walt(), nodes[4], true);
    EXPECT_TRUE(nodes[2].IsUnlocked(walt()) && nodes[7].IsUnlocked(walt()));
    // Only direct neighbours open: node 0 lies behind node 2, which has no point yet.
    EXPECT_FALSE(nodes[0].IsUnlocked(walt()));
    EXPECT_EQ(walt().HeroSave().skillPoints[4], 1);
    // Negative values are described by their size, so -10 and -5 appear as 10 and (+5). The green
    // part is the gain of the next level.
    nodes[4].valueInitial = -10;
    nodes[4].valueIncrement = -5;
    EXPECT_EQ(nodes[4].GetDescription(true), "Has 10<color=green>(+5)</color>% more health.");
    EXPECT_EQ(nodes[0].GetDescription(false), "Takes 15% less damage during TOW ZONE.");
    // An unfinished placeholder must give a readable error instead of a description. Index 6 is
    // the position of the brace in this text.
    nodes[4].descriptionID = "stray {";
    EXPECT_TRUE(
        nodes[4].GetDescription(false).starts_with("<color=red>Invalid characters in Skill H_018_Billings - index 6"));

    const TrinketAbility& ability = TrinketsManager::GetTrinketModel("T_1_C_01")->abilities[0];
    // The value starts at 10 and grows by 5 with each star after the first: 20 at three stars, 30
    // at five. No star reads like one star, and at five there is no further gain to show.
    EXPECT_EQ(ability.GetDescriptionForStars(0, true), "10% more health.");
    EXPECT_EQ(ability.GetDescriptionForStars(3, true), "20<color=green>(+5)</color>% more health.");
    EXPECT_EQ(ability.GetDescriptionForStars(5, true), "30% more health.");
    EXPECT_EQ(ability.GetValueStringForStars(2), "15 ");
    EXPECT_EQ(TrinketsManager::GetTrinketModel("T_1_L_09")->abilities[0].GetValueStringForStars(2), "12.5% ");
}

TEST_F(PerksTest, ARuleGainsOneLevelAtItsDiscountedCost) {
    Launch();
    Rule& rule = *rules().rules.At("Rule_KeepItOiled");
    Rule& discount = *rules().rules.At("Rule_BendTheRules");
    profile().rlManagerData.ruleUpgradeCosts = {30, 30, 30, 30};
    discount.isUnlocked = true;
    discount.currentLevel = 95;
    // A discount of 95 percent would leave 1.5 of 30, but the cost does not fall below a tenth,
    // which is 3.
    EXPECT_EQ(rule.GetTotalUpgradeCost(), 3);
    discount.currentLevel = 25;
    rule.AddNuggets(18);
    // A quarter off 30 is 22.5, taken as 22, so 18 paid leaves 4.
    EXPECT_EQ(rule.GetActualUpgradeCost(), 4);
    EXPECT_EQ(rule.GetValue(), GVNumber(1));
    // Every payment of 100 is far above the cost but gains one level only, and the surplus is not
    // carried over. Three levels at 15 percent each give 1.15 cubed, or 1.520875.
    for (int i = 0; i < 3; ++i) rule.AddNuggets(100);
    EXPECT_EQ(rule.currentNugets, 0);
    EXPECT_NEAR(rule.GetValue().ToDouble_Unsafe(), 1.520875, 1e-6);
    rule.maxLevel = 3;
    EXPECT_FALSE(rule.AddNuggets(100) || rules().CanUpgradeRule(rule));
}

TEST_F(PerksTest, ARuleWaitsForItsMissionAndParentsUntilItIsStarted) {
    Launch();
    Rule& rule = *rules().rules.At("Rule_SwingFirst");
    Rule& parent = *rules().rules.At("Rule_KeepItOiled");
    parent.currentLevel = 3;
    EXPECT_TRUE(rules().IsRuleBlocked(rule));
    AddRunningMission(rule.unlockMissionId)->save->finished = true;
    EXPECT_FALSE(rules().IsRuleBlocked(rule));
    // Level 3 of the parent is needed as well as the finished mission, so one level less blocks
    // the rule again. Once the rule has a level of its own, neither condition counts.
    parent.currentLevel = 2;
    EXPECT_TRUE(rules().IsRuleBlocked(rule));
    rule.currentLevel = 1;
    EXPECT_FALSE(rules().IsRuleBlocked(rule));
}

TEST_F(PerksTest, TheShippedPerksAreWholeInBothLanguages) {
    Launch();
    // These characters do not belong in finished text: an underscore suggests a raw id, a brace an
    // unfilled placeholder, and an angle bracket markup such as the red error message.
    const auto expectText = [](const std::string& text) { EXPECT_EQ(text.find_first_of("_{}<"), text.npos) << text; };
    for (const char* language : {"en_US", "ru_RU"}) {
        Locale::SetLocale(language);
        for (const auto& [id, hero] : HeroesManager::heroRoster()) {
            SkillTree& tree = hero->skillTree();
            EXPECT_EQ(tree.GetFirstNodeForSkill(AbilityId::HeroAbility), &tree.skills[5]) << id;
            for (const SkillTreeNode& node : tree.skills) {
                EXPECT_TRUE(node.skill && node.icon) << id;
                expectText(Locale::GetString(node.titleID) + node.GetDescription(false));
            }
        }
        for (const auto& [id, model] : TrinketsManager::trinketModels) {
            EXPECT_FALSE(model->abilities.empty()) << id;
            for (const TrinketAbility& ability : model->abilities) {
                EXPECT_TRUE(SkillsManager::instance()->GetSkill(ability.abilityId) && Sprite::Find(ability.iconName))
                    << id;
                expectText(Locale::GetString(ability.titleId) + ability.GetDescriptionForStars(1, false));
            }
        }
        for (const auto& [id, rule] : rules().rules) {
            expectText(Locale::GetString(id) + Locale::GetString(rule->shortDescriptionId) +
                       Locale::GetString(rule->descriptionID, 1, 2));
            EXPECT_TRUE(SkillsManager::instance()->GetSkill(AbilityId::FromString(rule->abilityId))) << id;
            // A copy takes the level, so the shipped rule stays as it was. One level below the
            // maximum is the last step that can be bought, and it must still have a price.
            Rule nearlyDone = *rule;
            nearlyDone.currentLevel = rule->maxLevel - 1;
            EXPECT_GT(nearlyDone.GetTotalUpgradeCost(), 0) << id;
        }
    }
}

}  // namespace
