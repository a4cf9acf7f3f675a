#include <atomic>
#include <thread>

#include <gmock/gmock.h>

#include "engine/codec/Encoding.h"
#include "engine/net/Http.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Settings.h"
#include "engine/routines/Workers.h"
#include "engine/text/Label.h"
#include "engine/time/Clock.h"
#include "guilds/client/GuildManager.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "online/cloud/CloudBackup.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/cloud/ConflictRules.h"
#include "online/cloud/screens/AccountConflictPopup.h"
#include "online/cloud/screens/CloudSavePopups.h"
#include "online/hosted/FirebaseApi.h"
#include "online/hosted/FirebaseHelper.h"
#include "online/news/INewsMessage.h"
#include "online/news/NewsManager.h"
#include "online/session/OnlineManager.h"
#include "online/social/ApplePlatform.h"
#include "online/social/FacebookPlatform.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "standin/server/GameServer.h"
#include "standin/server/ServerWorld.h"
#include "standin/signin/StandInSignIns.h"
#include "state/save/SaveAtOnce.h"
#include "state/tuning/GameVars.h"
#include "support/GameTest.h"
#include "support/LocalPort.h"
#include "telemetry/crash/CrashlyticsManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

// Two installations, which take turns, and one server.
class CloudSave : public GameTest {
protected:
    void TearDown() override {
        game.reset();
        GameTest::TearDown();
    }

    void Play(const char* device) {
        game.reset();
        Clock::Advance(TimeSpan::FromMinutes(5));
        game.emplace(LaunchOptions{.dataFolder = dataFolder() / device, .serverUrl = shared.url()});
        FinishLoading();
        RunUntil([] { return OnlineManager::instance()->IsCurrentTimeValid(); });
    }
    // Leaves a save of that name in the cloud, under the account "ann".
    void BackUpFirstDevice(LoginType provider = LoginType::Facebook) {
        Play("first");
        profile().username = "First";
        SignIn(provider, "Ann");
        RunUntil([] { return cloud().IsCloudSaveReady(); });
        Upload();
    }
    void MeetConflictOnSecondDevice(LoginType provider = LoginType::Facebook) {
        Play("second");
        profile().username = "Second";
        SignIn(provider, " ann ");
        RunUntil(Showing<AccountConflictPopup>);
    }

    void LetSecondDeviceGetAhead() {
        BackUpFirstDevice();
        MeetConflictOnSecondDevice();
        Choose("Online");
        RunThroughRestart();
        profile().username = "Moved on";
        Upload();
    }
    void ExpectToCatchUp() {
        game.reset();
        game.emplace(LaunchOptions{.dataFolder = dataFolder() / "first", .serverUrl = shared.url()});
        RunUntil(GameLoadingManager::exists);
        RunThroughRestart();
        EXPECT_EQ(profile().username, "Moved on");
    }

    static void Upload() {
        RunFor(1.5);
        state().RequestSave(true);
        state().ForceSaveSynchronously();
        RunFor(0.2);
    }
    // Changes what the cloud file says of itself, as another device could.
    static void Relabel(const char* key, const char* value) {
        Hosted::CustomMetadata label = Await(hosted().GetSaveMetaData())->custom;
        label[key] = value;
        Await(hosted().UploadMetadata(label));
    }
    static std::string Packed(const Value& save) { return Gzip::Compress(GameSaveRoller::Pack(save)); }
    template <class Popup>
    static Ref<Popup> Showing() {
        return Scenes::FindFirst<Popup>();
    }
    static void Choose(const char* side) {
        Showing<AccountConflictPopup>()
            ->gameObject()
            .Find(fmt::format("Panel/Content/{}/Choose", side))
            ->GetComponent<ButtonWrapper_UI2>()
            ->OnActionCB();
        Reply(true);
    }
    static void Reply(bool yes) {
        const auto question = Showing<GenericPopupBehavior>();
        (yes ? question->ActivateAction : question->CancelAction)->OnActionCB();
        RunFrame();
    }
    static bool AskedToRetry() {
        const auto question = Showing<GenericPopupBehavior>();
        return question && question->TextOk->text() == "Try again";
    }
    static void RunThroughRestart() {
        RunUntil([] { return !GameLoadingManager::exists(); });
        FinishLoading();
        RunUntil([] { return cloud().IsCloudSaveReady(); });
    }
    // Requests of that method, whose path begins so, get this reply and are counted.
    void Spoil(std::string method, std::string path, RawReply reply) {
        spoiled = 0;
        shared.Intercept([=, this](const ApiRequest& request) -> std::optional<RawReply> {
            if (request.method != method || !request.path.starts_with(path)) return std::nullopt;
            ++spoiled;
            return reply;
        });
    }
    template <class T>
    static T Await(Task<T> task) {
        const Future<T> future = Tasks::Start(std::move(task));
        RunUntil([&] { return future.ready(); });
        return future.result();
    }
    static std::string NameInCloud() { return Await(hosted().GetSaveMetaData())->custom.At("name"); }
    static CloudManagerRunner& cloud() { return *CloudManagerRunner::instance(); }
    static GvOnline::FirebaseApi& hosted() { return *cloud().FirebaseInstance(); }

