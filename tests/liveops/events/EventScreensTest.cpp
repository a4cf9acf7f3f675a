/*
 * Checks the event screens by publishing made-up events, making progress in them and then reading
 * the scene the player would see. The fixture opens the menu or one event's page and finds cards,
 * rows and cells by their path. Taps go through the real buttons, while kills and some claims are
 * made directly on the event data. Tests that depend on time move the clock and then run the game
 * briefly, so that the open screens can catch up.
 */
#include <gmock/gmock.h>

#include "LiveEventsTest.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/ScrollView.h"
#include "liveops/events/screens/DynamicContent.h"
#include "liveops/events/screens/EventCard.h"
#include "liveops/events/screens/EventCompleteWindow.h"
#include "liveops/events/screens/EventsMenu.h"
#include "liveops/events/screens/JourneyRewards.h"
#include "liveops/events/screens/ladders/GatchaRewardContainer.h"
#include "liveops/events/screens/tasks/EventDescriptionUiContainer.h"
#include "rewards/model/Reward.h"
#include "shop/purchases/screens/GetPremiumPassPopup.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/bars/ProgressBar.h"

namespace {

class EventScreens : public LiveEventsTest {
protected:
    static EventsMenu& menu() { return *EventsMenu::instance(); }
    static void OpenMenu() {
        menu().ShowMenu();
        RunFor(0.5);
    }
    // The menu has to be open before an event can be shown in it; the waits give the screen time
    // before paths are looked up.
    static void Open(std::string_view eventId) {
        OpenMenu();
        menu().ShowEventMenu(EventsManager::GetEvent(eventId));
        RunFor(0.6);
    }
    // Dereferences the lookup, so it suits only objects that must exist; absence is tested with
    // Scenes::Find() itself.
    static GameObject& At(std::string_view path) { return *Scenes::Find(path); }
    static std::string TextAt(std::string_view path) { return At(path).GetComponent<Label>()->plainText(); }
    static List<std::string> ChildrenOf(std::string_view path) {
        List<std::string> names;
        for (const GameObject* child : At(path).children()) names.push_back(child->name());
        return names;
    }
    // Steps of 100, 250 and 500 kills.
    static Record Ladder(std::string id, std::string layout) {
        Record record{.id = id, .layout_theme = layout, .task_auto_claim = true};
        int below = 0;
        // Each task is worth the gap to the step below, 100, 150 and 250 points, so the points sum
        // to 100, 250 and 500 and meet the tier thresholds exactly. The tiers pay 1, 2 and 3
        // tokens.
        for (const int target : {100, 250, 500}) {
            const int step = record.tasks.count() + 1;
            record.tasks.push_back(
                TaskRow(step, ETasks::ETask_Kill_X_Zombies, std::to_string(target), "", target - below));
            record.rewards.push_back(Tokens(step, target, step));
            below = target;
        }
        return record;
    }
};

}  // namespace

TEST(FeaturedContent, TheFirstRuleThatFitsChoosesWhatIsShown) {
    using enum EventContentType;
    const std::tuple<List<std::string>, EventContentType, List<std::string>> cases[] = {
        {{"W_a", "H_a", "Trinket_a"}, SingleHero, {"H_a"}},  {{"H_a", "H_b"}, TwoHeroes, {"H_a", "H_b"}},
        {{"H_a", "H_b", "H_c"}, BakedContent, {}},           {{"T_a", "W_a"}, WeaponTrinket, {"W_a", "T_a"}},
        {{"W_a", "W_b", "T_a"}, TwoWeapons, {"W_a", "W_b"}}, {{"Item_a", "Token"}, CommonItem, {"Item_a"}}};
    // Copies each case, since DetermineContentType() edits the list it is given: ids that are not
    // shown are dropped, and {T_a, W_a} comes back with the weapon first. Three heroes fit no pair
    // and leave the list empty.
    for (auto [ids, type, kept] : cases) {
        EXPECT_EQ(DynamicContent::DetermineContentType(ids), type);
        EXPECT_EQ(ids, kept);
    }
}

