#pragma once

#include <optional>

#include "engine/base/Fields.h"
#include "engine/base/OrderedMap.h"
#include "standin/server/PlayerCard.h"

class Database;

// The people who fill guilds and boards where no others play. Each is worked out from a language and a number, so there
// are as many as a service asks for, and it stores only their ids. Their names are in assets/server/players.json.
class SimulatedPlayers {
public:
    static constexpr char kEnglish[] = "en_US";
    static constexpr char kRussian[] = "ru_RU";

    explicit SimulatedPlayers(Database& database);

    // No real player can log in under such an id.
    static bool Owns(std::string_view id);

    // For any number from 0, and with a name that no other number has. The power lies between 1,000 and 60,000, and
    // grows from the day that the database was made.
    PlayerCard Get(std::string_view language, int number, DateTime now) const;
    std::optional<PlayerCard> Find(std::string_view id, DateTime now) const;

private:
    struct Names {
        FIELDS(first, second)

        List<std::string> first, second;
    };

    std::string NameOf(std::string_view language, int number) const;

    OrderedMap<std::string, Names> names;
    List<std::string> avatars;
    DateTime founded;
};
