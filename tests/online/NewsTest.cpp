#include "core/locale/Locale.h"
#include "engine/base/Assets.h"
#include "engine/routines/Workers.h"
#include "heroes/wallet/ItemIds.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/news/INewsMessage.h"
#include "online/news/NewsManager.h"
#include "online/news/screens/NewsMessageWindow.h"
#include "online/news/screens/NewsWindow.h"
#include "online/session/GvOnlineClientApi.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "support/OnlineTest.h"
#include "ui/popups/MessagePopups.h"
#include "ui/widgets/RewardIcon.h"

class NewsInbox : public OnlineTest {
protected:
    static constexpr char kClaim[] = "/v2/news/claim/batch";

    // The server has one message, of 50 tokens unless `extra` says otherwise.
    void Begin(std::string_view extra = "") {
        Assets::Provide("server/news.json", fmt::format(R"([{{"id": 1, "i18n": {{"en_US": {{"title": "Hello"}}}},
            "action_definition": {{"rewards": [{{"type": "Token", "value": 50}}]}} {}}}])",
                                                        extra));
        LaunchOnline();
        RunUntil([] { return !news().currentNewsItems().empty(); });
        RunFor(2);
        message = news().currentNewsItems().front();
        tokensAtFirst = profile().grInventory.ValueOr(ItemIds::kToken);
    }
    static void Publish(Value data) {
        QuillstoneSDK::Inbox().Deliver({.MessageId = "p", .MessageData = std::move(data), .DeliveryTimeStamp = 1});
    }
    static void PublishTokens() { Publish(Value::Map({{"reward_type_0", "Token"}, {"reward_value_0", 7}})); }
    static void Finish(Future<> work) {
        RunUntil([&] { return work.ready(); });
    }
    int64_t gained() const {
        return static_cast<int64_t>(profile().grInventory.ValueOr(ItemIds::kToken)) - tokensAtFirst;
    }
    // The game ends without saving again, and the server keeps what it has heard.
    void CrashAndLaunch() {
        const Value onDisk = ReadSave();
        RelaunchWith([&](Value& save) { save = onDisk; });
        RunUntilOnline();
        RunFor(2);
    }
    // Lets the server act on what was sent, but the game not see the reply.
    void LoseReply() {
        Tasks::StopAll();
        Workers::Settle();
    }
    static NewsManager& news() { return *NewsManager::instance(); }

    NewsManager::Message message;
    int64_t tokensAtFirst = 0;
};

TEST_F(NewsInbox, AFailedClaimKeepsTheRewardForTheNextTry) {
    Begin();
    AnswerNext(kClaim, {{500, ""}});
    Finish(news().ClaimMessage(message));
    EXPECT_FALSE(message->IsRead());
    EXPECT_EQ(gained(), 0);
    AnswerNext("/v2/news/delete/batch", {{500, ""}});
    Finish(news().DeleteMessage(message));
    EXPECT_EQ(gained(), 0);
    Finish(news().DeleteMessage(message));
    EXPECT_EQ(gained(), 50);
    EXPECT_TRUE(news().currentNewsItems().empty());
}

TEST_F(NewsInbox, ARewardIsGrantedOnceHoweverOftenItIsAskedFor) {
    Begin();
    news().ClaimMessage(message);
    news().ClaimAllRewards();
    news().ShowMessageWindow(message)->DisableObject();
    RunFor(1);
    EXPECT_FALSE(Scenes::FindFirst<NewsMessageWindow>());
    Finish(news().DeleteMessage(message));
    EXPECT_EQ(gained(), 50);
}

TEST_F(NewsInbox, TheServerIsAskedForNothingThatNoSaveCanHold) {
    Begin();
    const auto tryEverything = [this] {
        Finish(news().ClaimMessage(message));
        Finish(news().ClaimAllRewards());
        Finish(news().DeleteMessage(message));
    };
    FillDisk();
    tryEverything();
    MakeRoom();
    // The cloud's save may still replace this one.
    CloudManagerRunner::instance()->accountConflictInProgress = true;
    tryEverything();
    CrashAndLaunch();
    EXPECT_EQ(gained(), 0);
    Finish(news().ClaimMessage(news().currentNewsItems().front()));
    EXPECT_EQ(gained(), 50);
}

// Each way to a reward, with a crash before and after the server's reply is seen.
class NewsCrash : public NewsInbox, public testing::WithParamInterface<std::tuple<std::string_view, bool>> {};

