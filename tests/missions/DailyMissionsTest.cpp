#include "heroes/screens/picker/HeroSelectionScreen.h"
#include "missions/daily/DailyMissionManager.h"
#include "missions/screens/BigPopup_MissionDetails.h"
#include "missions/screens/MissionActions.h"
#include "publisher_sdk/LocalRecord.h"
#include "rewards/grant/RewardsManager.h"
#include "support/MissionTest.h"
#include "telemetry/notifications/LocalNotificationsManager.h"
#include "ui/popups/PopupReferences.h"

class DailyMissionsTest : public MissionTest {
protected:
    static constexpr char kMaster[] = "Miss_Daily_Supplies";

    DailyMissionsTest() {
        Finish({MissionId::FTUE, MissionId::Burlington, MissionId::Boston, MissionId::NewYork});
        Schedule();
    }

    static DailyMissionManager& dailies() { return *DailyMissionManager::instance(); }
    // Instance 1 is open for an hour; instance 2 overlaps it and lasts a day; instance 3 comes a day later.
    void Schedule() const {
        RunFor(0.5);
        GetDailyMissionsResult result;
        result.missions = {
            {.id = 1, .mission_id = kMaster, .start_at = opening, .end_at = opening.AddHours(1)},
            {.id = 2, .mission_id = kMaster, .start_at = opening, .end_at = opening.AddDays(1)},
            {.id = 3, .mission_id = kMaster, .start_at = opening.AddDays(2), .end_at = opening.AddDays(3)}};
        missions().UpdateDailyMissionFromServer(&result);
        RunFor(1.2);
    }
    static Mission& BeginDaily() {
        dailies().OnStartMission(Begin(kMaster));
        return mission(kMaster);
    }

    const DateTime opening = TimerUtility::CurrentTime();
};

TEST_F(DailyMissionsTest, ACompletedInstanceIsNotOfferedAgainButTheNextIs) {
    EXPECT_EQ(dailies().GetInstanceID(kMaster), 1);
    EXPECT_TRUE(mission(kMaster).visible());
    Reopen();
    Schedule();
    const int64_t before = Owned(ItemIds::kToken);
    PlayToTheEnd(BeginDaily());
    Reopen();
    Schedule();
    EXPECT_FALSE(mission(kMaster).visible() || mission(kMaster).finished());

    Clock::Advance(TimeSpan::FromHours(1));
    RunFor(1.1);
    EXPECT_TRUE(mission(kMaster).visible());
    PlayToTheEnd(BeginDaily());
    EXPECT_EQ(Owned(ItemIds::kToken), before + 14);
}

TEST_F(DailyMissionsTest, ARunLeftInAClosedInstanceEndsAndTheOpenOneShows) {
    BeginDaily();
    Reopen(TimeSpan::FromHours(2));
    Schedule();
    EXPECT_FALSE(mission(kMaster).started());
    EXPECT_TRUE(DailyMissionManager::dailyMissionsStarted.empty());
    EXPECT_TRUE(mission(kMaster).visible());

    BeginDaily();
    HeroesManager::FindHero(kHero)->SetAttachedToMission(kMaster);
    missions().ChangeCurrentMission(kMaster);
    Clock::Advance(TimeSpan::FromDays(1));
    EXPECT_EQ(dailies().GetTimeLeft(kMaster), TimeSpan::Zero());
    RunFor(1.1);
    EXPECT_EQ(HeroesManager::FindHero(kHero)->attachedToMission(), "");
    EXPECT_FALSE(mission(kMaster).started() || mission(kMaster).visible());
    EXPECT_EQ(dailies().GetTimeLeft(kMaster), TimeSpan::Zero());

    // Its battle leaves the screen as in a cash-in, which must not end the run once more.
    RunFor(5);
    EXPECT_FALSE(MissionManager::CurrentMission());
    EXPECT_EQ(mission(kMaster).save->prestigeCount, 0);
}

