#include "missions/map/MapMenu.h"

#include "ui/currency/CurrencyHolder.h"

REGISTER_COMPONENT(MapMenu)

void MapMenu::Refresh() {}