TEST_F(EventScreens, CardsAreInOrderAndShowTheNextTierOrTheLock) {
    LaunchWithEvents();
    // The list order differs from the expected order of the cards, so it cannot explain the
    // result. Daily gets no card here.
    List<Record> records{Simple("Locked"), Simple("Third"), Simple("First"), Simple("Daily"),
                         Ladder("Second", "Gatcha")};
    records[0].active_after_event = "First";
    records[1].ui_priority = 3;
    records[2].title.strings.en_US = "Opening act";
    records[2].tasks[0].reward = 250;
    records[2].rewards = {Tokens(1, 100, 1), Tokens(2, 200, 1, "Battlepass"), Tokens(3, 300, 1)};
    records[4].ui_priority = 2;
    Publish(records);
    Kill(40);
    ClaimTask("First");
    ClaimTier("First");
    OpenMenu();
    EXPECT_THAT(ChildrenOf("Cards/Items"), testing::ElementsAre("Journey", "First", "Second", "Third", "Locked"));
    const auto barOf = [](int card) {
        const ProgressBar& bar = *menu().GetCard(card)->GetComponentInChildren<ProgressBar>();
        return std::tuple(bar.minValue(), bar.currentValue(), bar.maxValue());
    };
    // Card 0 is the journey. First holds 250 points, so its bar runs from the 200 tier to the 300
    // one; Second, a ladder, shows its 40 kills towards 100.
    EXPECT_EQ(barOf(1), std::tuple(200, 250, 300));
    EXPECT_EQ(barOf(2), std::tuple(0, 40, 100));
    EXPECT_EQ(TextAt("Locked/Subtitle/Lock/Requirement"), " OPENING ACT ");
}

TEST_F(EventScreens, ClaimableRowsComeFirstAndClaimedOnesLast) {
    LaunchWithEvents();
    Record record = Simple("E");
    record.tasks.Append(
        {TaskRow(2, ETasks::ETask_Kill_X_Zombies, "50"), TaskRow(3, ETasks::ETask_Kill_X_Zombies, "3")});
    Publish({record});
    // Five kills finish Task1 (5) and Task3 (3) but leave Task2 at 5 of 50. With Task1 claimed,
    // the rows show one of each state, and claiming Task3 brings the points to 10 + 10 = 20.
    Kill(5);
    ClaimTask("E", 1);
    Open("E");
    EXPECT_THAT(ChildrenOf("Layouts/Tasks/Frame/Content/Column/TaskList/Items"),
                testing::ElementsAre("Task3", "Task2", "Task1"));
    Tap(At("Task3/Claim"));
    EXPECT_EQ(TextAt("Layouts/Tasks/Frame/Content/Column/Xp/Amount"), "20 XP");
}

TEST_F(EventScreens, ALoneWeeklyQuestIsShownWithoutTabsAndFilledAnewUnderAPopup) {
    LaunchWithEvents();
    Publish({Simple("Weekly")});
    At("MainCanvas/Menus").Find("QuestsMenu")->SetActive(true);
    RunFor(0.1);
    const auto& quests = *At("Menus/QuestsMenu").GetComponent<DailyWeeklyEventUiContainer>();
    EXPECT_EQ(quests.ActiveEventId(), "Weekly");
    EXPECT_FALSE(Scenes::Find("Footer/Daily") || Scenes::Find("Footer/Weekly"));

    // The event is announced again while the popup is on top; Back() must then close the popup
    // alone and leave the quest in place beneath.
    PopupReferences::instance()->ShowInfoPopup("A prize", "");
    RunFor(0.5);
    GlobalCallbacks::OnEventsDiscovered.NotifyAction({"Weekly"});
    RunFor(0.1);
    Back();
    EXPECT_FALSE(Scenes::Find("InfoPopup"));
    EXPECT_EQ(quests.ActiveEventId(), "Weekly");
}

TEST_F(EventScreens, ACellPaysAllItsRewardsAndThePassOpensItsSideAtOnce) {
    using enum GatchaRewardContainer::ButtonStatus;
    LaunchWithEvents();
    Record record = Ladder("Pass", "BattlepassGatcha");
    record.rewards.Append(
        {Tokens(4, 100, 20), Tokens(5, 100, 300), Tokens(6, 100, 4000), Tokens(7, 100, 9, "Battlepass")});
    Publish({record});
    Kill(120);
    Open("Pass");
    const auto status = [](const char* cell) {
        return At(cell).GetComponent<GatchaRewardContainer>()->ClaimButtonStatus();
    };
    EXPECT_EQ(status("Left/Step2"), eLocked);
    EXPECT_EQ(status("Right/Step1"), eRestricted);
    const int64_t before = tokens();
    Tap(At("Left/Step1/Claim"));
    // Three more free rewards share the threshold of the first step, so one tap pays 1 + 20 + 300
    // + 4000. The separate digits show which reward is absent or paid twice.
    EXPECT_EQ(tokens() - before, 4321);
    EXPECT_EQ(status("Left/Step1"), eAlreadyClaimed);

    // The save is unlocked first and the callback sent after it. No time is run before the check,
    // so the new status must be there at once.
    SaveOf("Pass")->UnlockRestriction(RewardRestriction::Battlepass);
    GlobalCallbacks::OnPremiumPassPurchased.NotifyAction();
    EXPECT_EQ(status("Right/Step1"), eCanClaim);
    EXPECT_FALSE(Scenes::Find("Column/Unlock"));
}

