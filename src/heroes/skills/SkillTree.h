#pragma once

#include <array>
#include <string>
#include <string_view>

#include "heroes/skills/SkillTreeNode.h"
#include "heroes/stats/AbilityId.h"

struct SkillTreeEntry;

// A hero's eleven talents. The sixth is the activated ability and the root; a level in a talent unlocks its neighbours.
// All game modes share the one tree: the hero's record replays the levels of the active mode into it.
class SkillTree {
public:
    static constexpr int talentNumber = 11;
    static constexpr int kAbilityIndex = 5;
    static constexpr int kMostSkillPoints = 100;

    SkillTree();
    SkillTree(const SkillTree&) = delete;
    SkillTree& operator=(const SkillTree&) = delete;

    void LoadTalentTreeParameters(const std::string& heroId);
    // A line for each node: its number, then which others a level in it unlocks.
    void LoadSkillTreeStructure(std::string_view text);
    void LoadRows(const std::string& heroId, const List<SkillTreeEntry>& rows);

    // What a hero can earn. Some trees hold fewer levels than others.
    int MostPoints() const;
    // Unspent points, as of the last count.
    int points() const { return points_; }
    void RefreshAvailableSkillPoints(const HeroData& heroData);
    void AddPoint(const HeroData& heroData, SkillTreeNode& node, bool userAction);
    bool AddPointInternal(const HeroData& heroData, SkillTreeNode& node, bool userAction);
    // Replays saved levels, one for each node, into a tree that has just been reset.
    void AddPoints(const HeroData& heroData, List<int> pointsToAdd);
    void ResetSkillTree(const HeroData& heroData);
    void EnsureAbilityUnlocked();
    void RecomputeUnlocks();

    // Null when no talent has the mechanic.
    SkillTreeNode* GetFirstNodeForSkill(AbilityId id);

    // A team condition may hold any characters.
    static bool ValidateConditionChars(std::string_view) { return true; }
    static bool ValidateConditionCharsForBoolean(std::string_view) { return true; }

    // Node number k is at index k - 1.
    std::array<SkillTreeNode, talentNumber> skills;

private:
    SkillTreeNode& NodeNumber(int number) { return skills.at(number - 1); }
    template <class Enter, class LeadsTo>
    void WalkFromAbility(Enter enter, LeadsTo leadsTo);

    int points_ = 0;
};
