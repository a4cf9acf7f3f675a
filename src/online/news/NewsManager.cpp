#include "online/news/NewsManager.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/platform/Platform.h"
#include "engine/ui/Canvas.h"
#include "online/news/GvOnlineNewsMessage.h"
#include "online/news/NewsClaims.h"
#include "online/news/QuillstoneNewsMessage.h"
#include "online/news/screens/NewsMessageWindow.h"
#include "online/news/screens/NewsWindow.h"
#include "online/session/OnlineManager.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "rewards/grant/RewardsManager.h"
#include "state/save/GameStateManager.h"
#include "state/save/SaveAtOnce.h"
#include "telemetry/crash/CrashlyticsManager.h"
#include "telemetry/startup/GameSDKManager.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(NewsManager)

namespace {

// Null for a message of the publisher.
const GvOnlineNewsMessage* FromServer(const NewsManager::Message& message) {
    return dynamic_cast<const GvOnlineNewsMessage*>(message.get());
}

GetNewsOp& ServerInbox() {
    return OnlineManager::instance()->news();
}

void ShowServerFailure() {
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_connection_error"),
                                               Locale::GetString("String_news_failed"));
}

// To be called before the rewards of these messages are asked for. The ids of those that the server is asked for the
// first time. Null when no save, or no cloud save, can hold the claims: then nobody must be asked.
Task<std::optional<List<int>>> OpenClaims(List<NewsManager::Message> messages) {
    List<int> firstTries;
    if (std::ranges::none_of(messages, &INewsMessage::HasRewardsToClaim)) co_return firstTries;
    for (const NewsManager::Message& message : messages) {
        const GvOnlineNewsMessage* sent = FromServer(message);
        if (sent && sent->HasRewardsToClaim() && NewsClaims::Instance().Open(sent->item()))
            firstTries.push_back(sent->id());
    }
    if (co_await BackUpBeforehand()) co_return firstTries;
    for (const int id : firstTries) NewsClaims::Instance().Withdraw(id);
    co_return std::nullopt;
}

// Only after a first try: a later one may get no receipt because the first went through.
void WithdrawClaim(int id) {
    NewsClaims::Instance().Withdraw(id);
    GameStateManager::Instance()->RequestSave();
}

// Empty when they have been granted before. They must be granted before the next save.
RewardList Redeem(const GvOnlineNewsMessage& message) {
    return NewsClaims::Instance().Redeem(message.id()) ? message.GetRewards() : RewardList();
}

// The server's message counts as read through its claim, and not before.
Task<RewardList> ClaimOnce(NewsManager::Message message, bool isFirstTry) {
    if (!FromServer(message)) {
        message->Read();
        co_return co_await message->ClaimRewards();
    }
    if (!(co_await message->ClaimRewards()).empty()) co_return Redeem(*FromServer(message));
    if (isFirstTry && message->IsRead()) WithdrawClaim(FromServer(message)->id());
    co_return {};
}

void GrantAndShow(RewardList rewards) {
    rewards.RemoveIf([](const auto& reward) { return reward->rewardType == RewardType::Invalid; });
    if (rewards.empty()) return;
    for (const auto& reward : rewards) RewardsManager::instance()->CollectReward(*reward);
    SaveAtOnce();
    PopupReferences::instance()->ShowRewardsPopup(rewards);
}

void GrantClaimsWithoutReply(const GvOnline::NewsItems& inbox) {
    RewardList rewards;
    for (const auto& item : NewsClaims::Instance().ConfirmedBy(inbox))
        rewards.Append(Redeem(GvOnlineNewsMessage(item)));
    GrantAndShow(rewards);
}

}  // namespace

void NewsManager::OnCreate() {
    LoomSingleton::OnCreate();
    StartRoutine(FollowPublisherInbox());
}

Routine NewsManager::FollowPublisherInbox() {
    co_await NextFrame();
    while (!GameSDKManager::instance()->qsSdkInitCompleted) co_await Seconds(1);
    UpdateNewsItems();
    QuillstoneSDK::Inbox().OnInboxChanged.Add(this, &NewsManager::UpdateNewsItems);
}

void NewsManager::UpdateNewsItems() {
    currentNewsItems_.clear();
    try {
        for (const auto& message : QuillstoneSDK::Inbox().Messages())
            currentNewsItems_.push_back(std::make_shared<QuillstoneNewsMessage>(message));
        if (const GvOnline::NewsItems* items = OnlineManager::instance()->GetNewsItems()) {
            for (const auto& item : *items) currentNewsItems_.push_back(std::make_shared<GvOnlineNewsMessage>(item));
            GrantClaimsWithoutReply(*items);
        }
        currentNewsItems_.Sort(
            [](const Message& a, const Message& b) { return a->GetDeliveryTime() > b->GetDeliveryTime(); });
    } catch (const GameError& error) {
        return CrashlyticsManager::LogCustom(error.what());
    }
    GlobalCallbacks::OnNewsRefreshed.NotifyAction();
}

int NewsManager::GetNumberOfUnreadMessages() const {
    return static_cast<int>(currentNewsItems_.count() -
                            std::ranges::count_if(currentNewsItems_, &INewsMessage::IsRead));
}

