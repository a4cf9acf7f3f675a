/*
 * Reports what the player gains and spends in the shops, at summons and on speed-ups, and what
 * happens to bundles and adverts. A purchase or summon fills an event record and attaches an
 * economy change, which is a list of items with a type, a name and a signed amount. The
 * CreateEconomyChange overloads build it, and lists have equal tags or ids summed first. Bundle
 * and advert events carry no economy change. Nothing is kept between calls, so the senders can be
 * called in any order.
 */
#include "engine/text/Utf8.h"
#include "heroes/wallet/ItemIds.h"
#include "rewards/chests/Chest.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/summons/SummonData.h"
#include "shop/bundles/BundleModel.h"
#include "telemetry/analytics/AnalyticsEvents.h"
#include "telemetry/analytics/AnalyticsManager.h"

namespace {

// The price comes in positive and is turned negative here, while the gains keep their sign. With a
// price of 20 and a gain of 500 nuggets, the change holds sugarloafs at -20 and nuggets at 500.
void SendSugarloafPurchase(std::string_view page, int position, int64_t price,
                           const AnalyticsManager::Currencies& gains = {}) {
    AnalyticsEvents::PurchaseItem event;
    event.page = page;
    event.currency_type = ItemIds::kSugarloaf;
    event.position = position;
    AnalyticsManager::Currencies moved{{ItemIds::kSugarloaf, -price}};
    moved.Append(gains);
    event.Send(AnalyticsManager::CreateEconomyChange(moved));
}

// The record is taken by value, so a field that the caller has already set, such as shown_auto,
// goes out with the rest. Reading the bundle and sending share one guarded block: if a read
// throws, no half-filled event leaves.
template <class Record>
void SendAboutBundle(Record event, const BundleModel& bundle) {
    Harmlessly([&] {
        event.bundle_id = bundle.bundleId;
        // Whole hours with the fraction cut off: 36.5 hours become 36, and anything under one hour
        // becomes 0.
        event.bundle_duration = Math::TruncateToInt(bundle.duration.totalHours());
        event.sku = bundle.iapId();
        event.Send();
    });
}

}  // namespace

void AnalyticsManager::AddEconomyObjectToList(EconomyObjects& o_economyObjects, std::string_view i_type,
                                              std::string_view i_name, int64_t i_valueChange) {
    o_economyObjects.push_back({std::string(i_type), std::string(i_name), std::to_string(i_valueChange)});
}

void AnalyticsManager::AddEconomyObjectsToList(EconomyObjects& o_economyObjects, const Rewards& i_fromRewards) {
    struct Total {
        RewardType type = RewardType::Invalid;
        float amount = 0;
    };
    OrderedMap<std::string, Total> totals;
    for (const auto& reward : i_fromRewards) {
        if (!reward) continue;
        // A tag met for the first time starts from 0. Later rewards with the same tag add to it,
        // and the type of the last one stands for the whole sum.
        Total& total = totals[reward->GetPrimaryTag()];
        total = {reward->rewardType, total.amount + reward->value};
    }
    // Fractions are cut once, after summing: two rewards of 0.6 give 1.2 and are reported as 1,
    // where cutting each one first would give 0.
    for (const auto& [tag, total] : totals)
        AddEconomyObjectToList(o_economyObjects, EnumName(total.type), tag, Math::TruncateToLong(total.amount));
}

void AnalyticsManager::AddEconomyObjectsToList(EconomyObjects& o_economyObjects, const Currencies& i_fromCurrency,
                                               bool i_isSubstracting) {
    OrderedMap<std::string, int64_t> totals;
    // Entries of 30 and 20 with the same id become a single 50, or -50 when subtracting.
    for (const CurrencyValue& currency : i_fromCurrency) totals[currency.currencyId] += currency.value;
    for (const auto& [id, total] : totals) {
        AddEconomyObjectToList(o_economyObjects, EnumName(RewardsManager::GetRewardTypeFromTagString(id)), id,
                               i_isSubstracting ? -total : total);
    }
}

// Gains come first, then the costs with their sign turned. The two sides are summed apart, so a
// currency that is both won and paid appears twice and is not netted.
AnalyticsManager::Change AnalyticsManager::CreateEconomyChange(const Rewards& i_fromRewards,
                                                               const Currencies& i_withCost) {
    Quillstone::EconomyChange change;
    AddEconomyObjectsToList(change.items, i_fromRewards);
    AddEconomyObjectsToList(change.items, i_withCost, true);
    return change;
}

