#pragma once

#include "engine/base/OrderedMap.h"
#include "rewards/model/Reward.h"

class MarketItemHolder;

// One of the things that a slot of a client market may draw.
struct MarketItem {
    int GetInStock() const;
    bool IsFree() const;
    bool CanBeBought() const;
    // Hands it over and takes its price. The caller has asked CanBeBought.
    void Sell() const;

    // Owns this item.
    MarketItemHolder* marketItemHolder = nullptr;
    std::string currency;
    int amount = 0;
    int price = 0;
    int limit = 0;
    int vipLimitIncrease = 0;
    std::shared_ptr<Reward> reward;
};

// A slot of a market that is drawn on the device. Its id names a chest, whose rewards are those of its items.
class MarketItemHolder {
public:
    // Null while nothing is drawn.
    std::shared_ptr<MarketItem> GetSaved() const { return saved < 0 || items.empty() ? nullptr : items[saved]; }
    // Null, with nothing changed, when the chest gives none of the items.
    std::shared_ptr<MarketItem> RefreshMarketItem();
    std::shared_ptr<MarketItem> GetMarketItem(const Reward* reward) const;

    std::string itemID;
    List<std::shared_ptr<MarketItem>> items;
    // The index of the drawn item.
    int saved = -1;
    int purchased = 0;
    std::string drawnTag;
};

// By slot id, in the order of the cards.
using MarketSlots = OrderedMap<std::string, std::shared_ptr<MarketItemHolder>>;

// Draws for the slots that have nothing yet.
void DrawEmptySlots(const MarketSlots& slots);
