#include <atomic>

#include "core/time/TimerUtility.h"
#include "engine/time/Clock.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/contests/GuildContenstContentManager.h"
#include "guilds/donations/DonationsContent.h"
#include "guilds/model/GuildPaths.h"
#include "heroes/wallet/InventoryManager.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/hosted/FirebaseApi.h"
#include "online/realtime/ChatRoom.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/model/Reward.h"
#include "support/GuildContent.h"
#include "support/OnlineTest.h"
#include "support/OutsidePlayer.h"
#include "telemetry/crash/CrashlyticsManager.h"

using GvOnline::ChatMessage;
using testing::ElementsAre;

// The game's guild client against its real server, beside another player.
class GuildClient : public OnlineTest {
protected:
    static constexpr char kRead[] = "/hosted/database/read";

    void Begin() {
        ProvideGuildContent();
        LaunchOnline();
        Retrieve();
    }
    static void Retrieve() {
        RunUntil([] {
            return hosted().firebaseIdSyncedWithServer() && !DonationsContent::instance()->GetActiveModels().empty();
        });
        ASSERT_EQ(Await(guilds().RetrieveGuildState()), GuildError::NoError);
    }
    // As a member of Ann's guild. It is closed, so that no simulated player walks in.
    void BeginInOwls() {
        Begin();
        owls = ann.Found("Owls");
        ASSERT_EQ(Await(guilds().JoinGuildAsync(owls)), GuildError::NoError);
        ann.Do("update", OutsidePlayer::Details("Owls", true));
    }
    void Listen() {
        Tasks::Start(guilds().RegisterToChatMessageUpdates([this](const ChatMessage& message) {
            if (const auto* said = message.As<StandardChatMessage>()) heard.push_back(said->text);
        }));
    }
    void AnnSays(const char* text, int64_t second = TimerUtility::CurrentTs()) {
        EXPECT_EQ(ann.Push(ann.Guild()["info"]["id"].AsString(), second, ann.Message(text)), 200);
    }
    static bool Say(const char* text) {
        StandardChatMessage message;
        message.text = text;
        message.id = OnlineManager::PlayerId();
        return Await(guilds().SendMessage(message));
    }
    // The server carries out the next requests to the path, but their replies do not arrive.
    void DropReplies(std::string path, int count) {
        dropsLeft = count;
        server().Tamper([this, path](const ApiRequest& request, RawReply& reply) {
            if (request.path == path && dropsLeft-- > 0) reply = {502, ""};
        });
    }
    static RawReply Envelope(std::string_view data) {
        return {200, fmt::format(R"({{"code": 200, "data": {}}})", data)};
    }

    static GuildManager& guilds() { return *OnlineManager::GuildApi(); }
    static GvOnline::FirebaseApi& hosted() { return *CloudManagerRunner::instance()->FirebaseInstance(); }
    static const DonationModel& run() { return *DonationsContent::instance()->GetActiveModels().At("Run"); }

    OutsidePlayer ann{[this]() -> GameServer& { return server(); }, "ann"};
    std::string owls;
    List<std::string> heard;
    std::atomic<int> dropsLeft = 0;
};

TEST(GuildErrors, OnlyThePlayersRefusalsKeepTheirNumber) {
    const int cases[][3] = {{400, 5004, 5004}, {400, 5208, 5208}, {400, 5300, 0},  {400, 5011, 0}, {400, 9000, 0},
                            {400, 15, 0},      {408, 5004, 15},   {429, 5004, 20}, {500, 5004, 0}, {401, 5004, 0}};
    for (const auto& [code, errorCode, expected] : cases)
        EXPECT_EQ(ErrorHelper::GetError(GvOnlineError{code, "", errorCode}), GuildError{expected})
            << code << " " << errorCode;
    EXPECT_EQ(ErrorHelper::GetError(std::nullopt), GuildError::UnkownError);
}

TEST_F(GuildClient, ACallNeedsARetrievedStateAndAWholeReply) {
    BeginInOwls();
    AnswerNext("/v2/guilds/current", {Envelope(R"({"state": 3, "active": {"members": []}})")});
    EXPECT_EQ(Await(guilds().RetrieveGuildState()), GuildError::UnkownError);
    EXPECT_EQ(Await(guilds().KickMemberAsync("1")), GuildError::ActionNotAllowedOnGuild);
    EXPECT_EQ(guilds().LatestGuild()->members.count(), 2);

    guilds().SetLatestMembershipState(GuildMembershipStateEnum::NotRetrieved);
    EXPECT_EQ(Await(guilds().LeaveGuildAsync()), GuildError::GuildManagerNotInitialized);
    EXPECT_EQ(Await(guilds().SearchForGuildsAsync("Owl")), GuildError::GuildManagerNotInitialized);
    EXPECT_FALSE(Await(guilds().GetGuild(owls)));
    EXPECT_TRUE(RequestsTo("/v2/guilds/leave").empty());
}

