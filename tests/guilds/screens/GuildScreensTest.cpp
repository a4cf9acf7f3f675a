#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/text/RichText.h"
#include "engine/text/TextInput.h"
#include "engine/time/Clock.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/donations/DonationsContent.h"
#include "guilds/screens/GuildAvatarsManager.h"
#include "guilds/screens/GuildViews.h"
#include "guilds/screens/GuildsMenu.h"
#include "guilds/screens/boards/GuildsLeaderboard.h"
#include "guilds/screens/chat/GuildChatItem.h"
#include "guilds/screens/chat/GuildsChatSubmenu.h"
#include "guilds/screens/home/MemberRows.h"
#include "guilds/screens/popups/CreateEditGuildPopup.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "liveops/events/NewEventsPopupManager.h"
#include "liveops/events/screens/NewEventPopup.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/hosted/FirebaseApi.h"
#include "support/GuildContent.h"
#include "support/OnlineTest.h"
#include "support/OutsidePlayer.h"
#include "ui/popups/MessagePopups.h"
#include "ui/popups/PopupReferences.h"
#include "ui/popups/QueuePopupManager.h"

using GvOnline::ChatMessage;

// The hub and its screens against the real server, beside another player.
class GuildScreens : public OnlineTest {
protected:
    void Begin() {
        ProvideGuildContent();
        LaunchOnline();
        RunUntil([] { return client().IsInitialized() && !DonationsContent::instance()->GetActiveModels().empty(); });
        // Its announcement would cover the menu.
        DonationsContent::instance()->GetActiveModels().At("Run")->SetEventPopupShowed(true);
    }
    // As a member of Ann's guild. It is closed, so that no simulated player walks in.
    void BeginInOwls() {
        Begin();
        owls = ann.Found("Owls");
        hub().JoinGuild(owls);
        RunUntil([] { return hub().CanAccessDonationsMenu() && client().IsGuildChatAvailable(); });
        ann.Do("update", OutsidePlayer::Details("Owls", true));
        RunFor(2);
    }
    static void Open(GuildsMenuType tab) {
        hub().ShowContentInterface(GuildsRaidsInterface::GuildsMenu);
        GuildsMenu::instance()->OpenMenu(tab);
        RunFor(1);
    }
    // The title of the blocking popup once its wait is over, and closes it. Empty if it closed by itself.
    static std::string Outcome() {
        const auto popup = Scenes::FindFirst<BlockingGuildPopup>();
        RunUntil([&] { return !popup || !popup->IsWaiting(); }, 90);
        if (!popup || popup->isClosed()) return "";
        const std::string title = popup->gameObject().FindDescendant("Title")->GetComponent<Label>()->text();
        popup->DisableObject();
        RunFrame();
        return title;
    }
    static GameObject& InMenu(std::string_view name, std::string_view below = "") {
        GameObject& found = *GuildsMenu::instance()->gameObject().FindDescendant(name);
        return below.empty() ? found : *found.Find(below);
    }
    static std::string TextOf(const GameObject& label) { return label.GetComponent<Label>()->plainText(); }
    static ChatMessage Said(std::string author, int64_t second, std::string text = "Hello") {
        const auto words = std::make_shared<StandardChatMessage>();
        words->id = std::move(author);
        words->text = std::move(text);
        return {ChatMessage::Type::Standard, second, "key", words};
    }

    static GuildsRaidsManager& hub() { return *GuildsRaidsManager::instance(); }
    static GuildManager& client() { return *OnlineManager::GuildApi(); }
    static InventoryWrapper wallet() { return InventoryManager::generalInventory(); }

    OutsidePlayer ann{[this]() -> GameServer& { return server(); }, "ann"};
    std::string owls;
};