AnalyticsManager::Change AnalyticsManager::CreateEconomyChange(const Currencies& i_currencyList) {
    Quillstone::EconomyChange change;
    AddEconomyObjectsToList(change.items, i_currencyList, false);
    return change;
}

AnalyticsManager::Change AnalyticsManager::CreateEconomyChange(const Reward* i_reward, const OptionalCost& i_withCost) {
    // The cost is left out too in this case, so the caller's event goes out with an empty change.
    if (!i_reward) return {};
    Quillstone::EconomyChange change;
    AddEconomyObjectToList(change.items, EnumName(i_reward->rewardType), i_reward->GetPrimaryTag(),
                           Math::TruncateToLong(i_reward->value));
    if (i_withCost) AddEconomyObjectsToList(change.items, {*i_withCost}, true);
    return change;
}

// Leaves currency_type unset, which drops that key from the event. The currency paid appears only
// in the economy change.
void AnalyticsManager::SendMarketPurchaseEvent(std::string_view _page, const OptionalCost& currencyValue, int _position,
                                               const Reward* reward) {
    AnalyticsEvents::PurchaseItem event;
    event.page = _page;
    event.position = _position;
    event.Send(CreateEconomyChange(reward, currencyValue));
}

void AnalyticsManager::SendMineSpeedupEvent(std::string_view mineType, int64_t sugarloafs) {
    SendSugarloafPurchase(fmt::format("{}_speedup", mineType), 0, sugarloafs);
}

void AnalyticsManager::SendHeroCooldownSpeedupEvent(std::string_view type, int64_t sugarloafs) {
    SendSugarloafPurchase(type, 0, sugarloafs);
}

void AnalyticsManager::SendRuleSlotPurchasedWithSugarloafsEvent(int64_t i_slotCost, int i_slotNumber) {
    SendSugarloafPurchase("rule_slot", i_slotNumber, i_slotCost);
}

void AnalyticsManager::SendNuggetsPurchasedWithSugarloafs(int64_t nuggetsNumber, int64_t sugarloafsSpent) {
    SendSugarloafPurchase("nuggets_generator", 0, sugarloafsSpent, {{ItemIds::kNugget, nuggetsNumber}});
}

void AnalyticsManager::SendNuggetsGeneratedEvent(int _nbNuggets) {
    AnalyticsEvents::NuggetsGenerated event;
    event.nb_nuggets = _nbNuggets;
    // Naming the type picks the overload that keeps signs, so the nuggets count as a gain.
    event.Send(CreateEconomyChange(Currencies{{ItemIds::kNugget, _nbNuggets}}));
}

void AnalyticsManager::OnItemsSummonedCB(const ChestSummonInfo& i_chestInfo) {
    Harmlessly([&] {
        // Leaves the block before either pointer is used, so an incomplete summon sends no event.
        if (!i_chestInfo.chest || !i_chestInfo.summonData) throw GameError("a summon lacks its chest or its offer");
        AnalyticsEvents::SummonEvent event;
        event.type = Utf8::ToLower(EnumName(i_chestInfo.summonData->summonType));
        event.pulls = i_chestInfo.summonType == ChestSummonType::eSummonTen ? 10 : 1;
        List<std::string>& payment = event.payment_type.emplace();
        for (const CurrencyValue& cost : i_chestInfo.cost) payment.push_back(cost.currencyId);
        // A summon without costs still needs a payment type, because the list was made present
        // above.
        if (payment.empty()) payment.push_back("Free");
        event.Send(CreateEconomyChange(i_chestInfo.chest->rewards, i_chestInfo.cost));
    });
}

void AnalyticsManager::SendBundleTriggeredEvent(const BundleModel& bundle) {
    SendAboutBundle(AnalyticsEvents::BundleTriggeredEvent(), bundle);
}

void AnalyticsManager::SendBundleButtonShownEvent(const BundleModel& bundle) {
    SendAboutBundle(AnalyticsEvents::BundleButtonShownEvent(), bundle);
}

void AnalyticsManager::SendBundlePopupShownEvent(const BundleModel& bundle, bool autoShown) {
    AnalyticsEvents::BundlePopupShownEvent event;
    event.shown_auto = autoShown;
    SendAboutBundle(event, bundle);
}

void AnalyticsManager::SendAdFillEvent(bool _fill, std::string_view _placement) {
    AnalyticsEvents::AddFillEvent event;
    event.ad_filled = _fill;
    event.ad_placement = _placement;
    event.Send();
}