TEST_F(GuildClient, WhatOthersDoArrivesByItself) {
    Begin();
    int changes = 0;
    guilds().OnGuildChangedDelegate.Register([&] { ++changes; });
    owls = ann.Found("Owls", true);
    Await(guilds().JoinGuildAsync(owls));
    EXPECT_EQ(guilds().PendingGuildApplications().front().guild_info.name, "Owls");
    const std::string me = OnlineManager::PlayerId();

    ann.Do("members/accept", ann.About(me, 0, "requests"));
    RunUntil([&] { return changes == 1; }, 2);
    EXPECT_TRUE(guilds().IsGuildChatAvailable());
    ann.Do("members/promote", ann.About(me, 1));
    RunUntil([] { return guilds().OwnRank() == MemberRankEnum::Coleader; }, 2);
    OutsidePlayer([this]() -> GameServer& { return server(); }, "bob").Join(owls);
    RunUntil([] { return !guilds().LatestGuild()->requests.empty(); }, 2);

    ann.Do("members/kick", ann.About(me));
    RunUntil([&] { return changes == 2; }, 2);
    EXPECT_EQ(guilds().MembershipState(), GuildMembershipStateEnum::Empty);
    EXPECT_FALSE(guilds().lastRetrievedDonationState());
    EXPECT_FALSE(Say("anyone?"));
}

TEST_F(GuildClient, ARefusalBringsTheGuildUpToDate) {
    BeginInOwls();
    ann.Do("members/promote", ann.About(OnlineManager::PlayerId(), 1));
    OutsidePlayer bob([this]() -> GameServer& { return server(); }, "bob");
    bob.Join(owls);
    RunUntil([] { return !guilds().LatestGuild()->requests.empty(); }, 2);

    // The guild is not told that its applicant has gone elsewhere.
    bob.Found("Elks");
    RunFor(2);
    const std::string application = guilds().LatestGuild()->requests.front().member_id;
    EXPECT_EQ(Await(guilds().AcceptGuildApplicationAsync(application)), GuildError::MembershipRequestNotFound);
    EXPECT_TRUE(guilds().LatestGuild()->requests.empty());
}

TEST_F(GuildClient, ChatLosesAndRepeatsNothing) {
    BeginInOwls();
    Listen();
    const int64_t second = TimerUtility::CurrentTs();
    AnnSays("one", second);
    RunFor(1.2);
    AnnSays("same second", second);
    RunFor(1.2);
    EXPECT_TRUE(Say("mine"));

    AnnSays("before the outage");
    server().SetDown(true);
    RunFor(3);
    EXPECT_FALSE(Say("into the void"));
    server().SetDown(false);
    DropReplies(kRead, 2);
    RunFor(4);
    EXPECT_THAT(heard, ElementsAre("one", "same second", "mine", "before the outage"));

    // The game's token runs out after four hours.
    Clock::Advance(TimeSpan::FromHours(5));
    AnnSays("much later");
    RunUntil([&] { return heard.Contains("much later"); }, 2);
    const int polls = RequestsTo(kRead).count();
    RunFor(10);
    EXPECT_NEAR(RequestsTo(kRead).count() - polls, 10, 1);
}

