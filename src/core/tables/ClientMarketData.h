#pragma once

#include "core/tables/CSVScriptableObject.h"

// The ids of the shop's tabs that the client runs by itself.
struct ClientMarketData : ColumnTable<ClientMarketData, "ClientMarketData"> {
    List<std::string> ClientMarkets;

    FIELDS(ClientMarkets)
};
