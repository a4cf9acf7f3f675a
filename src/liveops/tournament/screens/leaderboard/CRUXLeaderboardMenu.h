#pragma once

#include "liveops/tournament/screens/CRUXSubMeniu.h"
#include "liveops/tournament/screens/leaderboard/CRUXLeaderboardItem.h"

class ButtonWrapper;
class CruxTimeLeft;
class ScrollView;

// The player's bucket: the first ten, and those around the player. A copy of the player's row is pinned below the list,
// and joins the real one while that is in view.
class CRUXLeaderboardMenu : public CRUXSubMeniu {
public:
    // The bracket that holds a rank, or -1.
    static int GetPlayerRank(int position);
    // What the page lists of a board. `ownRank` is 0 for a player who is not on it.
    static List<CRUXLeaderBoardInfoElement> ChooseRows(const List<GvOnline::LeaderboardScore>& board, int ownRank);

    void OnCloseButtonPressed() override;

    DERIVED_FIELDS(CRUXSubMeniu, timer, currentPlayer, currentPlayerHome, scrollView, leaderbordList, rowTemplate,
                   okButtonRef, progressTabRef)

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnLateUpdate() override;
    Routine RefreshMenuInternal();
    void ShowRows();
    void SetupElement(const CRUXLeaderBoardInfoElement& entry, CRUXLeaderboardItem& row);
    void DeleteInstances();
    void PinTo(GameObject& holder);
    void OnProgressButtonPressed();
    void OnSeeAllRewardsButtonPressed();

    Ref<CruxTimeLeft> timer;
    Ref<CRUXLeaderboardPlayerItem> currentPlayer;
    Ref<RectTransform> currentPlayerHome;
    Ref<ScrollView> scrollView;
    Ref<GameObject> leaderbordList, rowTemplate;
    Ref<ButtonWrapper> okButtonRef, progressTabRef;

    Ref<CRUXLeaderboardItem> userItem;
    // Where the list ends while the pinned row is at home.
    float shortListBottom = 0;
};