TEST_F(GuildScreens, FoundingCostsThreeHundredAndOnlyWhenItSucceeds) {
    Begin();
    ann.Found("Owls");
    hub().CreateEditGuild(nullptr);
    const auto popup = Scenes::FindFirst<CreateEditGuildPopup>();
    const auto tryName = [&](const char* name) {
        popup->gameObject().FindDescendant("Name")->GetComponent<TextInput>()->SetText(name);
        popup->CreateGuild();
        return Outcome();
    };
    wallet().SetItem(ItemIds::kSugarloaf, 299);
    EXPECT_EQ(tryName("ab"), "");
    Scenes::FindFirst<GenericPopupBehavior>()->DisableObject();

    wallet().SetItem(ItemIds::kSugarloaf, 300);
    const int sentBefore = RequestsTo("/v2/guilds/create").count();
    EXPECT_EQ(tryName("  ab  "), "Too short");
    EXPECT_EQ(RequestsTo("/v2/guilds/create").count(), sentBefore);
    EXPECT_EQ(tryName("owls"), "Name taken");
    // Only the reason is shown, and not an error beneath it.
    FillDisk();
    EXPECT_EQ(tryName("Elk"), "");
    MakeRoom();
    EXPECT_FALSE(client().IsMember());
    EXPECT_EQ(wallet().Item(ItemIds::kSugarloaf), 300);
    EXPECT_EQ(tryName(" Elk "), "");
    RunFor(0.2);
    EXPECT_EQ(wallet().Item(ItemIds::kSugarloaf), 0);
    EXPECT_EQ(client().LatestGuild()->info.name, "Elk");
    EXPECT_EQ(client().LatestGuild()->info.badge, "Emblem_01");
    EXPECT_FALSE(popup);
}

TEST_F(GuildScreens, JoiningNeedsEqualPowerAndAppliesOnce) {
    Begin();
    owls = ann.Found("Owls", true);
    const auto joinWithRequirement = [&](int64_t above) {
        Value details = OutsidePlayer::Details("Owls", true);
        details.Set("power_level_requirement", HeroesManager::instance()->GetCollectionPower() + above);
        ann.Do("update", details);
        hub().JoinGuild(owls);
        return Outcome();
    };
    EXPECT_EQ(joinWithRequirement(1), "Not enough power");
    EXPECT_EQ(joinWithRequirement(0), "");
    EXPECT_EQ(joinWithRequirement(0), "Already applied");
    EXPECT_EQ(RequestsTo("/v2/guilds/join").count(), 1);

    ann.Do("members/reject", ann.About(OnlineManager::PlayerId(), 0, "requests"));
    EXPECT_EQ(joinWithRequirement(0), "");
    EXPECT_EQ(RequestsTo("/v2/guilds/join").count(), 2);
}

TEST_F(GuildScreens, TheMenuWaitsUntilThePlayersGuildIsKnown) {
    BeginInOwls();
    client().SetLatestMembershipState(GuildMembershipStateEnum::NotRetrieved);
    Open(GuildsMenuType::Home);
    EXPECT_TRUE(Scenes::FindFirst<BlockingGuildPopup>()->IsWaiting());
    EXPECT_FALSE(InMenu("NoGuild").activeInHierarchy());
    client().SetLatestMembershipState(GuildMembershipStateEnum::Active);
    EXPECT_EQ(Outcome(), "");
    EXPECT_TRUE(GuildsMenu::instance()->IsContentActive());
}

TEST_F(GuildScreens, RanksAndThePlayersPowerAreThoseOfNow) {
    BeginInOwls();
    for (MemberInfo& member : client().LatestGuild()->members) member.player_info.power = 1;
    EXPECT_EQ(GuildViews::PowerOf(*client().LatestGuild()), 1 + HeroesManager::instance()->GetCollectionPower());

    Open(GuildsMenuType::Guilds);
    GuildsMenu::instance()->OpenMenu(GuildsMenuType::Home);
    ann.Do("update", OutsidePlayer::Details("Elks", true));
    GuildsMenu::instance()->OpenMenu(GuildsMenuType::Guilds);
    RunFor(1);
    EXPECT_EQ(client().latestGlobalLeaderboardPage->me->guild.name, "Elks");
}

