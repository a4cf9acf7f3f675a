/*
 * Drives the tournament's pages by tapping their buttons and reads back what is on screen. A new
 * player goes from instructions to leagues to team and then into battle, while one who has joined
 * starts from the progress page. Failures are made by a refused reply, by taking away the server's
 * time or by ending the week under an open page. The first test needs no game, as it checks the
 * choice of leaderboard rows directly.
 */
#include "TournamentTest.h"
#include "engine/render/Screen.h"
#include "engine/scene/RectTransform.h"
#include "engine/scene/Templates.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/screens/picker/SelectedHeroIcons.h"
#include "liveops/events/NewEventsPopupManager.h"
#include "liveops/events/screens/NewEventPopup.h"
#include "liveops/tournament/screens/leaderboard/CRUXLeaderboardMenu.h"
#include "liveops/tournament/screens/team/CRUXChooseHeroesMenu.h"
#include "tutorial/FTUEManager.h"
#include "ui/popups/QueuePopupManager.h"

using TournamentScreens = TournamentTest;

TEST(TournamentBoard, ListsTheFirstTenAndThePlayersNeighbours) {
    // Writes the chosen rows as text: a bare number is a player's rank, a number in brackets a
    // prize heading, and dots a gap.
    const auto rowsFor = [](int size, int ownRank) {
        List<GvOnline::LeaderboardScore> board;
        for (int rank = 1; rank <= size; ++rank) board.push_back({.rank = rank});
        std::string text;
        for (const auto& row : CRUXLeaderboardMenu::ChooseRows(board, ownRank)) {
            if (const auto* player = std::get_if<GvOnline::LeaderboardScore>(&row))
                text += fmt::format("{} ", player->rank);
            if (const auto* prizes = std::get_if<LeaderboardReward>(&row))
                text += fmt::format("[{}] ", prizes->rewardRank);
            if (std::holds_alternative<LeaderboardDots>(row)) text += "... ";
        }
        return text;
    };
    const std::string top = "[1] 1 [2] 2 3 4 5 [3] 6 7 8 9 10 ";
    EXPECT_EQ(rowsFor(3, 3), "[1] 1 [2] 2 3 ");
    // Rank 0 stands for a player who is not on the board, so no neighbours follow the top ten.
    EXPECT_EQ(rowsFor(40, 0), top);
    EXPECT_EQ(rowsFor(40, 11), top + "... [4] 11 12 13 14 ");
    // Two ranks before the player and three after: 10 is already in the top, so 11 to 15 remain.
    // The dots appear even though 11 follows 10 directly.
    EXPECT_EQ(rowsFor(40, 12), top + "... [4] 11 12 13 14 15 ");
    // Here the rows stop at the player's own rank 50, although the board goes on to 200.
    EXPECT_EQ(rowsFor(200, 50), top + "... [4] 48 49 50 ");
    // No prize heading comes before these ranks, and the board's end at 203 cuts off the third row
    // after the player.
    EXPECT_EQ(rowsFor(203, 201), top + "... 199 200 201 202 203 ");
}

TEST_F(TournamentScreens, ThePinnedRowJoinsTheRealOneAndStaysWithIt) {
    LaunchJoined();
    OpenHub();
    Tap("Progress/Content/Column/Tabs/Other");
    ScrollView& list = *Object("Leaderboard/Content/Column/Board").GetComponent<ScrollView>();
    const float height = list.rectTransform().size().y;
    EXPECT_TRUE(Shows("Home/Player"));
    list.SetVerticalPosition(0);
    RunFrame();
    // Hiding the pinned row makes the list 138 taller, which changes what is in view. Checking
    // each of 90 frames catches a row that flickers between the two states.
    for (int frame = 0; frame < 90; ++frame) {
        RunFrame();
        ASSERT_FLOAT_EQ(list.rectTransform().size().y, height + 138);
    }
    EXPECT_FALSE(Shows("Home/Player"));
    list.SetVerticalPosition(1);
    RunFor(0.1);
    EXPECT_TRUE(Shows("Home/Player"));
    EXPECT_FLOAT_EQ(list.rectTransform().size().y, height);
}

TEST_F(TournamentScreens, AFailedJoinTakesNothingAndCanBeTriedAgain) {
    LaunchTournament();
    OpenHub();
    Tap("Instructions/Content/Column/Ok");
    Tap("Leagues/Content/Column/SelectTeam");
    const Ref<Button> start = Object("Team/Content/Column/Start").GetComponent<Button>();
    for (const std::string& id : kTeam) {
        // Checked before each pick, so the button must stay off with zero to three heroes chosen.
        EXPECT_FALSE(start->interactable());
        hub().chooseHeroesMenu->SelectedHero(*HeroesManager::FindHero(id));
    }
    AnswerNext("/v2/tournaments/join", {Refusal(400)});
    Tap("Team/Content/Column/Start");
    Tap("InfoPopup/Panel/Buttons/Ok");
    EXPECT_FALSE(crux().IsJoined());
    // The same team must still be in place for the second try, and the free run is spent once, by
    // the try that works.
    Tap("Team/Content/Column/Start");
    EXPECT_EQ(MissionManager::CurrentMission()->missionId(), "Miss_ZiRU_02");
    EXPECT_EQ(crux().GetNbRunsInCurrentTournament(), 1);
    EXPECT_FALSE(crux().HasFreeRun());
}

