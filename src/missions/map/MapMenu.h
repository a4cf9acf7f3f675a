#pragma once

#include "core/events/GlobalCallbacks.h"
#include "core/singletons/LoomSingleton.h"

class BasePopup;
class CurrencyHolder;
class SomethingToClaimBehavior;

// The bar over the map: two currencies and the settings' badge. On the bare map, it answers the back key by offering
// to quit.
class MapMenu : public LoomSingleton<MapMenu> {
public:
    void Refresh();
    // Whether the map itself is the front screen.
    static bool InMap();
    void OnBackPressed();

    FIELDS(tokensTxt, sugarlofTxt, settingsNotification)

    Ref<SomethingToClaimBehavior> settingsNotification;

private:
    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;

    void OnEventRewardClaimed(const GlobalCallbacks::EventRewardClaimed& claim) { Refresh(); }
    void Quit();

    Ref<CurrencyHolder> tokensTxt;
    Ref<CurrencyHolder> sugarlofTxt;
    Ref<BasePopup> quitPopup;
};
