#include "telemetry/startup/GameSDKManager.h"

#include "online/session/OnlineManager.h"
#include "publisher_sdk/ConsentHelper.h"
#include "publisher_sdk/LocalRecord.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "support/GameTest.h"
#include "telemetry/crash/CrashlyticsManager.h"
#include "telemetry/notifications/LocalNotificationsManager.h"

namespace {

using GameSDKManagerTest = GameTest;

TEST_F(GameSDKManagerTest, EveryStartGivesTheSavedIdAndTheConsentAndStartsWhatWaits) {
    Launch();
    const std::string id = OnlineManager::PlayerId();
    Relaunch();
    EXPECT_EQ(QuillstoneSDK::States().GetState("user")["user_id"].AsString(), id);

    Quillstone::ConsentHelper::Data.Set(false);
    Restart();
    EXPECT_TRUE(Quillstone::ConsentHelper::Data.given());
    EXPECT_TRUE(GameSDKManager::instance()->qsSdkInitCompleted);
    EXPECT_EQ(Scenes::FindAll<LocalNotificationsManager>().count(), 1);
}

TEST_F(GameSDKManagerTest, HandledErrorsAreRecordedOnlyWhileTheSinkIsEnabled) {
    CrashlyticsManager::LogCustom("too early");
    Launch();
    CrashlyticsManager::LogCustom("in time");
    const List<Value> reports = LocalRecord::Read("crash", "handled_error");
    ASSERT_EQ(reports.count(), 1);
    EXPECT_EQ(reports[0]["message"].AsString(), "in time");
}

TEST_F(GameSDKManagerTest, TheLocalRecordStaysWithinItsSize) {
    const std::string filling(LocalRecord::kLargestFileBytes / 10, 'x');
    for (int i = 0; i < 50; ++i) LocalRecord::Write("test", "filling", Value::Map({{"i", i}, {"text", filling}}));
    uintmax_t bytes = 0;
    for (const Files::Path& file : Files::InFolder(dataFolder())) bytes += file_size(file);
    EXPECT_LE(bytes, 2 * LocalRecord::kLargestFileBytes);
    EXPECT_EQ(LocalRecord::Read("test", "filling").back()["i"].AsInt(), 49);
}

}  // namespace
