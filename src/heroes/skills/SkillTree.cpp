/*
 * Turns a hero's table rows into a graph of talents and spends his points on it. Loading lays out
 * the bare graph first and then fills its nodes from the rows, so a load also wipes levels and
 * locks. Saved levels come back through ResetSkillTree followed by AddPoints, which walks outward
 * from the ability and spends them through the same AddPointInternal that serves AddPoint. Unspent
 * points are derived from the hero's level and the nodes' levels, so points_ is only as fresh as
 * the last recount or spending.
 */
#include "heroes/skills/SkillTree.h"

#include "battle/driver/LevelManager.h"
#include "core/events/NotificationCenter.h"
#include "core/tables/Tables.h"
#include "engine/base/Strings.h"
#include "heroes/roster/HeroData.h"
#include "heroes/stats/SkillsManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/TasksManager.h"

namespace {

// The ability, 6, opens 5 and 7. These are joined by two arcs, one over nodes 1 to 4 and the other over 8 to 11.
constexpr std::string_view kSkillTreeStructure =
    "6,5,7\r\n1,2,3\r\n2,1,4\r\n3,1,5\r\n4,2,7\r\n5,3,8\r\n7,4,9\r\n8,10,5\r\n9,11,7\r\n10,11,8\r\n11,9,10";
// Used when a row gives a cap_stack below 1, which would otherwise leave no room for even one
// buff.
constexpr int kDefaultCapStack = 100;

// An empty cell becomes an empty list, not a list that holds one empty tag.
TagList OneWord(const std::string& word) {
    return word.empty() ? TagList() : TagList{word};
}

// FromString reports an empty text as an error, but a row may name no secondary mechanic, so that
// case is answered here first.
Skill* CataloguedSkill(const std::string& mechanic) {
    return mechanic.empty() ? nullptr : SkillsManager::instance()->GetSkill(AbilityId::FromString(mechanic));
}

void ApplyRow(SkillTreeNode& node, const SkillTreeEntry& row) {
    node.secondarySkill = CataloguedSkill(row.secondary_ability_id);
    node.buffDurationType = row.skill_duration_type;
    node.buffEventType = row.event_trigger;
    node.enemyType = row.enemy_type;
    node.zombieDebuff = row.zombie_debuff;
    node.weaponEffectToApply = row.weapon_effect_to_apply;
    node.heroMinLevel = row.hero_min_level;
    node.maxLevel = row.max_level;
    node.valueInitial = row.value_initial;
    node.valueIncrement = row.value_increment;
    node.secondaryValueInitial = row.secondary_value_initial;
    node.secondaryValueIncrement = row.secondary_value_increment;
    node.chanceInitial = row.chance_initial;
    node.chanceIncrement = row.chance_increment;
    node.timerInitial = row.timer_initial;
    node.timerIncrement = row.timer_increment;
    node.capStack = row.cap_stack < 1 ? kDefaultCapStack : row.cap_stack;
    node.capValue = row.cap_value;
    node.heroTags = OneWord(row.hero_tag);
    node.weaponTags = OneWord(row.weapon_tag);
    node.teamConditionTag = row.team_condition_tag;
    node.teamConditionNumber = row.team_condition_number;
    // Stored as raw text. The fresh node's operatorType is None, so DoChecks will parse the tag
    // later.
    node.secondaryTeamConditionTag = row.team_condition_tag_2;
    node.icon = row.skillIcon;
}

}  // namespace

SkillTree::SkillTree() {
    LoadSkillTreeStructure(kSkillTreeStructure);
}

void SkillTree::LoadTalentTreeParameters(const std::string& heroId) {
    const List<SkillTreeEntry>* rows = SkillTreeData::Get().GetSkillTree(heroId);
    // The tree keeps what it held before when the table has nothing for the hero.
    if (!rows) return Errors::Report(heroId, "the skill tree table has no rows for this hero");
    LoadRows(heroId, *rows);
}

void SkillTree::LoadSkillTreeStructure(std::string_view text) {
    int line = 0;
    for (const std::string& lineText : Strings::Split(text, "\n")) {
        const List<std::string> numbers = Strings::Split(lineText, ",");
        // Assigning a fresh node clears its level, lock, skills and parsed condition along with
        // its old neighbours.
        SkillTreeNode& node = NodeNumber(Strings::Parse<int>(numbers[0])) = {};
        node.skillTree = this;
        // Counts lines, not node numbers: node 6 comes first and gets 1, while node 1 gets 2.
        node.nodeIndex = ++line;
        if (line == 1) node.Unlock();
        for (int i = 1; i < numbers.count(); ++i) node.unlocks.push_back(Strings::Parse<int>(numbers[i]));
    }
}

void SkillTree::LoadRows(const std::string& heroId, const List<SkillTreeEntry>& rows) {
    LoadSkillTreeStructure(kSkillTreeStructure);
    if (rows.count() > talentNumber)
        Errors::Report(heroId, "the skill tree table has more rows than a tree has talents");
    // Rows follow the node numbers, so row 0 fills node 1. Nodes past the last row keep only their
    // layout.
    for (int i = 0; i < std::min(rows.count(), talentNumber); ++i) {
        SkillTreeNode& node = skills[i];
        node.heroId = heroId;
        node.skill = CataloguedSkill(rows[i].ability_id);
        if (!node.skill) continue;
        ApplyRow(node, rows[i]);
        node.titleID = Format("SkillT_{0}{1}", heroId, i + 1);
        node.descriptionID = Format("S_{0}{1}", heroId, i + 1);
    }
}

int SkillTree::MostPoints() const {
    int levels = 0;
    for (const SkillTreeNode& node : skills) levels += node.maxLevel;
    return std::min(levels, kMostSkillPoints);
}

