/*
 * Keeps what a payout is and how much it is worth, from the raw tags to a definite thing and
 * amount. The catalogues of heroes, weapons and trinkets decide whether a tag is an id;
 * CheckIdTag, IsRewardRandom and GetRewardRarity all rest on that lookup, which finds nothing
 * until the catalogue is loaded. ComputeValue settles the amount and DrawRandomHeroBasedOnTags the
 * hero, and the amount should come first, because the draw overwrites the tag that the shard bonus
 * is chosen by. Gold is computed on demand from the paying mission and then cached.
 */
#include "rewards/model/Reward.h"

#include "battle/combat/weapons/Weapon.h"
#include "engine/base/Random.h"
#include "heroes/gear/TrinketModel.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/SkillsManager.h"
#include "missions/model/GoldNumbers.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"
#include "state/startup/GameLoadingManager.h"

namespace {

bool IsRarityWord(std::string_view tag) {
    return Reward::RarityFromString(tag) != ItemRarity::None;
}

// Epic uses the bonus named Legendary. Whatever is neither Epic nor Rare falls to the common one.
AbilityId ShardBonusOf(ItemRarity rarity) {
    if (rarity == ItemRarity::Epic) return AbilityId::HeroShardsBonusChanceLegendary;
    return rarity == ItemRarity::Rare ? AbilityId::HeroShardsBonusChanceRare : AbilityId::HeroShardsBonusChanceCommon;
}

// An empty id means the mission being played. The result is null when there is none, or when the
// named one is not registered.
Mission* PayingMission(std::string_view missionId) {
    if (missionId.empty()) return MissionManager::CurrentMission();
    return MissionManager::exists() ? MissionManager::instance()->missions.ValueOr(missionId).get() : nullptr;
}

}  // namespace

Reward::Reward(RewardType type, std::string_view tag, float amount)
    : rewardType(type), value(amount), originalValue(amount) {
    if (!tag.empty()) tags.emplace_back(tag);
}

// goldValue is copied but its initialized flag is not, so the copied number is returned only while
// no paying mission can be found. A claimed reward gives a claimed copy.
Reward::Reward(const Reward& other)
    : rewardType(other.rewardType),
      tags(other.tags),
      originalTags(other.originalTags),
      value(other.value),
      originalValue(other.originalValue),
      valueMin(other.valueMin),
      valueMax(other.valueMax),
      weight(other.weight),
      missionId(other.missionId),
      stage(other.stage),
      rewardClaimed(other.rewardClaimed),
      goldValue(other.goldValue),
      idTagChecked(other.idTagChecked) {}

std::shared_ptr<Reward> Reward::CreateRewardFromServerInfo(std::string_view reward_type, std::string_view reward_tag1,
                                                           std::string_view reward_tag2, int64_t value) {
    const RewardType type = TryParseEnum<RewardType>(reward_type).value_or(RewardType::Invalid);
    const auto reward = std::make_shared<Reward>(type, reward_tag1, static_cast<float>(value));
    // Goes behind the first tag, or becomes the first itself when reward_tag1 is empty.
    if (!reward_tag2.empty()) reward->tags.emplace_back(reward_tag2);
    return reward;
}

// The match is exact, digit included; other text gives None, which is how IsRarityWord tells such
// words from ids.
ItemRarity Reward::RarityFromString(std::string_view text) {
    if (text == "3Epic") return ItemRarity::Epic;
    if (text == "2Rare") return ItemRarity::Rare;
    return text == "1Common" ? ItemRarity::Common : ItemRarity::None;
}

// Replaces the first tag instead of inserting before it: setting h on {3Epic, x} leaves {h, x},
// and the rarity word is gone from tags.
void Reward::SetPrimaryTag(std::string id) {
    if (tags.empty()) tags.emplace_back();
    tags.front() = std::move(id);
}

void Reward::InitTag() {
    // Runs before the copy, so that originalTags has the id in front too if the catalogue is
    // loaded by now.
    CheckIdTag();
    originalTags = tags;
}

