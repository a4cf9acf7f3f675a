#pragma once

#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"

// The spellings are those of saves and of the server.
#define STORY_CITIES(X)    \
    X("01", Burlington)    \
    X("02", Boston)        \
    X("021", Augusta)      \
    X("03", NewYork)       \
    X("031", Philadelphia) \
    X("04", Richmond)      \
    X("041", Pitsburgh)    \
    X("05", Raleigh)       \
    X("051", Charlotte)    \
    X("06", Jacksonville)  \
    X("061", Miami)        \
    X("07", Shreveport)    \
    X("071", Atlanta)      \
    X("08", NewOrleans)    \
    X("081", Jackson)      \
    X("09", Houston)       \
    X("091", SanAntonio)   \
    X("10", Dallas)        \
    X("11", Oklahoma)      \
    X("111", Topeka)       \
    X("12", Pueblo)        \
    X("121", Springfield)  \
    X("13", StLouis)       \
    X("131", Kansas)       \
    X("14", Lexington)     \
    X("141", Spokane)      \
    X("15", Chicago)       \
    X("16", Tucson)        \
    X("161", Omaha)        \
    X("17", TwinCities)    \
    X("171", Duluth)       \
    X("18", Fargo)         \
    X("181", Bowman)       \
    X("19", SiouxFalls)    \
    X("20", Cheyenne)      \
    X("21", ColoradoS)     \
    X("211", Laramie)      \
    X("22", Bangor)        \
    X("221", Pheonix)      \
    X("23", SanDiego)      \
    X("24", LosAngeles)    \
    X("241", SanFrancisco) \
    X("242", Oregon)       \
    X("25", LasVegas)      \
    X("251", Reno)         \
    X("26", SaltLakeCity)  \
    X("261", Billings)     \
    X("27", Boise)         \
    X("271", Helena)       \
    X("28", Portland)      \
    X("281", Medford)      \
    X("29", Seattle)

// The ids of the missions that code names, and a registry that keeps one instance for each id.
class MissionId {
public:
    static constexpr char FTUE[] = "Miss_PvE_FTUE";
    static constexpr char FreeExample[] = "Miss_Example_Free";
    static constexpr char CRUX_01[] = "Miss_ZiRU_01";
    static constexpr char TOD_1_M1[] = "Miss_ToD1_M1";
    static constexpr char TOB_1_M[] = "Miss_ToB1_M";
    static constexpr char TOB_1_M1[] = "Miss_ToB1_M1";
    static constexpr char GuildRaid[] = "Miss_GuildRaid";

    // MissionId::Boston and MissionId::Boston_Hard, and so for every city.
#define DECLARE_CITY(number, city)                               \
    static constexpr char city[] = "Miss_PvE_" number "_" #city; \
    static constexpr char city##_Hard[] = "Miss_PvEHard_" number "_" #city;
    STORY_CITIES(DECLARE_CITY)
#undef DECLARE_CITY

    // Registers an id that is new. Null, with an error logged, for an empty text.
    static const MissionId* FromString(std::string_view text);
    // The named ids, and then those registered since.
    static const OrderedMap<std::string, MissionId>& AllMissionIds() { return Registry(); }

    const std::string& ToString() const { return value; }
    operator const std::string&() const { return value; }

private:
    explicit MissionId(std::string_view value) : value(value) {}
    static OrderedMap<std::string, MissionId>& Registry();

    std::string value;
};
