#pragma once

#include "online/news/NewsRecords.h"
#include "standin/server/Api.h"

class Database;

// The inbox. Every player is sent the messages of assets/server/news.json at their first look, and has a receipt for
// each that says when it was read, claimed and deleted. A message can be claimed once.
class NewsService {
public:
    NewsService(Database& database, ApiRoutes& routes);

private:
    Value Inbox(const ApiRequest& request);
    // Runs the statement for each id of the batch, and answers with the receipts that it changed.
    Value Stamp(const char* statement, const ApiRequest& request);

    Database& database;
    List<GvOnline::NewsItem> messages;
};
