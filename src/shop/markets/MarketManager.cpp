/*
 * Plugs markets into the shared schedule manager by saying where their saves lie and how a server
 * record becomes a model, and finds an active market by its type name.
 */
#include "shop/markets/MarketManager.h"

#include "state/startup/GameLoadingManager.h"

REGISTER_COMPONENT(MarketManager)

std::shared_ptr<Markets::MarketModel> MarketManager::FindByType(std::string_view type) const {
    for (const auto& [id, market] : GetActiveModels()) {
        if (market->type == type) return market;
    }
    return nullptr;
}

ContentSaveMaps* MarketManager::diskSaves() const {
    return &GameLoadingManager::instance()->marketDiskSaves;
}

std::shared_ptr<Markets::MarketModel> MarketManager::CreateContentModel(const GvOnline::MarketModel& record) {
    return std::make_shared<Markets::MarketModel>(record);
}
