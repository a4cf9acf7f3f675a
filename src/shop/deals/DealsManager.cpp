#include "shop/deals/DealsManager.h"

#include "state/startup/GameLoadingManager.h"

REGISTER_COMPONENT(DealsManager)

List<std::shared_ptr<DealModel>> DealsManager::OfType(const Models& deals, DealModel::Type type) {
    List<std::shared_ptr<DealModel>> kept = deals.Values();
    kept.RemoveIf([&](const auto& deal) { return deal->tag != type || !deal->IsValidFromAbTest(); });
    kept.Sort([](const auto& a, const auto& b) { return a->iapProduct->uiPrio < b->iapProduct->uiPrio; });
    return kept;
}

std::optional<int> DealsManager::GetNumberOfPurchases(std::string_view dealId) const {
    const auto deal = GetAllModels().ValueOr(dealId);
    return deal ? std::optional(deal->iapProduct->noPurchased) : std::nullopt;
}

int64_t DealsManager::GetRun(std::string_view dealId) const {
    const auto deal = GetAllModels().ValueOr(dealId);
    return deal ? deal->activeInstanceId() : 0;
}

ContentSaveMaps* DealsManager::diskSaves() const {
    return &GameLoadingManager::instance()->dealDiskSaves;
}

std::shared_ptr<DealModel> DealsManager::CreateContentModel(const GvOnline::DealOnlineModel& record) {
    return std::make_shared<DealModel>(record);
}
