#include <fcntl.h>
#include <sys/resource.h>
#include <unistd.h>

#include <csignal>

#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Settings.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/Button.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/session/OnlineManager.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "support/GameTest.h"
#include "support/Heap.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/crash/CrashlyticsManager.h"
#include "ui/popups/MessagePopups.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

using testing::Contains;
using testing::HasSubstr;

namespace {

// While it lives, the log takes no more, as on a full disk.
class FullLog {
public:
    FullLog() { dup2(full, STDERR_FILENO); }
    ~FullLog() {
        dup2(log, STDERR_FILENO);
        close(log);
        close(full);
    }

private:
    const int log = dup(STDERR_FILENO);
    const int full = open("/dev/full", O_WRONLY);
};

class StartUpTest : public GameTest {
protected:
    // The content of every slot there is.
    List<std::string> Slots() const {
        List<std::string> slots;
        for (const Files::Path& file : Files::InFolder(dataFolder())) {
            if (file.filename().string().starts_with("gdata")) slots.push_back(Files::Read(file));
        }
        return slots;
    }

    // Launches, and expects start-up to stop at that text without writing anything.
    void ExpectToStopAt(std::string_view key) {
        const List<std::string> before = Slots();
        BeginLaunch();
        RunUntil([&] {
            return std::ranges::any_of(Scenes::FindAll<Label>(),
                                       [&](Ref<Label> label) { return label->text() == Locale::GetString(key); });
        });
        Save();
        RunFor(GameStateManager::localSaveCooldown + 1);
        EXPECT_FALSE(Scenes::IsLoaded("SampleScene"));
        Quit();
        EXPECT_EQ(Slots(), before);
    }
};

TEST_F(StartUpTest, AFirstLaunchWaitsForConsentAndTheNextFindsItsState) {
    BeginLaunch();
    RunFor(5);
    EXPECT_FALSE(Scenes::IsLoaded("SampleScene"));
    FinishLoading();
    EXPECT_TRUE(state().firstLaunch());
    EXPECT_EQ(profile().username, "Survivor");
    EXPECT_FALSE(AnalyticsManager::instance()->rateGamePromptShown);
    const std::string id = OnlineManager::PlayerId(), secret = OnlineManager::PlayerSecret();
    EXPECT_EQ(id.size(), 36u);
    EXPECT_EQ(secret.size(), 20u);
    profile().username = "Dot";
    profile().batterySaver = false;
    state().lastCRUXInstanceId = int64_t{1} << 40;
    Locale::SetLocale(Locale::kRussian);

    Quit();
    EXPECT_EQ(ReadSave()["min_version"].AsString(), "2.0.0");
    EXPECT_EQ(ReadSave()["H_001_SpokaneskillLevels"].AsString(), "1null");
    BeginLaunch();
    RunFor(2.9);
    EXPECT_TRUE(Scenes::IsLoaded("SampleScene"));
    EXPECT_FALSE(profile().finished());
    FinishLoading();
    EXPECT_FALSE(state().firstLaunch());
    EXPECT_EQ(state().SaveVersionStatus(), CommonUtils::VersionCompareResult::Current);
    EXPECT_EQ(OnlineManager::PlayerId(), id);
    EXPECT_EQ(OnlineManager::PlayerSecret(), secret);
    EXPECT_EQ(profile().username, "Dot");
    EXPECT_EQ(state().lastCRUXInstanceId, int64_t{1} << 40);
    EXPECT_EQ(Locale::GetCurrentLocale(), Locale::kRussian);
    EXPECT_EQ(Screen::frameCap(), Screen::refreshRate());
}

TEST_F(StartUpTest, ThePollGathersRequestsAndAPauseSavesAtOnce) {
    Launch();
    const int written = Slots().count();
    for (int i = 0; i < 5; ++i) state().RequestSave();
    RunFor(GameStateManager::localSaveCooldown);
    EXPECT_EQ(Slots().count(), written + 1);
    EXPECT_EQ(ReadSave()["timePlayed"].AsInt(), GameStateManager::localSaveCooldown);

    Engine::SetPaused(true);
    EXPECT_EQ(Slots().count(), written + 2);
    Engine::SetPaused(false);

    GlobalCallbacks::OnAnotherDeviceLoggedIn.NotifyAction();
    Save();
    EXPECT_EQ(Slots().count(), written + 2);
}

TEST_F(StartUpTest, AFailedWriteIsToldOnceAndRetried) {
    Launch();
    // A folder in the slot's place refuses the write even to a user whom permissions do not stop.
    const Files::Path slot = GameSaveRoller("").GetSavePath(Slots().count());
    Files::CreateFolder(slot);
    profile().username = "Dot";
    {
        const FullLog fullLog;
        Save();
    }
    EXPECT_THAT(CrashlyticsManager::TakeReports(), Contains(HasSubstr("The game was not saved")));
    RunFor(GameStateManager::localSaveCooldown);
    EXPECT_EQ(Scenes::FindAll<InfoPopupBehavior>().count(), 1);

    remove(slot);
    RunFor(GameStateManager::localSaveCooldown);
    EXPECT_EQ(ReadSave()["username"].AsString(), "Dot");
}

TEST_F(StartUpTest, AScrambleKeyOfTheWrongLengthStopsTheLaunchBeforeASaveSeemsDamaged) {
    Launch();
    Quit();
    const List<std::string> saves = Slots();
    Settings::Set("save_key", "long key");
    EXPECT_THAT([&] { BeginLaunch(); }, testing::ThrowsMessage<GameError>(HasSubstr("save_key")));
    EXPECT_EQ(Slots(), saves);
}

TEST_F(StartUpTest, AServerThatNoRequestMayGoToStopsTheLaunch) {
    for (const char* url : {"127.0.0.1:8787", "http://", "http://friend.example:8787"}) {
        Settings::Set("server_url", url);
        EXPECT_THAT([&] { BeginLaunch(); }, testing::ThrowsMessage<GameError>(HasSubstr(url)));
    }
}

TEST_F(StartUpTest, AWriteCutShortByAFullDiskHarmsNoSlot) {
    Launch();
    for (int i = 0; i < GameSaveRoller::maxSaves; ++i) Save();
    const List<std::string> slots = Slots();
    const List<Files::Path> files = Files::InFolder(dataFolder());
    profile().username = "Dot";

    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    const rlimit halfASave{slots[0].size() / 2, usual.rlim_max};
    const auto usualHandler = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &halfASave);
    Save();
    setrlimit(RLIMIT_FSIZE, &usual);
    std::signal(SIGXFSZ, usualHandler);

