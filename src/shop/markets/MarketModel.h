#pragma once

#include "heroes/wallet/CurrencyValue.h"
#include "online/content/ContentModel.h"
#include "online/content/ServerString.h"
#include "shop/markets/MarketSave.h"

class Reward;
namespace GvOnline {
struct MarketModel;
struct MarketSlotModel;
}  // namespace GvOnline

namespace Markets {

// What stands for the currency of a price that the wallet does not pay.
inline constexpr char kFreePrice[] = "FREE";
inline constexpr char kAdPrice[] = "AD";

// One reward on sale, so many times in a run of its market.
class SlotModel {
public:
    explicit SlotModel(const GvOnline::MarketSlotModel& record);

    bool IsFree() const { return cost.currencyId == kFreePrice; }
    bool IsAd() const { return cost.currencyId == kAdPrice; }
    int RemainingPurchases() const { return maxPurchases - slotSaveRef->purchaseCount(); }
    bool IsSoldOut() const { return RemainingPurchases() < 1; }

    void OnSlotPurchased() { ++slotSaveRef->pc; }
    void ResetPurchaseCount() { slotSaveRef->pc = 0; }
    void OnSaveLoaded(std::shared_ptr<ItemSlotSave> slotSave) { slotSaveRef = std::move(slotSave); }

    int slot;
    std::shared_ptr<Reward> slotReward;
    CurrencyValue cost;

private:
    int maxPurchases;
    std::shared_ptr<ItemSlotSave> slotSaveRef = std::make_shared<ItemSlotSave>();
};

// A market, with goods and prices as the server sends them. Every refresh of the manager makes a new model; one that a
// screen or a video still holds shares its counts with the new one while the run lasts.
class MarketModel : public ContentModel<MarketSave> {
public:
    explicit MarketModel(const GvOnline::MarketModel& record);

    void OnSaveLoaded(std::shared_ptr<MarketSave> save) override;
    Routine PreloadAndCacheResources() override;

    std::string Title() const { return title.GetString(); }
    std::string Header() const { return header.GetString(); }
    bool HasFreeItem() const;
    // Whether this player has come far enough for it, and is in its test group.
    bool IsOffered() const;

    List<std::shared_ptr<SlotModel>> slotModels;
    int uiPriority;
    std::string type;
    const Sprite* Icon = nullptr;
    // Empty for none.
    std::string currency1, currency2;

private:
    ServerString title, header;
    std::string iconStr;
    int testCategory;
    std::string required_mission_to_unlock;
};

}  // namespace Markets