    std::atomic<int> spoiled = 0;
    GameServer shared{dataFolder() / "shared.db"};
    std::optional<Application> game;
};

TEST_F(CloudSave, ASecondDeviceRestoresTheSaveAndTheFirstCatchesUpAtItsNextLaunch) {
    BackUpFirstDevice(LoginType::Apple);
    const std::string player = OnlineManager::PlayerId();
    Relabel("playerId", "somebody else");
    MeetConflictOnSecondDevice(LoginType::Apple);
    EXPECT_FALSE(Showing<BlockingPopupBehavior>());
    for (int slot = 0; slot < GameSaveRoller::maxSaves; ++slot) Save();
    Choose("Online");
    RunThroughRestart();
    EXPECT_EQ(profile().username, "First");
    EXPECT_EQ(OnlineManager::PlayerId(), player);

    profile().username = "Moved on";
    Upload();
    ExpectToCatchUp();
}

TEST_F(CloudSave, ANewerSaveOutlastsAGameThatEndsBeforeItArrives) {
    LetSecondDeviceGetAhead();
    Spoil("GET", Hosted::kFilesPath, {503, ""});
    Play("first");
    RunUntil([&] { return spoiled > 0; });
    game.reset();
    shared.Intercept(nullptr);
    ExpectToCatchUp();
}

TEST_F(CloudSave, ANewerSaveOutlastsADiskThatHasNoRoomForIt) {
    LetSecondDeviceGetAhead();
    game.reset();
    game.emplace(LaunchOptions{.dataFolder = dataFolder() / "first", .serverUrl = shared.url()});
    const Files::Path slot = dataFolder() / "first" / "gdata";
    Files::Delete(slot);
    Files::Write(slot / "in the way", "");
    RunUntil(AskedToRetry);
    game.reset();
    remove_all(slot);
    ExpectToCatchUp();
}

TEST_F(CloudSave, TheLocalSaveGoesUpOnlyOnceItIsChosen) {
    BackUpFirstDevice();
    MissionManager::FindMission(MissionId::FTUE)->SetCurrentLevel(7);
    Upload();
    MeetConflictOnSecondDevice();
    const Ref<GameObject> online =
        Showing<AccountConflictPopup>()->gameObject().Find("Panel/Content/Online/Description");
    EXPECT_THAT(online->GetComponent<Label>()->plainText(), testing::EndsWith("Stage:7"));
    Upload();
    EXPECT_EQ(NameInCloud(), "First");
    Choose("Local");
    EXPECT_FALSE(Showing<AccountConflictPopup>());
    RunFor(1);
    EXPECT_EQ(NameInCloud(), "Second");
}

TEST_F(CloudSave, AFailedUploadIsRepeatedNowAndThenAndOnlyThenIsTheStoreTold) {
    BackUpFirstDevice();
    Spoil("POST", Hosted::kFilesPath, {503, ""});
    profile().username = "Moved on";
    Upload();
    const Future<> arrival = Tasks::Start(cloud().backup().Arrival());
    RunFor(3 * GameVars::defaultCloudSaveCd);
    EXPECT_THAT(spoiled.load(), testing::AllOf(testing::Ge(2), testing::Le(4)));
    EXPECT_FALSE(arrival.ready());
    shared.Intercept(nullptr);
    RunFor(GameVars::defaultCloudSaveCd + 2 * GameStateManager::localSaveCooldown);
    EXPECT_TRUE(arrival.ready());
    EXPECT_EQ(NameInCloud(), "Moved on");
}