    EXPECT_THAT(CrashlyticsManager::TakeReports(), Contains(HasSubstr("The game was not saved")));
    EXPECT_EQ(Slots(), slots);
    EXPECT_EQ(Files::InFolder(dataFolder()), files);
    RunFor(GameStateManager::localSaveCooldown);
    EXPECT_EQ(ReadSave()["username"].AsString(), "Dot");
}

TEST_F(StartUpTest, AnAppBelowTheServersMinimumStopsAtTheUpdatePopup) {
    Launch();
    profile().serverFlags.AddFlag({"GameSettings.minAppVersion", GvOnline::FlagType::String, "99.0.0"});
    Quit();
    ExpectToStopAt("String_update_available_title");
}

TEST_F(StartUpTest, ASilentMessagingServiceIsGivenTenSeconds) {
    // A layer that counts as started already does not start its services.
    QuillstoneSDK::Ready().Complete();
    WriteSave(Value::Map({{"version", Platform::kAppVersion}, {"LegalPass0", true}}));
    BeginLaunch();
    RunFor(9.9);
    EXPECT_FALSE(Scenes::IsLoaded("SampleScene"));
    RunFor(1);
    EXPECT_TRUE(profile().finished());
    EXPECT_THAT(CrashlyticsManager::TakeReports(), Contains(HasSubstr("timed out")).Times(1));
}

