#include "ui/menus/UserInputManager.h"

#include "engine/scene/Engine.h"

namespace {

void ClearButtonBus() {
    UserInputManager::onButtonClick.Clear();
    UserInputManager::onButtonDown.Clear();
    UserInputManager::onButtonUp.Clear();
    UserInputManager::onButtonExit.Clear();
}

}  // namespace

ON_ENGINE_RESET(ClearButtonBus)
