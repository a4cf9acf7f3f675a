#include <future>

#include "core/events/GlobalCallbacks.h"
#include "core/time/TimerUtility.h"
#include "engine/platform/SleepWatch.h"
#include "engine/time/Clock.h"
#include "guilds/client/GuildManager.h"
#include "online/session/GvOnlineClientApi.h"
#include "online/transport/AsyncRequest.h"
#include "publisher_sdk/LocalRecord.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "standin/server/ServerWorld.h"
#include "state/tuning/GameVars.h"
#include "support/OnlineTest.h"
#include "ui/popups/MessagePopups.h"

namespace {

constexpr char kTime[] = "/v2/utility/time";
constexpr char kLogin[] = "/v2/auth/login";
constexpr char kRefresh[] = "/v2/auth/refresh";
constexpr char kProfile[] = "/v2/players/profile";
const RawReply kExpired{401, R"({"errorCode": 2002})"};

class Session : public OnlineTest {
protected:
    static void PauseFor(TimeSpan span) {
        Engine::SetPaused(true);
        EXPECT_FALSE(online().IsCurrentTimeValid());
        Clock::Advance(span);
        Engine::SetPaused(false);
    }
};

TEST_F(Session, KeepsTheServersTimeAndRenewsAnExpiringTokenOnResume) {
    LaunchOnline();
    server().SetClockOffset(TimeSpan::FromMinutes(5));
    PauseFor(TimeSpan::FromMinutes(1));
    RunUntilOnline();
    EXPECT_NEAR(TimerUtility::TimeOffsetSeconds(), -300, 1);
    EXPECT_TRUE(RequestsTo(kRefresh).empty());

    Http::SetLag([](const std::string&) { return 9; });
    PauseFor(TimeSpan::FromMinutes(1));
    RunUntilOnline();
    Http::SetLag(nullptr);
    EXPECT_NEAR(TimerUtility::TimeOffsetSeconds(), -300, 1);

    Clock::Advance(TimeSpan::FromHours(3.5));
    PauseFor({});
    RunUntilOnline();
    EXPECT_EQ(RequestsTo(kRefresh).count(), 1);
}

TEST_F(Session, ADeviceClockThatIsSetBackDuringPlayHoldsNothingUp) {
    LaunchOnline();
    SleepWatch watch;
    const DateTime before = TimerUtility::CurrentTime();
    Clock::Advance(TimeSpan::FromHours(-3));
    watch.Check();
    RunUntilOnline();
    // The server counts in milliseconds.
    EXPECT_GE(TimerUtility::CurrentTime().AddSeconds(0.001), before);
}

TEST_F(Session, AnExpiredTokenIsRefreshedOnceAndTheCallAnswers) {
    LaunchOnline();
    // The guild client's calls would each refresh it too.
    RunFor(2);
    Await(OnlineManager::GuildApi()->Cleanup());
    RunFor(2);
    server().SetClockOffset(TimeSpan::FromHours(5));
    EXPECT_TRUE(Await(GvOnlineClientApi::GetTime()).payload);
    EXPECT_EQ(RequestsTo(kRefresh).count(), 1);

    AnswerNext(kTime, {kExpired, kExpired, kExpired});
    EXPECT_EQ(Await(GvOnlineClientApi::GetTime()).error->errorCode, 2002);
    EXPECT_EQ(RequestsTo(kRefresh).count(), 2);
}

TEST_F(Session, AnAnswerNeverUndoesWhatThePlayerHasChangedMeanwhile) {
    static constexpr char kInbox[] = "/v2/news/inbox";
    LaunchOnline();
    RunFor(2);
    const int before = RequestsTo(kInbox).count();
    Http::SetLag([](const std::string& url) { return url.ends_with(kInbox) ? 2 : 0; });
    const auto inbox = Tasks::Start(GvOnlineClientApi::GetNews());
    EXPECT_TRUE(Await(GvOnlineClientApi::ReadNewsItem({.ids = {1}}), 1).accepted);
    RunUntil([&] { return inbox.ready(); });
    Http::SetLag(nullptr);
    EXPECT_EQ(RequestsTo(kInbox).count(), before + 2);
}

TEST_F(Session, AFailedRefreshOnResumeLeadsToANewLoginWhoseFlagsTuneTheGame) {
    LaunchOnline();
    AnswerNext(kRefresh, {kExpired});
    AnswerNext(
        kLogin,
        {{200, "<html>"},
         {200, R"({"code": 200})"},
         {200,
          R"({"code": 200, "data": {"access_token": "a", "flags": [{"key": "kill_guilds", "type": 1, "value": true}]}})"}});
    Clock::Advance(TimeSpan::FromHours(5));
    PauseFor({});
    RunFor(44);
    EXPECT_FALSE(online().IsLoggedIn());
    RunUntil([] { return online().IsLoggedIn(); }, 2);
    EXPECT_TRUE(GameVars::killGuilds.Value());
}

TEST_F(Session, LeavesTheAccountWithTheDeviceThatTookOver) {
    LaunchOnline();
    server().WithWorld(
        [](ServerWorld& world, DateTime) { world.database.Run("UPDATE players SET device = 'another'"); });
    Clock::Advance(TimeSpan::FromHours(3.5));
    PauseFor({});
    RunFor(20);
    server().WithWorld([](ServerWorld& world, DateTime) {
        EXPECT_EQ(world.database.First("SELECT device FROM players")["device"].AsString(), "another");
    });
}

TEST_F(Session, LogsInAgainToAServerWhoseDatabaseWasReplaced) {
    LaunchOnline();
    server().WithWorld([](ServerWorld& world, DateTime) { world.database.Run("DELETE FROM players"); });
    EXPECT_FALSE(Await(GvOnlineClientApi::GetTime()).payload);
    RunFor(16);
    EXPECT_TRUE(Await(GvOnlineClientApi::GetTime()).payload);
    EXPECT_TRUE(online().IsLoggedIn());
}

TEST_F(Session, ServerFailuresAreRetriedOnScheduleAndRefusalsAreNot) {
    LaunchOnline();
    AsyncRequestWithRetry<GvOnlineRequestCommon, GetTimeResult> client(kTime, ApiMethodType::GET);
    client.SetUserSession(online().serverUserSession);
    AnswerNext(kTime, {{408, ""}, {429, ""}, {502, "<html>"}, {404, "{}"}});
    const int before = RequestsTo(kTime).count();

    const auto first = Tasks::Start(client.StartRequest());
    EXPECT_EQ(Await(client.StartRequest(), 60).error->code, 404);
    EXPECT_EQ(first.result().error->errorCode, 9999);
    const auto sent = RequestsTo(kTime);
    ASSERT_EQ(sent.count(), before + 4);
    for (int i = 0; i < 3; ++i)
        EXPECT_NEAR((sent[before + i + 1].now - sent[before + i].now).totalSeconds(), 15 + 2 * i, 0.2);

    ApiRequestWithRetryMechanismForResult<GetTimeResult> patient;
    AnswerNext(kTime, {{503, ""}, kExpired});
    AnswerNext(kRefresh, {{502, ""}});
    Tasks::Launch(patient.Refresh(GvOnlineClientApi::GetTime));
    RunFor(11.9);
    EXPECT_TRUE(patient.RefreshRunning());
    RunFor(0.4);
    EXPECT_TRUE(patient.LastRetrieved());
}

TEST_F(Session, OneLostReplyDoesNotCloseTheShopForAnHour) {
    LaunchOnline();
    AnswerNext("/v2/schedule/", {{502, ""}});
    PauseFor(TimeSpan::FromMinutes(3));
    RunUntilOnline();
    RunFor(1);
    EXPECT_FALSE(online().GetScheduling());
    RunFor(30);
    EXPECT_TRUE(online().GetScheduling());
}

TEST_F(Session, DamagedRepliesBecomeErrorRecords) {
    LaunchOnline();
    for (const char* body :
         {"", "not json", R"({"code": 200, "data": {"ti)", "[1]", R"({"code": 200, "data": {"time": [7]}})"}) {
        AnswerNext(kTime, {{200, body}});
        const auto response = Await(GvOnlineClientApi::GetTime());
        EXPECT_TRUE(response.error && !response.payload) << body;
    }
    AnswerNext("/v2/players/update/firebase", {{200, R"({"code": 404})"}});
    EXPECT_TRUE(Await(online().ForceUpdateFirebaseId("hosted")));
    EXPECT_FALSE(Await(online().ForceUpdateFirebaseId("hosted")));
    EXPECT_EQ(Await(online().GetLastJoinedTournament()).error->code, 404);
}

TEST_F(Session, AReplyThatNeverComesHoldsNeitherTheFrameNorTheClient) {
    LaunchOnline();
    RunFor(1);
    std::promise<void> release;
    server().Intercept([released = release.get_future().share()](const ApiRequest&) {
        released.wait();
        return std::nullopt;
    });
    online().serverUserSession->requestTimeoutSeconds = 1;
    AsyncRequestWithRetry<GvOnlineRequestCommon, GetTimeResult> client(kTime, ApiMethodType::GET);
    client.SetUserSession(online().serverUserSession);
    const auto retried = Tasks::Start(client.StartRequest());
    const auto plain = Tasks::Start(GvOnlineClientApi::GetTime());
    Engine::Step();
    EXPECT_FALSE(plain.ready());
    RunUntil([&] { return plain.ready(); });
    EXPECT_EQ(plain.result().error.value().code, 0);

    release.set_value();
    online().serverUserSession->requestTimeoutSeconds = 0;
    EXPECT_TRUE(Await(client.StartRequest()).payload);
    EXPECT_TRUE(retried.result().payload);
}

TEST_F(Session, OnlyTheRightSecretLogsInAndASecondDeviceTakesOver) {
    LaunchOnline();
    const auto other = std::make_shared<InternalApi>();
    QuillstoneSDK::States().GetState("device").Set("device_qsdid", "another device");
    EXPECT_EQ(Await(other->MakeApiCall<GetTimeResult>(kTime, ApiMethodType::GET)).error->code, 401);
    EXPECT_EQ(Await(other->LoginApiCall({.id = OnlineManager::PlayerId(), .secret = "guess"})).error->code, 401);
    EXPECT_TRUE(Await(GvOnlineClientApi::GetTime()).payload);
    RunFor(5);

    EXPECT_TRUE(
        Await(other->LoginApiCall({.id = OnlineManager::PlayerId(), .secret = OnlineManager::PlayerSecret()})).payload);
    // The game hears of it without a call of the player's, and says so once.
    RunUntil([] { return !Scenes::FindAll<BlockingPopupWithButton>().empty(); }, 3);
    EXPECT_EQ(Await(GvOnlineClientApi::GetTime()).error->errorCode, 3004);
    RunFor(3);
    EXPECT_EQ(Scenes::FindAll<BlockingPopupWithButton>().count(), 1);
    for (const Files::Path& file : Files::InFolder(dataFolder())) {
        EXPECT_THAT(Files::Read(file), testing::Not(testing::HasSubstr(OnlineManager::PlayerSecret()))) << file;
    }
}

TEST_F(Session, AForcedRefreshIsDroppedInsideTheMinimumGap) {
    LaunchOnline();
    const auto uploadsAfterForcing = [&](double wait) {
        RunFor(wait);
        online().ForceUploadProfile();
        RunFor(1);
        return RequestsTo(kProfile).count();
    };
    EXPECT_EQ(uploadsAfterForcing(1), 1);
    EXPECT_EQ(uploadsAfterForcing(30), 1);
    EXPECT_EQ(uploadsAfterForcing(100), 2);
    EXPECT_EQ(RequestsTo(kProfile)[0].body["client_version"], "3.6.0");
}

TEST_F(Session, ARestartWithRequestsInFlightLogsInAgain) {
    LaunchOnline();
    Tasks::Start(GvOnlineClientApi::GetTime());
    online().ForceUploadProfile();
    Restart();
    RunUntilOnline();
    EXPECT_EQ(RequestsTo(kLogin).count(), 1);
}

}  // namespace
