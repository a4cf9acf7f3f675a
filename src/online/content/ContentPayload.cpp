/*
 * Maps each content key to its published name.
 */
#include "online/content/ContentPayload.h"

std::string_view ContentKeyName(ContentKeysEnum key) {
    // Indexed by the enum's number, so both orders must match: Raids, number 9, gives
    // "raid_grids".
    static const List<std::string_view> kNames{
        "events", "bundles", "summons",    "wheels",       "interstitials",   "pigeons",       "markets",
        "chests", "deals",   "raid_grids", "raid_rewards", "guild_donations", "guild_contests"};
    return kNames[static_cast<int>(key)];
}
