#pragma once

#include "core/singletons/LoomSingleton.h"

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
    Ref<CurrencyHolder> tokensTxt;
    Ref<CurrencyHolder> sugarlofTxt;
};
