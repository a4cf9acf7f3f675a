#include "liveops/offers/interstitials/InterstitialDeeplinkManager.h"

#include "core/enums/GameMode.h"
#include "engine/base/Strings.h"
#include "guilds/GuildsRaidsManager.h"
#include "liveops/events/EventsManager.h"
#include "liveops/offers/wheel/screens/WheelController.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/MapManager.h"
#include "rewards/summons/SummonManager.h"
#include "rewards/summons/SummonMenu.h"

namespace {

constexpr std::string_view kRaidWord = "Raid";

bool FirstSegmentHolds(std::string_view target, std::string_view word) {
    return Strings::Contains(target.substr(0, target.find('|')), word);
}

}  // namespace

void InterstitialDeeplinkManager::GoToLink(std::string_view target) {
    static constexpr std::pair<std::string_view, void (*)(const Segments&)> kFeatures[] = {
        {"Event", GoToEvents},
        {"Bundle", GoToBundles},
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

// Pending(events)
void InterstitialDeeplinkManager::GoToEvents(const Segments&) {}

// Pending(shop)
void InterstitialDeeplinkManager::GoToBundles(const Segments&) {}

void InterstitialDeeplinkManager::GoToWheel(const Segments&) {
    WheelController::instance()->ShowContent();
}

void InterstitialDeeplinkManager::GoToSummon(const Segments& ids) {
    SummonMenu& screen = *SummonMenu::instance();
    for (const std::string& id : ids) {
        if (!SummonManager::instance()->GetSummonData(id)) continue;
        screen.ShowContent();
        if (screen.IsContentActive()) screen.ShowDailySummon(id);
        return;
    }
}

// Pending(shop)
void InterstitialDeeplinkManager::GoToSpecialDeals(const Segments&) {}

// Pending(shop)
void InterstitialDeeplinkManager::GoToShop(const Segments&) {}

void InterstitialDeeplinkManager::GoToTower(const Segments&) {
    TowersManager& towers = *TowersManager::instance();
    if (towers.GetTowerManager(GameMode::ToD)->State() == TowerState::Active)
        towers.GetTowerMenuGeneric(GameMode::ToD)->ShowContent();
}

void InterstitialDeeplinkManager::GoToRaid(const Segments&) {
    GuildsRaidsManager::instance()->OpenRaidsMenu();
}