TEST_F(CloudSave, AClockThatWasAheadDuringAnUploadHoldsBackNoLaterOne) {
    BackUpFirstDevice();
    Clock::Adjust(TimeSpan::FromDays(1));
    Upload();
    Clock::Adjust(TimeSpan::FromDays(-1));
    profile().username = "Moved on";
    Save();
    RunFor(GameVars::defaultCloudSaveCd + 1);
    EXPECT_EQ(NameInCloud(), "Moved on");
}

TEST_F(CloudSave, ADeviceThatHasNotHeardOfATakeoverLeavesTheCloudsSaveAlone) {
    BackUpFirstDevice();
    shared.WithWorld([](ServerWorld& world, DateTime) { world.database.Run("UPDATE players SET device = 'another'"); });
    profile().username = "Left behind";
    state().RequestSave(true);
    state().ForceSaveSynchronously();
    RunFor(1);
    EXPECT_EQ(NameInCloud(), "First");
}

TEST_F(CloudSave, TheLastMinuteIsInTheCloudWhenTheGameIsPutAwayOrClosed) {
    BackUpFirstDevice();
    profile().username = "Put away";
    Engine::SetPaused(true);
    for (int step = 0; step < 20; ++step) {
        Workers::Settle();
        Engine::StepPaused();
    }
    Engine::SetPaused(false);
    EXPECT_EQ(NameInCloud(), "Put away");
    profile().username = "Closed";
    MeetConflictOnSecondDevice();
    EXPECT_EQ(NameInCloud(), "Closed");
}

TEST_F(CloudSave, WhatTwoDevicesHavePlayedApartIsGivenUpOnlyByChoice) {
    BackUpFirstDevice();
    Spoil("POST", Hosted::kFilesPath, {503, ""});
    RunFor(3 * GameVars::defaultCloudSaveCd);
    game.reset();
    shared.Intercept(nullptr);
    MeetConflictOnSecondDevice();
    Choose("Online");
    RunThroughRestart();
    RunFor(4 * GameVars::defaultCloudSaveCd);
    Play("first");
    RunUntil(Showing<AccountConflictPopup>);
}

TEST_F(CloudSave, ACopyOfTheGameThatIsPlayedOnElsewhereIsAnotherDevice) {
    BackUpFirstDevice();
    game.reset();
    copy(dataFolder() / "first", dataFolder() / "second", std::filesystem::copy_options::recursive);
    Spoil("POST", Hosted::kFilesPath, {503, ""});
    Play("first");
    const std::string device = QuillstoneSDK::Instance().Qsdid();
    RunFor(3 * GameVars::defaultCloudSaveCd);
    game.reset();
    shared.Intercept(nullptr);
    Play("second");
    EXPECT_NE(QuillstoneSDK::Instance().Qsdid(), device);
    RunFor(3 * GameVars::defaultCloudSaveCd);
    EXPECT_FALSE(Showing<AccountConflictPopup>());
    Play("first");
    RunUntil(Showing<AccountConflictPopup>);
}

TEST_F(CloudSave, ASaveThatAnotherDeviceIsStillSendingIsNotWrittenOver) {
    BackUpFirstDevice();
    RunFor(3 * GameVars::defaultCloudSaveCd);
    // It arrived after this device had looked.
    Relabel("saveId", "another");
    Relabel("name", "Sent late");
    profile().username = "Moved on";
    Upload();
    EXPECT_EQ(NameInCloud(), "Sent late");
    RunUntil([] { return cloud().IsCloudSaveUnsettled(); });
}

TEST_F(CloudSave, AnUploadWhoseReplyWasLostIsKnownHoweverLongTheOutageLasts) {
    BackUpFirstDevice();
    Spoil("POST", Hosted::kFilesPath, {503, ""});
    Upload();
    // In truth it had arrived.
    shared.Intercept(nullptr);
    Relabel("saveId", cloud().backup().lineage().id.c_str());
    shared.SetDown(true);
    for (int attempt = 0; attempt < 20; ++attempt) Upload();
    shared.SetDown(false);
    profile().username = "Moved on";
    Upload();
    EXPECT_EQ(NameInCloud(), "Moved on");
}

