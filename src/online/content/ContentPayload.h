#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "online/transport/GvOnlineError.h"

// The documents of live content that the server publishes.
ENUM(ContentKeysEnum, Events, Bundles, Summons, Wheels, Interstitials, Pigeons, Markets, Chests, Deals, Raids,
     RaidRewards, GuildDonations, GuildContests);

// The key as the server and the cache files spell it.
std::string_view ContentKeyName(ContentKeysEnum key);

// The base of every content document.
struct ContentPayload : GvOnlineResultCommon {
    FIELDS(hash, changed)

    // The document's version.
    std::string hash;
    bool changed = false;
};

template <class Record>
struct ContentDocument : ContentPayload {
    DERIVED_FIELDS(ContentPayload, data)

    List<Record> data;
};
