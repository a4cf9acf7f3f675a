#pragma once

#include "liveops/tournament/screens/CRUXSubMeniu.h"

class ButtonWrapper;
class CRUXLeaderboardPlayerItem;
class CruxRushAccess;
class CruxTimeLeft;
class Image;
class Label;

// The home of a player who has joined: their place on the board, the time that is left, and the ways on.
class CRUXProgressMenu : public CRUXSubMeniu {
public:
    void ShowHowGameWorks();
    void OnCloseButtonPressed() override;

    DERIVED_FIELDS(CRUXSubMeniu, leagueLogo, title, timer, currentPlayer, upgradeButtonArrow, upgradeButtonRef,
                   selectTeamRef, rushButton, leaderboardButtonRef)

private:
    void OnCreate() override;
    void OnEnable() override;
    void RefreshMenu();
    static Routine CloseWithoutServerTime();
    void OnSelectTeamPressedCB();
    void OnUpgradePressedCB();
    void ShowLeaderboard();

    Ref<Image> leagueLogo;
    Ref<Label> title;
    Ref<CruxTimeLeft> timer;
    Ref<CRUXLeaderboardPlayerItem> currentPlayer;
    Ref<GameObject> upgradeButtonArrow;
    Ref<ButtonWrapper> upgradeButtonRef, selectTeamRef, leaderboardButtonRef;
    Ref<CruxRushAccess> rushButton;
};
