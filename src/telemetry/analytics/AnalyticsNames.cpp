/*
 * Translates the game's own milestone names and wallet item ids into the names that outside
 * analytics services use. Three constant tables hold the pairs, and each public look-up hands its
 * own table to one shared linear search. Nothing here is built or changed at run time, so there is
 * no set-up order to respect. A name without a row comes back as empty text, which
 * UpdateCurrencyAmount takes as a sign to write nothing.
 */
#include "telemetry/analytics/AnalyticsNames.h"

#include <algorithm>
#include <span>

namespace {

// Both views point at string literals, so a name that is handed out stays valid for the whole run
// and can be kept without a copy.
struct Naming {
    std::string_view ours, theirs;
};

// Keys must match exactly, case included: "10_ad_impressions" and "First_10_ad_impressions" are
// separate milestones with separate tokens.
constexpr Naming kMilestoneTokens[] = {
    {"iap_buy", "k2rt7e"},
    {"iap_buystarterpack", "w5na3c"},
    {"iap_store_view", "r8tb2m"},
    {"character_unlock", "h4dx9p"},
    {"reward_claimed", "e7vk2w"},
    {"evolution", "q3cz8t"},
    {"mission_complete", "y6hf1b"},
    {"3mission_completes", "c9pe5x"},
    {"6mission_completes", "t2xw8e"},
    {"summon_1", "v5rd7c"},
    {"summon_10", "b8ea4w"},
    {"tutorial_complete", "f3xk7r"},
    {"app_launch", "n6wp2d"},
    {"ad_clicked", "p9bt3e"},
    {"start_session", "g2zc6k"},
    {"epic_unlock", "r7ha5u"},
    {"cash_in", "d4ym2x"},
    {"10_ad_impressions", "k8bp3c"},
    {"15_ad_impressions", "t5cw7d"},
    {"20_ad_impressions", "x2ke9r"},
    {"First_10_ad_impressions", "e6nz4b"},
    {"First_15_ad_impressions", "y3rv8w"},
    {"First_20_ad_impressions", "c7ud2k"},
    {"30_ad_impressions", "w4gb6t"},
    {"40_ad_impressions", "h9ec3v"},
    {"50_ad_impressions", "m2wr7f"},
    {"3_iap_count", "v8kx5n"},
    {"5_iap_count", "b3tr6y"},
    {"10_iap_count", "q6ep9h"},
    {"15_iap_count", "e2yd8c"},
    {"20_iap_count", "k7vb4g"},
    {"30_iap_count", "r3nw6x"},
    {"40_iap_count", "d8ct2e"},
};

// No item id stands both here and in kStatsBalances, so a listed item is reported in one state. An
// id added to both would be written to both, because UpdateCurrencyAmount asks each table in turn.
constexpr Naming kPlayerBalances[] = {
    {"Item_004_Sugarlof", "sugarloaf_balance"},
    {"Item_001_Token", "token_balance"},
    {"Item_002_Nugget", "nuggets_balance"},
    {"Item_037_Nugget2", "nuggetv2_balance"},
};

constexpr Naming kStatsBalances[] = {
    {"Item_003_Scraps1", "scrap_1"},
    {"Item_010_Scraps2", "scrap_2"},
    {"Item_011_Scraps3", "scrap_3"},
    {"Item_005_BluePrint_1", "blueprints_1"},
    {"Item_006_BluePrint_2", "blueprints_2"},
    {"Item_007_BluePrint_3", "blueprints_3"},
    {"Item_008_BluePrint_4", "blueprints_4"},
    {"Item_009_BluePrint_5", "blueprints_5"},
    {"Item_012_Sim", "sims"},
    {"Item_013_Key", "keys"},
    {"Item_018_TrackedSim", "tracked_sims"},
    {"Item_019_GoldenKey", "golden_keys"},
    {"Item_014_TinFoil", "tin_foils"},
    {"Item_020_Candy", "candy"},
    {"Item_025_Present", "present"},
    {"Item_030_PeaceToken", "peace_tokens"},
    {"Item_024_CruX3_Ticket", "crux_tickets"},
    {"Item_021_DogTag", "dog_tags"},
    {"Item_031_Hearts", "hearts"},
    {"Item_034_Shinies", "shinies"},
    {"Item_035_Fireworks", "fireworks"},
    {"Item_036_Flags", "flags"},
    {"Item_038_Cake", "cake"},
    {"Item_039_Skull", "skull"},
    {"Item_040_Leaf", "leaf"},
    {"Item_041_Snowflake", "snowflake"},
    {"Item_042_NewYear", "newyear"},
    {"Item_043_SquadSim", "squad_sim"},
    {"Item_044_Clover", "clover"},
    {"Item_045_Cuffs", "cuffs"},
    {"Item_046_PlaneTicket", "plane_ticket"},
    {"Item_047_Earth", "earth"},
    {"Item_Guilds_001_SilverNugget", "silver_nugget"},
    {"Item_Guilds_002_GoldNugget", "gold_nugget"},
    {"Item_Guilds_003_RaidCash", "raid_cash"},
    {"Item_048_Flower", "flower"},
    {"Item_049_Tier", "tier"},
    {"Item_050_Shell", "shell"},
    {"Item_051_Starfish", "starfish"},
    {"Item_052_CottonCandy", "cotton_candy"},
    {"Item_053_ZombieGamesTickets", "zombie_games_tickets"},
    {"Item_054_Diploma", "diploma"},
    {"Item_055_YinTang", "yin_tang"},
    {"Item_056_Atom", "atom"},
    {"Item_057_RedButton", "red_button"},
    {"Item_058_Postcard", "postcard"},
    {"Item_059_Coin", "coin"},
    {"Item_060_Chip", "chip"},
    {"Item_061_Pin", "pin"},
};

// Compares the `ours` side row by row and stops at the first match, so a second row with the same
// key would never be reached. "Item_010_Scraps2" gives "scrap_2" from kStatsBalances, but runs to
// the end of kPlayerBalances and gives "".
std::string_view TheirName(std::span<const Naming> table, std::string_view ours) {
    const auto found = std::ranges::find(table, ours, &Naming::ours);
    return found == table.end() ? "" : found->theirs;
}

}  // namespace

std::string_view AnalyticsNames::MilestoneToken(std::string_view milestone) {
    return TheirName(kMilestoneTokens, milestone);
}

std::string_view AnalyticsNames::PlayerBalance(std::string_view itemId) {
    return TheirName(kPlayerBalances, itemId);
}

std::string_view AnalyticsNames::StatsBalance(std::string_view itemId) {
    return TheirName(kStatsBalances, itemId);
}
