#include "engine/text/Utf8.h"
#include "engine/ui/Canvas.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildLedger.h"
#include "guilds/client/GuildManager.h"
#include "guilds/raids/client/RaidManager.h"
#include "guilds/screens/popups/CreateEditGuildPopup.h"
#include "guilds/screens/popups/GuildDetailPopup.h"
#include "guilds/screens/popups/LeaveGuildPopup.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/ItemIds.h"
#include "online/session/OnlineManager.h"
#include "state/save/SaveAtOnce.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/hints/TutorialStateMachine.h"
#include "ui/popups/PopupReferences.h"

namespace {

MemberRankEnum RankMovedBy(MemberRankEnum rank, int steps) {
    return static_cast<MemberRankEnum>(
        std::clamp(static_cast<int>(rank) + steps, 0, static_cast<int>(MemberRankEnum::Leader)));
}

Callback ReportRank(GuildEventAction action, std::string memberId, std::string newRank) {
    return [=] {
        AnalyticsManager::instance()->TrackGuildsPlayerRank(OnlineManager::GuildApi()->LatestGuildId(), action,
                                                            memberId, newRank);
    };
}

void ReportOwnGuild(GuildEventAction action) {
    const std::shared_ptr<Guild>& guild = OnlineManager::GuildApi()->LatestGuild();
    AnalyticsManager::instance()->TrackGuildsCreateEdit(guild ? &guild->info : nullptr, action);
}

}  // namespace

Task<bool> GuildsRaidsManager::WaitFor(Task<GuildError> call, Callback onSuccess, Callback onFailure) {
    ShowBlockingPopup(BlockinPopupReason::PleaseWait);
    const bool succeeded = FinishWaiting(co_await call);
    succeeded ? onSuccess() : onFailure();
    co_return succeeded;
}

void GuildsRaidsManager::LeaveGuild() {
    StartTask(WaitFor(Client().LeaveGuildAsync(), [guildId = Client().LatestGuildId()] {
        RaidManager::instance()->RequestRefresh();
        AnalyticsManager::instance()->TrackGuildsPlayerActions(guildId, GuildEventAction::leave);
    }));
}

void GuildsRaidsManager::PromotePlayer(const std::string& memberId, MemberRankEnum currentRank) {
    const MemberRankEnum rank = RankMovedBy(currentRank, 1);
    StartTask(WaitFor(Client().PromoteMemberAsync(memberId, rank),
                      ReportRank(GuildEventAction::promote, memberId, ToText(rank))));
}

void GuildsRaidsManager::DemotePlayer(const std::string& memberId, MemberRankEnum currentRank) {
    const MemberRankEnum rank = RankMovedBy(currentRank, -1);
    StartTask(WaitFor(Client().DemoteMemberAsync(memberId, rank),
                      ReportRank(GuildEventAction::demote, memberId, ToText(rank))));
}

void GuildsRaidsManager::KickPlayer(const std::string& memberId) {
    StartTask(WaitFor(Client().KickMemberAsync(memberId), ReportRank(GuildEventAction::kick, memberId, "")));
}

void GuildsRaidsManager::AcceptPlayerInGuild(const std::string& memberId) {
    StartTask(WaitFor(Client().AcceptGuildApplicationAsync(memberId)));
}

void GuildsRaidsManager::RejectPlayerInGuild(const std::string& memberId) {
    StartTask(WaitFor(Client().RejectPlayerGuildApplicationAsync(memberId)));
}

void GuildsRaidsManager::SearchGuilds(const std::string& text) {
    if (CheckNameLength(text)) StartTask(WaitFor(Client().SearchForGuildsAsync(text)));
}

void GuildsRaidsManager::FindRecomendedGuild(const std::string& locale) {
    const auto explain = [] {
        TutorialStateMachine::Instance().TriggerCondition(TutorialCondition::GuildUnl_GuildsMenuOpenCondition);
    };
    StartTask(WaitFor(Client().FindRecommandedGuildsAsync(locale), explain, {this, &GuildsRaidsManager::CloseMenu}));
}

void GuildsRaidsManager::GetLeaderboardGlobal(const std::string& cursor) {
    StartTask(WaitFor(Client().RetrieveGlobalLeaderboardPage(cursor)));
}

void GuildsRaidsManager::GetLeaderboardLocal(const std::string& cursor) {
    StartTask(WaitFor(Client().RetrieveLocalLeaderboardPage(cursor, OnlineManager::GetLocaleCountry())));
}

void GuildsRaidsManager::JoinGuild(const std::string& guildId) {
    ShowBlockingPopup(BlockinPopupReason::PleaseWait);
    StartTask(Join(guildId));
}