TEST_F(EventScreens, ThePassClosesWhenItsNextRunBegins) {
    LaunchWithEvents();
    const std::string id = "Event_200_RoadPass";
    Publish({Ladder(id, "BattlepassGatcha")});
    Kill(120);
    Open(id);
    Tap(At("Column/Unlock"));
    ASSERT_TRUE(Scenes::FindFirst<GetPremiumPassPopup>());
    // Moves the clock to five seconds past the end of the current run, whatever the time is now.
    Clock::Advance(SaveOf(id)->definition()->scheduleModel.EndDate() - Clock::UtcNow() + TimeSpan::FromSeconds(5));
    RunFor(1.5);
    EXPECT_EQ(SaveOf(id)->TotalProgress(), 0);
    EXPECT_FALSE(Scenes::FindFirst<GetPremiumPassPopup>());
    EXPECT_FALSE(Scenes::Find("Column/Unlock"));
    EXPECT_TRUE(menu().IsOpen());
}

TEST_F(EventScreens, ALadderWithoutTasksOrWithAWordForATargetOpensAndCloses) {
    LaunchWithEvents();
    List<Record> records{Ladder("Empty", "Gatcha"), Ladder("Wordy", "Gatcha")};
    records[0].tasks.clear();
    records[1].tasks[1].tag1 = "many";
    Publish(records);
    for (const char* id : {"Empty", "Wordy"}) {
        Open(id);
        EXPECT_EQ(At("Ladder/Frame/Content/Column/Steps").GetComponent<ScrollView>()->verticalPosition(), 1);
        Back();
        EXPECT_FALSE(Scenes::Find("Layouts/Ladder"));
    }
}

TEST_F(EventScreens, TheJourneyPaysOnceBetweenTwoResets) {
    LaunchWithEvents();
    const DateTime reset = TimerUtility::DailyRefresh() + TimeSpan::FromDays(1);
    // Thirty minutes before the reset a claim still belongs to the old day, and the later step of
    // the same length lands on the reset itself.
    Clock::Advance(reset - TimeSpan::FromMinutes(30) - TimerUtility::CurrentTime());
    OpenMenu();
    Tap(menu().GetCard(0)->gameObject());
    const int64_t before = wallet().Item("Item_010_Scraps2");
    Tap(*menu().journey()->ClaimButton());
    // A second claim that goes past the button and must pay nothing: the wallet gains 100 in all.
    menu().journey()->ClaimReward(1);
    EXPECT_EQ(wallet().Item("Item_010_Scraps2") - before, 100);
    // The stamp is the reset that began the day, not the moment of the claim.
    EXPECT_EQ(profile().lastJourneyRewardCollected, reset - TimeSpan::FromDays(1));
    EXPECT_FALSE(menu().journey()->ClaimButton());

    Clock::Advance(TimeSpan::FromMinutes(30));
    RunFor(1.1);
    EXPECT_EQ(menu().journey()->ClaimButton(), &At("Day2/Claim/Press"));
}

TEST_F(EventScreens, DailyMissionsThatRunOutPayAndShowWhatTheyEarned) {
    LaunchWithEvents();
    RewardList earned;
    for (const char* id : {"Miss_Daily_Harvest", "Miss_Daily_Rescue"}) {
        Mission& daily = *MissionManager::FindMission(id);
        daily.save->currentLevel = daily.nbLevels();
        // Gathered before ShowContent() claims them. The list shares its Reward objects with the
        // mission, so the claimed flags can be read from it afterwards.
        earned.Append(daily.GetUnclaimedBreadcrumbs(false));
        EventCompleteWindow::instance()->ShowContent(daily);
    }
    const auto gold = std::ranges::count(earned, RewardType::Gold, &Reward::rewardType);
    // Without any gold, the count of shown items could not prove that gold is left out.
    ASSERT_GT(gold, 0);
    EXPECT_TRUE(std::ranges::all_of(earned, &Reward::rewardClaimed));
    EXPECT_EQ(At("Earned/Items").childCount(), earned.count() - gold) << "gold goes with the battle";
    EXPECT_EQ(Progress("Event_001_GritUp", 11), "2");
}
