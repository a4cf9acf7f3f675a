#include "battle/modes/GameModeManager.h"

#include "battle/modes/RuleSet.h"

REGISTER_COMPONENT(GameModeManager)

RuleSet* GameModeManager::GetGameRules(GameMode mode) const {
    const auto pair = std::ranges::find(rules, mode, &RuleSetPair::gameMode);
    return pair == rules.end() ? nullptr : pair->ruleSet.get();
}

void GameModeManager::OnStart() {
    if (cruxBlock) cruxBlock->SetActive(false);
}
