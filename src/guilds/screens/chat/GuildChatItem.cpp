#include "guilds/screens/chat/GuildChatItem.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/RichText.h"
#include "engine/ui/Image.h"
#include "guilds/client/GuildManager.h"
#include "guilds/raids/model/RaidContentManager.h"
#include "guilds/screens/GuildViews.h"
#include "online/session/OnlineManager.h"

REGISTER_COMPONENT(GuildChatItem)

using GvOnline::ChatMessage;

namespace {

constexpr Vec2 kBubblePadding{50, 20};

std::string AboutPlayer(const ChatMessage& message, std::string_view key) {
    return RichText::Escape(message.As<PlayerActionChatMessage>()->name) + " " + Locale::GetString(key);
}

std::string AboutKick(const ChatMessage& message) {
    const PlayerKickedChatMessage& kick = *message.As<PlayerKickedChatMessage>();
    if (kick.reason == "kick")
        return AboutPlayer(message, "String_PlayerKickedReasonKick") + " " + RichText::Escape(kick.initiator);
    if (kick.reason == "cheater") return AboutPlayer(message, "String_PlayerKickedReasonCheat");
    if (kick.reason == "inactivity") return AboutPlayer(message, "String_PlayerKickedReasonInactivity");
    return AboutPlayer(message, "String_PlayerWasKicked");
}

std::string AboutIdleLeader(const LeaderInactiveWarningChatMessage& warning) {
    const double days = TimeSpan::FromSeconds(warning.max_inactive_duration_seconds).totalDays();
    return Locale::GetString("String_LeaderInactiveWarning", Math::TruncateToInt(days));
}

std::string AboutDifficulty(const RaidDifficultyUnlockedChatMessage& unlocked) {
    const std::string name = ToText(static_cast<RaidDifficulty>(unlocked.difficulty));
    return Locale::GetString("String_RaidDifficultyModified", Locale::GetString("String_" + name));
}

std::string AboutRaid(const ChatMessage& message, std::string_view key) {
    const RaidStartedChatMessage& raid = *message.As<RaidStartedChatMessage>();
    const auto model = RaidContentManager::instance()->GetAllModels().ValueOr(raid.raid_grid_id);
    if (!model) return "";
    const std::string text = Locale::GetString(key, "<color=yellow>" + model->name + "</color>");
    return message.type == ChatMessage::Type::RaidStarted ? RichText::Escape(raid.initiator) + " " + text : text;
}

}  // namespace

std::string GuildChatItem::GetMessage(const ChatMessage& message) {
    using enum ChatMessage::Type;
    switch (message.type) {
        case PlayerJoined: return AboutPlayer(message, "String_PlayerJoinsToGuild");
        case PlayerLeft: return AboutPlayer(message, "String_PlayerHasLeftGuild");
        case PlayerKicked: return AboutKick(message);
        case PlayerPromoted: return AboutPlayer(message, "String_PlayerWasPromoted");
        case PlayerDemoted: return AboutPlayer(message, "String_PlayerWasDemoted");
        case LeaderInactiveWarning: return AboutIdleLeader(*message.As<LeaderInactiveWarningChatMessage>());
        case RaidStarted: return AboutRaid(message, "String_RaidNameHasStarted");
        case RaidEnded: return AboutRaid(message, "String_RaidNameHasEnded");
        case RaidAbandoned: return AboutRaid(message, "String_RaidNameWasAbandoned");
        case RaidDifficultyUnlocked: return AboutDifficulty(*message.As<RaidDifficultyUnlockedChatMessage>());
        default: return "";
    }
}

void GuildChatItem::SetupItem(const ChatMessage& message) {
    const auto* said = message.As<StandardChatMessage>();
    incomingMessage.holder->SetActive(false);
    outgoingMessage.holder->SetActive(false);
    serverMessage->gameObject().SetActive(!said);
    if (said) {
        const MemberInfo* author = OnlineManager::GuildApi()->GetMemberInfoByPlayerId(said->id);
        prefabHeight = author ? ShowBubble(*author, said->text) : 0;
    } else {
        serverMessage->SetText(GetMessage(message));
        prefabHeight = minItemHeightFromServer;
    }
    rectTransform().SetHeight(prefabHeight);
}

float GuildChatItem::ShowBubble(const MemberInfo& author, std::string_view text) {
    const bool isOwn = GuildViews::IsOwn(author);
    const MessageComponent& bubble = isOwn ? outgoingMessage : incomingMessage;
    bubble.holder->SetActive(true);
    GuildViews::ShowAvatar(*bubble.avatar, author);
    bubble.name->SetText(isOwn ? "- " + GuildViews::NameOf(author) : GuildViews::NameOf(author) + " - ");
    GuildViews::ShowRank(*bubble.rank, author.level);
    bubble.message->SetText(text);

    const float width = std::min(std::ceil(bubble.message->Measure().x) + kBubblePadding.x, maxItemWidth);
    const float height =
        std::max(bubble.message->Measure(width - kBubblePadding.x).y + kBubblePadding.y, minHeightForMessageBg);
    bubble.messageBg->SetSize({width, height});
    return std::max(height + nameHeight, minItemHeight);
}
