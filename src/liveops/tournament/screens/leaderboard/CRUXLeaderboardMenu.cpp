/*
 * Builds the leaderboard page and keeps the player's own row in sight. Enabling the page starts a
 * refresh in CruxManager, and once the wait ends the rows are chosen from the last retrieved board
 * and instantiated one by one. While rows are set up, the player's real row is remembered in
 * userItem, and the late update uses it to move the pinned copy between that row and its home
 * below the list. Rebuilding must therefore bring the copy home before old rows are destroyed.
 */
#include "liveops/tournament/screens/leaderboard/CRUXLeaderboardMenu.h"

#include "engine/scene/RectTransform.h"
#include "engine/ui/widgets/ScrollView.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/tournament/screens/CRUXMenu.h"
#include "liveops/tournament/screens/CRUXProgressMenu.h"
#include "liveops/tournament/screens/CRUXSeeAllRewardsMenu.h"
#include "liveops/tournament/screens/CruxTimeLeft.h"
#include "online/session/OnlineManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/popups/Spinners.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(CRUXLeaderboardMenu)

namespace {

constexpr int kTopRows = 10;
constexpr int kRowsAbovePlayer = 2;
constexpr int kRowsBelowPlayer = 3;
// What the list gains when the pinned row leaves its home.
constexpr float kPinnedRowRoom = 138;

float MiddleYOf(const RectTransform& object) {
    const auto corners = object.WorldCorners();
    return (corners[0].y + corners[1].y) / 2;
}

}  // namespace

// The result is the key of the bracket in cruxRewardRanks, which the callers compare to see
// whether two ranks share their prizes.
int CRUXLeaderboardMenu::GetPlayerRank(int position) {
    for (const auto& [bracket, ranks] : CruxManager::cruxRewardRanks) {
        if (ranks.Contains(position)) return bracket;
    }
    return -1;
}

List<CRUXLeaderBoardInfoElement> CRUXLeaderboardMenu::ChooseRows(const List<GvOnline::LeaderboardScore>& board,
                                                                 int ownRank) {
    List<CRUXLeaderBoardInfoElement> rows;
    for (int index = 0; index < std::min(kTopRows, board.count()); ++index) {
        // A heading goes in wherever the bracket differs from that of the rank before. If the
        // brackets were 1, 2 to 3 and 4 to 10, headings would stand above rows 1, 2 and 4. The
        // first row is compared with rank 0, which has to lie outside the brackets for its heading
        // to appear.
        if (const int bracket = GetPlayerRank(index + 1); bracket != GetPlayerRank(index))
            rows.push_back(LeaderboardReward{bracket});
        rows.push_back(board[index]);
    }
    // This also covers an ownRank of 0, so a player who is not on the board gets the top rows
    // alone.
    if (ownRank <= kTopRows) return rows;

    rows.push_back(LeaderboardDots{});
    const int bracket = GetPlayerRank(ownRank);
    if (bracket > 0) rows.push_back(LeaderboardReward{bracket});
    for (const GvOnline::LeaderboardScore& row : board) {
        const int64_t offset = int64_t{row.rank} - ownRank;
        // An ownRank of 50 takes in ranks 48 to 53. Just one heading was added for this group, so
        // neighbours from another bracket are dropped, or they would stand under the wrong prizes.
        // If the player has no bracket, there is no heading and the neighbours are not filtered.
        const bool isNear = -kRowsAbovePlayer <= offset && offset <= kRowsBelowPlayer;
        if (isNear && (bracket < 0 || GetPlayerRank(row.rank) == bracket)) rows.push_back(row);
    }
    return rows;
}

void CRUXLeaderboardMenu::OnCreate() {
    // Has to be read before PinTo first stretches the list, because both of its positions are
    // worked out from this value.
    shortListBottom = scrollView->rectTransform().offsetMin().y;
    okButtonRef->SetActionCallback({this, &CRUXLeaderboardMenu::OnSeeAllRewardsButtonPressed});
    progressTabRef->SetActionCallback({this, &CRUXLeaderboardMenu::OnProgressButtonPressed});
}

void CRUXLeaderboardMenu::OnEnable() {
    CRUXSubMeniu::OnEnable();
    StartRoutine(RefreshMenuInternal());
    AnalyticsManager::instance()->SendCRUXCheckLeaderboardEvent();
}