TEST_F(CloudSave, ASaveThatArrivesWhileThePlayerIsAskedIsTakenWithoutAnotherQuestion) {
    BackUpFirstDevice();
    MeetConflictOnSecondDevice();
    Value save = GameSaveRoller::Unpack(Files::Read(dataFolder() / "first" / "gdata"));
    save.Set("timePlayed", 9999);
    save.Set(CloudBackup::kLineageKey, ToJson(SaveLineage{.id = "late"}));
    auto label = AccountConflictInfo::FromStorageMetadata(*Await(hosted().GetSaveMetaData()));
    label.saveId = "late";
    Await(hosted().UploadSave(GameSaveRoller::Pack(save), label, {}));
    Choose("Online");
    RunThroughRestart();
}

TEST_F(CloudSave, AServerThatIsRestoredFromABackupTakesNothingUnasked) {
    BackUpFirstDevice();
    const auto label = AccountConflictInfo::FromStorageMetadata(*Await(hosted().GetSaveMetaData()));
    ASSERT_TRUE(Await(hosted().DownloadCloudSave()));
    RunFor(3 * GameVars::defaultCloudSaveCd);
    Upload();
    Await(hosted().UploadSave(Files::Read(hosted().downloadPath()), label, {}));
    Play("first");
    RunUntil(Showing<AccountConflictPopup>);
}

TEST_F(CloudSave, WhatThePlayerGotWhileSignedOutIsGivenUpOnlyByChoice) {
    BackUpFirstDevice();
    for (const bool signsOutFirst : {true, false}) {
        Upload();
        Relabel("saveId", "another");
        // Holds the upload back.
        Spoil("GET", "/v2/utility/time", {503, ""});
        SaveAtOnce();
        if (signsOutFirst) cloud().LogoutFacebook();
        const Future<> arrival = Tasks::Start(cloud().backup().Arrival());
        cloud().LogoutFacebook();
        shared.Intercept(nullptr);
        RunFor(1);
        EXPECT_TRUE(arrival.ready());
        SignIn(LoginType::Facebook, "ann");
        RunUntil(Showing<AccountConflictPopup>);
        Choose("Local");
        RunUntil([] { return cloud().IsCloudSaveReady(); });
    }
}

TEST_F(CloudSave, AnUploadFromBeforeASignOutHoldsNothingThatCameAfterIt) {
    BackUpFirstDevice();
    Http::SetLag([late = 1](const std::string& url) mutable {
        return url.find(Hosted::kFilesPath) != url.npos && late-- > 0 ? 5 : 0;
    });
    Upload();
    cloud().LogoutFacebook();
    SaveAtOnce();
    EXPECT_TRUE(Await(cloud().backup().ArrivalInTime()));
    SignIn(LoginType::Facebook, "ann");
    RunUntil([] { return cloud().IsCloudSaveReady(); });
    // Holds the next upload back.
    Spoil("GET", "/v2/utility/time", {503, ""});
    RunFor(5);
    Http::SetLag(nullptr);
    Relabel("saveId", "another");
    cloud().LookAtCloudSaveAgain();
    RunUntil(Showing<AccountConflictPopup>);
}

TEST_F(CloudSave, WhoeverComesBackToAnAccountIsAskedOnlyWhereAnotherDeviceHasPlayedOn) {
    BackUpFirstDevice();
    const auto change = [](LoginType provider) {
        SignIn(provider, "ann");
        RunUntil([] { return cloud().IsCloudSaveReady() || Showing<AccountConflictPopup>(); });
    };
    change(LoginType::Apple);
    RunFor(3 * GameVars::defaultCloudSaveCd);
    change(LoginType::Facebook);
    EXPECT_FALSE(Showing<AccountConflictPopup>());
    Upload();
    Relabel("saveId", "another");
    change(LoginType::Apple);
    EXPECT_FALSE(Showing<AccountConflictPopup>());
    Upload();
    change(LoginType::Facebook);
    EXPECT_TRUE(Showing<AccountConflictPopup>());
}

TEST_F(CloudSave, ANewPlayerWhoSignsInAndClosesTheGameIsInTheCloud) {
    Play("first");
    profile().username = "New";
    profile().ftueProgess[FtueType::BigSummonTutorial] = FTUE_Step::bigSummonHeroTutorialInactive;
    Upload();
    SignIn(LoginType::Facebook, "Ann");
    RunUntil([] { return cloud().IsCloudSaveReady(); });
    MeetConflictOnSecondDevice();
    EXPECT_EQ(NameInCloud(), "New");
}