TEST_F(GuildClient, ARoomDropsOnlyWhatItCannotRead) {
    Begin();
    hosted().StopGuildChangedMonitor();
    guilds().SetLatestMembershipState(GuildMembershipStateEnum::NotRetrieved);
    AnswerNext(kRead, {Envelope(R"({"results": [{"children": [
        {"key": "9", "value": {"a": {"type": "Standard", "payload": "{\"text\": \"later\"}"}}},
        {"key": "soon", "value": {"a": {"type": "Standard", "payload": "{}"}}},
        {"key": "7", "value": "no map"},
        {"key": "5", "value": {"a": {"type": "Standard"}, "b": {"type": "Standard", "payload": "{"}, "c": 3,
                               "d": {"type": "Sentinel", "payload": "{}"}, "e": {"type": "Shout", "payload": "{}"},
                               "f": {"type": "RaidEnded", "payload": "{\"raid_id\": \"r\"}"}}}]}]})")});
    const auto room = Await(hosted().JoinGlobalChat());
    const List<ChatMessage> history = room->GetChatEntriesCopy();
    ASSERT_EQ(history.count(), 2);
    EXPECT_EQ(history[0].UniqueKey(), "5f");
    EXPECT_EQ(history[0].As<RaidStartedChatMessage>()->raid_id, "r");
    EXPECT_EQ(history[1].As<StandardChatMessage>()->text, "later");
    const Value query = RequestsTo(kRead).back().body["queries"][0];
    EXPECT_EQ(query["limit_to_last"], 200);
    EXPECT_NEAR(std::stoll(query["start_at"].AsString()), TimerUtility::CurrentTs() - 7 * 86400, 1);
    EXPECT_EQ(Await(hosted().JoinGlobalChat()), room);
}

TEST_F(GuildClient, TheRoomsOutliveAChangeOfUserAndFollowAChangeOfGuild) {
    BeginInOwls();
    const std::string firstUser = hosted().UserId();
    hosted().SignOut();
    EXPECT_FALSE(guilds().IsGuildChatAvailable());
    RunUntil([] { return guilds().IsGuildChatAvailable(); }, 5);
    EXPECT_NE(hosted().UserId(), firstUser);
    EXPECT_TRUE(Say("still here"));

    // Kicked and taken into another guild between two looks.
    ann.Do("members/kick", ann.About(OnlineManager::PlayerId()));
    ann.Leave();
    const std::string bats = ann.Found("Bats");
    Await(guilds().JoinGuildAsync(bats));
    Listen();
    AnnSays("new thread");
    RunFor(2);
    EXPECT_THAT(heard, ElementsAre("new thread"));
}

TEST_F(GuildClient, CallsFinishWithoutTheHostedServiceAndTheRoomsOpenWhenItIsBack) {
    Begin();
    AnswerNext(Hosted::kAnonymousSignInPath, {{500, ""}});
    hosted().SignOut();
    EXPECT_EQ(Await(guilds().JoinGuildAsync(ann.Found("Owls")), 2), GuildError::NoError);
    EXPECT_FALSE(guilds().IsGuildChatAvailable());

    // The first reads of both the user node and the thread fail too.
    hosted().StopGuildChangedMonitor();
    AnswerNext(kRead, {{500, ""}, {500, ""}});
    RunUntil([] { return guilds().IsGuildChatAvailable(); }, 30);
    EXPECT_THAT(CrashlyticsManager::TakeReports(), testing::Contains(testing::HasSubstr("KickMonitor::Load::")));
    ann.Do("members/kick", ann.About(OnlineManager::PlayerId()));
    RunUntil([] { return !guilds().LatestGuild(); }, 2);
}

TEST_F(GuildClient, ADonationShowsAtOnceAndOthersWithinTwoMinutes) {
    BeginInOwls();
    const DonationTaskModel task = run().Tasks().front();
    InventoryManager::generalInventory().SetItem(ItemIds::kToken, 60);
    EXPECT_EQ(Await(guilds().ClaimReward(run().Rewards()[0])), GuildError::RewardNotReached);
    EXPECT_EQ(Await(guilds().ClaimReward(DonationRewardModel({.index = 3}))), GuildError::IndexOutOfRange);
    EXPECT_EQ(guilds().GetDonationCost({.index = 2}), INT64_MAX);
    AnswerNext("/v2/guilds/donations/donate", {{400, R"({"errorCode": 5207})"}});
    EXPECT_EQ(Await(guilds().DonateItem(task, guilds().GetDonationCost(task))), GuildError::NoError);
    EXPECT_EQ(guilds().GetDonationCost(task), 40);

    // A server whose boards lag behind its answer.
    Value lagging = ToValue(*guilds().lastRetrievedDonationState());
    lagging.Set("leaderboard", Json::Parse(R"([{"member_id": "other", "score": 15, "rank": 1}])"));
    AnswerNext("/v2/guilds/donations/donate", {Envelope(lagging.ToString())});
    Await(guilds().DonateItem(task, 40));
    const auto state = guilds().lastRetrievedDonationState();
    EXPECT_EQ(ToValue(state->leaderboard->front()),
              ToValue(Donations::LeaderboardEntry{guilds().OwnMember()->member_id, OnlineManager::PlayerId(), 20, 1}));
    EXPECT_EQ(state->all_time_leaderboard.front().score, 20);

    ann.Do(
        "donations/donate",
        Value::Map({{"instance_id", state->guild_donation_instance_id}, {"task_index", 1}, {"donation_amount", 20}}));
    RunFor(2);
    Clock::Advance(TimeSpan::FromSeconds(110));
    RunFor(2);
    EXPECT_EQ(guilds().lastRetrievedDonationState(), state);
    Clock::Advance(TimeSpan::FromSeconds(10));
    RunFor(2);
    EXPECT_EQ(guilds().lastRetrievedDonationState()->earned_xp, 20);
}

