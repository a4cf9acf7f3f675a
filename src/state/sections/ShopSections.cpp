#include "core/tables/ClientMarketData.h"
#include "engine/base/Strings.h"
#include "liveops/offers/interstitials/InterstitialManager.h"
#include "shop/bundles/BundlesManager.h"
#include "shop/deals/DealsManager.h"
#include "shop/markets/MarketManager.h"
#include "shop/purchases/IAPManager.h"
#include "shop/purchases/PremiumPasses.h"
#include "state/save/GameStateManager.h"
#include "state/sections/ContentSections.h"
#include "state/sections/SaveSections.h"
#include "state/startup/GameLoadingManager.h"

namespace SaveSections {
namespace {

using MsgPackExtensions::LoadRequired;

void AddMissingClientMarkets(OrderedMap<std::string, MarketInfo>& markets) {
    for (const std::string& id : ClientMarketData::Get().ClientMarkets)
        markets.Add(id, {.marketEndDate = TimerUtility::NextRefreshDate()});
}

}  // namespace

void SaveDealsData(GameStateManager& state) {
    SaveContent<DealsManager>(state, GameLoadingManager::instance()->dealDiskSaves, "DealsSave");
}

void LoadDealsData(GameStateManager& state) {
    UnpackContentSaves(state.LoadObject("DealsSave"), GameLoadingManager::instance()->dealDiskSaves);
}

void SaveMarketData(GameStateManager& state) {
    SaveContent<MarketManager>(state, GameLoadingManager::instance()->marketDiskSaves, "MarketSave");
}

void LoadMarketData(GameStateManager& state) {
    UnpackContentSaves(state.LoadObject("MarketSave"), GameLoadingManager::instance()->marketDiskSaves);
}

void SaveInterstitialsData(GameStateManager& state) {
    SaveContent<InterstitialManager>(state, GameLoadingManager::instance()->interstitialSave, "InterstitialSave");
}

void LoadInterstitialData(GameStateManager& state) {
    UnpackContentSaves(state.LoadObject("InterstitialSave"), GameLoadingManager::instance()->interstitialSave);
}

void SaveLastInterstitialShowTime(GameStateManager& state) {
    state.SaveObject(GameLoadingManager::instance()->lastInterstitialShowTime, "lastInterstitialShowTime");
}

void LoadLastInterstitialShowTime(GameStateManager& state) {
    GameLoadingManager::instance()->lastInterstitialShowTime = state.LoadObject("lastInterstitialShowTime", DateTime());
}

void SaveShopData(GameStateManager& state) {
    const GameLoadingManager& profile = *GameLoadingManager::instance();
    Value markets = Value::Map();
    for (const auto& [id, market] : profile.savedMarketsInformation) {
        markets.Set(id, Value::Map({{"marketDuration", GameStateManager::ConvertDateToNumber(market.marketEndDate)},
                                    {"hasBeenDiscovered", market.hasBeenDiscovered}}));
    }
    state.SaveObject(profile.pendingDealsOrBundlesID, "pendingDealsID");
    state.SaveObject(profile.pendingDealRun, "pendingDealRun");
    state.SaveObject(Strings::Join(IAPManager::instance()->openTransactions, " "), "lastIapTransaction");
    state.SaveType(PremiumPasses::instance()->ledger, "premiumPasses");
    state.SaveObject(std::move(markets), "marketInfo");
    state.SaveObject(profile.clientMarketEndDate, "clientMarketEndDate");
}

void LoadShopData(GameStateManager& state) {
    GameLoadingManager& profile = *GameLoadingManager::instance();
    profile.pendingDealsOrBundlesID = state.LoadObject("pendingDealsID", "");
    profile.pendingDealRun = state.LoadObject("pendingDealRun", int64_t{0});
    // Older saves hold one at most.
    const std::string transactions = state.LoadObject("lastIapTransaction", "");
    const List<std::string_view> ids = Strings::Words(transactions);
    IAPManager::instance()->openTransactions = {ids.begin(), ids.end()};
    if (const auto passes = state.LoadType<PremiumPasses::Ledger>("premiumPasses"))
        PremiumPasses::instance()->ledger = *passes;
    profile.savedMarketsInformation.clear();
    for (const auto& [id, market] : state.LoadObject("marketInfo").entries()) {
        profile.savedMarketsInformation[id.ToString()] = {LoadRequired<DateTime>(market, "marketDuration"),
                                                          LoadRequired<bool>(market, "hasBeenDiscovered")};
    }
    AddMissingClientMarkets(profile.savedMarketsInformation);
    profile.clientMarketEndDate = state.LoadObject("clientMarketEndDate", TimerUtility::NextRefreshDate());
}

void SaveSugarloafPacksData(GameStateManager& state) {
    Value packs = Value::Array();
    for (const auto& [id, product] : GameLoadingManager::instance()->sugarloafShopDic) {
        packs.Add(Value::Map({{"id", id}, {"noPurchased", product->noPurchased}}));
    }
    state.SaveObject(std::move(packs), "SugarloafPacksData");
}

void LoadSugarloafPacksData(GameStateManager& state) {
    const auto& products = GameLoadingManager::instance()->sugarloafShopDic;
    const Value& packs = state.LoadObject("SugarloafPacksData");
    if (packs.IsNull()) {
        for (const auto& [id, product] : products) product->noPurchased = 0;
    }
    for (const Value& pack : packs.items()) {
        const auto product = products.ValueOr(pack["id"].ToString());
        if (product) product->noPurchased = LoadRequired<int>(pack, "noPurchased");
    }
}

void SaveBundles(GameStateManager& state) {
    if (BundlesManager::exists()) BundlesManager::instance()->UpdateInvalidBundles();
    const GameLoadingManager& profile = *GameLoadingManager::instance();
    Value groups = Value::Array();
    for (const std::string& group : profile.invalidBundleGroups) groups.Add(group);
    Value bundles = Value::Array();
    for (const auto& [id, bundle] : profile.activeBundleData) {
        bundles.Add(Value::Map({{"bundleId", id},
                                {"nbPurchases", bundle.nbPurchases},
                                {"activationDate", GameStateManager::ConvertDateToNumber(bundle.activationDate)}}));
    }
    state.SaveObject(std::move(groups), "expiredBundleGroups");
    state.SaveObject(std::move(bundles), "activeBundlesData");
}

void LoadBundles(GameStateManager& state) {
    GameLoadingManager& profile = *GameLoadingManager::instance();
    if (const Value& groups = state.LoadObject("expiredBundleGroups"); groups.IsArray()) {
        for (const Value& group : groups.items()) {
            if (!group.IsString() || profile.invalidBundleGroups.Contains(group.AsString())) continue;
            profile.invalidBundleGroups.push_back(group.AsString());
        }
    }
    for (const Value& bundle : state.LoadObject("activeBundlesData").items()) {
        if (!bundle.IsMap() || !bundle.Contains("bundleId")) continue;
        profile.activeBundleData[bundle["bundleId"].ToString()] = {LoadRequired<DateTime>(bundle, "activationDate"),
                                                                   LoadRequired<int>(bundle, "nbPurchases")};
    }
}

}  // namespace SaveSections
