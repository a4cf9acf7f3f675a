#pragma once

#include "engine/text/Label.h"
#include "engine/time/Clock.h"
#include "liveops/offers/interstitials/InterstitialManager.h"
#include "liveops/offers/pigeon/PigeonContentManager.h"
#include "liveops/offers/wheel/WheelManager.h"
#include "standin/server/GameServer.h"
#include "support/TelemetryTest.h"
#include "ui/popups/PopupReferences.h"

// The real game with the shipped offers. Tests begin on a Tuesday at noon, in the week of the county fair.
class OffersTest : public TelemetryTest {
protected:
    void LaunchWithOffers() {
        Launch();
        AwaitOffers();
    }
    static void AwaitOffers() {
        RunUntil([] {
            return Gravewild::Wheel::WheelManager::instance()->CurrentWheel() &&
                   !PigeonContentManager::instance()->GetActiveModels().empty() &&
                   !InterstitialManager::instance()->GetActiveModels().empty();
        });
        RunFor(0.5);
    }
    // For tests of something else, which a promotion would cover.
    static void HoldBackPromotions() { profile().lastInterstitialShowTime = DateTime::Max(); }
    void ComeBackAfter(double hours) {
        Relaunch(TimeSpan::FromHours(hours));
        AwaitOffers();
    }

    static void Tap(std::string_view path) {
        TapOn(*Scenes::Find(path));
        RunFor(0.5);
    }
    static void WatchVideo() {
        RunFor(5.1);
        PressBack();
    }
    static std::string TextAt(std::string_view path) { return Scenes::Find(path)->GetComponent<Label>()->text(); }
    static bool IsShown(std::string_view path) {
        const Ref<GameObject> object = Scenes::Find(path);
        return object && object->activeInHierarchy();
    }
    static int64_t Owned(std::string_view item) { return InventoryManager::generalInventory().Item(item); }
};
