#include "online/news/GvOnlineNewsMessage.h"

#include "core/locale/Locale.h"
#include "online/session/OnlineManager.h"
#include "rewards/grant/RewardsManager.h"

GvOnlineNewsMessage::GvOnlineNewsMessage(std::shared_ptr<GvOnline::NewsItem> i_newsItem)
    : newsItem(std::move(i_newsItem)) {
    for (const GvOnline::NewsItemReward& offered : newsItem->action_definition.rewards) {
        const auto reward = Reward::CreateRewardFromServerInfo(offered.type, offered.tag, "", offered.value);
        if (reward->tags.empty()) reward->tags = {RewardsManager::GetDefaultTagForRewardType(reward->rewardType)};
        reward->InitTag();
        rewards.push_back(reward);
    }
}

const GvOnline::LocalizedNewsItem& GvOnlineNewsMessage::selectedLocale() const {
    const GvOnline::LocalizedNewsItem& own = newsItem->i18n.In(Locale::GetCurrentLocale());
    return own.title.empty() && own.body.empty() ? newsItem->i18n.en_US : own;
}

Task<RewardList> GvOnlineNewsMessage::ClaimRewards() {
    if (rewards.empty()) co_return {};
    const GetNewsOp::Receipts result = co_await OnlineManager::instance()->news().ClaimNewsItem(newsItem);
    co_return result && !result->receipts.empty() ? rewards : RewardList();
}

Task<bool> GvOnlineNewsMessage::DeleteMessage() {
    return OnlineManager::instance()->news().DeleteNewsItem(newsItem);
}
