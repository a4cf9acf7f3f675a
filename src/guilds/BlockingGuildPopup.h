#pragma once

#include "engine/base/Color.h"
#include "ui/popups/BasePopup.h"

class Label;

// Up to 20 the outcomes of a call, from 5001 to 5208 the server's errors, and otherwise the screens' own reasons.
ENUM(BlockinPopupReason, UnkownError = 0, NoResult = 1, GuildManagerNotInitialized = 5, TaskExitedIncorrectly = 10,
     MaximumRetryAttemptsReached = 15, AlreadyRunning = 20, GuildNameTaken = 5001, JoinLimitReached = 5002,
     GuildNotFound = 5003, GuildIsFull = 5004, ActionNotAllowedOnGuild = 5005, MembershipRequestNotFound = 5008,
     PlayerNotPartOfGuild = 5009, LeaderboardNotAvailable = 5011, InactiveGuild = 5012, PlayerAlreadyInRaid = 5100,
     NodeNotReachable = 5101, PlayerAlreadyInANode = 5102, RaidNodePrievouslyCompleted = 5104, RaidNodeOccupied = 5105,
     PlayerNotInThisNode = 5106, RaidAlreadyStarted = 5107, RaidNotAvailable = 5108, DatabaseLockFailToAquire = 5109,
     InvalidBattlegroupToken = 5110, BattlegroupIsFull = 5111, JoinRaidCooldown = 5112,
     NoCurrentActiveGuildDonation = 5201, InstanceNotActive = 5202, IndexOutOfRange = 5204,
     TooManyDonationsForTask = 5205, RewardAlreadyClaimed = 5206, DonationStateLocked = 5207, RewardNotReached = 5208,
     DonationStateNotRetrieved = 8000, NotSaved = 8001, NoError = 9000, PleaseWait = 9999, Retry = 99999,
     Maintenance = 1111, JoinGuildFirst = 2222, YouDontHaveEnoughPower = 3333, YouAlreadyApplyOnThisGuild = 4444,
     NoContentAvailable = 5555, CheckYourInternetConenction = 6666, DonationEnd = 7777, GuildsLeaderboardEnd = 8888,
     FewGuildNameCharacters = 1211);

// How every guild and raid screen asks the player to wait, reports a failure or offers another try. The hub keeps the
// only one. The back key never closes it.
class BlockingGuildPopup : public BasePopup {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;
    // Sets all of it anew. Only Retry uses `function`.
    void SetupPopup(BlockinPopupReason reason, Callback function = {});
    bool IsWaiting() const { return !isClosed() && waitingPopup->activeSelf(); }

    DERIVED_FIELDS(BasePopup, titleText, descriptionText, playerIdText, timeStampText, button, buttonText, waitingPopup,
                   normalPopup, overlayNormalColor, loadingText)

private:
    void CleanUp() override {}
    void PrepareWaitingPopup();
    void ShowPanel(bool waiting);

    Ref<Label> titleText, descriptionText, playerIdText, timeStampText;
    Ref<Button> button;
    Ref<Label> buttonText;
    Ref<GameObject> waitingPopup, normalPopup;
    Color overlayNormalColor;
    Ref<Label> loadingText;
};