TEST_F(GuildClient, ARunRemembersItsFlagsAndTheNextBeginsWithout) {
    Begin();
    const auto contest = GuildContenstContentManager::FirstActiveContest;
    RunUntil([&] { return contest() != nullptr; });
    EXPECT_EQ(contest()->contestType, ContestType::Donation);
    EXPECT_THAT(contest()->ContestRewardsByTier().Keys(), ElementsAre(3, 1));
    EXPECT_EQ(contest()->ContestRewardsByTier().At(3)[1].reward->rewardType, RewardType::Key);
    contest()->SetIsDiscovered(true);
    DonationsContent::instance()->GetActiveModels().At("Run")->SetEventPopupShowed(true);
    Save();
    EXPECT_EQ(Json::Parse(ReadSave()["ContestSave"]["Cup"]["save"].AsString())["d"], true);

    for (const int days : {0, 1}) {
        Relaunch(TimeSpan::FromDays(days));
        RunUntil([&] { return contest() && !DonationsContent::instance()->GetActiveModels().empty(); });
        EXPECT_EQ(contest()->IsDiscovered(), days == 0);
        EXPECT_EQ(run().EventPopupShowed(), days == 0);
    }
}

// Each call that moves the wallet, with each way of not hearing its answer, and with a disk that can't hold it.
class GuildWallet : public GuildClient,
                    public testing::WithParamInterface<std::tuple<std::string_view, std::string_view>> {
protected:
    static void Add(const char* item, int64_t amount) {
        InventoryManager::generalInventory().SetItem(item, Owned(item) + amount);
    }
    static int64_t Owned(const char* item) { return InventoryManager::generalInventory().Item(item); }

    static void Act(std::string_view deed) {
        GuildsRaidsManager& hub = *GuildsRaidsManager::instance();
        if (deed == "donate") return hub.DonateItem(run().Tasks().front(), 20);
        if (deed == "claim") return hub.ClaimReward(run().Rewards().front());
        hub.StartTask(hub.CreateGuild({.name = "Mine", .permission = GuildPermissionEnum::Closed}));
    }
    // Whether the wait for it ends without a message of its own.
    static bool EndsQuietly(std::string_view deed) {
        Act(deed);
        const auto popup = Scenes::FindFirst<BlockingGuildPopup>();
        RunUntil([&] { return !popup || popup->isClosed() || !popup->IsWaiting(); }, 60);
        return !popup || popup->isClosed();
    }
};

TEST_P(GuildWallet, ADeedIsPaidExactlyOnce) {
    const auto [deed, mishap] = GetParam();
    deed == "create" ? Begin() : BeginInOwls();
    Add(ItemIds::kToken, 20);
    if (deed == "claim") Await(guilds().DonateItem(run().Tasks().front(), 20));
    // Less than two donations cost.
    Add(ItemIds::kToken, 30 - Owned(ItemIds::kToken));
    Add(ItemIds::kSugarloaf, 1000 - Owned(ItemIds::kSugarloaf));
    const std::string path = fmt::format("/v2/guilds/{}{}", deed == "create" ? "" : "donations/", deed);

    const bool arrives = mishap != "crashBeforeItArrives" && mishap != "fullDisk";
    if (mishap == "crashBeforeItArrives") AnswerNext(path, {{502, ""}});
    DropReplies(path, mishap == "noReply" || mishap == "quitWhileAskingAgain" ? 3 : 1);
    if (mishap == "firstReplyLost") {
        EXPECT_TRUE(EndsQuietly(deed));
    } else if (mishap == "noReply") {
        EXPECT_FALSE(EndsQuietly(deed));
        EXPECT_FALSE(EndsQuietly(deed));
    } else if (mishap == "quitWhileAskingAgain") {
        EXPECT_FALSE(EndsQuietly(deed));
        for (const char* state : {GuildPaths::kCurrent, GuildPaths::kDonations})
            AnswerNext(state, {{502, ""}, {502, ""}, {502, ""}});
        Act(deed);
        RunFor(1);
        Save();
    } else if (mishap == "fullDisk") {
        FillDisk();
        // The player has just been told why nothing can be saved.
        EXPECT_TRUE(EndsQuietly(deed));
        MakeRoom();
        Save();
    } else {
        Act(deed);
        RunFor(1);
    }

    for (int crashes = 0; crashes < 2; ++crashes) {
        const Value onDisk = ReadSave();
        RelaunchWith([&](Value& save) { save = onDisk; });
        RunUntilOnline();
        Retrieve();
        EXPECT_EQ(Owned(ItemIds::kToken), deed == "donate" && arrives ? 10 : 30);
        EXPECT_EQ(Owned(ItemIds::kSugarloaf), !arrives || deed == "donate" ? 1000 : deed == "create" ? 700 : 1007);
    }
    const auto state = guilds().lastRetrievedDonationState();
    EXPECT_EQ(deed == "create"   ? state != nullptr
              : deed == "donate" ? state->earned_xp == 10
                                 : state->rewards[0].claimed,
              arrives);
}

