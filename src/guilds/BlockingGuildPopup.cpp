#include "guilds/BlockingGuildPopup.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/base/Random.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/GuildsRaidsManager.h"
#include "online/session/OnlineManager.h"

REGISTER_COMPONENT(BlockingGuildPopup)

namespace {

using enum BlockinPopupReason;

struct Message {
    BlockinPopupReason reason;
    std::string_view titleKey, descriptionKey;
    bool isError = true;
};

// Followed by 1, 2 or 3.
constexpr std::string_view kConnectionAdvice = "String_PleaseWaitDescription_";
constexpr Color kErrorColor = Color::FromRgb(0xff6b6f);
constexpr Color kUnseenOverlay{0, 0, 0, 1 / 255.f};

constexpr Message kUnknown{UnkownError, "String_UnknownErrorTitle", "String_UnkonwnErrorDescription"};
constexpr Message kMessages[] = {
    {NoResult, "String_NoResultTitle", "String_NoResultDescription"},
    {GuildManagerNotInitialized, "String_GuildManagerNotInitializedTitle",
     "String_GuildManagerNotInitializedDescription"},
    {TaskExitedIncorrectly, "String_TaskExitedIncorrectlyTitle", "String_TaskExitedIncorrectlyDescription"},
    {MaximumRetryAttemptsReached, "String_connection_error", kConnectionAdvice},
    {AlreadyRunning, "String_AlreadyRunningTitle", "String_AlreadyRunningDescription"},
    {Maintenance, "String_MaintenanceTitle", "String_MaintenanceDescription", false},
    {FewGuildNameCharacters, "String_GuildNameCharactersNumberTitle", "String_GuildNameCharactersNumberDescription",
     false},
    {JoinGuildFirst, "String_JoinGuildFirstTitle", "String_JoinGuildFirstDescription", false},
    {YouDontHaveEnoughPower, "String_NotEnoughPowerTitle", "String_NotEnoughPowerDescription", false},
    {YouAlreadyApplyOnThisGuild, "String_AlreadyApplyTitle", "String_AlreadyApplyDescription", false},
    {GuildNameTaken, "String_GuildNameTakenTitle", "String_GuildNameTakenDescription"},
    {JoinLimitReached, "String_JoinLimitReachedTitle", "String_JoinLimitReachedDescription"},
    {GuildNotFound, "String_GuildNotFoundTitle", "String_GuildNotFoundDescription"},
    {GuildIsFull, "String_GuildFullTitle", "String_GuildFullDescription"},
    {ActionNotAllowedOnGuild, "String_ActionNotAllowedTitle", "String_ActionNotAllowedDescription"},
    {PlayerNotPartOfGuild, "String_PlayerNotPartOfTheGuildTitle", "String_PlayerNotPartOfTheGuildDescription"},
    {LeaderboardNotAvailable, "String_LeaderboardNotAvailableTitle", "String_LeaderboardNotAvailableDescription"},
    {InactiveGuild, "String_InactiveGuildTitle", "String_InactiveGuildDescription"},
    {PlayerAlreadyInRaid, "String_PlayerAlreadyOnRaidTitle", "String_PlayerAlreadyOnRaidDescription"},
    {NodeNotReachable, "String_NodeNotReachableTitle", "String_NodeNotReachableDescription"},
    {PlayerAlreadyInANode, "String_PlayerAlreadyInANodeTitle", "String_PlayerAlreadyInANodeDescription"},
    {RaidNodePrievouslyCompleted, "String_RaidNodePrievouslyCompletedTitle",
     "Someone else already entered or completed this mission."},
    {RaidNodeOccupied, "String_RaidNodeOccupiedTitle", "String_RaidNodeOccupiedDescription"},
    {PlayerNotInThisNode, "String_PlayerNotInThisNodeTitle", "String_PlayerNotInThisNodeDescription"},
    {RaidAlreadyStarted, "String_RaidAlreadyStartedTitle", "String_RaidAlreadyStartedDescription"},
    {RaidNotAvailable, "String_RaidNotAvailableTitle", "String_RaidNotAvailableDescription"},
    {DatabaseLockFailToAquire, "String_DatabaseLockFailToAcquireTitle", "String_DatabaseLockFailToAcquireDescription"},
    {InvalidBattlegroupToken, "String_InvalidBattlegroupTokenTitle", "String_InvalidBattlegroupTokenDescription"},
    {BattlegroupIsFull, "String_BattlegroupIsFullTitle", "String_BattlegroupIsFullDescription"},
    {JoinRaidCooldown, "String_Raid_GuildTimeout_Title", "String_Raid_GuildTimeout_Description"},
    {NoCurrentActiveGuildDonation, "String_NoCurrentActiveGuildDonationTitle", "String_DonationEndDescription", false},
    {IndexOutOfRange, "String_IndexOutOfRangeTitle", "String_IndexOutOfRangeDescription"},
    {TooManyDonationsForTask, "String_TooManyDonationsForTaskTitle", "String_TooManyDonationsForTaskDescription",
     false},
    {RewardAlreadyClaimed, "String_RewardAlreadyClaimedTitle", "String_RewardAlreadyClaimedDescription", false},
    {RewardNotReached, "String_RewardNotReachedTitle", "String_RewardNotReachedDescription", false},
    {NoContentAvailable, "String_NoContentAvailableTitle", "String_NoContentAvailableDescription", false},
    {CheckYourInternetConenction, "String_CheckYourInternetConenctionTitle",
     "String_CheckYourInternetConenctionDescription", false},
    {DonationEnd, "String_DonationEndTitle", "String_DonationEndDescription", false},
    {GuildsLeaderboardEnd, "String_GuildsLeaderboardEndTitle", "String_GuildsLeaderboardEndDescription", false},
    {Retry, "String_connection_error", kConnectionAdvice, false},
};

const Message& MessageFor(BlockinPopupReason reason) {
    const Message* found = std::ranges::find(kMessages, reason, &Message::reason);
    return found == std::end(kMessages) ? kUnknown : *found;
}

std::string DescriptionOf(const Message& message) {
    if (message.descriptionKey == kConnectionAdvice)
        return Locale::GetString(fmt::format("{}{}", kConnectionAdvice, Random::Range(1, 4)));
    if (message.reason == FewGuildNameCharacters)
        return Locale::GetString(message.descriptionKey, GuildsRaidsManager::instance()->minimumGuildNameCharacters);
    return Locale::GetString(message.descriptionKey);
}

}  // namespace

