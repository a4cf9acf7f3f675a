#include <atomic>

#include "engine/routines/Workers.h"
#include "engine/time/Clock.h"
#include "online/content/ContentRecords.h"
#include "online/content/ScheduleContentAbstractManager.h"
#include "online/session/GvOnlineClientApi.h"
#include "rewards/chests/ChestsManager.h"
#include "state/cache/LocalFilePathAssistant.h"
#include "support/OnlineTest.h"

namespace {

constexpr char kHashesPath[] = "/v2/content/latest/hashes";

struct TestDealSave : StoredContentSave<TestDealSave> {
    DERIVED_FIELDS(ContentSave, purchases)

    int purchases = 0;
};

struct TestDeal : ContentModel<TestDealSave> {
    Routine PreloadAndCacheResources() override { co_return; }

    std::string tag;
};

class TestDeals : public ScheduleContentAbstractManager<TestDeals, GvOnline::DealOnlineModel, TestDeal, TestDealSave> {
    ScheduleType scheduleType() const override { return ScheduleType::Deal; }
    ContentKeysEnum contentKey() const override { return ContentKeysEnum::Deals; }
    ContentSaveMaps* diskSaves() const override { return &GameLoadingManager::instance()->dealDiskSaves; }
    std::shared_ptr<TestDeal> CreateContentModel(const GvOnline::DealOnlineModel& record) override {
        const auto deal = std::make_shared<TestDeal>();
        deal->Id = record.id;
        deal->tag = record.tag;
        return deal;
    }
};

class ServerContent : public OnlineTest {
protected:
    // Relaunches, and returns how many documents were downloaded before the chests could be opened.
    int DownloadsAfterRelaunch(const std::function<void()>& whileClosed) {
        Quit();
        whileClosed();
        BeginLaunch();
        std::atomic<int> downloads = 0;
        server().Intercept([&](const ApiRequest& request) {
            downloads += request.path.ends_with(".json");
            return std::nullopt;
        });
        FinishLoading();
        RunUntil([] { return ChestsManager::instance()->IsAvailable(); });
        WatchServer();
        return downloads;
    }
};

TEST_F(ServerContent, ComesFromTheCacheUnlessThatIsDamaged) {
    LaunchOnline();
    RunFor(1);
    EXPECT_EQ(DownloadsAfterRelaunch([] {}), 0);
    EXPECT_EQ(DownloadsAfterRelaunch([&] {
                  using namespace LocalFilePathAssistant;
                  SaveFile("chests", "{\"data\": [", FilePath::ContentFolder, ContentPassPhrase() + "chests");
                  Files::Write(dataFolder() / "deals.dat", "not a cache file");
                  Workers::Settle();
              }),
              2);
}

TEST_F(ServerContent, TheHashesAreAskedForUntilTheyCome) {
    BeginLaunch();
    WatchServer();
    AnswerNext(kHashesPath, {{500, ""}, {200, R"({"code": 200})"}});
    FinishLoading();
    RunFor(50);
    EXPECT_FALSE(online().GetContentCache(ContentKeysEnum::Chests));
    RunFor(12);
    for (const ContentKeysEnum key : EnumValues<ContentKeysEnum>())
        EXPECT_TRUE(online().GetContentCache(key)) << EnumName(key);
}

TEST_F(ServerContent, AManagerFollowsTheWindowsAndGivesEachRunAFreshSave) {
    Assets::Provide(
        "server/content/deals.json",
        R"({"data": [{"id": "hourly", "tag": "first"}, {"id": "hourly"}, {"id": "always"}, {"id": "never"}]})");
    Assets::Provide("server/schedule.json", R"([{"item_id": "hourly", "type": "Deal", "everyHours": 2, "hours": 1},
                                                {"item_id": "always", "type": "Deal"}, {"item_id": "never", "type": "Wheel"}])");
    Clock::Fix(DateTime(2030, 1, 1, 0, 10, 0, DateTimeKind::Utc));
    LaunchOnline();
    const auto deals = Spawn<TestDeals>();
    const auto activeAfter = [&](double hours) {
        Clock::Advance(TimeSpan::FromHours(hours));
        RunFor(0.5);
        return deals->GetActiveModels().Keys();
    };
    EXPECT_THAT(activeAfter(0), testing::ElementsAre("hourly", "always"));
    EXPECT_EQ(deals->GetAllModels().At("hourly")->tag, "first");
    EXPECT_EQ(deals->GetAllModels().At("always")->scheduleModel->RemainingSecondsUntilExpire(), INT64_MAX);
    const int64_t firstRun = deals->GetContentSave("hourly")->InstanceId();
    deals->GetContentSave("hourly")->purchases = deals->GetContentSave("always")->purchases = 1;

