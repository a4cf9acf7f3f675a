#pragma once

#include "core/enums/GameMode.h"
#include "core/singletons/LoomSingleton.h"

class RuleSet;

struct RuleSetPair {
    GameMode gameMode = GameMode::Global;
    Ref<RuleSet> ruleSet;

    FIELDS(gameMode, ruleSet)
};

// Knows which game modes are played under a rule set.
class GameModeManager : public LoomSingleton<GameModeManager> {
public:
    // Null for a mode that has none.
    RuleSet* GetGameRules(GameMode mode) const;

    FIELDS(rules, cruxBlock)

    List<RuleSetPair> rules;
    // What the tournament adds to the battle screen.
    Ref<GameObject> cruxBlock;

private:
    void OnStart() override;
};