TEST_F(DailyMissionsTest, ARunThatIsWonAsItsInstanceClosesPaysOnceAndLeavesTheNextToPlay) {
    const int64_t before = Owned(ItemIds::kToken);
    Mission& daily = BeginDaily();
    missions().ChangeCurrentMission(kMaster);
    daily.SetCurrentLevel(daily.nbLevels() + 1);
    RewardsManager::instance()->CollectBreadcrumbReward(kMaster, 15, true);
    Clock::Advance(TimeSpan::FromHours(1));
    missions().CheckMissionEnd();
    RunFor(6);
    EXPECT_EQ(Owned(ItemIds::kToken), before + 7);
    EXPECT_EQ(dailies().GetInstanceID(kMaster), 2);
    EXPECT_TRUE(daily.visible());
}

TEST_F(DailyMissionsTest, AnInstanceThatClosesTakesItsDetailsAndItsPicker) {
    PopupReferences::instance()->ShowMissionDetailsPopup(kMaster);
    MissionActions::PickSquad(mission(kMaster));
    RunFor(1);
    EXPECT_TRUE(BigPopup_MissionDetails::instance() && HeroSelectionScreen::instance()->IsContentActive());
    HeroSelectionScreen::instance()->ShowToolTip();
    RunFor(0.1);
    EXPECT_TRUE(Scenes::Find("TooltipCanvas/Layer/Box"));
    Clock::Advance(TimeSpan::FromHours(1));
    RunFor(1.1);
    EXPECT_FALSE(BigPopup_MissionDetails::instance() || HeroSelectionScreen::instance()->IsContentActive());
    EXPECT_FALSE(Scenes::Find("TooltipCanvas/Layer/Box"));
}

TEST_F(DailyMissionsTest, ASquadThatIsLeftAloneFightsOnUntilTheInstanceCloses) {
    const int64_t before = Owned(ItemIds::kToken);
    HeroesManager::FindHero(kHero)->HeroSave().currentDPS = 1e30;
    // The stage that pays takes the squad 55 minutes. The first time there is an hour left, and the second time half of
    // one.
    for (const double hours : {0.0, 21.5}) {
        Clock::Advance(TimeSpan::FromHours(hours));
        Mission& daily = BeginDaily();
        daily.SetCurrentLevel(5);
        daily.save->closedAt = daily.save->offlineTimeStarted = TimerUtility::CurrentTime();
        Clock::Advance(TimeSpan::FromHours(2));
        // The map's plate looks before the schedule does.
        daily.GetOfflineProgression(Mission::GetOfflineProgressionOptions::CurrentProgress);
        RunFor(1.1);
        EXPECT_EQ(Owned(ItemIds::kToken), before + 7);
    }
}

TEST_F(DailyMissionsTest, AnOutgrownVariantGivesWayToTheNext) {
    Finish({MissionId::Philadelphia, MissionId::Richmond, MissionId::Raleigh, MissionId::Jacksonville,
            MissionId::Shreveport, MissionId::NewOrleans});
    Clock::Advance(TimeSpan::FromHours(1));
    RunFor(1.1);
    EXPECT_FALSE(mission(kMaster).visible());
    EXPECT_TRUE(mission("Miss_Daily_Supplies_2").visible());
    EXPECT_FALSE(mission("Miss_Daily_Supplies_3").visible());
}

TEST_F(DailyMissionsTest, NobodyIsCalledBackToARunThatWillBeOverByThen) {
    profile().notificationSettings = {.userPolicyAccepted = true, .missionsOn = true};
    HeroesManager::FindHero(kHero)->HeroSave().currentDPS = 1e30;
    Mission& daily = BeginDaily();
    // An hour is left, and each stage takes the squad five minutes.
    for (const int stages : {14, 10}) {
        daily.SetCurrentLevel(daily.nbLevels() + 1 - stages);
        daily.save->closedAt = daily.save->offlineTimeStarted = TimerUtility::CurrentTime();
        LocalNotificationsManager::ApplicationPaused(true);
    }
    const List<Value> reminders = LocalRecord::Read("notifications", "schedule");
    ASSERT_EQ(reminders.count(), 1);
    EXPECT_EQ(reminders[0]["delay"].ToString(), "3000");
}
