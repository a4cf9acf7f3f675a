/*
 * Follows one stretch of speed-up time, held as a start and an end in OfflineProgressionManager,
 * into the map icon, its popup and an older panel. The tests write that pair directly, let
 * simulated frames pass and read the labels back. Finishing Raleigh comes first wherever the
 * unlocked state is needed.
 */
#include "OffersTest.h"
#include "engine/scene/Templates.h"
#include "liveops/offers/zeppelin/screens/AdLocation.h"
#include "missions/idle/OfflineProgressionManager.h"
#include "missions/map/MapManager.h"

namespace {

class Zeppelin : public OffersTest {
protected:
    void Unlock() {
        LaunchWithOffers();
        Finish(MissionId::Raleigh);
    }
    // The extra 0.9 s outlasts the 0.1 s run below, so 59 minutes still reads 0:59:00 and not
    // 0:58:59.
    static void SetMinutesLeft(double minutes) {
        const DateTime now = TimerUtility::CurrentTime();
        OfflineProgressionManager::zeppelinTime() = {now.AddDays(-1), now.AddMinutes(minutes).AddSeconds(0.9)};
        OfflineProgressionManager::instance()->RefreshSpeedUpStatus();
        RunFor(0.1);
    }
    static void OpenPopup() {
        OfflineProgressionManager::instance()->ShowZeppelinPopup();
        RunFor(0.5);
    }
    static std::string ButtonText() { return TextAt("ZeppelinPopup/Panel/Buttons/Video/Face/Label"); }
};

TEST_F(Zeppelin, ThePopupAndTheIconFollowTheFuel) {
    struct Case {
        double minutes;
        std::string button, clock;
        bool asksForFuel;
    };
    Unlock();
    OpenPopup();
    // At 400 minutes the button offers 1h 20m, since 400 + 80 makes 480 minutes, or eight hours.
    for (const auto& [minutes, button, clock, asksForFuel] :
         {Case{-5, "Add 2 hours", "", true}, Case{59, "Add 2 hours", "0:59:00", true},
          Case{61, "Add 2 hours", "1:01:00", false}, Case{400, "1h 20m", "6:40:00", false},
          Case{1620, "The tank is full", "27:00:00", false}}) {
        SetMinutesLeft(minutes);
        EXPECT_THAT(ButtonText(), testing::HasSubstr(button));
        EXPECT_EQ(IsShown("Buttons/Video/Press"), minutes < 450);
        // A hidden label counts as empty text, so the -5 case demands that both clocks be hidden.
        for (const char* label : {"Fuel/TimeLeft", "Zeppelin/TimeLeft"})
            EXPECT_EQ(IsShown(label) ? TextAt(label) : "", clock);
        EXPECT_EQ(IsShown("Zeppelin/ClaimBadge/Badge"), asksForFuel) << minutes;
    }
    PressBack();
    EXPECT_TRUE(MapManager::instance()->mapControls);
}

TEST_F(Zeppelin, TheIconShowsTheFuelThoughTheDevicesClockIsBehind) {
    Unlock();
    const DateTime now = TimerUtility::CurrentTime();
    OfflineProgressionManager::zeppelinTime() = {now, now.AddMinutes(90)};
    Quit();
    const TimeSpan error = TimeSpan::FromHours(3);
    // With the device three hours slow, the stretch seems not to have begun; only the server's
    // offset puts the present back inside it.
    Clock::Advance(-error);
    BeginLaunch();
    server().SetClockOffset(error);
    FinishLoading();
    AwaitOffers();
    RunFor(1);
    EXPECT_TRUE(IsShown("Zeppelin/TimeLeft"));
}

TEST_F(Zeppelin, WithoutVideosTheButtonLoadsForFiveSecondsAndThenGivesUp) {
    Unlock();
    OpenPopup();
    server().SetDown(true);
    Engine::SetPaused(true);
    Engine::SetPaused(false);
    // The two waits bracket five seconds from the resume: 4.8 s still loads, 5.2 s has given up.
    RunFor(4.8);
    EXPECT_EQ(ButtonText(), "Loading...");
    RunFor(0.4);
    EXPECT_EQ(ButtonText(), "Nothing on air");
    EXPECT_FALSE(IsShown("Buttons/Video/Press"));
}

TEST_F(Zeppelin, WhileLockedItNamesTheCityThatFreesIt) {
    LaunchWithOffers();
    OpenPopup();
    EXPECT_EQ(TextAt("Buttons/Go/Face/Label"), "Finish Raleigh");
    Tap("Go/Press");
    EXPECT_FALSE(IsShown("ZeppelinLocked"));
}

TEST_F(Zeppelin, TheOldPanelFollowsTheSpeedUpToo) {
    Unlock();
    Instantiate(Templates::Load("Zeppelin/Panel"), Scenes::Find("MainCanvas/Bars"));
    AdLocation::instance->ShowContent();
    EXPECT_EQ(TextAt("AdLocation/Window/Panel/Content/Status"), "Videos today: 5/2");
    SetMinutesLeft(90);
    RunFor(1);
    // About 1.1 s of the 90 minutes and 0.9 s are gone, so the text depends on when the label last
    // refreshed.
    EXPECT_THAT(TextAt("AdLocation/Window/Panel/Content/Status"), testing::MatchesRegex("1:(30:00|29:59)"));
    EXPECT_TRUE(IsShown("Content/Speeding"));
    PressBack();
    EXPECT_FALSE(IsShown("AdLocation/Window"));
}

}  // namespace
