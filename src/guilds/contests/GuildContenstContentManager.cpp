#include "guilds/contests/GuildContenstContentManager.h"

#include "state/startup/GameLoadingManager.h"

REGISTER_COMPONENT(GuildContenstContentManager)

std::shared_ptr<GuildContestModel> GuildContenstContentManager::FirstActiveContest() {
    if (!exists() || instance()->GetActiveModels().empty()) return nullptr;
    return instance()->GetActiveModels().begin()->second;
}

ContentSaveMaps* GuildContenstContentManager::diskSaves() const {
    return &GameLoadingManager::instance()->contestDiskSaves;
}