// The hero's level, held between 1 and what the tree can absorb, less the levels already taken.
// With a heroMaxLevel of 12, the ability at 1 and one other talent at 3, 8 points remain.
// std::clamp needs MostPoints to be at least 1.
void SkillTree::RefreshAvailableSkillPoints(const HeroData& heroData) {
    points_ = std::clamp(heroData.heroMaxLevel(), 1, MostPoints());
    for (const SkillTreeNode& node : skills) points_ -= node.currentLevel;
}

// The rest of the game hears of it only when a level was really gained; a refused upgrade stays
// silent.
void SkillTree::AddPoint(const HeroData& heroData, SkillTreeNode& node, bool userAction) {
    if (!AddPointInternal(heroData, node, userAction)) return;
    NotificationCenter::PostNotification("SkillPointSpent", this);
    NotificationCenter::PostNotification("InvalidateCache");
    TasksManager::Advance("level_up_X_skills");
    FTUEManager::instance()->SkillPointAssigned();
}

// Raises the node by one level if the points and maxLevel allow it, then opens its neighbours. The
// node's own lock is not consulted, so the caller must check it first, as AddPoints does. With a
// point to spare, a node already at its maximum costs nothing and gives false, yet still opens its
// neighbours.
bool SkillTree::AddPointInternal(const HeroData& heroData, SkillTreeNode& node, bool userAction) {
    RefreshAvailableSkillPoints(heroData);
    if (points_ < 1) return false;

    const bool reported = userAction && !LevelManager::instance()->IsCRUXMissionOngoing();
    const bool rises = node.currentLevel < node.maxLevel;
    if (rises) {
        ++node.currentLevel;
        --points_;
        if (reported) AnalyticsManager::instance()->SendSkillUpgradeEvent(node);
    }
    if (node.currentLevel == 0) return false;

    for (const int number : node.unlocks) {
        SkillTreeNode& neighbour = NodeNumber(number);
        // Must be read before Unlock, or a newly opened neighbour could not be told from an old
        // one.
        const bool wasUnlocked = neighbour.IsUnlocked(heroData);
        neighbour.Unlock();
        if (reported && !wasUnlocked) AnalyticsManager::instance()->SendSkillUnlockEvent(neighbour);
    }
    return rises;
}

// Depth first. After enter(index), the walk goes on to each neighbour for which leadsTo(node, neighbour) holds.
template <class Enter, class LeadsTo>
void SkillTree::WalkFromAbility(Enter enter, LeadsTo leadsTo) {
    std::array<bool, talentNumber> visited{};
    List<int> stack{kAbilityIndex};
    while (!stack.empty()) {
        const int index = stack.back();
        stack.pop_back();
        // A node is marked when it leaves the stack, not when it is pushed, so it can wait there
        // twice and be entered twice. With every talent levelled the order is 6, 7, 9, 11, 10, 8,
        // 5, 3, 1, 2, 4, then 4 and 5 again. The enter callback must therefore tolerate a second
        // call.
        visited[index] = true;
        enter(index);
        // Tested after enter, so leadsTo sees the levels and unlocks that enter has just made.
        for (const int number : skills[index].unlocks) {
            if (!visited[number - 1] && leadsTo(skills[index], NodeNumber(number))) stack.push_back(number - 1);
        }
    }
}

// Uses up its own copy of the saved levels. Those that cannot be reached, exceed maxLevel or find
// no points left are dropped.
void SkillTree::AddPoints(const HeroData& heroData, List<int> pointsToAdd) {
    if (pointsToAdd.empty()) return;
    pointsToAdd.resize(talentNumber);
    // The reset has given the ability its first level.
    if (pointsToAdd[kAbilityIndex] > 0) --pointsToAdd[kAbilityIndex];

    const auto replay = [&](int index) {
        // Taking the count out leaves 0 behind, so a second visit to the node spends nothing.
        int levels = skills[index].IsUnlocked(heroData) ? std::exchange(pointsToAdd[index], 0) : 0;
        while (levels > 0 && AddPointInternal(heroData, skills[index], false)) --levels;
    };
    WalkFromAbility(replay, [&](const SkillTreeNode& node, const SkillTreeNode& neighbour) {
        return node.IsUnlocked(heroData) && neighbour.IsUnlocked(heroData);
    });
    NotificationCenter::PostNotification("SkillPointSpent", this);
}

// The ability's first level must be in place before the count, because it costs a point: of 10
// points, 9 remain.
void SkillTree::ResetSkillTree(const HeroData& heroData) {
    for (SkillTreeNode& node : skills) node.currentLevel = 0;
    EnsureAbilityUnlocked();
    RefreshAvailableSkillPoints(heroData);
}

void SkillTree::EnsureAbilityUnlocked() {
    skills[kAbilityIndex].currentLevel = std::max(skills[kAbilityIndex].currentLevel, 1);
    RecomputeUnlocks();
}

// Derives the locks from the levels alone. The walk goes on only from nodes with a level, so with
// just the ability at 1, nodes 5, 6 and 7 end up unlocked. A levelled node without such a path
// from the ability stays locked.
void SkillTree::RecomputeUnlocks() {
    for (SkillTreeNode& node : skills) node.Lock();
    WalkFromAbility([this](int index) { skills[index].Unlock(); },
                    [](const SkillTreeNode& node, const SkillTreeNode&) { return node.currentLevel >= 1; });
}

// Compares primary mechanics only, in node order; a talent that has the mechanic as its secondary
// one is not found.
SkillTreeNode* SkillTree::GetFirstNodeForSkill(AbilityId id) {
    for (SkillTreeNode& node : skills) {
        if (node.skill && node.skill->skillID == id) return &node;
    }
    return nullptr;
}
