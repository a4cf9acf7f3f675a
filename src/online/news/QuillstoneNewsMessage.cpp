/*
 * Turns a message of the publisher's inbox into one that the game's inbox can show. The
 * constructor reads the reward slots once and keeps the valid ones in slot order; reading and
 * deleting are passed on to the SDK's inbox.
 */
#include "online/news/QuillstoneNewsMessage.h"

#include "engine/base/Strings.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "rewards/grant/RewardsManager.h"

namespace {

constexpr int kRewardSlots = 10;

// Null for a slot that is empty or makes no sense.
std::shared_ptr<Reward> ReadRewardSlot(const Value& data, int slot) {
    // The slot number ends the key: slot 3 is read from reward_type_3, reward_value_3 and
    // reward_id_3.
    const auto entry = [&](std::string_view name) { return data[fmt::format("reward_{}_{}", name, slot)]; };
    const Value value = entry("value");
    if (entry("type").IsNull() || !(value.IsString() || value.IsNumber())) return nullptr;

    const std::string typeText = entry("type").ToString();
    // The type may be the name of a RewardType or a tag. A tag decides the type, and also serves
    // as the reward's tag if the slot has no id.
    const std::optional<RewardType> named = TryParseEnum<RewardType>(typeText);
    const RewardType type = named ? *named : RewardsManager::GetRewardTypeFromTagString(typeText);
    const std::string tag = !entry("id").IsNull() ? entry("id").ToString()
                            : named               ? RewardsManager::GetDefaultTagForRewardType(type)
                                                  : typeText;
    if (type == RewardType::Invalid || tag.empty()) return nullptr;

    // Text that is not a number counts as 1, so the reward is still given.
    const float amount = value.IsString() ? Strings::TryParse<float>(value.AsString()).value_or(1)
                                          : static_cast<float>(value.AsDouble());
    const auto reward = std::make_shared<Reward>(type, tag, amount);
    reward->originalValue = amount;
    return reward;
}

}  // namespace

// The parameter is moved from first, so everything after it must read the data through
// inboxMessage.
QuillstoneNewsMessage::QuillstoneNewsMessage(std::shared_ptr<Quillstone::InboxMessage> message)
    : inboxMessage(std::move(message)),
      minVersionReward(Quillstone::QSUtils::TryGetString(inboxMessage->MessageData, "min_version_reward")) {
    for (int slot = 0; slot < kRewardSlots; ++slot) {
        if (const auto reward = ReadRewardSlot(inboxMessage->MessageData, slot)) rewards.push_back(reward);
    }
}

void QuillstoneNewsMessage::Read() {
    QuillstoneSDK::Inbox().ReadMessage(*inboxMessage);
}

// The answer is true as soon as the SDK has been called; it does not tell how the deletion went.
Task<bool> QuillstoneNewsMessage::DeleteMessage() {
    QuillstoneSDK::Inbox().DeleteMessage(inboxMessage->MessageId);
    co_return true;
}