TEST_F(CloudSave, ALetterIsClaimedOnlyOnceAnotherDeviceWouldKnowOfIt) {
    BackUpFirstDevice();
    NewsManager& news = *NewsManager::instance();
    RunUntil([&] { return !news.currentNewsItems().empty(); });
    const NewsManager::Message letter =
        *std::ranges::find_if(news.currentNewsItems(), &INewsMessage::HasRewardsToClaim);
    const auto claim = [&](double longestWait) {
        const Future<> claimed = news.ClaimMessage(letter);
        RunUntil([&] { return claimed.ready(); }, longestWait);
    };
    Spoil("POST", Hosted::kFilesPath, {503, ""});
    claim(1);
    EXPECT_TRUE(letter->HasRewardsToClaim());
    shared.Intercept(nullptr);
    // Nor does a player with a connection wait for the next poll of the save, even right after a return to the game.
    RunFor(3);
    Engine::SetPaused(true);
    Engine::SetPaused(false);
    claim(2);
    EXPECT_FALSE(letter->HasRewardsToClaim());
}

TEST_F(CloudSave, ABadDownloadLeavesTheLocalSaveAsItWas) {
    BackUpFirstDevice();
    MeetConflictOnSecondDevice();
    Save();
    const std::string whole = Gzip::Compress(Files::Read(dataFolder() / "first" / "gdata"));
    const RawReply downloads[] = {
        {200, "not gzip"},
        {200, whole.substr(0, whole.size() / 2)},
        {200, Gzip::Compress("packed, but no save")},
        {200, Packed(Value::Map({{"playerID", "first"}}))},
        {200, whole + std::string(GvOnline::FirebaseApi::kLargestDownload, ' ')},
        {200, Gzip::Compress(std::string(GvOnline::FirebaseApi::kLargestUnpackedSave + 1, 'x'))},
        {503, ""}};
    for (const RawReply& download : downloads) {
        Spoil("GET", Hosted::kFilesPath, download);
        Choose("Online");
        RunUntil(AskedToRetry);
        EXPECT_EQ(spoiled, 3);
        EXPECT_EQ(ReadSave()["playerID"], OnlineManager::PlayerId());
        EXPECT_EQ(profile().username, "Second");
        Reply(true);
        RunUntil(Showing<AccountConflictPopup>);
    }
    shared.SetDown(true);
    Choose("Online");
    RunUntil(AskedToRetry);
    Reply(false);
    EXPECT_TRUE(cloud().IsFirebaseReadyForLogin() && !cloud().accountConflictInProgress);
    EXPECT_EQ(ReadSave()["playerID"], OnlineManager::PlayerId());
}

TEST_F(CloudSave, ADownloadThatLooksWholeButWillNotLoadGivesTheLocalSaveBack) {
    BackUpFirstDevice();
    MeetConflictOnSecondDevice();
    Save();
    Spoil("GET", Hosted::kFilesPath,
          {200, Packed(Value::Map({{"version", Platform::kAppVersion}, {"playerID", "first"}, {"musicOn", 3}}))});
    Choose("Online");
    RunUntil([] { return !GameLoadingManager::exists(); });
    FinishLoading();
    EXPECT_EQ(profile().username, "Second");

    RunUntil(Showing<AccountConflictPopup>);
    Choose("Online");
    RunUntil(AskedToRetry);
    EXPECT_EQ(profile().username, "Second");
    EXPECT_THAT(CrashlyticsManager::TakeReports(), testing::Contains(testing::HasSubstr("has been tried")));
}

TEST_F(CloudSave, AConnectionCutInMidDownloadLeavesTheLocalSaveAsItWas) {
    BackUpFirstDevice();
    MeetConflictOnSecondDevice();
    Save();
    const std::string whole = Gzip::Compress(Files::Read(dataFolder() / "first" / "gdata"));
    const std::string half = whole.substr(0, whole.size() / 2);
    // The last has no length, so that only the missing checksum gives the cut away.
    const std::string cuts[] = {fmt::format("Content-Length: {}\r\n\r\n{}", whole.size(), half),
                                fmt::format("Transfer-Encoding: chunked\r\n\r\n{:x}\r\n{}", whole.size(), half),
                                "\r\n" + whole.substr(0, whole.size() - 8)};
    // The guild monitor would ask the port too.
    Tasks::Start(OnlineManager::GuildApi()->Cleanup());
    RunFor(2);
    const LocalPort port;
    Settings::Set("hosted_url", port.url);
    std::jthread cutter([&] {
        for (const std::string& cut : cuts)
            EXPECT_THAT(port.Answer("HTTP/1.1 200 OK\r\n" + cut), testing::StartsWith("GET /path/hosted/files/"));
    });
    Choose("Online");
    RunUntil(AskedToRetry);
    cutter.join();
    EXPECT_EQ(ReadSave()["playerID"], OnlineManager::PlayerId());
    EXPECT_FALSE(Files::Exists(hosted().downloadPath()));

    Settings::Set("hosted_url", shared.url());
    Reply(true);
    RunUntil(Showing<AccountConflictPopup>);
    Choose("Online");
    RunThroughRestart();
    EXPECT_EQ(profile().username, "First");
}

