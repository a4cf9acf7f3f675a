#include "liveops/offers/interstitials/InterstitialDeeplinkManager.h"

#include "core/enums/GameMode.h"
#include "engine/base/Strings.h"
#include "guilds/GuildsRaidsManager.h"
#include "liveops/events/EventsManager.h"
#include "liveops/events/screens/EventsMenu.h"
#include "liveops/offers/wheel/screens/WheelController.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/MapManager.h"
#include "rewards/summons/SummonManager.h"
#include "rewards/summons/SummonMenu.h"
#include "shop/bundles/BundlesManager.h"
#include "shop/markets/MarketManager.h"
#include "shop/screens/MarketShopMenu.h"
#include "ui/popups/PopupReferences.h"

namespace {

constexpr std::string_view kBundleWord = "Bundle";
constexpr std::string_view kRaidWord = "Raid";

bool FirstSegmentHolds(std::string_view target, std::string_view word) {
    return Strings::Contains(target.substr(0, target.find('|')), word);
}

}  // namespace

void InterstitialDeeplinkManager::GoToLink(std::string_view target) {
    static constexpr std::pair<std::string_view, void (*)(const Segments&)> kFeatures[] = {
        {"Event", GoToEvents},
        {kBundleWord, GoToBundles},
        {"Wheel", GoToWheel},
        {"Summon", GoToSummon},
        {"SpecialDeals", GoToSpecialDeals},
        {"Market", GoToShop},
        {"ToD", GoToTower},
        {kRaidWord, GoToRaid}};
    for (const auto& [word, open] : kFeatures) {
        if (FirstSegmentHolds(target, word)) return open(Strings::Split(target, "|"));
    }
}

bool InterstitialDeeplinkManager::MentionsRaids(std::string_view target) {
    return FirstSegmentHolds(target, kRaidWord);
}

bool InterstitialDeeplinkManager::IsSoldOut(std::string_view target) {
    BundlesManager& bundles = *BundlesManager::instance();
    return FirstSegmentHolds(target, kBundleWord) && bundles.HasEvaluatedBundles() &&
           std::ranges::none_of(Strings::Split(target, "|"),
                                [&](const std::string& id) { return bundles.GetActiveBundle(id) != nullptr; });
}

void InterstitialDeeplinkManager::GoToEvents(const Segments& ids) {
    for (const std::string& id : ids) {
        const SharedEvent event = EventsManager::GetActiveEvents().ValueOr(id);
        if (!event) continue;
        EventsManager::RefreshSomethingToClaimAllActiveEvents();
        EventsManager::RetroactiveChecks();
        EventsMenu::instance()->ShowMenu();
        MapManager::instance()->DisableControls(false);
        return EventsMenu::instance()->ShowEventMenu(event);
    }
}

void InterstitialDeeplinkManager::GoToBundles(const Segments& ids) {
    BundlesManager& bundles = *BundlesManager::instance();
    for (const std::string& id : ids) {
        if (bundles.GetActiveBundle(id)) return bundles.ShowBundleDetailsPopup(id);
    }
}

void InterstitialDeeplinkManager::GoToWheel(const Segments&) {
    WheelController::instance()->ShowContent();
}

void InterstitialDeeplinkManager::GoToSummon(const Segments& ids) {
    SummonMenu& screen = *SummonMenu::instance();
    for (const std::string& id : ids) {
        if (!SummonManager::instance()->GetRunningSummon(id)) continue;
        screen.ShowContent();
        if (screen.IsContentActive()) screen.ShowDailySummon(id);
        return;
    }
}

void InterstitialDeeplinkManager::GoToSpecialDeals(const Segments&) {
    MarketShopMenu::instance()->OpenOn(ClientShopTab::DealsShop);
}

void InterstitialDeeplinkManager::GoToShop(const Segments& ids) {
    for (const std::string& id : MarketManager::instance()->GetActiveModels().Keys()) {
        if (!ids.Contains(id)) continue;
        MarketShopMenu::instance()->OpenOn(ClientShopTab::DealsShop);
        return MarketShopMenu::instance()->ShowSpecificServerShopById(id);
    }
}

void InterstitialDeeplinkManager::GoToTower(const Segments&) {
    TowersManager& towers = *TowersManager::instance();
    TowerManagerGeneric& tower = *towers.GetTowerManager(GameMode::ToD);
    // The map would not lead back to a squad that was sent there.
    if (!tower.IsUnlocked()) return PopupReferences::instance()->ShowTowerLockedPopup(tower, GameMode::ToD);
    if (tower.State() == TowerState::Active) towers.GetTowerMenuGeneric(GameMode::ToD)->ShowContent();
}

void InterstitialDeeplinkManager::GoToRaid(const Segments&) {
    GuildsRaidsManager::instance()->OpenRaidsMenu();
}
