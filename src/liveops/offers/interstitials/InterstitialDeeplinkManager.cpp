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

constexpr std::string_view kRaidWord = "Raid";

bool FirstSegmentHolds(std::string_view target, std::string_view word) {
    return Strings::Contains(target.substr(0, target.find('|')), word);
}

void OpenEvent(const SharedEvent& event) {
    EventsManager::RefreshSomethingToClaimAllActiveEvents();
    EventsManager::RetroactiveChecks();
    EventsMenu::instance()->ShowMenu();
    MapManager::instance()->DisableControls(false);
    EventsMenu::instance()->ShowEventMenu(event);
}

void OpenSummon(const std::string& id) {
    SummonMenu& screen = *SummonMenu::instance();
    screen.ShowContent();
    if (screen.IsContentActive()) screen.ShowDailySummon(id);
}

void OpenMarket(const std::string& id) {
    MarketShopMenu::instance()->OpenOn(ClientShopTab::DealsShop);
    MarketShopMenu::instance()->ShowSpecificServerShopById(id);
}

}  // namespace

Callback InterstitialDeeplinkManager::Follow(std::string_view target) {
    static constexpr std::pair<std::string_view, Callback (*)(const Segments&)> kFeatures[] = {
        {"Event", GoToEvents},
        {"Bundle", GoToBundles},
        {"Wheel", GoToWheel},
        {"Summon", GoToSummon},
        {"SpecialDeals", GoToSpecialDeals},
        {"Market", GoToShop},
        {"ToD", GoToTower},
        {kRaidWord, GoToRaid}};
    for (const auto& [word, goTo] : kFeatures) {
        if (FirstSegmentHolds(target, word)) return goTo(Strings::Split(target, "|"));
    }
    return {};
}

void InterstitialDeeplinkManager::GoToLink(std::string_view target) {
    Follow(target)();
}

bool InterstitialDeeplinkManager::LeadsSomewhere(std::string_view target) {
    return static_cast<bool>(Follow(target));
}

bool InterstitialDeeplinkManager::MentionsRaids(std::string_view target) {
    return FirstSegmentHolds(target, kRaidWord);
}

Callback InterstitialDeeplinkManager::GoToEvents(const Segments& ids) {
    for (const std::string& id : ids) {
        if (const SharedEvent event = EventsManager::GetActiveEvents().ValueOr(id)) return [=] { OpenEvent(event); };
    }
    return {};
}

Callback InterstitialDeeplinkManager::GoToBundles(const Segments& ids) {
    for (const std::string& id : ids) {
        if (BundlesManager::instance()->GetActiveBundle(id))
            return [=] { BundlesManager::instance()->ShowBundleDetailsPopup(id); };
    }
    return {};
}

Callback InterstitialDeeplinkManager::GoToWheel(const Segments&) {
    if (!WheelController::IsWheelMenuValid()) return {};
    return [] { WheelController::instance()->ShowContent(); };
}

Callback InterstitialDeeplinkManager::GoToSummon(const Segments& ids) {
    for (const std::string& id : ids) {
        if (SummonManager::instance()->GetRunningSummon(id)) return [=] { OpenSummon(id); };
    }
    return {};
}

Callback InterstitialDeeplinkManager::GoToSpecialDeals(const Segments&) {
    return [] { MarketShopMenu::instance()->OpenOn(ClientShopTab::DealsShop); };
}

Callback InterstitialDeeplinkManager::GoToShop(const Segments& ids) {
    for (const std::string& id : MarketManager::instance()->GetActiveModels().Keys()) {
        if (ids.Contains(id)) return [=] { OpenMarket(id); };
    }
    return {};
}

Callback InterstitialDeeplinkManager::GoToTower(const Segments&) {
    const Ref<TowerManagerGeneric> tower = TowersManager::instance()->GetTowerManager(GameMode::ToD);
    // The map would not lead back to a squad that was sent there.
    if (!tower->IsUnlocked()) return [=] { PopupReferences::instance()->ShowTowerLockedPopup(*tower, GameMode::ToD); };
    if (tower->State() != TowerState::Active) return {};
    return [] { TowersManager::instance()->GetTowerMenuGeneric(GameMode::ToD)->ShowContent(); };
}

Callback InterstitialDeeplinkManager::GoToRaid(const Segments&) {
    return [] { GuildsRaidsManager::instance()->OpenRaidsMenu(); };
}