TEST_F(CloudSave, ARestoreThatCannotBeWrittenKeepsTheOtherSlots) {
    BackUpFirstDevice();
    MeetConflictOnSecondDevice();
    for (int slot = 0; slot < GameSaveRoller::maxSaves; ++slot) Save();
    const Files::Path second = dataFolder() / "second";
    Files::Delete(second / "gdata");
    Files::Write(second / "gdata" / "in the way", "");
    Choose("Online");
    RunUntil(AskedToRetry);
    EXPECT_EQ(ReadSave()["playerID"], OnlineManager::PlayerId());
}

TEST_F(CloudSave, EveryFailedSignInEndsInAQuestion) {
    Play("first");
    // A bare 404, as from a proxy, does not say that there is no save.
    for (const RawReply& reply : {RawReply{500, ""}, {404, "<html>"}, {200, "{}"}}) {
        Spoil("GET", Hosted::kMetadataPath, reply);
        SignIn(LoginType::Facebook, "ann");
        RunUntil(AskedToRetry);
        EXPECT_EQ(spoiled, 3);
        Reply(false);
    }

    shared.SetDown(true);
    SignIn(LoginType::Facebook, "ann");
    RunUntil(AskedToRetry);
    OnlineManager::instance()->RemoveState(OnlineManager::ValidServerTime);
    Reply(true);
    RunUntil(AskedToRetry);
    Reply(false);
    RunFrame();
    EXPECT_FALSE(Showing<BlockingPopupBehavior>());
    EXPECT_FALSE(SocialClients::facebook->CurrentAccessToken());
}

TEST_F(CloudSave, AnAnonymousPlayerIsKeptSignedInAndUploadsAfterTheFirstSummons) {
    Spoil("POST", Hosted::kAnonymousSignInPath, {500, ""});
    Play("first");
    RunFor(8);
    EXPECT_THAT(spoiled.load(), testing::AllOf(testing::Ge(2), testing::Le(4)));
    Spoil("POST", "/v2/players/update/firebase", {500, ""});
    RunUntil([&] { return spoiled == 1; });
    RunFor(8);
    EXPECT_EQ(spoiled, 2);
    Spoil("POST", Hosted::kFilesPath, {500, ""});
    RunUntil([] { return hosted().firebaseIdSyncedWithServer(); });
    EXPECT_TRUE(cloud().CloudSaveFlowResolved());

    profile().ftueProgess[FtueType::BigSummonTutorial] = FTUE_Step::bigSummonHeroTutorialInactive;
    spoiled = 0;
    Upload();
    EXPECT_EQ(spoiled, 0);
    profile().ftueProgess[FtueType::BigSummonTutorial] = FTUE_Step::endBigSummonTutorial;
    RunFor(1);
    EXPECT_EQ(spoiled, 1);
    shared.Intercept(nullptr);
    Upload();
    EXPECT_TRUE(Await(hosted().GetSaveMetaData()));

    const std::string user = hosted().UserId();
    Play("first");
    RunUntil([] { return hosted().firebaseIdSyncedWithServer(); });
    EXPECT_EQ(hosted().UserId(), user);
}

TEST_F(CloudSave, APlayerWhomTheHostedServiceForgetsIsSignedInAnew) {
    BackUpFirstDevice();
    profile().username = "Known again";
    Spoil("POST", Hosted::kFilesPath, {401, fmt::format(R"({{"errorCode": {}}})", Hosted::Error::kNotSignedIn)});
    Upload();
    EXPECT_EQ(spoiled, 1);
    shared.Intercept(nullptr);
    RunUntil([] { return hosted().IsLoggedIn() && cloud().IsCloudSaveReady(); });
    Upload();
    EXPECT_EQ(NameInCloud(), "Known again");
}