void Reward::CheckIdTag() {
    if (idTagChecked || !IsCatalogueLoaded()) return;
    const auto id = std::ranges::find_if(tags, [this](const std::string& tag) { return FindRarity(tag); });
    // The other tags keep their order: {a, b, id} becomes {id, a, b}.
    if (id != tags.end()) std::rotate(tags.begin(), id, id + 1);
    // Set even when no tag is an id, so the search is done once per reward.
    idTagChecked = true;
}

void Reward::InitRewardData(std::string_view mission, int level) {
    missionId = mission;
    stage = level;
}

GVNumber Reward::GetGoldValue() const {
    if (goldValueInitialized) return goldValue;
    if (Mission* mission = PayingMission(missionId)) {
        // Gold of one wave at the next stage, times the waves, times value. With 50 gold a wave,
        // 10 waves and a value of 2 this is 1000. Without a mission nothing is cached, and the
        // next call tries again.
        goldValue = GoldNumbers::instance()->GetGoldForWaveInMission(*mission, stage + 1) * mission->waves() * value;
        goldValueInitialized = true;
    }
    return goldValue;
}

void Reward::DrawRandomHeroBasedOnTags(SummonType type) {
    // A first tag that is already a hero's id ends it here, so a second call does not draw another
    // hero.
    if (rewardClaimed || rewardType != RewardType::Hero || HeroesManager::FindHero(GetPrimaryTag())) return;
    if (const HeroData* hero = HeroesManager::instance()->GetRandomHeroWithTags(tags, false, type)) {
        SetPrimaryTag(hero->id());
    }
}

void Reward::ComputeValue() {
    // Equal bounds mean a fixed amount, and value stays as it was set.
    if (valueMin != valueMax) value = Random::Range(valueMin, valueMax);
    const ItemRarity rarity = RarityFromString(GetPrimaryTag());
    if (rewardType != RewardType::Hero || rarity == ItemRarity::None) return;
    // Multiplies value in place, so a fixed amount must pass here only once: at 20 percent, 10
    // becomes 12, and a second call would make it 14.4.
    value *= 1 + SkillsManager::GetTotalSkillValue(ShardBonusOf(rarity)).ToFloat_Unsafe() / 100;
}

bool Reward::IsRewardRandom() const {
    const std::string id = GetPrimaryTag();
    // While the catalogue is missing, a reward with both an id and a rarity word counts as random,
    // since the id cannot be recognised yet.
    return !id.empty() && std::ranges::any_of(tags, IsRarityWord) && !FindRarity(id);
}

// The catalogue's rarity wins over a rarity word among the tags. The word serves for draws and for
// ids that are not found.
ItemRarity Reward::GetRewardRarity() const {
    if (const std::string* rarity = FindRarity(GetPrimaryTag())) return RarityFromString(*rarity);
    const auto word = std::ranges::find_if(tags, IsRarityWord);
    return word == tags.end() ? ItemRarity::None : RarityFromString(*word);
}

bool Reward::HasRarity() const {
    return rewardType == RewardType::Hero || rewardType == RewardType::Weapon || rewardType == RewardType::Trinket;
}

bool Reward::IsCatalogueLoaded() const {
    switch (rewardType) {
        case RewardType::Hero: return GameLoadingManager::exists() && !HeroesManager::heroRoster().empty();
        case RewardType::Weapon: return WeaponsManager::exists();
        case RewardType::Trinket: return !TrinketsManager::trinketModels.empty();
        // Other types have no catalogue to wait for, so CheckIdTag finishes with them at once.
        default: return true;
    }
}

// Null can mean an unknown id or a catalogue not yet loaded. CheckIdTag tests for the latter
// itself, so as not to give up too early.
const std::string* Reward::FindRarity(std::string_view id) const {
    if (!IsCatalogueLoaded()) return nullptr;
    if (rewardType == RewardType::Hero) {
        if (const HeroData* hero = HeroesManager::FindHero(id)) return &hero->rarity();
    } else if (rewardType == RewardType::Weapon) {
        if (const Ref<Weapon> weapon = WeaponsManager::instance()->GetWeapon(id)) return &weapon->rarity;
    } else if (rewardType == RewardType::Trinket) {
        if (const TrinketModel* trinket = TrinketsManager::GetTrinketModel(id)) return &trinket->rarity;
    }
    return nullptr;
}