TEST_F(TournamentScreens, AWeekThatThePlayerHasFoundIsNotAnnounced) {
    LaunchTournament();
    // Clears the record of the last announced week, so this one counts as new and its popup would
    // otherwise be due.
    GameStateManager::Instance()->lastCRUXInstanceId = 0;
    NewEventsPopupManager::instance()->EventStarted(NewEventStartedType::CRUX);
    // Visiting the hub while the announcement waits in the queue is what makes it needless.
    OpenHub();
    hub().CloseMenu();
    QueuePopupManager::instance()->ShowPopup();
    RunFor(1);
    EXPECT_FALSE(hub().IsInCruxMenu());
    EXPECT_FALSE(PopupReferences::instance()->GetComponentInChildren<NewEventPopup>());
}

TEST_F(TournamentScreens, WithoutTicketsARunIsBoughtOnce) {
    LaunchJoined();
    crux().UseFreeTicket();
    Hold(ItemIds::kSugarloaf, 120);
    PrepareRun();
    // Turning the offer down must leave the page usable and take nothing.
    Tap("OtherCurrencyPopup/Panel/CloseButton");
    hub().chooseHeroesMenu->Deselect(0);
    EXPECT_FALSE(hub().chooseHeroesMenu->CanMissionStart());
    hub().chooseHeroesMenu->SelectedHero(*HeroesManager::FindHero(kTeam[0]));
    Tap("Team/Content/Column/Start");
    Tap("OtherCurrencyPopup/Panel/Buttons/Buy");
    EXPECT_FALSE(Shows("OtherCurrencyPopup"));
    // The offer was opened twice but accepted once: 120 - 50 = 70.
    EXPECT_EQ(Held(ItemIds::kSugarloaf), 70);
    EXPECT_TRUE(battle().IsCRUXMissionOngoing());
}

TEST_F(TournamentScreens, TheLastTeamComesBackWithAGapForAnUnknownHero) {
    LaunchJoined();
    for (int slot = 0; slot < 4; ++slot)
        crux().SaveHeroSlot(slot == 1 ? "H_Gone" : kTeam[slot], static_cast<CruxManager::HeroSlotEnum>(slot));
    OpenHub();
    Tap("Progress/Content/Column/SelectTeam");
    const auto slots = hub().chooseHeroesMenu->GetComponentInChildren<SelectedHeroIcons>();
    // The unknown hero leaves an empty place and the later ones do not move up; the next pick goes
    // into that gap.
    EXPECT_THAT(slots->heroesInMission, testing::ElementsAre(kTeam[0], "", kTeam[2], kTeam[3]));
    EXPECT_EQ(slots->currentSlot, 1);
}

TEST_F(TournamentScreens, TheEndOfTheWeekClosesTheHubAndTheRush) {
    LaunchJoined();
    OpenHub();
    Tap("Progress/Content/Column/Rush");
    ASSERT_TRUE(Shows("RushPopup"));
    // The week ends while the rush popup lies over the hub, so both have to close and leave only
    // the notice.
    SkipToSecondsBeforeEnd(0);
    RunFor(0.5);
    EXPECT_FALSE(Shows("RushPopup") || hub().IsInCruxMenu());
    EXPECT_EQ(TextOf("InfoPopup/Panel/Ribbon/Title"), "Time's up!");
}

TEST_F(TournamentScreens, WithoutTheServersTimeAPageSaysSoAndCloses) {
    LaunchTournament();
    OpenHub();
    // Taken away only after the hub is open, so it is the step to the next page that has to
    // notice.
    online().RemoveState(OnlineManager::ValidServerTime);
    Tap("Instructions/Content/Column/Ok");
    EXPECT_EQ(TextOf("InfoPopup/Panel/Ribbon/Title"), "No signal");
    EXPECT_FALSE(hub().IsInCruxMenu());
}

TEST_F(TournamentScreens, WithThreeHeroesTheLeaguesSayWhyThereIsNoWayOn) {
    LaunchTournament();
    // Takes the fourth hero away again, leaving one too few for even the lowest league.
    HeroesManager::FindHero(kTeam[3])->SetStars(0);
    HeroesManager::FindHero(kTeam[3])->SetHeroLockState(HeroData::LockState::Locked);
    OpenHub();
    Tap("Instructions/Content/Column/Ok");
    EXPECT_TRUE(Shows("Leagues/Content/Column/NoLeague"));
    EXPECT_FALSE(Shows("Leagues/Content/Column/SelectTeam/Press"));
}

TEST_F(TournamentScreens, TheOlderGridStartsARunToo) {
    // The results fit rows of four and at least three rows, with blanks completing the second
    // group. Two cards take one row, so three more leave 5 of the other 8 places empty; after 20
    // cards, five leave 3 of 8.
    EXPECT_EQ(CRUXChooseHeroesMenu::CountEmptyCards(0, 0), 12);
    EXPECT_EQ(CRUXChooseHeroesMenu::CountEmptyCards(2, 3), 5);
    EXPECT_EQ(CRUXChooseHeroesMenu::CountEmptyCards(20, 5), 3);

    LaunchJoined();
    OpenHub();
    const Ref<GameObject> page =
        Instantiate(*Templates::Load("Tournament/Pages/TeamGrid"), &Object("TournamentHub/Pages"));
    // Opened by hand for league 0 with the progress page passed in, as the taps used elsewhere do
    // not lead to this grid.
    page->GetComponent<CRUXChooseHeroesMenu>()->OpenForLeague(*Object("Pages/Progress").GetComponent<CRUXSubMeniu>(),
                                                              0);
    RunFor(0.6);
    const GameObject& grid = *page->FindDescendant("Eligible");
    ASSERT_EQ(grid.childCount(), 4);
    for (const GameObject* card : grid.children()) TapOn(*card);
    TapOn(*page->FindDescendant("Start"));
    // Only the set of heroes matters, since the grid may list them in another order.
    EXPECT_THAT(MissionManager::CurrentMission()->heroesInMission(), testing::UnorderedElementsAreArray(kTeam));
}
