#include "standin/server/SimulatedPlayers.h"

#include <cmath>

#include "engine/base/Assets.h"
#include "engine/base/Strings.h"
#include "engine/codec/Records.h"
#include "engine/time/Clock.h"
#include "standin/server/Api.h"
#include "standin/server/CatchUp.h"
#include "standin/server/Database.h"

namespace {

constexpr std::string_view kSimulatedIdPrefix = "sim-";
constexpr double kLeastSimulatedPower = 1000;
constexpr float kLowestPowerCeiling = 15000, kHighestPowerCeiling = 60000;
constexpr double kDaysToHalfTheCeiling = 120;
constexpr double kLongestHeadStartDays = 200;
constexpr int kShortestMinutesBetweenVisits = 20, kLongestMinutesBetweenVisits = 14 * 60;

int64_t SimulatedPower(RandomGenerator& random, TimeSpan ageOfWorld) {
    const double ceiling = random.Range(kLowestPowerCeiling, kHighestPowerCeiling);
    // Cubed, so that most are beginners and a few are veterans.
    const double headStart = std::pow(random.Value(), 3) * kLongestHeadStartDays;
    const double days = headStart + std::max(ageOfWorld.totalDays(), 0.0);
    return std::llround(std::lerp(kLeastSimulatedPower, ceiling, days / (days + kDaysToHalfTheCeiling)));
}

DateTime LastSimulatedVisit(RandomGenerator& random, DateTime now) {
    const int minutes = random.Range(kShortestMinutesBetweenVisits, kLongestMinutesBetweenVisits);
    return now.AddTicks(-(now.ticks() % TimeSpan::FromMinutes(minutes).ticks()));
}

}  // namespace

SimulatedPlayers::SimulatedPlayers(Database& database) {
    constexpr char kFile[] = "server/players.json";
    const Value file = ParseServerFile(kFile, Assets::Read(kFile));
    FromValue(file.At("names"), names);
    FromValue(file.At("avatars"), avatars);
    database.Migrate("simulated_players", {"CREATE TABLE founding (id INTEGER PRIMARY KEY, at INTEGER NOT NULL)"});
    database.Run("INSERT OR IGNORE INTO founding VALUES (1, ?)", {Clock::UtcNow().ToUnixSeconds()});
    founded = DateTime::FromUnixSeconds(database.First("SELECT at FROM founding")["at"].AsLong());
}

bool SimulatedPlayers::Owns(std::string_view id) {
    return id.starts_with(kSimulatedIdPrefix);
}

PlayerCard SimulatedPlayers::Get(std::string_view language, int number, DateTime now) const {
    const std::string id = fmt::format("{}{}-{}", kSimulatedIdPrefix, language, number);
    RandomGenerator random = CatchUp::Seeded(id);
    return {.id = id,
            .name = NameOf(language, number),
            .avatar = avatars[random.Range(0, avatars.count())],
            .language = std::string(language),
            .power = SimulatedPower(random, now - founded),
            .hostedId = id,
            .lastActive = LastSimulatedVisit(random, now),
            .simulated = true};
}

std::optional<PlayerCard> SimulatedPlayers::Find(std::string_view id, DateTime now) const {
    const List<std::string> pieces = Strings::Split(id, "-");
    if (!Owns(id) || pieces.count() != 3 || !names.Contains(pieces[1])) return std::nullopt;
    const int number = Strings::TryParse<int>(pieces[2]).value_or(-1);
    if (number < 0) return std::nullopt;
    return Get(pieces[1], number, now);
}

std::string SimulatedPlayers::NameOf(std::string_view language, int number) const {
    // A prime step visits every pair once, and gives neighbours unlike names.
    constexpr int64_t kStep = 7919;
    const Names& words = names.At(language);
    const int pairs = words.first.count() * words.second.count();
    const int pair = static_cast<int>(number * kStep % pairs);
    std::string name = words.first[pair % words.first.count()] + words.second[pair / words.first.count()];
    return number < pairs ? name : name + std::to_string(number / pairs + 1);
}
