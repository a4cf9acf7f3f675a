#include "tutorial/FTUEManager.h"

#include "state/startup/GameLoadingManager.h"

REGISTER_COMPONENT(FTUEManager)

FtueProgress& FTUEManager::ftueProgess() const {
    return GameLoadingManager::instance()->ftueProgess;
}
