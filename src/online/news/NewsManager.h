#pragma once

#include <memory>

#include "core/singletons/LoomSingleton.h"

class INewsMessage;
class NewsMessageWindow;
class NewsWindow;
class Reward;

// The player's inbox: the server's news and the publisher's messages in one list. A reward from the server is granted
// once, and only when the server has confirmed it. Every change makes the list anew, and raises OnNewsRefreshed.
class NewsManager : public LoomSingleton<NewsManager> {
public:
    using Message = std::shared_ptr<INewsMessage>;

    // Newest first.
    const List<Message>& currentNewsItems() const { return currentNewsItems_; }
    void UpdateNewsItems();
    int GetNumberOfUnreadMessages() const;

    Ref<NewsWindow> ShowNewsWindow();
    Ref<NewsMessageWindow> ShowMessageWindow(Message message);
    static void ShowMinVersionPopup(std::string_view minVersion);

    // Tells the server that a message of its own without rewards has been opened. Any other is left as it is.
    void MarkOpened(const Message& message);
    // These go on when the screen that asked for them closes.
    Future<> ClaimMessage(Message message);
    Future<> ClaimAllRewards();
    // Grants the rewards of an unread message from the server.
    Future<> DeleteMessage(Message message);
    Future<> DeleteAllMessagesRead();
    void EmptyQuillstoneInboxOnCloudSave();

    FIELDS(newsWindowTemplate, messageWindowTemplate)

private:
    void OnCreate() override;
    void OnStart() override { UpdateNewsItems(); }
    Routine FollowPublisherInbox();

    Routine ReportRead(int id);
    Routine Claim(Message message);
    Routine ClaimAll();
    Routine Delete(Message message);
    Routine DeleteRead();
    static Routine ClaimRewardsFromTask(Task<List<std::shared_ptr<Reward>>> i_task);
    // Each acts only on its own kind.
    void DeleteQuillstoneMessage(const Message& message);
    static Routine DeleteGvOnlineMessage(Message message);

    Ref<GameObject> newsWindowTemplate, messageWindowTemplate;
    List<Message> currentNewsItems_;
};