Routine CRUXLeaderboardMenu::RefreshMenuInternal() {
    const Ref<CruxManager> crux = CruxManager::instance();
    currentPlayer->gameObject().SetActive(false);
    timer->TrackExpireTime(crux->TournamentEndTime());
    const RoutineHandle refresh = crux->StartRoutine(crux->RefreshLeaderboard());
    // The outcome of the wait is not looked at: after a cancel the page still draws whatever board
    // the manager holds.
    co_await Spinners::WaitOrCancel([refresh] { return refresh.IsDone(); });
    ShowRows();
}

void CRUXLeaderboardMenu::ShowRows() {
    DeleteInstances();
    currentPlayer->ShowOwnRow();
    const CruxManager& crux = *CruxManager::instance();
    const CruxManager::Leaderboard* board = crux.GetLastRetrievedLeaderboard();
    if (!board) return;
    for (const auto& entry : ChooseRows(*board, crux.GetOwnRow() ? crux.GetOwnRow()->rank : 0))
        SetupElement(entry, *Instantiate(*rowTemplate, leaderbordList)->GetComponent<CRUXLeaderboardItem>());
    scrollView->SetVerticalPosition(1);
}

void CRUXLeaderboardMenu::SetupElement(const CRUXLeaderBoardInfoElement& entry, CRUXLeaderboardItem& row) {
    if (const auto* player = std::get_if<GvOnline::LeaderboardScore>(&entry)) {
        const bool isSelf = player->player_id == OnlineManager::PlayerId();
        row.SetPlayerData(*player, isSelf);
        if (isSelf) userItem = &row;
    } else if (const auto* heading = std::get_if<LeaderboardReward>(&entry)) {
        row.SetRewardData(*heading);
    } else {
        row.SetDotsData();
    }
}

void CRUXLeaderboardMenu::DeleteInstances() {
    // The pinned row may be a child of the old player row at this point, and would be destroyed
    // along with it.
    PinTo(currentPlayerHome->gameObject());
    userItem = nullptr;
    for (GameObject* row : leaderbordList->children()) {
        // Destruction takes effect at the end of the frame, so the old rows are hidden now to keep
        // them from showing among the new ones.
        row->SetActive(false);
        Destroy(*row);
    }
}

void CRUXLeaderboardMenu::OnLateUpdate() {
    if (!userItem) return;
    const float y = MiddleYOf(userItem->rectTransform());
    // Measured against the home and not the pinned row, which may itself be sitting in the list.
    // If the home's middle is at 100 and the top of the view at 900, a row at 500 takes the copy
    // and a row at 60 sends it home.
    const bool inView = MiddleYOf(*currentPlayerHome) < y && y < scrollView->rectTransform().WorldCorners()[1].y;
    PinTo(inView ? userItem->gameObject() : currentPlayerHome->gameObject());
}

void CRUXLeaderboardMenu::PinTo(GameObject& holder) {
    // Called from the late update, so it returns early unless the holder changes.
    if (currentPlayer->gameObject().parent() == &holder) return;
    currentPlayer->gameObject().SetParent(&holder);
    const bool atHome = &holder == &currentPlayerHome->gameObject();
    RectTransform& list = scrollView->rectTransform();
    // A lower offset moves the bottom edge down: from a short bottom of 200 the list reaches 62
    // while the copy is away from home.
    list.SetOffsetMin({list.offsetMin().x, atHome ? shortListBottom : shortListBottom - kPinnedRowRoom});
}

void CRUXLeaderboardMenu::OnProgressButtonPressed() {
    CRUXMenu::instance()->progressMenu->ShowNoAnim(this);
}

void CRUXLeaderboardMenu::OnSeeAllRewardsButtonPressed() {
    CRUXSeeAllRewardsMenu& prizes = *CRUXMenu::instance()->seeAllRewardsMenu;
    prizes.SetLeague(CruxManager::instance()->GetJoinedTier());
    prizes.ShowFromRight(this, true, AnimationTypes::RectTransform);
}

void CRUXLeaderboardMenu::OnCloseButtonPressed() {
    CRUXMenu::instance()->CloseMenu();
}
