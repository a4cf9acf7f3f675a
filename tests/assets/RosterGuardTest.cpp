#include <regex>

#include "core/tables/GearTables.h"
#include "core/tables/LiveOpsTables.h"
#include "core/tables/SkillTables.h"
#include "core/tables/TutorialTables.h"
#include "engine/base/Assets.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/Skill.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"
#include "online/content/ContentRecords.h"
#include "rewards/model/Reward.h"
#include "support/GameTest.h"

namespace {

// What must hold of the heroes as a whole.
class RosterGuard : public GameTest {
protected:
    struct ScheduleRule {
        FIELDS(item_id, everyHours)

        std::string item_id;
        int everyHours = 0;
    };

    // The events, towers and markets that come again and again, and give that hero's shards without a purchase.
    static List<std::string> FreeSourcesOf(const std::string& heroId) {
        static const auto events = FromJson<GvOnline::EventsPayload>(Assets::Read("server/content/events.json"));
        static const auto markets = FromJson<GvOnline::MarketPayload>(Assets::Read("server/content/markets.json"));
        OrderedSet<std::string> givers;
        for (const auto& event : events.data) {
            for (const auto& tier : event.rewards) {
                if (tier.tag1 == heroId && tier.value > 0 && tier.restriction.empty()) givers.Add(event.id);
            }
        }
        for (const auto& market : markets.data) {
            for (const auto& slot : market.slots) {
                if (slot.tag1 == heroId && slot.cost_currency != ItemIds::kSugarloaf) givers.Add(market.id);
            }
        }
        for (const ToBNodeEntry& node : ToBNodesData::Get().list) {
            if (node.Reward_Tag1 == heroId) givers.Add(node.ID);
        }

        List<std::string> sources;
        for (const auto& rule : FromJson<List<ScheduleRule>>(Assets::Read("server/schedule.json"))) {
            if (rule.everyHours > 0 && givers.Contains(rule.item_id)) sources.push_back(rule.item_id);
        }
        return sources;
    }

    // Empty when the hero's file names none.
    static std::string WonIn(const std::string& heroId) {
        const std::string file = heroId.substr(std::size("H_000_") - 1) + ".py";
        const std::string text = Files::Read(Assets::root().parent_path() / "tools/heroes/roster" / file);
        std::smatch match;
        return std::regex_search(text, match, std::regex("won_in=\"(\\w+)\"")) ? match.str(1) : "";
    }
};

}  // namespace

TEST_F(RosterGuard, AHeroWhoDoesNotDropIsWonWhereTheirFileSays) {
    Launch();
    for (const auto& [id, hero] : HeroesManager::heroRoster()) {
        if (hero->canDrop()) continue;
        const std::string wonIn = WonIn(id);
        ASSERT_NE(wonIn, "") << id;
        EXPECT_THAT(FreeSourcesOf(id), testing::Contains(testing::StartsWith(wonIn))) << id;
    }
}

TEST_F(RosterGuard, ACityPaysTheHeroWhomItsGoalPromises) {
    Launch();
    for (const GoalsEntry& goal : GoalsData::Get().list) {
        if (goal.Unlock_Action_Id != "MeetRecruit") continue;
        const Mission* city = MissionManager::FindMission(goal.Mission_Id);
        ASSERT_TRUE(city) << goal.Goal_Id;
        EXPECT_EQ(city->GetFinalReward()->GetPrimaryTag(), goal.Goal_Complete_Title) << goal.Goal_Id;
    }
}

// One written in percent would take off as much as the battle allows.
TEST_F(RosterGuard, DamageReductionsAreFractions) {
    Launch();
    for (const auto& [id, hero] : HeroesManager::heroRoster()) {
        for (const SkillTreeNode& node : hero->skillTree().skills) {
            if (node.skill->skillID != AbilityId::DamageReduction) continue;
            EXPECT_LT(node.valueInitial + node.valueIncrement * static_cast<float>(node.maxLevel - 1), 0.9f) << id;
        }
    }
}

TEST_F(RosterGuard, PerksAnswerJustTheEventsThatTheBattleRaises) {
    using enum BuffEventType;
    const List<BuffEventType> neverRaised{on_own_instakill,
                                          on_any_primary_combat_start,
                                          on_own_primary_combat_start,
                                          on_other_primary_combat_start,
                                          on_any_power_combat_start,
                                          on_own_power_combat_start,
                                          on_other_power_combat_start};
    Launch();
    List<BuffEventType> answered;
    for (const SkillTreeHeroEntry& tree : SkillTreeData::Get().list) {
        for (const SkillTreeEntry& talent : tree.list) answered.push_back(talent.event_trigger);
    }
    for (const TrinketAbilityEntry& ability : TrinketAbilitiesData::Get().list)
        answered.push_back(ability.event_trigger);
    for (const BuffEventType event : EnumValues<BuffEventType>())
        EXPECT_NE(answered.Contains(event), neverRaised.Contains(event)) << EnumName(event);
}
