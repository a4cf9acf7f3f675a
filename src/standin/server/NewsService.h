#pragma once

#include "online/news/NewsRecords.h"
#include "standin/server/Api.h"

class Database;

// The inbox. Every player is sent the messages of assets/server/news.json at their first look, and letters of
// their own by other services. A receipt for each says when it was read, claimed and deleted. A message can be claimed
// once.
class NewsService {
public:
    NewsService(Database& database, ApiRoutes& routes);

    // Sends one player a message, which needs its texts in `i18n.en_US` and `i18n.ru_RU` and gets its id here. The
    // occasion, like "tournament/2911", names what it is for: a second letter for the same one is dropped, as is one to
    // a simulated player.
    void Send(const std::string& playerId, const std::string& occasion, GvOnline::NewsItem letter, DateTime time);
    // The function runs whenever a player asks for their inbox, to send what has become due.
    void BeforeInbox(std::function<void(const ApiRequest&)> sendDue);

private:
    int NewLetterId();
    Value Inbox(const ApiRequest& request);
    // Runs the statement for each id of the batch, and answers with the receipts that it changed.
    Value Stamp(const char* statement, const ApiRequest& request);

    Database& database;
    List<GvOnline::NewsItem> messages;
    List<std::function<void(const ApiRequest&)>> senders;
};