Ref<NewsWindow> NewsManager::ShowNewsWindow() {
    // After a failure the refresh loop waits for a while.
    if (!OnlineManager::instance()->GetNewsItems()) StartTask(ServerInbox().GvOnlineApiCall());
    return PopupReferences::instance()->Open<NewsWindow>(newsWindowTemplate);
}

Ref<NewsMessageWindow> NewsManager::ShowMessageWindow(Message message) {
    const auto window = PopupReferences::instance()->Open<NewsMessageWindow>(messageWindowTemplate);
    window->SetMessage(std::move(message));
    return window;
}

void NewsManager::ShowMinVersionPopup(std::string_view minVersion) {
    PopupReferences::instance()->ShowGenericPopup(
        Locale::GetString("String_update_available_title"), Locale::GetString("String_update_to_claim", minVersion),
        [] { QuillstoneSDK::OpenStoreLink(fmt::format("market://details?id={}", Platform::kAppIdentifier)); });
}

void NewsManager::MarkOpened(const Message& message) {
    if (!FromServer(message) || message->IsRead() || !message->GetRewards().empty()) return;
    message->Read();
    StartRoutine(ReportRead(FromServer(message)->id()));
}

Routine NewsManager::ReportRead(int id) {
    if (co_await ServerInbox().ReadBatchedNewsItems({id})) UpdateNewsItems();
}

Future<> NewsManager::ClaimMessage(Message message) {
    return StartTask(Claim(std::move(message)));
}

Routine NewsManager::Claim(Message message) {
    if (message->IsRead()) co_return;
    if (const auto firstTries = co_await OpenClaims({message})) {
        co_await ClaimRewardsFromTask(ClaimOnce(message, !firstTries->empty()));
        if (message->HasRewardsToClaim()) ShowServerFailure();
    }
    UpdateNewsItems();
}

Routine NewsManager::ClaimRewardsFromTask(Task<RewardList> i_task) {
    GrantAndShow(co_await i_task);
}

Future<> NewsManager::ClaimAllRewards() {
    return StartTask(ClaimAll());
}

Routine NewsManager::ClaimAll() {
    List<Message> waiting = currentNewsItems_;
    for (const Message& message : waiting) {
        if (!message->CheckMinVersion()) co_return ShowMinVersionPopup(message->GetMinimumVersion());
    }
    waiting.RemoveIf([](const Message& message) { return !message->HasRewardsToClaim(); });
    const auto firstTries = co_await OpenClaims(waiting);
    if (!firstTries) co_return;

    List<int> ids;
    for (const Message& message : waiting) {
        if (FromServer(message)) ids.push_back(FromServer(message)->id());
    }
    const GetNewsOp::Receipts result = co_await ServerInbox().ClaimBatchedNewsItems(ids);
    if (!result && !ids.empty()) ShowServerFailure();
    RewardList claimed;
    for (const Message& message : waiting) {
        const GvOnlineNewsMessage* sent = FromServer(message);
        // Only now, as what counts as read must be granted before the game can end.
        if (!sent && message->HasRewardsToClaim()) claimed.Append(co_await ClaimOnce(message, false));
        if (!result || !sent) continue;
        const auto confirms = [&](const auto& receipt) { return receipt.news_item_id == sent->id(); };
        if (std::ranges::any_of(result->receipts, confirms)) {
            claimed.Append(Redeem(*sent));
        } else if (firstTries->Contains(sent->id())) {
            WithdrawClaim(sent->id());
        }
    }
    GrantAndShow(claimed);
    UpdateNewsItems();
}

Future<> NewsManager::DeleteMessage(Message message) {
    return StartTask(Delete(std::move(message)));
}

Routine NewsManager::Delete(Message message) {
    DeleteQuillstoneMessage(message);
    co_await DeleteGvOnlineMessage(message);
    UpdateNewsItems();
}

void NewsManager::DeleteQuillstoneMessage(const Message& message) {
    if (FromServer(message)) return;
    message->Read();
    StartTask(message->DeleteMessage());
}

Routine NewsManager::DeleteGvOnlineMessage(Message message) {
    if (!FromServer(message)) co_return;
    const bool wasRead = message->IsRead();
    if (!co_await OpenClaims({message})) co_return;
    if (!co_await message->DeleteMessage()) co_return ShowServerFailure();
    message->Read();
    if (!wasRead) GrantAndShow(Redeem(*FromServer(message)));
}

Future<> NewsManager::DeleteAllMessagesRead() {
    return StartTask(DeleteRead());
}

Routine NewsManager::DeleteRead() {
    List<int> ids;
    for (const Message& message : List<Message>(currentNewsItems_)) {
        if (!message->IsRead()) continue;
        if (FromServer(message)) ids.push_back(FromServer(message)->id());
        DeleteQuillstoneMessage(message);
    }
    if (!co_await ServerInbox().DeleteBatchedNewsItems(ids) && !ids.empty()) ShowServerFailure();
    UpdateNewsItems();
}

void NewsManager::EmptyQuillstoneInboxOnCloudSave() {
    for (const Message& message : List<Message>(currentNewsItems_)) DeleteQuillstoneMessage(message);
}