void BlockingGuildPopup::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    backButtonDismissedPopup = false;
    BasePopup::Initialize(i_activeCanvas, std::move(i_dismissAction));
}

void BlockingGuildPopup::SetupPopup(BlockinPopupReason reason, Callback function) {
    playerIdText->SetText("PlayerId: " + OnlineManager::PlayerId());
    timeStampText->SetText("Timestamp: " + TimerUtility::CurrentTime().ToString());
    button->RemoveAllListeners();
    if (reason == PleaseWait) return PrepareWaitingPopup();

    ShowPanel(false);
    button->AddListener(reason == Retry ? std::move(function) : Callback{this, &BlockingGuildPopup::DisableObject});
    buttonText->SetText(Locale::GetString(reason == Retry ? "String_Retry" : "String_Close"));
    const Message& message = MessageFor(reason);
    titleText->SetText(Locale::GetString(message.titleKey));
    descriptionText->SetText(DescriptionOf(message));
    descriptionText->SetColor(message.isError ? kErrorColor : Colors::kWhite);
}

void BlockingGuildPopup::PrepareWaitingPopup() {
    ShowPanel(true);
    titleText->SetText("");
    descriptionText->SetText("");
    loadingText->SetText(Locale::GetString("String_loading") + "...");
}

void BlockingGuildPopup::ShowPanel(bool waiting) {
    waitingPopup->SetActive(waiting);
    normalPopup->SetActive(!waiting);
    button->gameObject().SetActive(!waiting);
    BackgroundOverlay->GetComponent<Image>()->SetColor(waiting ? kUnseenOverlay : overlayNormalColor);
}
