#pragma once

#include "engine/base/Enum.h"

// The shop's tabs that are not server markets. A name is also the id under which the save notes the tab as seen.
ENUM(ClientShopTab, SugarloafShop, DealsShop, CinemaShop);
