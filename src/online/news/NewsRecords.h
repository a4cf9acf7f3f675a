/*
 * Holds the records that carry news to and from the game server. GetNewsItemsResult brings the
 * items, each with its texts by locale, its rewards and its claimed and read flags.
 * NewsBatchRequest names items by id, and NewsBatchResult answers with receipts.
 */
#pragma once

#include "engine/time/DateTime.h"
#include "online/content/ServerString.h"
#include "online/transport/GvOnlineError.h"

namespace GvOnline {

struct LocalizedNewsItem {
    FIELDS(title, body, action)

    std::string title, body, action;
};

using LocalizedItemI18n = PerLocale<LocalizedNewsItem>;

struct NewsItemReward {
    FIELDS(type, tag, value)

    std::string type, tag;
    int value = 0;
};

struct NewsItemAction {
    FIELDS(link, rewards)

    std::string link;
    List<NewsItemReward> rewards;
};

struct NewsItemMeta {
    FIELDS(source, bucket_id, rank, score)

    std::string source;
    int bucket_id = 0, rank = 0, score = 0;
};

struct NewsItem {
    FIELDS(id, i18n, asset, action_type, action_definition, delivered_at, claimed, read, meta, min_reward_version)

    int id = 0;
    LocalizedItemI18n i18n;
    std::string asset, action_type;
    NewsItemAction action_definition;
    DateTime delivered_at;
    bool claimed = false, read = false;
    // Empty for an item that has no meta, so it must be tested before source or rank is read.
    std::optional<NewsItemMeta> meta;
    std::string min_reward_version;
};

using NewsItems = List<std::shared_ptr<NewsItem>>;

// The list holds shared pointers: a copy of it still points at the same items, and a flag changed
// through one copy shows in the other.
struct GetNewsItemsResult : GvOnlineResultCommon {
    FIELDS(items)

    NewsItems items;
};

// The times are text here, while delivered_at is a DateTime, so the two compare only after
// parsing.
struct NewsItemReceipt {
    FIELDS(player_id, news_item_id, deleted_at, claimed_at, read_at)

    std::string player_id;
    int news_item_id = 0;
    std::string deleted_at, claimed_at, read_at;
};

// Claiming, reading and deleting all take and give the same.
struct NewsBatchRequest : GvOnlineRequestCommon {
    FIELDS(ids)

    List<int> ids;
};

struct NewsBatchResult : GvOnlineResultCommon {
    FIELDS(receipts)

    List<NewsItemReceipt> receipts;
};

}  // namespace GvOnline
