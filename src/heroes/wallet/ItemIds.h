/*
 * Gives wallet code one spelling of each item id, so that a balance is looked up under the same
 * string with which it was registered. The named constants repeat entries of the fixed list for
 * code that asks for one particular item. Shards stay out of that list: their ids are built from a
 * hero id and recognised by prefix. A new fixed item needs an entry in the list and a matching
 * array size, since too many entries do not compile and too few leave empty ids at the end.
 */
#pragma once

#include <array>
#include <string>
#include <string_view>

// The ids of the wallet's items. Each is also the key of the item's name and the name of its picture.
namespace ItemIds {

// These are character arrays, so comparing two of them with == compares addresses. Compare through
// std::string or std::string_view instead.
inline constexpr char kToken[] = "Item_001_Token";
// The value is spelled differently from the constant. It has to equal the entry in kFixed letter
// for letter, or lookups would ask for an item that was never registered.
inline constexpr char kSugarloaf[] = "Item_004_Sugarlof";
// Stands for item 037, not for Item_002_Nugget, which is a separate entry of kFixed with its own
// balance.
inline constexpr char kNugget[] = "Item_037_Nugget2";
inline constexpr char kSilverNugget[] = "Item_Guilds_001_SilverNugget";
inline constexpr char kGoldNugget[] = "Item_Guilds_002_GoldNugget";
inline constexpr char kRaidCash[] = "Item_Guilds_003_RaidCash";
inline constexpr char kSim[] = "Item_012_Sim";
inline constexpr char kDogTag[] = "Item_021_DogTag";
inline constexpr char kCruxTicket[] = "Item_024_CruX3_Ticket";

// Puts "S_" before the hero id, so "H_x" gives "S_H_x". The result is a new string that the caller
// owns; a string_view made from the temporary would dangle after the statement.
inline std::string Shard(std::string_view heroId) {
    return std::string("S_").append(heroId);
}
// Tests for "S_H_", which is more than the "S_" that Shard adds. The two agree only for hero ids
// that begin with "H_": "H_x" becomes "S_H_x" and passes, while "x" would become "S_x" and fail.
// The fixed ids begin with "Item_" and so never pass.
inline bool IsShard(std::string_view itemId) {
    return itemId.starts_with("S_H_");
}

// What a wallet holds besides the heroes' shards, in the order of registration.
inline constexpr std::array<std::string_view, 57> kFixed{"Item_001_Token",
                                                         "Item_002_Nugget",
                                                         "Item_004_Sugarlof",
                                                         "Item_003_Scraps1",
                                                         "Item_010_Scraps2",
                                                         "Item_011_Scraps3",
                                                         "Item_005_BluePrint_1",
                                                         "Item_006_BluePrint_2",
                                                         "Item_007_BluePrint_3",
                                                         "Item_008_BluePrint_4",
                                                         "Item_009_BluePrint_5",
                                                         "Item_012_Sim",
                                                         "Item_013_Key",
                                                         "Item_014_TinFoil",
                                                         "Item_018_TrackedSim",
                                                         "Item_019_GoldenKey",
                                                         "Item_020_Candy",
                                                         "Item_021_DogTag",
                                                         "Item_022_CruX1_Knuckle",
                                                         "Item_023_CruX2_Gbullet",
                                                         "Item_024_CruX3_Ticket",
                                                         "Item_025_Present",
                                                         "Item_030_PeaceToken",
                                                         "Item_031_Hearts",
                                                         "Item_032_VipPoints",
                                                         "Item_033_EasterEgg",
                                                         "Item_034_Shinies",
                                                         "Item_035_Fireworks",
                                                         "Item_036_Flags",
                                                         "Item_037_Nugget2",
                                                         "Item_038_Cake",
                                                         "Item_039_Skull",
                                                         "Item_040_Leaf",
                                                         "Item_041_Snowflake",
                                                         "Item_042_NewYear",
                                                         "Item_043_SquadSim",
                                                         "Item_044_Clover",
                                                         "Item_045_Cuffs",
                                                         "Item_046_PlaneTicket",
                                                         "Item_047_Earth",
                                                         "Item_Guilds_001_SilverNugget",
                                                         "Item_Guilds_002_GoldNugget",
                                                         "Item_Guilds_003_RaidCash",
                                                         "Item_048_Flower",
                                                         "Item_049_Tier",
                                                         "Item_050_Shell",
                                                         "Item_051_Starfish",
                                                         "Item_052_CottonCandy",
                                                         "Item_053_ZombieGamesTickets",
                                                         "Item_054_Diploma",
                                                         "Item_055_YinTang",
                                                         "Item_056_Atom",
                                                         "Item_057_RedButton",
                                                         "Item_058_Postcard",
                                                         "Item_059_Coin",
                                                         "Item_060_Chip",
                                                         "Item_061_Pin"};

}  // namespace ItemIds
