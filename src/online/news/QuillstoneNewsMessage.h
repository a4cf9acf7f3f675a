/*
 * Fits the publisher's inbox message to the interface of the inbox. Texts, time and read state
 * come straight from the shared SDK object, while rewards and minimum version are read once, on
 * construction.
 */
#pragma once

#include "online/news/INewsMessage.h"
#include "publisher_sdk/AppInbox.h"

// A message of the publisher's inbox, whose data may hold up to ten rewards. No server confirms its claim.
class QuillstoneNewsMessage final : public INewsMessage {
public:
    // The message must not be null, as the constructor reads its data at once.
    explicit QuillstoneNewsMessage(std::shared_ptr<Quillstone::InboxMessage> message);

    std::string GetMessageId() const override { return inboxMessage->MessageId; }
    std::string GetMessageTitle() const override { return inboxMessage->Title; }
    std::string GetMessageContent() const override { return inboxMessage->Subtitle; }
    DateTime GetDeliveryTime() const override { return DateTime::FromUnixSeconds(inboxMessage->DeliveryTimeStamp); }
    const RewardList& GetRewards() const override { return rewards; }
    void Read() override;
    bool IsRead() const override { return inboxMessage->IsRead; }
    std::string GetMinimumVersion() const override { return minVersionReward; }
    // Finishes without waiting and gives the same list on each call; nothing here records that it
    // was claimed.
    Task<RewardList> ClaimRewards() override { co_return rewards; }
    Task<bool> DeleteMessage() override;
    std::optional<GvOnline::NewsItemMeta> GetMetaData() const override { return std::nullopt; }

private:
    std::shared_ptr<Quillstone::InboxMessage> inboxMessage;
    RewardList rewards;
    std::string minVersionReward;
};