TEST_F(GuildScreens, TheDonationsTabTakesTheCostShownAndGivesItBackOnARefusal) {
    BeginInOwls();
    wallet().SetItem(ItemIds::kToken, 60);
    wallet().SetItem(ItemIds::kSugarloaf, 0);
    Open(GuildsMenuType::Donations);
    EXPECT_TRUE(hub().SomethingToClaimDonations());
    const GameObject& donate = InMenu("Donation_0", "Donate");
    EXPECT_EQ(TextOf(InMenu("Stock", "Caption")) + TextOf(InMenu("Stock", "Value")), "60/20");

    AnswerNext("/v2/guilds/donations/donate", {{400, R"({"code": 400, "errorCode": 5205})"}});
    TapOn(donate);
    EXPECT_EQ(Outcome(), "That's plenty");
    EXPECT_EQ(wallet().Item(ItemIds::kToken), 60);
    for (const int left : {40, 0}) {
        RunFor(0.5);
        TapOn(donate);
        EXPECT_EQ(Outcome(), "");
        TapOn(donate);
        RunFrame();
        EXPECT_EQ(wallet().Item(ItemIds::kToken), left);
    }
    EXPECT_FALSE(donate.GetComponent<Button>()->interactable());
    EXPECT_EQ(TextOf(InMenu("Limit")), "Limit reached (2)");
    EXPECT_EQ(TextOf(InMenu("Run", "Bar/Label")), "Guild XP: 20/9000");

    EXPECT_FALSE(InMenu("DonationReward_1", "Claim").activeSelf());
    TapOn(InMenu("DonationReward_0", "Claim"));
    EXPECT_EQ(Outcome(), "");
    EXPECT_EQ(wallet().Item(ItemIds::kSugarloaf), 7);
    EXPECT_FALSE(hub().SomethingToClaimDonations());
}

TEST_F(GuildScreens, WhatCanBeDoneToAMemberGoesWithTheMember) {
    BeginInOwls();
    OutsidePlayer bob([this]() -> GameServer& { return server(); }, "bob");
    bob.Join(owls);
    ann.Do("members/accept", ann.About(bob.id, 0, "requests"));
    ann.Do("members/promote", ann.About(OnlineManager::PlayerId(), 1));
    RunFor(2);
    Open(GuildsMenuType::Home);
    TapOn(InMenu("Member_2"));
    EXPECT_TRUE(InMenu("MemberActions").activeSelf());
    bob.Leave();
    RunFor(2);
    EXPECT_FALSE(InMenu("MemberActions").activeSelf());
}

TEST_F(GuildScreens, WhoeverHasLeftIsNotToldOfTheGuildsNews) {
    BeginInOwls();
    DonationsContent::instance()->GetActiveModels().At("Run")->SetEventPopupShowed(false);
    for (const bool leaves : {true, false}) {
        const auto before = PopupReferences::instance()->ShowInfoPopup("", "");
        NewEventsPopupManager::instance()->EventStarted(NewEventStartedType::DonationsLeaderboard);
        RunFor(0.5);
        if (leaves) hub().LeaveGuild();
        EXPECT_EQ(Outcome(), "");
        before->DisableObject();
        QueuePopupManager::instance()->ShowPopup();
        RunFor(1);
        EXPECT_EQ(Scenes::FindFirst<NewEventPopup>() != nullptr, !leaves);
        if (!leaves) continue;
        ann.Do("update", OutsidePlayer::Details("Owls"));
        hub().JoinGuild(owls);
        EXPECT_EQ(Outcome(), "");
        RunUntil([] { return hub().CanAccessDonationsMenu(); });
    }
}

TEST_F(GuildScreens, TheDonationsOfAGuildThatWasLeftAreNotShownInTheNext) {
    BeginInOwls();
    hub().LeaveGuild();
    EXPECT_EQ(Outcome(), "");
    EXPECT_FALSE(hub().SomethingToClaimDonations());
    AnswerNext("/v2/guilds/donations/current", {{400, R"({"code": 400, "errorCode": 5201})"}});
    ann.Do("update", OutsidePlayer::Details("Owls"));
    hub().JoinGuild(owls);
    EXPECT_EQ(Outcome(), "");
    EXPECT_FALSE(hub().CanAccessDonationsMenu());
    RunUntil([] { return hub().CanAccessDonationsMenu(); }, 40);
}

TEST_F(GuildScreens, AStateThatListsNothingAndHasEndedLeavesNoButton) {
    BeginInOwls();
    wallet().SetItem(ItemIds::kToken, 100);
    Donations::DonationStateResponse& run = *client().lastRetrievedDonationState();
    run.tasks.clear();
    run.rewards.clear();
    Open(GuildsMenuType::Donations);
    EXPECT_FALSE(InMenu("Donation_0", "Donate").GetComponent<Button>()->interactable());
    EXPECT_FALSE(InMenu("DonationReward_0", "Claim").activeSelf());

    Donations::DonationStateResponse ended = run;
    ended.ends_at = TimerUtility::CurrentTime() + TimeSpan::FromSeconds(2);
    ended.rewards = {{.index = 2, .reached = true}};
    hub().OnDonationsMenuRefresh(
        {std::make_shared<Donations::DonationStateResponse>(ended), hub().donationsUIData.donationModel});
    EXPECT_TRUE(InMenu("DonationReward_1", "Claim").activeSelf());
    RunFor(5);
    EXPECT_EQ(Outcome(), "Drive is over");
    EXPECT_FALSE(InMenu("DonationReward_1", "Claim").activeSelf());
}

