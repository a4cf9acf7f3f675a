#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/enums/RewardType.h"
#include "core/numbers/GVNumber.h"
#include "engine/base/List.h"
#include "rewards/summons/SummonType.h"

// One payout: what kind of thing, which thing, and how much. Its owners share it, and RewardsManager::CollectReward
// changes it in place. The first tag names the thing; a hero, weapon or trinket may instead have tags to be drawn by.
class Reward {
public:
    Reward() = default;
    // An empty tag is left out. It does not run InitTag.
    Reward(RewardType type, std::string_view tag, float amount);
    // The copy works out its gold anew, and has no slot.
    Reward(const Reward& other);
    Reward& operator=(const Reward&) = delete;

    // A type that does not parse is Invalid. It does not run InitTag.
    static std::shared_ptr<Reward> CreateRewardFromServerInfo(std::string_view reward_type,
                                                              std::string_view reward_tag1,
                                                              std::string_view reward_tag2, int64_t value);
    static ItemRarity RarityFromString(std::string_view text);

    // Empty without tags.
    std::string GetPrimaryTag() const { return tags.empty() ? "" : tags.front(); }
    void SetPrimaryTag(std::string id);
    // For builders, once the type and tags are set.
    void InitTag();
    // Moves the id of a hero, weapon or trinket to the front. It tries again later while their catalogue is missing.
    void CheckIdTag();
    void InitRewardData(std::string_view mission, int level);

    // `value` stages' worth of its mission's gold, or of the current mission's. Whoever changes the value or the
    // mission clears goldValueInitialized.
    GVNumber GetGoldValue() const;
    void DrawRandomHeroBasedOnTags(SummonType type);
    // Draws the amount from its range, and adds the player's bonus to the shards of a hero drawn by rarity.
    void ComputeValue();

    // Whether a draw has yet to decide which hero or piece of gear it is.
    bool IsRewardRandom() const;
    ItemRarity GetRewardRarity() const;
    bool HasRarity() const;

    RewardType rewardType = RewardType::Invalid;
    List<std::string> tags;
    List<std::string> originalTags;
    float value = 0;
    float originalValue = 0;
    float valueMin = 0;
    float valueMax = 0;
    // Among the rewards that it is drawn from.
    float weight = 0;
    // Empty unless a mission or a mine pays it.
    std::string missionId;
    int stage = 0;
    bool rewardClaimed = false;
    mutable GVNumber goldValue;
    mutable bool goldValueInitialized = false;
    bool idTagChecked = false;
    // Its place in a bundle.
    int slot = 0;

private:
    bool IsCatalogueLoaded() const;
    // Of the hero, weapon or trinket of that id; null when the catalogue of its type has none.
    const std::string* FindRarity(std::string_view id) const;
};

using RewardList = List<std::shared_ptr<Reward>>;
