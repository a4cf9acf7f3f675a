#include "telemetry/notifications/LocalNotificationsManager.h"

#include <future>

#include "core/time/TimerUtility.h"
#include "rewards/grant/RewardsManager.h"
#include "standin/desktop/DesktopServices.h"
#include "support/TelemetryTest.h"
#include "ui/popups/NotificationPopup.h"
#include "ui/popups/PopupReferences.h"

using testing::ElementsAre;

namespace {

class LocalNotifications : public TelemetryTest {
protected:
    static void Register(std::string_view title, int64_t delay, NotificationGroup group) {
        LocalNotificationsManager::ScheduleLocalNotificationWithDelay(title, "Text", delay, group);
    }
    // "title delay" for each notification that the device gets.
    static List<std::string> PauseAndResume() {
        ForgetRecord();
        LocalNotificationsManager::ApplicationPaused(true);
        LocalNotificationsManager::ApplicationPaused(false);
        EXPECT_EQ(LocalRecord::Read("notifications", "cancel_all").count(), 1);
        List<std::string> handed;
        for (const Value& each : LocalRecord::Read("notifications", "schedule"))
            handed.push_back(each["title"].AsString() + " " + each["delay"].ToString());
        return handed;
    }
};

}  // namespace

TEST_F(LocalNotifications, EachPauseHandsOverWhatIsStillAheadAndStillWanted) {
    Launch();
    Register("Unasked", 500, NotificationGroup::Raid);
    profile().notificationSettings = {.userPolicyAccepted = true, .expecitionsOn = true};
    Register("Mine", 10, NotificationGroup::Expeditions);
    Register("Mine", 100, NotificationGroup::Expeditions);
    Register("String_ok", 200, NotificationGroup::Raid);
    Register("Soon", 2, NotificationGroup::Raid);
    Register("Unwanted", 100, NotificationGroup::Missions);
    EXPECT_THAT(PauseAndResume(), ElementsAre("Mine 100", "OK 200", "Soon 2"));

    RunFor(2);
    profile().notificationSettings.expecitionsOn = false;
    EXPECT_THAT(PauseAndResume(), ElementsAre("OK 198"));
}

TEST_F(LocalNotifications, TheDaysFreeRewardsAreAnnouncedAtTenToWhoeverLeavesTheSwitchesOn) {
    Launch();
    PopupReferences::instance()->ShowNotificationSettingsPopup()->DisableObject();
    RunFor(0.5);
    const DateTime now = TimerUtility::CurrentTime();
    const DateTime ten = now.date().AddHours(10);
    const DateTime reset = now < ten ? ten : ten.AddDays(1);
    EXPECT_THAT(PauseAndResume(),
                ElementsAre(fmt::format("Free rewards are ready! {}", reset.ToUnixSeconds() - now.ToUnixSeconds())));
}

TEST_F(LocalNotifications, TheGeneratorRemindsFiveMinutesAfterItFills) {
    Launch();
    profile().notificationSettings = {.userPolicyAccepted = true, .nuggetGeneratorOn = true};
    EXPECT_TRUE(PauseAndResume().empty());

    Finish(MissionId::Burlington);
    RewardsManager& rewards = *RewardsManager::instance();
    InventoryManager::generalInventory().SetItem(ItemIds::kNugget, rewards.maxNuggets());
    EXPECT_THAT(PauseAndResume(), ElementsAre("Your nugget bucket is full! 300"));

    InventoryManager::generalInventory().SetItem(ItemIds::kNugget, rewards.maxNuggets() - 3);
    RewardsManager::lastNuggetCollectionTime() = TimerUtility::CurrentTime();
    EXPECT_THAT(PauseAndResume(),
                ElementsAre(fmt::format("Your nugget bucket is full! {}", 3 * 60 * rewards.minutesPerNugget() + 300)));

    // In a battle nobody collects what the generator has made meanwhile.
    RewardsManager::lastNuggetCollectionTime() =
        TimerUtility::CurrentTime().AddMinutes(-2.5 * rewards.minutesPerNugget());
    EXPECT_THAT(PauseAndResume(), ElementsAre(fmt::format("Your nugget bucket is full! {}",
                                                          0.5 * 60 * rewards.minutesPerNugget() + 300)));
}

TEST(DesktopServices, ADueNotificationIsShownAheadOfOneThatWaits) {
    std::promise<std::string> shown;
    DesktopServices desktop([&](const std::string& title, const std::string&) { shown.set_value(title); });
    desktop.ScheduleNotification({"Later", "", INT64_MAX});
    desktop.ScheduleNotification({"Now", "", 0});
    EXPECT_EQ(shown.get_future().get(), "Now");
}