TEST_F(GuildScreens, TheChatKeepsTwoHundredMessagesOnceEachAndItsBadgeWaitsForAQuietHour) {
    BeginInOwls();
    const int64_t now = TimerUtility::CurrentTs();
    for (const int quiet : {3600, 3601}) {
        state().lastSeenInChatTs = now - quiet;
        hub().OnChatMessageReceived(Said("ann", now));
        EXPECT_EQ(hub().SomethingToClaimChat(), quiet == 3601);
    }
    EXPECT_EQ(std::ranges::count(hub().messagesList, "key", &ChatMessage::firebaseKey), 1);
    EXPECT_EQ(hub().messageHeights.back(), 135);

    for (int i = 1; i <= 200; ++i) hub().OnChatMessageReceived(Said(i < 150 ? "ann" : "bob", now + i));
    hub().OnChatMessageReceived({ChatMessage::Type::PlayerDonated, now + 201});
    EXPECT_EQ(hub().messageHeights.count(), 200);
    EXPECT_EQ(hub().messagesList.front().timestamp, now + 1);
    EXPECT_EQ(hub().messageHeights.back(), 0);
    EXPECT_TRUE(hub().SomethingToClaimChat());
    Open(GuildsMenuType::Chat);
    EXPECT_FALSE(hub().SomethingToClaimChat());
    EXPECT_TRUE(InMenu("Messages", "Items/148").activeSelf());

    OutsidePlayer bob{[this]() -> GameServer& { return server(); }, "bob"};
    ann.Do("update", OutsidePlayer::Details("Owls"));
    bob.Join(owls);
    RunUntil([] { return client().GetMemberInfoByPlayerId("bob"); });
    RunFor(1);
    EXPECT_EQ(std::ranges::count(hub().messageHeights, 0), 0);

    const auto tab = Scenes::FindFirst<GuildsChatSubmenu>();
    tab->WriteMessageOfTheDay();
    RunFor(1);
    TapOn(*Scenes::FindFirst<MessageOfTheDayPopup>()->gameObject().FindDescendant("Ok"));
    EXPECT_TRUE(InMenu("OfTheDay").activeSelf());
}

TEST_F(GuildScreens, WhoeverReadsBackInTheChatIsLeftThere) {
    BeginInOwls();
    for (int i = 1; i <= 100; ++i) hub().OnChatMessageReceived(Said("ann", TimerUtility::CurrentTs() + i));
    Open(GuildsMenuType::Chat);
    ScrollView& view = *InMenu("Messages").GetComponent<ScrollView>();
    view.SetVerticalPosition(0.05f);
    RunFor(31);
    EXPECT_NEAR(view.verticalPosition(), 0.05f, 0.01f);
}

TEST_F(GuildScreens, TheChatIsLoadingUntilItsRoomIsLongOverdue) {
    BeginInOwls();
    AnswerNext(Hosted::kAnonymousSignInPath, std::deque<RawReply>(50, {500, ""}));
    CloudManagerRunner::instance()->FirebaseInstance()->SignOut();
    Open(GuildsMenuType::Chat);
    const GameObject& info = InMenu("ChatPage", "Panel/Info");
    EXPECT_EQ(TextOf(info), "Loading...");
    RunFor(30);
    EXPECT_EQ(TextOf(info), "Can't reach the chat right now.");
    AnswerNext(Hosted::kAnonymousSignInPath, {});
    RunUntil([] { return client().IsGuildChatAvailable(); }, 60);
    RunFor(1);
    EXPECT_FALSE(info.activeInHierarchy());
}