TEST_F(CloudSave, ASignedInPlayerIsAskedWhenFacebookDoesNotStart) {
    struct LateStarter : FacebookClient {
        bool IsInitialized() const override { return client.IsInitialized(); }
        void Init(const Options& options, Callback done) override {
            std::exchange(triedBefore, true) ? client.Init(options, done) : done();
        }
        void ActivateApp() override {}
        void LogInWithReadPermissions(List<std::string>, OnAnswer) override {}
        void LogOut() override {}
        std::optional<AccessToken> CurrentAccessToken() const override { return client.CurrentAccessToken(); }
        void GraphGet(std::string_view query, OnAnswer answered) override { client.GraphGet(query, answered); }

        StandInFacebook client;
        bool triedBefore = false;
    };
    BackUpFirstDevice();
    game.reset();
    game.emplace(LaunchOptions{.dataFolder = dataFolder() / "first", .serverUrl = shared.url()});
    SocialClients::facebook = std::make_unique<LateStarter>();
    RunUntil(AskedToRetry);
    EXPECT_TRUE(cloud().IsCloudSaveUnsettled());
    Reply(true);
    RunUntil([] { return cloud().IsCloudSaveReady(); });
}

TEST_F(CloudSave, AppleAsksAgainWhenTheHostedServiceHasForgottenTheUser) {
    BackUpFirstDevice(LoginType::Apple);
    game.reset();
    ASSERT_TRUE(Files::Delete(dataFolder() / "first" / "hosted_user.dat"));
    Play("first");
    AnswerSignIn("ann");
    RunUntil([] { return cloud().IsCloudSaveReady(); });
}

TEST_F(CloudSave, ALateAnonymousSignInDoesNotReplaceTheSocialUser) {
    BackUpFirstDevice();
    GvOnline::FirebaseApi api;
    const FacebookPlatform facebook;
    Await(api.Initialize());
    const Future<bool> anonymous = Tasks::Start(api.LoginAnonymous());
    Await(api.LoginFirebaseWithSocialCredentialsAsync(&facebook));
    RunUntil([&] { return anonymous.ready(); });
    EXPECT_EQ(Errors::Take().size(), 1u);
    EXPECT_EQ(api.UserId(), hosted().UserId());
}

TEST_F(CloudSave, AnAppleCheckThatGoesWrongIsAFailedLogin) {
    struct Unhelpful : AppleAuthClient {
        void LoginWithAppleId(std::string, Delegate<void(const Credential&)>, OnError) override {}
        void GetCredentialState(std::string_view id, Delegate<void(CredentialState)> answer, OnError fail) override {
            id == "moved" ? answer(CredentialState::Transferred) : fail(std::nullopt);
        }
        void Update() override {}
    } unhelpful;
    for (const auto& [client, id] : {std::pair<AppleAuthClient*, const char*>{&unhelpful, "moved"},
                                     {&unhelpful, "broken"},
                                     {nullptr, "unsupported"}}) {
        Preferences::SetString(ApplePlatform::kUserIdKey, id);
        ApplePlatform apple;
        apple.appleAuthManager = client;
        std::optional<SocialPlatform::LoginStatus> status;
        apple.Login([&](SocialPlatform::LoginStatus answer) { status = answer; });
        EXPECT_EQ(status, SocialPlatform::LoginStatus::eLoginFailed) << id;
    }
}

TEST_F(CloudSave, FacebookAsksForItsPermissionsAgainAfterALogout) {
    struct Listening : FacebookClient {
        bool IsInitialized() const override { return true; }
        void Init(const Options&, Callback) override {}
        void ActivateApp() override {}
        void LogInWithReadPermissions(List<std::string> permissions, OnAnswer) override { asked = permissions; }
        void LogOut() override {}
        std::optional<AccessToken> CurrentAccessToken() const override { return std::nullopt; }
        void GraphGet(std::string_view, OnAnswer) override {}

        List<std::string> asked;
    };
    SocialClients::facebook = std::make_unique<Listening>();
    FacebookPlatform facebook;
    facebook.Logout(nullptr);
    facebook.Login(nullptr);
    const auto client = std::move(SocialClients::facebook);
    EXPECT_THAT(static_cast<Listening&>(*client).asked, testing::ElementsAre("public_profile", "email"));
}