TEST_F(StartUpTest, ASaveFromANewerVersionIsNeverWrittenOver) {
    Launch();
    Quit();
    Value readable = ReadSave();
    readable.Set("min_version", "99.0.0");
    Value unreadable = readable;
    unreadable.Set("flags", "in a form of the future");
    // The first has a slot before it that this version could go back to.
    for (const Value& save : {unreadable, readable}) {
        WriteSave(save);
        ExpectToStopAt("String_update_available_title");
    }
}

TEST_F(StartUpTest, AnUnreadableSectionLoadsTheSlotBefore) {
    Launch();
    profile().username = "Dot";
    for (const char* key : {"serverFlags", "totalAdsWatched", "timePlayed"}) {
        RelaunchWith([&](Value& save) {
            save.Set("username", "Damaged");
            save.Set(key, "{");
        });
        EXPECT_EQ(profile().username, "Dot") << key;
        EXPECT_THAT(CrashlyticsManager::TakeReports(), Contains(HasSubstr("The save cannot be read")));
    }
}

TEST_F(StartUpTest, WhenNoSlotCanBeReadNothingIsWritten) {
    for (int i = 0; i < 2; ++i) WriteSave(Value::Map({{"version", Platform::kAppVersion}, {"musicOn", 3}}));
    ExpectToStopAt("String_save_unreadable_title");
}

TEST_F(StartUpTest, ANewGameOverSlotsThatAreNoSavesKeepsCopiesOfThem) {
    Launch();
    Save();
    Quit();
    const std::string good = Files::Read(dataFolder() / "gdata");
    Settings::Set("save_key", "wrong");
    BeginLaunch();
    RunUntil([] { return !Scenes::FindAll<BlockingPopupWithButton>().empty(); });
    RunFor(1);
    const Ref<BlockingPopupWithButton> notice = Scenes::FindAll<BlockingPopupWithButton>().front();
    EXPECT_TRUE(std::ranges::any_of(notice->GetComponentsInChildren<Label>(), [&](Ref<Label> label) {
        return label->text().ends_with((dataFolder() / "gdata*.damaged").string());
    }));
    notice->ButtonRef->GetComponentInChildren<Button>()->Click();
    FinishLoading();
    EXPECT_TRUE(state().firstLaunch());
    for (int i = 0; i < GameSaveRoller::maxSaves; ++i) Save();
    EXPECT_EQ(Files::Read(dataFolder() / "gdata.damaged"), good);

    const std::string last = Files::Read(GameSaveRoller("gdata").LastSavePath());
    GameSaveRoller("gdata").ReplaceAllSaves(GameSaveRoller::Unpack(last));
    EXPECT_EQ(Files::Read(dataFolder() / "gdata.replaced"), last);
    state().ClearAllSaves();
    EXPECT_FALSE(Files::Exists(dataFolder() / "gdata.damaged") || Files::Exists(dataFolder() / "gdata.replaced"));
}

TEST_F(StartUpTest, OldSavesInheritWhatTheyLack) {
    WriteSave(Value::Map({{"version", "0.4.0"}, {"pnProgress", true}, {"pnFree", false}, {"lastSeen", "orphan"}}));
    Launch();
    EXPECT_TRUE(profile().notificationSettings.zeppelinOn);
    EXPECT_FALSE(profile().notificationSettings.freeRewardsOn);
    EXPECT_TRUE(AnalyticsManager::instance()->rateGamePromptShown);
    EXPECT_NE(OnlineManager::PlayerSecret(), "orphan");
    EXPECT_EQ(Screen::frameCap(), 30);
}