Task<bool> GuildsRaidsManager::Join(std::string guildId) {
    const std::string guildBefore = Client().LatestGuildId();
    if (Client().HasAppliedTo(guildId)) {
        // Nothing tells an applicant of being turned down.
        co_await Client().RetrieveGuildState();
        if (Client().IsMember()) co_return FinishWaiting(GuildError::NoError);
        if (Client().HasAppliedTo(guildId)) co_return FinishWaiting(BlockinPopupReason::YouAlreadyApplyOnThisGuild);
    }
    const std::shared_ptr<Guild> guild = co_await Client().GetGuild(guildId);
    if (!guild) co_return FinishWaiting(BlockinPopupReason::UnkownError);
    if (HeroesManager::instance()->GetCollectionPower() < guild->info.power_level_requirement)
        co_return FinishWaiting(BlockinPopupReason::YouDontHaveEnoughPower);

    const bool succeeded = FinishWaiting(co_await Client().JoinGuildAsync(guildId));
    if (succeeded) RaidManager::instance()->RequestRefresh();
    const bool hasJoined = succeeded && Client().LatestGuildId() != guildBefore;
    AnalyticsManager::instance()->TrackGuildsPlayerActions(
        guildId, hasJoined ? GuildEventAction::join : GuildEventAction::apply);
    co_return succeeded;
}

bool GuildsRaidsManager::CheckNameLength(std::string_view name) {
    if (Utf8::Utf16Length(name) >= minimumGuildNameCharacters) return true;
    ShowBlockingPopup(BlockinPopupReason::FewGuildNameCharacters);
    return false;
}

Task<bool> GuildsRaidsManager::CreateGuild(GuildParameters parameters) {
    if (!CheckNameLength(parameters.name) || !co_await WaitFor(Client().CreateGuildAsync(parameters))) co_return false;
    GuildLedger::AddToWallet(ItemIds::kSugarloaf, -priceToCreateGuild);
    SaveAtOnce();
    RaidManager::instance()->RequestRefresh();
    ReportOwnGuild(GuildEventAction::create);
    co_return true;
}

Task<bool> GuildsRaidsManager::EditGuild(GuildParameters parameters) {
    if (!CheckNameLength(parameters.name) || !co_await WaitFor(Client().EditGuildAsync(parameters))) co_return false;
    ReportOwnGuild(GuildEventAction::modify);
    co_return true;
}

void GuildsRaidsManager::ShowGuildDetail(const std::string& guildId, int rank) {
    StartTask(FetchGuildDetail(guildId, rank));
}

Task<> GuildsRaidsManager::FetchGuildDetail(std::string guildId, int rank) {
    ShowBlockingPopup(BlockinPopupReason::PleaseWait);
    const std::shared_ptr<Guild> guild = co_await Client().GetGuild(guildId);
    if (!FinishWaiting(guild ? GuildError::NoError : GuildError::UnkownError)) co_return;
    PopupReferences::instance()
        ->Open<GuildDetailPopup>(guildDetailPopup)
        ->SetupPopup(Client().IsMember(), rank, *guild);
}

void GuildsRaidsManager::ShowContestEnd() {
    ShowBlockingPopup(BlockinPopupReason::GuildsLeaderboardEnd);
    FetchInbox();
}

void GuildsRaidsManager::CreateEditGuild(const Guild* guild) {
    PopupReferences::instance()->Open<CreateEditGuildPopup>(createEditGuildPopup)->SetupPopup(guild);
}

void GuildsRaidsManager::InstantiateLeaveGuildPopup() {
    PopupReferences::instance()->Open<LeaveGuildPopup>(leaveGuildPopup)->SetupPopup();
}

Task<bool> GuildsRaidsManager::WaitUntilKnown(bool (*isKnown)()) {
    constexpr double kLongestWaitSeconds = 30;
    if (isKnown()) co_return true;
    ShowBlockingPopup(BlockinPopupReason::PleaseWait);
    co_await Until(isKnown, kLongestWaitSeconds);
    co_return FinishWaiting(isKnown() ? GuildError::NoError : GuildError::MaximumRetryAttemptsReached);
}

void GuildsRaidsManager::PopulateHomeSubmenuContent() {
    StartTask(PopulateHome());
}

Task<> GuildsRaidsManager::PopulateHome() {
    using enum GuildMembershipStateEnum;
    if (!co_await WaitUntilKnown([] { return Client().IsInitialized(); })) co_return CloseMenu();
    const GuildMembershipStateEnum state = Client().MembershipState();
    if (state == Active && Client().LatestGuild()) co_return GuildManager::Callbacks::OnGuildRefreshed.NotifyAction();
    if (state == Empty || state == Pending) co_return FindRecomendedGuild(OnlineManager::GetLocaleCountry());
    ShowBlockingPopup(BlockinPopupReason::UnkownError);
    CloseMenu();
}

bool GuildsRaidsManager::PlayerStillInGuild() {
    if (Client().IsMember()) return true;
    ShowBlockingPopup(BlockinPopupReason::PlayerNotPartOfGuild);
    CloseMenu();
    return false;
}
