#include "guilds/client/GuildChat.h"
#include "guilds/client/GuildManager.h"
#include "online/session/OnlineManager.h"

using GvOnline::ChatMessage;

void GuildManager::SetFirebaseInstance(GvOnline::FirebaseApi* hosted) {
    if (firebaseInstance || !hosted) return;
    firebaseInstance = hosted;
    Detach(KeepRoomsOpen());
}

bool GuildManager::IsHostedReady() const {
    return firebaseInstance && firebaseInstance->firebaseIdSyncedWithServer();
}

bool GuildManager::LacksRooms() const {
    if (!IsInitialized() || !IsHostedReady()) return false;
    return !firebaseInstance->IsGuildMonitorRunning() ||
           (latestRetrievedGuild && IsMember() && !IsGuildChatAvailable());
}

// No guild call waits for the hosted service, and a sign-in closes the rooms. This opens them once they can be, by way
// of a retrieval, as the guild may have changed while nothing was listening.
Routine GuildManager::KeepRoomsOpen() {
    constexpr double kSecondsAfterFailure = 15;
    while (true) {
        co_await Until([this] { return !IsRetrieveGuildStateRunning() && LacksRooms(); });
        co_await RetrieveGuildState();
        if (LacksRooms()) co_await RealSeconds(kSecondsAfterFailure);
    }
}

Task<> GuildManager::RefreshGuildMonitor(std::string guildId) {
    if (!IsHostedReady()) co_return;
    co_await firebaseInstance->LoadGuildChangedMonitor(
        guildId, {this, [this](std::string newGuildId) { Detach(OnUserChangedGuilds(std::move(newGuildId))); }});
}

Task<> GuildManager::OnUserChangedGuilds(std::string newGuildId) {
    // A call that is under way may be the very one that made the change.
    const auto turn = co_await guildStateSemaphore.Acquire();
    if (newGuildId == LatestGuildId()) co_return;
    // The monitor does not report a change twice. Without it, KeepRoomsOpen goes on trying.
    if (co_await RetrieveWhileLocked() != GuildError::NoError && firebaseInstance)
        firebaseInstance->StopGuildChangedMonitor();
}

Task<> GuildManager::JoinGuildChatAsync(std::string guildId) {
    if (IsGuildChatAvailable() && guildChat->guildId == guildId) co_return;
    co_await LeaveGuildChat();
    {
        const auto turn = co_await guildChatSemaphore.Acquire();
        if (!IsHostedReady()) co_return;
        guildChat = std::make_unique<GuildChat>(guildId, *firebaseInstance);
        co_await guildChat->Join();
    }
    if (!IsGuildChatAvailable()) co_return co_await LeaveGuildChat();
    guildChat->room().OnNewChatMessageReceived.Register(this, &GuildManager::OnChatMessageActionRequiredCB);
    Callbacks::OnGuildChatJoined.NotifyAction();
}

Task<> GuildManager::LeaveGuildChat() {
    const auto turn = co_await guildChatSemaphore.Acquire();
    if (const auto left = std::move(guildChat)) left->Leave();
}

bool GuildManager::IsGuildChatAvailable() const {
    return guildChat && guildChat->IsAvailable();
}

Task<bool> GuildManager::SendMessage(StandardChatMessage standardMessage) {
    if (!IsGuildChatAvailable()) co_return false;
    const auto turn = co_await guildChatSemaphore.Acquire();
    if (!IsGuildChatAvailable()) co_return false;
    co_return co_await guildChat->room().SendMessage(standardMessage, ChatMessage::Type::Standard);
}

Task<> GuildManager::RegisterToChatMessageUpdates(ChatListener callback) {
    if (!IsGuildChatAvailable()) {
        const auto turn = co_await registerToChatRoomSemaphore.Acquire();
        co_await Until([this] { return IsGuildChatAvailable(); });
    }
    guildChat->room().OnNewChatMessageReceived.Register(std::move(callback));
}

Task<> GuildManager::UnregisterFromChatMessageUpdates(ChatListener callback) {
    const auto turn = co_await registerToChatRoomSemaphore.Acquire();
    if (IsGuildChatAvailable()) guildChat->room().OnNewChatMessageReceived.Unregister(callback);
}

List<ChatMessage> GuildManager::GetChatMessagesCopy() const {
    return IsGuildChatAvailable() ? guildChat->room().GetChatEntriesCopy() : List<ChatMessage>();
}

int GuildManager::GetChatSize() const {
    return IsGuildChatAvailable() ? guildChat->room().GetChatSize() : 0;
}

void GuildManager::OnChatMessageActionRequiredCB(const ChatMessage& chatMessage) {
    using enum ChatMessage::Type;
    switch (chatMessage.type) {
        case PlayerJoined:
        case PlayerLeft:
        case PlayerPromoted:
        case PlayerDemoted: return Detach(RereadGuild());
        case PlayerKicked:
            // The player's own kick is the monitor's to report.
            if (chatMessage.As<PlayerKickedChatMessage>()->player_id != OnlineManager::PlayerId())
                Detach(RereadGuild());
            return;
        case PlayerApplied:
            if (OwnRank() > MemberRankEnum::Member) Detach(RereadGuild());
            return;
        case PlayerDonated: return OnDonationChatMessageReceived(*chatMessage.As<PlayerDonatedChatMessage>());
        case RaidDifficultyUnlocked:
            if (!latestRetrievedGuild) return;
            latestRetrievedGuild->info.unlocked_raid_difficulty =
                chatMessage.As<RaidDifficultyUnlockedChatMessage>()->difficulty;
            return;
        default: return;
    }
}

// After an outage many such messages arrive together. One that has not begun yet serves them all.
Task<> GuildManager::RereadGuild() {
    if (std::exchange(rereadQueued, true)) co_return;
    const auto turn = co_await guildStateSemaphore.Acquire();
    rereadQueued = false;
    co_await RetrieveWhileLocked();
}

Task<> GuildManager::Cleanup() {
    keepDonationRefreshTask = checkForExpireRefreshTask = false;
    if (GvOnline::FirebaseApi* hosted = std::exchange(firebaseInstance, nullptr)) hosted->StopGuildChangedMonitor();
    return LeaveGuildChat();
}