TEST_F(StartUpTest, ASaveThatCannotBeReadStopsTheLaunchAndStays) {
    Launch();
    Save();
    Quit();
    // As root reads everything, a folder stands in for a file of another user.
    const Files::Path slot = dataFolder() / "gdata3";
    create_directory(slot);
    EXPECT_THAT([this] { BeginLaunch(); }, testing::ThrowsMessage<FileError>(HasSubstr(slot.string())));
    EXPECT_TRUE(is_directory(slot));
}

TEST_F(StartUpTest, ABadSectorTakesOneSaveButNotTheGame) {
    Launch();
    Save();
    Quit();
    // Reading from here fails as on a bad sector.
    create_symlink("/proc/self/mem", dataFolder() / "gdata3");
    Launch();
    EXPECT_TRUE(profile().finished());
    Quit();
    for (const auto slot : {"gdata", "gdata1", "gdata2", "gdata3", "gdata4"}) Files::Delete(dataFolder() / slot);
    create_symlink("/proc/self/mem", dataFolder() / "gdata3");
    EXPECT_THROW(BeginLaunch(), FileError);
}

TEST_F(StartUpTest, ASecondCopyRefusesToStart) {
    Launch();
    EXPECT_THAT([&] { Application second({.dataFolder = dataFolder()}); },
                testing::ThrowsMessage<GameError>(HasSubstr("another copy of the game")));
    EXPECT_TRUE(profile().finished());
}

TEST_F(StartUpTest, DeletingTheSaveStartsOver) {
    Launch();
    Save();
    const std::string id = OnlineManager::PlayerId();
    CloudManagerRunner::instance()->DeleteLocalSave();
    RunFrame();
    FinishLoading();
    EXPECT_TRUE(state().firstLaunch());
    EXPECT_NE(OnlineManager::PlayerId(), id);
}

TEST_F(StartUpTest, AHundredRestartsLeaveNothingBehind) {
    const auto census = [] {
        return std::tuple(Scenes::FindAll<Component>(true).count(), CallbacksHolder::allDelegates().count(),
                          NotificationCenter::observerCount());
    };
    // The least of many, since the server's threads may still hold a request at any one moment.
    const auto heapOverRestarts = [](int restarts) {
        int64_t least = INT64_MAX;
        for (int i = 0; i < restarts; ++i) {
            Time::SetScale(4);
            Restart();
            least = std::min(least, Heap::LiveBytes());
        }
        return least;
    };
    Launch();
    Save();
    // Caches and free lists take a few rounds to reach their size.
    for (int i = 0; i < 5; ++i) Restart();
    const int64_t bytesBefore = heapOverRestarts(10);
    const auto before = census();

    heapOverRestarts(40);
    const int64_t bytes = heapOverRestarts(50);
    EXPECT_EQ(census(), before);
    // One allocation lost at each of the restarts between the two would take more.
    constexpr int kSmallestAllocation = 16;
    EXPECT_LT(bytes - bytesBefore, 40 * kSmallestAllocation);
    EXPECT_EQ(Time::scale(), 1);
}

TEST_F(StartUpTest, WhatAClockYearsAheadHasDatedBeginsNow) {
    Launch();
    const DateTime future = TimerUtility::CurrentTime().AddYears(9);
    const auto burlington = [] { return MissionManager::FindMission(MissionId::Burlington)->save; };
    profile().lastJourneyRewardCollected = future;
    profile().zeppelinTime = {future, future.AddHours(1)};
    burlington()->closedAt = burlington()->offlineTimeStarted = future;
    Relaunch();
    const DateTime now = TimerUtility::CurrentTime();
    for (const DateTime date : {profile().lastJourneyRewardCollected, profile().zeppelinTime.end.AddHours(-1),
                                burlington()->closedAt, burlington()->offlineTimeStarted}) {
        EXPECT_LE(date, now);
        EXPECT_GT(date, now.AddMinutes(-1));
    }
}

}  // namespace
