/*
 * Shows guild members and applicants as rows, and lets a member's rank be changed from a bubble. A
 * member row passes its member and position to whatever callback it was given, while an applicant
 * row answers through GuildsRaidsManager itself. The bubble works on its own copy of the member,
 * taken when it opens, so HideIfOutdated has to close it once the guild data no longer agrees with
 * that copy.
 */
#include "guilds/screens/home/MemberRows.h"

#include "core/locale/Locale.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/text/RichText.h"
#include "engine/ui/Image.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/screens/GuildViews.h"
#include "online/session/OnlineManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(GuildsMemberItem)
REGISTER_COMPONENT(GuildMemberApplyItem)
REGISTER_ACTIONS(GuildMemberApplyItem, Accept, Reject)
REGISTER_COMPONENT(GuildsMemberActions)
REGISTER_ACTIONS(GuildsMemberActions, HideActionsPopup, Demote, Promote, Kick)

namespace {
constexpr Vec2 kBubbleRise{0, 60};
}

// Uses the largest unit of which at least one has passed, then rounds: 40 hours are 1.67 days and
// read as 2 days, 100 minutes read as 2 hours. One minute or less gives an empty string, which
// SetupItem takes to mean online.
std::string GuildsMemberItem::LastSeen(TimeSpan sinceActive) {
    const auto ago = [](double amount, std::string_view unit) {
        return fmt::format("{} {}", Math::RoundToLong(amount), Locale::GetString(unit));
    };
    if (sinceActive.totalDays() >= 1) return ago(sinceActive.totalDays(), "String_DaysAgo");
    if (sinceActive.totalHours() >= 1) return ago(sinceActive.totalHours(), "String_HoursAgo");
    return sinceActive.totalMinutes() > 1 ? ago(sinceActive.totalMinutes(), "String_MinutesAgo") : "";
}

void GuildsMemberItem::SetupItem(const MemberInfo& memberInfo, TapAction callbackFunction) {
    GuildViews::ShowAvatar(*playerAvatarImage, memberInfo);
    playerNameText->SetText(GuildViews::NameOf(memberInfo));
    GuildViews::ShowRank(*playerRankText, memberInfo.level);
    GuildViews::SetCaption(*powerText, "String_Power");
    MetagameTMPExtensions::SetInt(*powerValueText, memberInfo.player_info.power);

    // The player's own row is left empty, and so shows as online whatever time the server last
    // recorded.
    const std::string lastSeen =
        GuildViews::IsOwn(memberInfo) ? "" : LastSeen(TimerUtility::CurrentTime() - memberInfo.player_info.last_active);
    GuildViews::SetCaption(*lastSeenText, "String_LastSeen");
    lastSeenValueText->SetText(lastSeen);
    // Exactly one of the two is visible: the holder of the last seen time, or the online label.
    lastSeenValueText->gameObject().parent()->SetActive(!lastSeen.empty());
    onlineText->gameObject().SetActive(lastSeen.empty());

    Button& button = *GetComponent<Button>();
    // Without a callback the row cannot be tapped, so the listener added below never calls an
    // empty delegate.
    button.SetInteractable(static_cast<bool>(callbackFunction));
    button.RemoveAllListeners();
    // The member and the callback are captured by copy because the tap comes long after the
    // arguments are gone. The position is read at the tap, so a row that has scrolled reports
    // where it is now.
    button.AddListener(this, [=, this] { callbackFunction(memberInfo, transform().position()); });
}

void GuildMemberApplyItem::SetupItem(const PendingMember& member) {
    memberId = member.member_id;
    playerAvatarImage->SetSprite(SpriteManager::instance()->GetAvatar(member.player_info.avatar));
    playerNameText->SetText(member.player_info.nickname);
    GuildViews::SetCaption(*powerText, "String_Power");
    MetagameTMPExtensions::SetInt(*powerValueText, member.player_info.power);
}

// The next applicant moves up under the finger.
void GuildMemberApplyItem::Accept() {
    EventSystem::EndTaps();
    GuildsRaidsManager::instance()->AcceptPlayerInGuild(memberId);
}

// Ends the taps first for the same reason as Accept.
void GuildMemberApplyItem::Reject() {
    EventSystem::EndTaps();
    GuildsRaidsManager::instance()->RejectPlayerInGuild(memberId);
}

void GuildsMemberActions::ShowActionsPopup(const MemberInfo& _info, Vec3 position) {
    info = _info;
    // A leader cannot rise further and a plain member cannot sink further, so those buttons are
    // hidden; Promote relies on this and does not check for a leader.
    promoteButton->SetActive(info.level != MemberRankEnum::Leader);
    demoteButton->SetActive(info.level != MemberRankEnum::Member);
    playerName->SetText(info.player_info.nickname + " -");
    GuildViews::ShowRank(*playerRank, info.level);
    gameObject().SetActive(true);
    bubble->SetPosition(position);
    // The rise is added after the bubble is on the row, since placing it would overwrite the
    // shift: an anchored position of (10, 200) becomes (10, 260).
    bubble->SetAnchoredPosition(bubble->anchoredPosition() + kBubbleRise);
}

void GuildsMemberActions::HideIfOutdated() {
    const MemberInfo* member = OnlineManager::GuildApi()->GetMemberInfoByMemberId(info.member_id);
    if (!member || member->level != info.level) HideActionsPopup();
}

void GuildsMemberActions::Demote() {
    GuildsRaidsManager::instance()->DemotePlayer(info.member_id, info.level);
    HideActionsPopup();
}

void GuildsMemberActions::Promote() {
    HideActionsPopup();
    // Id and rank are copied because the question may be answered after the bubble has been opened
    // for someone else.
    const auto promote = [id = info.member_id, rank = info.level] {
        GuildsRaidsManager::instance()->PromotePlayer(id, rank);
    };
    // Only the step up from plain member goes ahead at once. From any higher rank the promotion
    // hands over the guild, so it is confirmed first.
    if (info.level == MemberRankEnum::Member) return promote();
    PopupReferences::instance()->AskBefore(
        Locale::GetString("String_are_you_sure"),
        Locale::GetString("String_GiveGuildAway", RichText::Escape(info.player_info.nickname)), promote);
}

void GuildsMemberActions::Kick() {
    GuildsRaidsManager::instance()->KickPlayer(info.member_id);
    HideActionsPopup();
}
