#include "rewards/grant/MultiRewardHandler.h"

#include "engine/base/Strings.h"
#include "engine/scene/Engine.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "rewards/grant/RewardsManager.h"
#include "telemetry/startup/GameSDKManager.h"

namespace MultiRewardHandler {
namespace {

constexpr int kMostRewards = 10;

bool initOnce = true;
ON_ENGINE_RESET([] { initOnce = true; })

std::string ArgumentName(std::string_view field, int number) {
    return fmt::format("reward_{}_{}", field, number);
}

float ReadAmount(std::string_view text) {
    const float amount = Strings::TryParse<float>(text).value_or(0);
    return std::isfinite(amount) && amount > 0 ? amount : 0;
}

void OnAction(const Value& arguments) {
    List<PartialReward> partialRewards;
    for (int number = 1; number <= kMostRewards; ++number) {
        const auto read = [&](std::string_view field) {
            return Quillstone::QSUtils::TryGetString(arguments, ArgumentName(field, number));
        };
        if (read("type").empty()) break;
        partialRewards.push_back({read("type"), ReadAmount(read("value")), read("id")});
    }
    GameSDKManager::instance()->StartRoutine(HandleRewards(std::move(partialRewards)));
}

bool NeedsRewardId(RewardType type) {
    using enum RewardType;
    return std::ranges::count(std::array{Hero, Weapon, SimCard, Key, Trinket, CruX, Currency}, type) > 0;
}

std::shared_ptr<Reward> Complete(const PartialReward& partial) {
    const auto named = TryParseEnum<RewardType>(partial.reward_type);
    const RewardType type = named ? *named : RewardsManager::GetRewardTypeFromTagString(partial.reward_type);
    if (type == RewardType::Invalid) return nullptr;
    std::string id = named ? RewardsManager::GetDefaultTagForRewardType(type) : partial.reward_type;
    if (NeedsRewardId(type)) id = partial.reward_id;
    return id.empty() ? nullptr : std::make_shared<Reward>(type, id, partial.reward_value);
}

}  // namespace

void Setup() {
    if (!std::exchange(initOnce, false)) return;
    Quillstone::QSArgs args;
    for (int number = 1; number <= kMostRewards; ++number) {
        args.AddObjectKVP(ArgumentName("type", number), "");
        args.AddObjectKVP(ArgumentName("value", number), 0.f);
        args.AddObjectKVP(ArgumentName("id", number), "");
    }
    QuillstoneSDK::DefineAction({"GV Multi Reward", Quillstone::QSActionKind::Action, std::move(args),
                                 [](const Value& arguments) { OnAction(arguments); }});
}

Routine HandleRewards(List<PartialReward> partialRewards) {
    while (!RewardsManager::exists()) co_await NextFrame();
    RewardList rewards = ConstructRewardsFromPartialRewards(partialRewards);
    if (!rewards.empty()) RewardsManager::instance()->AddGift(std::move(rewards));
}

RewardList ConstructRewardsFromPartialRewards(const List<PartialReward>& partialRewards) {
    RewardList rewards;
    for (const PartialReward& partial : partialRewards) {
        if (auto reward = Complete(partial)) rewards.push_back(std::move(reward));
    }
    return rewards;
}

}  // namespace MultiRewardHandler
