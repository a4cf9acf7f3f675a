#include "heroes/roster/HeroGameModeHelper.h"

#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"

namespace {

List<HeroGameModeEnum> overrideActiveModeStack;

void ClearModeOverrides() {
    overrideActiveModeStack.clear();
}

}  // namespace

ON_ENGINE_RESET(ClearModeOverrides)

HeroGameModeEnum HeroGameModeHelper::ActiveMode() {
    if (!overrideActiveModeStack.empty()) return overrideActiveModeStack.back();
    const Mission* mission = MissionManager::CurrentMission();
    return mission && mission->gameMode() == GameMode::Crux ? HeroGameModeEnum::eCrux : HeroGameModeEnum::eMain;
}

void HeroGameModeHelper::Push(HeroGameModeEnum mode) {
    overrideActiveModeStack.push_back(mode);
}

void HeroGameModeHelper::Pop() {
    overrideActiveModeStack.RemoveAt(overrideActiveModeStack.count() - 1);
}
