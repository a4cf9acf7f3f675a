#include "state/sections/SaveSections.h"

namespace SaveSections {

// Pending(shop)
void SaveDealsData(GameStateManager&) {}
void LoadDealsData(GameStateManager&) {}
void SaveShopData(GameStateManager&) {}
void LoadShopData(GameStateManager&) {}
void SaveMarketData(GameStateManager&) {}
void LoadMarketData(GameStateManager&) {}
void SaveSugarloafPacksData(GameStateManager&) {}
void LoadSugarloafPacksData(GameStateManager&) {}
void SaveBundles(GameStateManager&) {}
void LoadBundles(GameStateManager&) {}
void SaveInterstitialsData(GameStateManager&) {}
void LoadInterstitialData(GameStateManager&) {}
void SaveLastInterstitialShowTime(GameStateManager&) {}
void LoadLastInterstitialShowTime(GameStateManager&) {}

}  // namespace SaveSections
