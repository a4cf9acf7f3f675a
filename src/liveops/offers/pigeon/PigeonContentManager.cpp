#include "liveops/offers/pigeon/PigeonContentManager.h"

#include "rewards/grant/RewardsManager.h"

REGISTER_COMPONENT(PigeonContentManager)

namespace {

constexpr std::string_view kPlainBird = "Bird";

std::shared_ptr<Reward> CargoOf(const std::string& currency, int amount) {
    return std::make_shared<Reward>(RewardsManager::GetRewardTypeFromTagString(currency), currency,
                                    static_cast<float>(amount));
}

}  // namespace

PigeonModel::PigeonModel(const GvOnline::PigeonContentModel& record)
    : type(record.type), reward(CargoOf(record.currency, record.currency_drop_value)) {
    Id = record.id;
    if (record.ad_currency.empty() || record.ad_drop_value < 1) return;
    adReward = CargoOf(record.ad_currency, record.ad_drop_value);
    adRewardWeight = record.ad_drop_weight;
}

bool PigeonContentManager::HasActiveContentOfType(std::string_view type) const {
    return std::ranges::any_of(GetActiveModels(), [&](const auto& entry) { return entry.second->type == type; });
}

std::string PigeonContentManager::ActiveSkin() const {
    for (const auto& [id, pigeon] : GetActiveModels()) {
        if (pigeon->type != kPlainBird) return pigeon->type;
    }
    return "";
}

std::shared_ptr<PigeonModel> PigeonContentManager::CreateContentModel(const GvOnline::PigeonContentModel& record) {
    return std::make_shared<PigeonModel>(record);
}