INSTANTIATE_TEST_SUITE_P(, GuildWallet,
                         testing::Combine(testing::Values("create", "donate", "claim"),
                                          testing::Values("firstReplyLost", "noReply", "quitWhileAskingAgain",
                                                          "crashAfterItArrives", "crashBeforeItArrives", "fullDisk")));

TEST_F(GuildClient, ARewardIsClaimedOnlyOnceAnotherDeviceWouldKnowOfIt) {
    BeginInOwls();
    SignIn(LoginType::Facebook, "ann");
    RunUntil([] { return CloudManagerRunner::instance()->IsCloudSaveReady(); });
    InventoryManager::generalInventory().SetItem(ItemIds::kToken, 20);
    EXPECT_EQ(Await(guilds().DonateItem(run().Tasks().front(), 20)), GuildError::NoError);

    server().Intercept([](const ApiRequest& request) -> std::optional<RawReply> {
        if (!request.path.starts_with(Hosted::kFilesPath)) return std::nullopt;
        return RawReply{503, ""};
    });
    EXPECT_EQ(Await(guilds().ClaimReward(run().Rewards().front())), GuildError::NotSaved);
    Await(guilds().RefreshLatestDonationState());
    EXPECT_FALSE(guilds().lastRetrievedDonationState()->rewards[0].claimed);
    server().Intercept(nullptr);
    EXPECT_EQ(Await(guilds().ClaimReward(run().Rewards().front()), 2), GuildError::NoError);
}

// What the game ships, for as long as its runs take to come round again.
TEST_F(GuildClient, SomeRunAndContestIsAlwaysOnAndAllTheyPayIsKnown) {
    LaunchOnline();
    const auto isPaid = [](const Reward& reward) {
        const int64_t before = InventoryManager::generalInventory().Item(reward.GetPrimaryTag());
        Reward granted(reward);
        RewardsManager::instance()->CollectReward(granted);
        return reward.value > 0 &&
               InventoryManager::generalInventory().Item(reward.GetPrimaryTag()) == before + reward.value;
    };
    RunUntil([] {
        return GuildContenstContentManager::FirstActiveContest() &&
               !DonationsContent::instance()->GetAllModels().empty();
    });
    for (const auto& [id, donation] : DonationsContent::instance()->GetAllModels()) {
        for (const DonationRewardModel& reward : donation->Rewards())
            EXPECT_TRUE(isPaid(*reward.reward)) << id << reward.index;
    }
    for (const auto& [id, contest] : GuildContenstContentManager::instance()->GetAllModels()) {
        for (const auto& [tier, prizes] : contest->ContestRewardsByTier()) {
            for (const auto& prize : prizes) EXPECT_TRUE(isPaid(*prize.reward)) << id << prize.index;
        }
    }

    ann.Found("Owls", true);
    OrderedSet<std::string> runs;
    for (int day = 0; day < 12; ++day) {
        server().SetClockOffset(TimeSpan::FromDays(day));
        runs.Add(ann.Do("donations/current")["guild_donation_id"].AsString());
        ann.Do("contest/current/leaderboard", Value::Map());
    }
    EXPECT_EQ(runs.items().count(), DonationsContent::instance()->GetAllModels().count());
}