TEST_F(GuildScreens, TextsSayWhatHappenedAndShowNamesAsTyped) {
    Launch();
    const std::pair<const char*, const char*> kicks[] = {{"kick", "<b>Al was kicked by <color=red>Bo"},
                                                         {"cheater", "<b>Al was kicked for cheating"},
                                                         {"whim", "<b>Al was kicked"}};
    for (const auto& [reason, expected] : kicks) {
        const auto kick = std::make_shared<PlayerKickedChatMessage>();
        std::tie(kick->name, kick->initiator, kick->reason) = std::tuple("<b>Al", "<color=red>Bo", reason);
        EXPECT_EQ(RichText::StripTags(GuildChatItem::GetMessage({ChatMessage::Type::PlayerKicked, 0, "", kick})),
                  expected);
    }
    const auto warning = std::make_shared<LeaderInactiveWarningChatMessage>();
    warning->max_inactive_duration_seconds = 71 * 3600;
    EXPECT_THAT(GuildChatItem::GetMessage({ChatMessage::Type::LeaderInactiveWarning, 0, "", warning}),
                testing::HasSubstr(" 2 days"));

    const std::pair<int, const char*> absences[] = {
        {-5, ""}, {60, ""}, {61, "1 min ago"}, {5400, "2 h ago"}, {129600, "2 d ago"}, {216000, "2 d ago"}};
    for (const auto& [seconds, expected] : absences)
        EXPECT_EQ(GuildsMemberItem::LastSeen(TimeSpan::FromSeconds(seconds)), expected);

    EXPECT_EQ(GuildAvatarsManager::instance()->GetGuildFrame("Default")->name(), "Frame_01");
    EXPECT_TRUE(GuildAvatarsManager::instance()->GetRankSprite(10));
    EXPECT_FALSE(GuildAvatarsManager::instance()->GetRankSprite(11));
}

TEST_F(GuildScreens, OverlappingCallsShareThePopupAndAFailureIsNotClosedByASuccess) {
    BeginInOwls();
    hub().KickPlayer("nobody");
    hub().LeaveGuild();
    RunUntil([] { return !client().IsMember() && !client().IsRetrieveGuildStateRunning(); });
    RunFrame();
    EXPECT_NE(Outcome(), "");
    EXPECT_FALSE(Scenes::FindFirst<BlockingGuildPopup>());

    int retries = 0;
    const auto popup = hub().ShowBlockingPopup(BlockinPopupReason::Retry, [&] { ++retries; });
    RunFor(0.5);
    const GameObject& button = *popup->gameObject().FindDescendant("Ok");
    TapOn(button);
    hub().ShowBlockingPopup(static_cast<BlockinPopupReason>(5010));
    TapOn(button);
    RunFrame();
    EXPECT_EQ(retries, 1);
    EXPECT_FALSE(popup);
}

// The game asks for its letters only once an hour.
TEST_F(GuildScreens, AContestThatEndsOnItsBoardBringsItsLetter) {
    BeginInOwls();
    wallet().SetItem(ItemIds::kToken, 20);
    hub().DonateItem(DonationsContent::instance()->GetActiveModels().At("Run")->Tasks().front(), 20);
    EXPECT_EQ(Outcome(), "");
    Clock::Advance(DateTime(2030, 3, 6) - TimerUtility::CurrentTime() - TimeSpan::FromSeconds(5));
    hub().ShowContentInterface(GuildsRaidsInterface::GuildsLeaderboard);
    RunFor(10);
    EXPECT_EQ(Outcome(), "Contest is over");
    List<std::string> titles;
    for (const auto& letter : *online().news().NewsItems()) titles.push_back(letter->i18n.en_US.title);
    EXPECT_THAT(titles, testing::Contains(testing::StartsWith("Cup: rank")));
}

TEST_F(GuildScreens, AContestThatEndsTakesItsBannerWithIt) {
    BeginInOwls();
    Clock::Advance(DateTime(2030, 3, 6) - TimerUtility::CurrentTime() - TimeSpan::FromSeconds(5));
    Open(GuildsMenuType::Donations);
    EXPECT_TRUE(InMenu("Contest").activeSelf());
    RunFor(10);
    EXPECT_FALSE(InMenu("Contest").activeSelf());
}

TEST(GuildContestBoard, EndsWithTheLastRankThatWins) {
    ContestLeaderboardPage page;
    page.page = {{.rank = 50}};
    page.meta.next_page = "more";
    GuildContestModel::RewardsByTier tiers;
    EXPECT_EQ(GuildsLeaderboard::NextCursor(tiers, page), "more");
    tiers[1] = {{.tier_start = 1, .tier_end = 51}};
    EXPECT_EQ(GuildsLeaderboard::NextCursor(tiers, page), "more");
    tiers[1].front().tier_end = 50;
    EXPECT_EQ(GuildsLeaderboard::NextCursor(tiers, page), "");
}