    EXPECT_THAT(activeAfter(1), testing::ElementsAre("always"));
    EXPECT_THAT(activeAfter(1), testing::ElementsAre("hourly", "always"));
    EXPECT_EQ(deals->GetContentSave("hourly")->purchases, 0);
    EXPECT_EQ(deals->GetContentSave("always")->purchases, 1);
    EXPECT_EQ(Await(online().GetScheduleInstanceAsync(firstRun)).payload->state, ScheduleState::Finished);
    EXPECT_EQ(Await(online().GetScheduleInstanceAsync(INT64_MAX - 806)).error->code, 404);
}

TEST_F(ServerContent, TheRunsThatBeganDuringALongOutageAreThereAfterIt) {
    Assets::Provide("server/content/deals.json", R"({"data": [{"id": "daily"}]})");
    Assets::Provide("server/schedule.json", R"([{"item_id": "daily", "type": "Deal", "everyHours": 24, "hours": 12}])");
    Clock::Fix(DateTime(2030, 1, 1, 0, 10, 0, DateTimeKind::Utc));
    LaunchOnline();
    const auto deals = Spawn<TestDeals>();
    RunUntil([&] { return !deals->GetActiveModels().empty(); });

    server().SetDown(true);
    Engine::SetPaused(true);
    Engine::SetPaused(false);
    RunFrameOf(TimeSpan::FromDays(3).totalSeconds());
    RunFor(1);
    server().SetDown(false);
    RunUntilOnline(60);
    RunFor(5);
    EXPECT_THAT(deals->GetActiveModels().Keys(), testing::ElementsAre("daily"));
}

TEST_F(ServerContent, TheScheduleIsKeptUpWhileAVideoHoldsABattleForHours) {
    LaunchOnline();
    RunUntil([] { return online().GetScheduling(); });
    Time::SetScale(0);
    for (int frame = 0; frame < 600; ++frame) RunFrameOf(20);
    EXPECT_TRUE(online().GetScheduling());
}

TEST_F(ServerContent, OneDailyMissionIsOnAtAnyTime) {
    LaunchOnline();
    for (const double hours : {0., 37., 24 * 365 * 20.}) {
        Clock::Advance(TimeSpan::FromHours(hours));
        Await(online().serverUserSession->LoginApiCall(
            {.id = OnlineManager::PlayerId(), .secret = OnlineManager::PlayerSecret()}));
        const auto result = Await(GvOnlineClientApi::RequestDailyMissions()).payload;
        EXPECT_EQ(std::ranges::count(result->missions, "Active", &DailyMissionModel::state), 1);
    }
}

TEST_F(ServerContent, TheInboxChangesOnlyWhenTheServerAgrees) {
    LaunchOnline();
    GetNewsOp& news = online().news();
    RunUntil([&] { return news.NewsItems(); });
    AnswerNext("/v2/news/inbox", {{500, ""}});
    EXPECT_FALSE(Await(news.GvOnlineApiCall()));
    EXPECT_FALSE(Await(news.ClaimBatchedNewsItems({1})));
    AnswerNext("/v2/news/inbox", {{200, R"({"code": 200, "data": {"items": [{"id": 1}, null, {"id": 2}]}})"}});
    ASSERT_TRUE(Await(news.GvOnlineApiCall()));
    const GvOnline::NewsItems items = *online().GetNewsItems();

    const RawReply agreed{200, R"({"code": 200, "data": {"receipts": [{"news_item_id": 2}]}})"};
    AnswerNext("/v2/news/claim/batch", {{500, ""}, agreed});
    AnswerNext("/v2/news/delete/batch", {agreed});
    Await(news.ClaimNewsItem(items[0]));
    Await(news.ClaimBatchedNewsItems({2, 7}));
    EXPECT_TRUE(!items[0]->claimed && items[1]->claimed);
    EXPECT_TRUE(Await(news.DeleteNewsItem(items[1])));
    EXPECT_EQ(online().GetNewsItems()->count(), 1);
}

TEST_F(ServerContent, ServerTextsSurviveBadPlaceholdersAndABadPictureGivesNone) {
    LaunchOnline();
    ServerString text;
    EXPECT_EQ(text.GetString(), "");
    text.strings.en_US = "{0} of {1} {oops {{x}} }";
    EXPECT_EQ(text.GetString(3), "3 of {1} {oops {x} }");
    text.bundled_id = "String_settings";
    EXPECT_EQ(text.GetString(), "Settings");

    List<const Sprite*> answers;
    ServerSprite{.url = server().url() + "/missing.png"}.GetSprite(
        [&](const Sprite* sprite) { answers.push_back(sprite); });
    RunFor(0.5);
    EXPECT_THAT(answers, testing::ElementsAre(nullptr));
}

}  // namespace
