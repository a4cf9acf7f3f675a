#pragma once

#include "online/news/INewsMessage.h"

// A message from the game's server. Its texts follow the language, and fall back to English.
class GvOnlineNewsMessage final : public INewsMessage {
public:
    explicit GvOnlineNewsMessage(std::shared_ptr<GvOnline::NewsItem> i_newsItem);

    const GvOnline::NewsItem& item() const { return *newsItem; }
    int id() const { return newsItem->id; }

    std::string GetMessageId() const override { return std::to_string(id()); }
    std::string GetMessageTitle() const override { return selectedLocale().title; }
    std::string GetMessageContent() const override { return selectedLocale().body; }
    DateTime GetDeliveryTime() const override { return newsItem->delivered_at; }
    const RewardList& GetRewards() const override { return rewards; }
    // Lasts until the inbox is next rebuilt.
    void Read() override { isRead = true; }
    bool IsRead() const override { return isRead || newsItem->claimed || newsItem->read; }
    std::string GetMinimumVersion() const override { return newsItem->min_reward_version; }
    Task<RewardList> ClaimRewards() override;
    Task<bool> DeleteMessage() override;
    std::optional<GvOnline::NewsItemMeta> GetMetaData() const override { return newsItem->meta; }

private:
    const GvOnline::LocalizedNewsItem& selectedLocale() const;

    std::shared_ptr<GvOnline::NewsItem> newsItem;
    RewardList rewards;
    bool isRead = false;
};
