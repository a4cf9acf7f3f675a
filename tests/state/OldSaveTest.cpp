#include <filesystem>

#include "engine/base/Assets.h"
#include "engine/time/Clock.h"
#include "online/session/OnlineManager.h"
#include "standin/server/GameServer.h"
#include "standin/server/ServerWorld.h"
#include "support/GameTest.h"
#include "tutorial/hints/TutorialStateMachine.h"

namespace {

// The data folder of a version without guilds, events, towers or tournament, played to Jacksonville.
class OldSave : public GameTest {
protected:
    OldSave() {
        std::filesystem::copy(Assets::root().parent_path() / "tests/fixtures/solo_game", dataFolder());
        Clock::Fix(DateTime::Parse(Files::Read(dataFolder() / "playthrough.clock")));
        tutorials = true;
    }

    // Whatever `before` holds is in `after` too. Records are matched by their ids.
    static void ExpectKept(const Value& before, const Value& after, const std::string& path) {
        if (before.IsMap()) {
            for (const auto& [key, value] : before.entries()) {
                // A stage may have lost its reward to another since.
                const bool isMovedReward = path.ends_with("/breadcrumbs") && after[key].ToString().empty();
                if (!isMovedReward) ExpectKept(value, after[key], path + "/" + key.ToString());
            }
        } else if (before.IsArray() && std::ranges::all_of(before.items(), &Value::IsMap)) {
            for (const Value& record : before.items()) {
                const std::string id = IdOf(record);
                const auto kept = std::ranges::find(after.items(), id, IdOf);
                // The towers' missions could not be played, and have been replaced.
                if (id.starts_with("Miss_To")) continue;
                ExpectKept(record, kept == after.items().end() ? Value() : *kept, path + "/" + id);
            }
        } else {
            EXPECT_EQ(after.ToString(), before.ToString()) << path;
        }
    }

    static std::string IdOf(const Value& record) { return record["id"].ToString(); }
};

}  // namespace

TEST_F(OldSave, LoadsWithNothingLost) {
    const Value before = ReadSave();
    Launch();
    RunFor(5);
    Save();
    const Value after = ReadSave();

    // What goes by the clock, and what the new features move on.
    const List<std::string> moving{
        "saveTs",   "timePlayed",     "nuggetTime",         "marketInfo",  "clientMarketEndDate",
        "ftueData", "TutorialStates", "lastCRUXInstanceId", "serverFlags", "lastInterstitialShowTime"};
    for (const auto& [key, value] : before.entries()) {
        if (!moving.Contains(key.AsString())) ExpectKept(value, after[key], key.AsString());
    }
    EXPECT_EQ(after["lastCompletedMiss"].AsString(), "Miss_PvE_06_Jacksonville");

    // The server knows the player and their inbox from before.
    EXPECT_TRUE(OnlineManager::instance()->IsCurrentTimeValid());
    server().WithWorld([&](ServerWorld& world, DateTime) {
        const List<Value> players = world.database.Run("SELECT id FROM players");
        ASSERT_EQ(players.count(), 1);
        EXPECT_EQ(players[0]["id"].AsString(), before["playerID"].AsString());
        EXPECT_LT(world.database.First("SELECT MIN(delivered_at) AS at FROM news")["at"].AsLong(),
                  before["saveTs"].AsLong());
    });
}

TEST_F(OldSave, HasTheNewTutorialsAheadAndKeepsTheOldOnesBehind) {
    Launch();
    const auto& states = TutorialStateMachine::Instance().persistentTutorialStates;
    EXPECT_EQ(states.At(TutorialName::Guild_Rules_Tutorial), TutorialState::GuildRul_Waiting);
    EXPECT_EQ(states.At(TutorialName::Guild_Raids_Tutorial), TutorialState::GuildRds_Waiting);
    EXPECT_EQ(states.At(TutorialName::Rules_for_New_Users_Tutorial), TutorialState::Finished);
}