TEST_P(NewsCrash, ARewardIsNeitherLostNorDoubled) {
    const auto [way, replySeen] = GetParam();
    Begin();
    Save();
    const Future<> work = way == "claim" ? news().ClaimMessage(message)
                          : way == "all" ? news().ClaimAllRewards()
                                         : news().DeleteMessage(message);
    replySeen ? Finish(work) : LoseReply();
    EXPECT_EQ(gained(), replySeen ? 50 : 0);
    for (int crashes = 0; crashes < 2; ++crashes) {
        CrashAndLaunch();
        EXPECT_EQ(news().GetNumberOfUnreadMessages(), 0);
        EXPECT_EQ(gained(), 50);
    }
}

INSTANTIATE_TEST_SUITE_P(, NewsCrash, testing::Combine(testing::Values("claim", "all", "delete"), testing::Bool()));

TEST_F(NewsInbox, AClaimThatNeverArrivedIsNotGrantedAndOneWithoutAReplyIsAtTheNextTry) {
    Begin();
    AnswerNext(kClaim, {{500, ""}});
    Finish(news().ClaimMessage(message));
    CrashAndLaunch();
    EXPECT_EQ(gained(), 0);

    message = news().currentNewsItems().at(0);
    Await(GvOnlineClientApi::ClaimNewsItem({.ids = {1}}));
    Finish(news().ClaimMessage(message));
    EXPECT_EQ(gained(), 50);
}

TEST_F(NewsInbox, ClaimAllGrantsNothingOfTheServersWithoutAReceipt) {
    Begin();
    PublishTokens();
    EXPECT_EQ(news().GetNumberOfUnreadMessages(), 2);
    EXPECT_EQ(news().currentNewsItems().back()->GetMessageId(), "p");
    AnswerNext(kClaim, {{200, R"({"code": 200, "data": {"receipts": []}})"}});
    const Future<> claims = news().ClaimAllRewards();
    // The game may end during the call.
    EXPECT_EQ(news().GetNumberOfUnreadMessages(), 2);
    Finish(claims);
    EXPECT_EQ(gained(), 7);
    EXPECT_EQ(news().GetNumberOfUnreadMessages(), 0);
    Finish(news().DeleteAllMessagesRead());
    EXPECT_TRUE(news().currentNewsItems().empty());
}

TEST_F(NewsInbox, AMessageForANewerGameHoldsEveryClaimBack) {
    Begin(R"(, "min_reward_version": "99.0.0")");
    PublishTokens();
    Finish(news().ClaimAllRewards());
    news().ShowMessageWindow(message)->DisableObject();
    RunFor(1);
    EXPECT_TRUE(Scenes::FindFirst<GenericPopupBehavior>());
    EXPECT_TRUE(RequestsTo(kClaim).empty());
    EXPECT_EQ(gained(), 0);
}

TEST_F(NewsInbox, ThePublishersRewardsAreReadFromItsDataAndClaimedByClosing) {
    Begin();
    Value data = Value::Map({{"reward_type_9", "Token"}});
    for (int slot : {0, 1, 2, 3, 4, 10}) {
        data.Set(fmt::format("reward_type_{}", slot), slot == 1 ? "Token" : "Item_001_Token");
        data.Set(fmt::format("reward_value_{}", slot), slot == 2 ? Value("many") : Value(250));
    }
    Publish(data);
    const auto icons = [](const Component& in) { return in.GetComponentsInChildren<RewardIconClaimStatus>().count(); };
    EXPECT_EQ(icons(*news().ShowNewsWindow()), 1 + 3);
    const auto window = news().ShowMessageWindow(news().currentNewsItems().back());
    EXPECT_EQ(icons(*window), 5);
    window->DisableObject();
    RunUntil([&] { return !window; });
    EXPECT_EQ(gained(), 1001);
    EXPECT_EQ(news().GetNumberOfUnreadMessages(), 1);
}

TEST_F(NewsInbox, OddMessagesDoNoHarmAndAFailedFetchLeavesThePublishers) {
    Begin();
    Locale::SetLocale(Locale::kRussian);
    EXPECT_EQ(message->GetMessageTitle(), "Hello");
    AnswerNext(
        "/v2/news/inbox",
        {{200, R"({"code": 200, "data": {"items": [{"id": 1, "action_definition": {"rewards": [{"type": "?"}]}}]}})"},
         {500, ""}});
    Await(online().news().GvOnlineApiCall());
    news().ShowNewsWindow();
    Finish(news().ClaimAllRewards());
    PublishTokens();
    Await(online().news().GvOnlineApiCall());
    EXPECT_EQ(news().currentNewsItems().count(), 1);
    news().EmptyQuillstoneInboxOnCloudSave();
    EXPECT_TRUE(news().currentNewsItems().empty());
    EXPECT_EQ(gained(), 0);

    // A look into the inbox asks the server again.
    news().ShowNewsWindow();
    RunUntil([] { return !news().currentNewsItems().empty(); }, 2);
}