TEST_F(CloudSave, NothingSignsInWithoutAConfigurationOrAToken) {
    using Status = GvOnline::FirebaseApi::LoginStatus;
    GvOnline::FirebaseApi api;
    const ApplePlatform signedOut;
    EXPECT_FALSE(Await(api.InitializeWithJson("{")));
    EXPECT_FALSE(Await(api.InitializeWithJson("{}")));
    EXPECT_EQ(Await(api.LoginFirebaseWithSocialCredentialsAsync(&signedOut)), Status::Uninitialized);
    EXPECT_TRUE(Await(api.Initialize()));
    EXPECT_EQ(Await(api.LoginFirebaseWithSocialCredentialsAsync(&signedOut)), Status::Error);
    EXPECT_FALSE(Await(api.UploadSave("save", {.playerId = "first"}, {})));
}

TEST_F(CloudSave, TheFirstRuleThatAppliesSettlesAConflict) {
    using enum ConflictRules::Outcome;
    Play("first");
    const AccountConflictInfo local{.playerId = "p", .timePlayed = "30000", .qsdid = "this"};
    const struct {
        const char *player, *saveId, *timePlayed, *priority;
        ConflictRules::Outcome outcome;
        const char* playedWhenShared = "29880";
        const char* device = "this";
    } cases[] = {{"", "shared", "30000", "2", AskPlayer},
                 {"q", "another", "0", "2", UseCloud},
                 {"p", "shared", "30000", "1", AskPlayer},
                 {"q", "shared", "30000", "0", AskPlayer},
                 {"p", "shared", "99999", "x", KeepLocal},
                 {"p", "sent since", "99999", "0", KeepLocal},
                 {"p", "left", "99999", "0", KeepLocal},
                 {"p", "another", "29880", "0", UseCloud},
                 {"p", "another", "99999", "0", UseCloud},
                 {"p", "another", "29880", "0", AskPlayer, "29879"},
                 {"p", "another", "99999", "0", AskPlayer, ""},
                 // Earlier versions gave no id.
                 {"p", "", "30000", "0", KeepLocal},
                 {"p", "", "30001", "0", UseCloud},
                 {"p", "", "30000", "0", UseCloud, "29880", "another"}};
    for (const auto& each : cases) {
        const auto remote = AccountConflictInfo::FromStorageMetadata({.custom = {{"playerId", each.player},
                                                                                 {"saveId", each.saveId},
                                                                                 {"timePlayed", each.timePlayed},
                                                                                 {"qsdid", each.device},
                                                                                 {"priority", each.priority}}});
        const SaveLineage lineage{.supersedes = {"shared", "sent since"},
                                  .playedWhenShared = each.playedWhenShared,
                                  .leftElsewhere = {"left"}};
        EXPECT_EQ(ConflictRules::Decide(local, remote, lineage), each.outcome) << "case " << &each - cases;
    }
    EXPECT_EQ(ConflictRules::Decide({}, local, {}), LogOut);
}

TEST_F(CloudSave, ADeviceWithoutAppleIsOfferedFacebookAlone) {
    Play("first");
    const auto apple = std::exchange(SocialClients::apple, nullptr);
    PopupReferences::instance()->ShowCloudLoginReminderPopup();
    EXPECT_EQ(profile().cloudLoginReminderIndex, 1);
    const auto login = PopupReferences::instance()->ShowCloudSaveLoginPopup();
    EXPECT_EQ(login->gameObject().Find("Panel/Content/Providers")->childCount(), 1);
    const auto settings = PopupReferences::instance()->ShowCloudSaveSettingsPopup();
    EXPECT_EQ(settings->gameObject().Find("Panel/Buttons")->childCount(), 1);
}

TEST(HostedErrors, AreCollectedThroughNestedAggregates) {
    const auto hosted = [](int code) { return std::make_exception_ptr(Hosted::Error(code, "")); };
    std::exception_ptr wrapped;
    try {
        try {
            throw AggregateError({hosted(3)});
        } catch (const AggregateError&) {
            std::throw_with_nested(GameError("wrapper"));
        }
    } catch (const GameError&) {
        wrapped = std::current_exception();
    }
    const AggregateError all({hosted(1), std::make_exception_ptr(GameError("other")),
                              std::make_exception_ptr(AggregateError({hosted(2)})), wrapped});
    List<Hosted::Error> found;
    GvOnline::FirebaseHelper::RecurrsivelyRetrieveNestedFirebaseExceptions(&all, found);
    ASSERT_EQ(found.count(), 3);
    for (int i = 0; i < found.count(); ++i) EXPECT_EQ(found[i].errorCode, i + 1);
}
