#include "telemetry/ads/AdsManager.h"

#include "battle/driver/GameTimeManager.h"
#include "online/cloud/CloudManagerRunner.h"
#include "standin/ads/PlaceholderOfferwall.h"
#include "support/TelemetryTest.h"

namespace {

// Has no videos, and fails every request for credits at once.
struct BrokenAdNetwork : Quillstone::AdNetwork {
    explicit BrokenAdNetwork(int& requests) : requests(requests) {}

    bool IsVideoReady() const override { return false; }
    void ShowVideo(std::string_view) override {}
    bool IsOfferwallReady() const override { return false; }
    void ShowOfferwall(std::string_view) override {}
    void RequestOfferwallCredits() override {
        ++requests;
        QuillstoneSDK::Ads().offerwallCreditsFailed({503, "away"});
    }
    void TakeOfferwallCredits(int) override {}

    int& requests;
};

class Ads : public TelemetryTest {
protected:
    static AdsManager& ads() { return *AdsManager::instance(); }
    void Show() {
        ads().ShowAd(nullptr, "Mine", [this] { ++paid; });
    }
    void Watch() {
        Show();
        RunFor(5.1);
        PressBack();
    }

    int paid = 0;
    int requests = 0;
};

}  // namespace

TEST_F(Ads, AVideoFreezesTheBattleAndPaysOnceIfWatchedToItsEnd) {
    StartBattle();
    Show();
    RunFor(2);
    EXPECT_EQ(GameTimeManager::speedMultiplier(), 0);
    EXPECT_EQ(Keys("ad_fill"), "{'ad_filled':true,'ad_placement':'Mine'}");
    PressBack();
    EXPECT_EQ(GameTimeManager::speedMultiplier(), 1);
    EXPECT_EQ(paid, 0);

    Watch();
    QuillstoneSDK::Ads().videoRewarded("Mine");
    EXPECT_EQ(paid, 1);
    EXPECT_EQ(profile().totalAdsWatched, 1);
    EXPECT_FALSE(ads().IsAdPlaying());
}

TEST_F(Ads, APrizeThatComesAfterItsVideoHasClosedDoesNotGoToTheNextVideo) {
    Launch();
    Show();
    PressBack();
    int spins = 0;
    ads().ShowAd(nullptr, "Wheel", [&] { ++spins; });
    QuillstoneSDK::Ads().videoRewarded("Mine");
    PressBack();
    EXPECT_EQ(paid, 1);
    EXPECT_EQ(spins, 0);
    QuillstoneSDK::Ads().videoRewarded("Wheel");
    EXPECT_EQ(spins, 1);
}

TEST_F(Ads, AFailedOrMissingVideoPaysNothing) {
    Launch();
    Show();
    QuillstoneSDK::Ads().videoShowFailed({1, "no"});
    QuillstoneSDK::Ads().videoRewarded("Mine");

    QuillstoneSDK::SetAdNetwork(std::make_unique<BrokenAdNetwork>(requests));
    Show();
    QuillstoneSDK::Ads().videoRewarded("Mine");
    EXPECT_EQ(paid, 0);
    EXPECT_EQ(Sent("ad_fill").count(), 1);
}

TEST_F(Ads, TheCountOfVideosReachesMilestones) {
    Launch();
    const std::pair<int, List<Value>> cases[] = {{11, {}},
                                                 {15, {"y3rv8w", "t5cw7d"}},
                                                 {20, {"c7ud2k", "k8bp3c", "x2ke9r"}},
                                                 {30, {"k8bp3c", "t5cw7d", "w4gb6t"}}};
    for (const auto& [count, tokens] : cases) {
        ForgetRecord();
        profile().totalAdsWatched = count - 1;
        Watch();
        EXPECT_EQ(Milestones(), tokens) << count;
    }
}

TEST_F(Ads, AnOfferIsPaidOnceAndOutlastsAKill) {
    Launch();
    EXPECT_FALSE(ads().IsOfferwallAvailable());
    Finish(MissionId::Jacksonville);
    Save();
    Restart();
    ASSERT_TRUE(ads().IsOfferwallAvailable());
    const int64_t before = Sugarloafs();
    for (int visit = 0; visit < 2; ++visit) {
        ads().ShowOfferWall();
        Scenes::Find("Newsletter")->GetComponent<PlaceholderOffer>()->Complete();
        PressBack();
        EXPECT_EQ(Sugarloafs(), before + 20);
        Restart();
        EXPECT_EQ(Sugarloafs(), before + 20);
    }
    ads().ShowOfferWall();
    for (const Ref<PlaceholderOffer>& offer : Scenes::FindAll<PlaceholderOffer>()) offer->Complete();
    EXPECT_FALSE(ads().IsOfferwallAvailable());
    EXPECT_THAT(Economy("ad"), testing::ElementsAre("Sugarlof Item_004_Sugarlof 20"));
}

TEST_F(Ads, AnOfferIsOwedUntilASaveHoldsItsPrize) {
    Launch();
    Finish(MissionId::Jacksonville);
    Save();
    Restart();
    const int64_t before = Sugarloafs();
    FillDisk();
    bool& isCloudUnsettled = CloudManagerRunner::instance()->accountConflictInProgress;
    isCloudUnsettled = true;
    ads().ShowOfferWall();
    Scenes::Find("Newsletter")->GetComponent<PlaceholderOffer>()->Complete();
    PressBack();
    EXPECT_EQ(Sugarloafs(), before);
    isCloudUnsettled = false;
    ads().StartCheckingForOfferwallResults();
    EXPECT_EQ(Sugarloafs(), before + 20);
    MakeRoom();
    for (int crashes = 0; crashes < 2; ++crashes) {
        Restart();
        EXPECT_EQ(Sugarloafs(), before + 20);
    }
}

TEST_F(Ads, BadCreditsPayNothingAndAreReported) {
    Launch();
    const int64_t before = Sugarloafs();
    for (const char* credits : {"null", "[]", "{}", R"({"credits":"0"})", R"({"credits":-5})", R"({"credits":"1.5"})",
                                R"({"credits":"99999999999"})"}) {
        ForgetRecord();
        QuillstoneSDK::Ads().offerwallCredited(Json::Parse(credits));
        EXPECT_EQ(Last("ad")["properties"]["ad_error_code"], 999002) << credits;
    }
    EXPECT_EQ(Sugarloafs(), before);
}

TEST_F(Ads, AFailingOfferwallIsAskedOncePerInterval) {
    Launch();
    QuillstoneSDK::SetAdNetwork(std::make_unique<BrokenAdNetwork>(requests));
    ads().StartCheckingForOfferwallResults();
    EXPECT_EQ(requests, 0);

    Finish(MissionId::Jacksonville);
    ads().StartCheckingForOfferwallResults();
    Time::SetScale(100);
    RunFor(8);
    EXPECT_EQ(requests, 1);
    RunFor(2);
    EXPECT_EQ(requests, 2);

    QuillstoneSDK::Ads().offerwallClosed();
    RunFor(4);
    EXPECT_EQ(requests, 4);
}
