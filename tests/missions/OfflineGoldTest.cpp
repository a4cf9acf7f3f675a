#include "engine/scene/Engine.h"
#include "engine/text/Label.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/idle/OfflineProgressionManager.h"
#include "missions/idle/OfflineProgressionMenu.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "state/tuning/GameVars.h"
#include "support/BattleTest.h"

class OfflineGoldTest : public BattleTest {
protected:
    // Plays nothing by itself: a test pays the video out.
    struct ReadyNetwork : Quillstone::AdNetwork {
        bool IsVideoReady() const override { return true; }
        void ShowVideo(std::string_view) override {}
        bool IsOfferwallReady() const override { return false; }
        void ShowOfferwall(std::string_view) override {}
        void RequestOfferwallCredits() override {}
        void TakeOfferwallCredits(int) override {}
    };

    OfflineGoldTest() { StartBattle(); }

    static OfflineProgressionMenu& popup() { return *OfflineProgressionMenu::instance(); }
    static double Gold() { return InventoryManager::instance()->GetCurrentGold().ToFloat_Unsafe(); }
};

TEST_F(OfflineGoldTest, GoldAddsUpIsMultipliedOnceAndPaidOnce) {
    QuillstoneSDK::SetAdNetwork(std::make_unique<ReadyNetwork>());
    const double before = Gold();
    for (const int gold : {1000, 20}) {
        popup().ShowMenu(3, gold);
        popup().TenXGoldButtonPressed();
        QuillstoneSDK::Ads().videoRewarded("OfflineGold");
    }
    popup().ShowMenu(1, 3);
    EXPECT_EQ(popup().gameObject().FindDescendant("Stages")->GetComponentInChildren<Label>()->text(), "Stages: 7");
    popup().CloseButtonPressed();
    popup().CloseButtonPressed();
    EXPECT_NEAR(Gold() - before, 10203, 0.1);
    RunUntil([] { return !popup().IsMenuActive(); }, 1);
}

TEST_F(OfflineGoldTest, AVideoThatPaysLatePaysTheRest) {
    QuillstoneSDK::SetAdNetwork(std::make_unique<ReadyNetwork>());
    const double before = Gold();
    popup().ShowMenu(3, 1000);
    popup().TenXGoldButtonPressed();
    popup().CloseButtonPressed();
    EXPECT_NEAR(Gold() - before, 1000, 0.1);
    QuillstoneSDK::Ads().videoRewarded("OfflineGold");
    EXPECT_NEAR(Gold() - before, 10000, 0.1);
}

TEST_F(OfflineGoldTest, ARulePaysItsPercentageOnTop) {
    const auto goldOfAnHour = [] { return MissionManager::instance()->CalculateOfflineGoldForCurrentMission(3600); };
    const GVNumber plain = goldOfAnHour();
    Enact(AbilityId::OfflineGoldMultiplier, 50);
    EXPECT_NEAR((goldOfAnHour() / plain).ToDouble_Unsafe(), 1.5, 1e-4);
}

TEST_F(OfflineGoldTest, QuittingWithThePopupOpenLosesNothing) {
    popup().ShowMenu(3, 1e6);
    Relaunch();
    MissionManager::instance()->ChangeCurrentMission(MissionId::Burlington);
    EXPECT_GE(Gold(), 1e6);
}

TEST_F(OfflineGoldTest, ACrashWithThePopupOpenLosesNothing) {
    popup().ShowMenu(3, 1e6);
    Save();
    const Value atTheCrash = ReadSave();
    Quit();
    WriteSave(atTheCrash);
    Launch();
    MissionManager::instance()->ChangeCurrentMission(MissionId::Burlington);
    EXPECT_NEAR(Gold(), 1e6, 1e4);
}

TEST_F(OfflineGoldTest, TheRestartAfterALongPauseLosesNothing) {
    popup().ShowMenu(3, 1e6);
    popup().TenXGoldButtonPressed();
    // To the end of the video, which nobody closes.
    RunFor(5.1);
    Engine::SetPaused(true);
    Clock::Advance(TimeSpan::FromHours(2));
    Engine::SetPaused(false);
    RunUntil([] { return !OfflineProgressionMenu::exists(); });
    FinishLoading();
    MissionManager::instance()->ChangeCurrentMission(MissionId::Burlington);
    EXPECT_GE(Gold(), 1e7);
}

TEST_F(OfflineGoldTest, VideosFillTheZeppelinUpToItsCap) {
    using Zeppelin = OfflineProgressionManager;
    const int cap = GameVars::zeppelinMaxAdSpeedupMinutes;
    const int step = GameVars::zeppelinAdSpeedupValueMinutes;
    const int guard = GameVars::zeppelinPreventAdsPeriodMinutes;
    const DateTime now = TimerUtility::CurrentTime();
    for (const auto& [before, after] :
         {std::pair(-5, step), {10, 10 + step}, {cap - guard, cap}, {cap - guard + 1, cap - guard + 1}}) {
        Zeppelin::zeppelinTime() = {now.AddMinutes(-60), now.AddMinutes(before)};
        Zeppelin::instance()->ActivateSpeedup();
        EXPECT_EQ(Zeppelin::RemainingSeconds(), after * 60) << before;
    }
    EXPECT_EQ(Zeppelin::instance()->speedupStatus, ZeppelinSpeedupStatus::SpeedupActive);
    Clock::Advance(TimeSpan::FromMinutes(cap));
    RunFor(1.1);
    EXPECT_EQ(Zeppelin::instance()->speedupStatus, ZeppelinSpeedupStatus::NoSpeedup);
}
