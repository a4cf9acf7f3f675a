#include "rewards/summons/DailySummon.h"

#include <ranges>

#include "core/locale/Locale.h"
#include "core/util/SkeletonUtilities.h"
#include "engine/render/Sprite.h"
#include "engine/skeleton/CanvasSkeleton.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroSpineData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/roster/SquadData.h"
#include "heroes/roster/SquadPanel.h"
#include "heroes/screens/shards/HeroProgressBar.h"
#include "heroes/screens/shards/HeroRewardShard.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "rewards/popups/RewardRows.h"
#include "rewards/summons/FlyingShard.h"
#include "rewards/summons/SummonManager.h"
#include "rewards/summons/SummonPreview.h"
#include "state/save/GameStateManager.h"
#include "tutorial/FTUEManager.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/tooltips/TooltipManager.h"

REGISTER_COMPONENT(DailySummon)

namespace {

HeroData& HeroOf(const ShardsReceivedHistory& record) {
    return *HeroesManager::FindHero(record.heroID);
}

std::pair<int, int> WorthOf(const ShardsReceivedHistory& record) {
    return {HeroData::GetRarityInteger(HeroOf(record).rarity()), record.addedShardsNo};
}

void FillShardTile(HeroRewardShard& tile, const ShardsReceivedHistory& record, bool isNew, bool defaultPresentation) {
    const HeroData& hero = HeroOf(record);
    tile.SetAnimationAndColor(defaultPresentation, record.addedShardsNo);
    tile.ShowShards(hero.id(), record.addedShardsNo);
    tile.background->SetSprite(Sprite::Find("weapon_" + hero.rarity()));
    tile.newHeroLabelRef->SetActive(isNew);
    tile.evolveIndicatorRef->SetActive(hero.IsHeroUnlocked() && hero.CanEvolve());
}

void FillDogTagTile(HeroRewardShard& tile, int64_t amount) {
    tile.SetAnimationAndColor(true, 0);
    tile.ShowDogTags(amount);
    tile.background->SetSprite(Sprite::Get("random_none"));
    tile.newHeroLabelRef->SetActive(false);
    tile.evolveIndicatorRef->SetActive(false);
    tile.progressBarRef->gameObject().SetActive(false);
}

int64_t ShardsToUnlock(const HeroData& hero) {
    return HeroesManager::instance()->GetRequiredNumberOfShardsForStars(hero, hero.unlockRequiredStars());
}

ShardDisplay DisplayFor(bool unlocked) {
    return unlocked ? ShardDisplay::Unlocked : ShardDisplay::Locked;
}

// Goes back to how the hero stood before this prize.
void TakeBack(ShardsReceivedHistory& record) {
    HeroShardProgres& progress = record.shardProgressSnapshot;
    progress.inventoryShards -= record.addedShardsNo;
    if (progress.isHeroMaxedOut) return;
    progress.cumulatedShards -= record.addedShardsNo;
    if (!record.unlockSnapshot || progress.cumulatedShards >= 0) return;
    // The prize had unlocked him.
    record.unlockSnapshot = false;
    progress.unlockRequiredShards = ShardsToUnlock(HeroOf(record));
    progress.cumulatedShards += progress.unlockRequiredShards;
    progress.inventoryShards = progress.cumulatedShards;
}

// The best first. Their progress is told as if they had been drawn in this order, so that the bar of a repeated hero
// runs on from one prize to the next.
List<ShardsReceivedHistory> InOrderOfWorth(List<ShardsReceivedHistory> records) {
    OrderedMap<std::string, ShardsReceivedHistory> latest;
    for (const ShardsReceivedHistory& record : records) latest[record.heroID] = record;
    std::ranges::stable_sort(records, std::greater(), WorthOf);
    for (ShardsReceivedHistory& record : std::views::reverse(records)) {
        ShardsReceivedHistory& hero = latest[record.heroID];
        hero.addedShardsNo = record.addedShardsNo;
        record = hero;
        TakeBack(hero);
    }
    return records;
}

}  // namespace

void DailySummon::ShowContent(const std::string& _id, const Sprite* bgSprite) {
    BaseSummon::ShowContent(_id, bgSprite);
    FTUEManager::instance()->DailySummonScreenShown();
}

void DailySummon::HideReceived() {
    BaseSummon::HideReceived();
    FTUEManager::instance()->SummonedHeroHidden();
}

void DailySummon::OnGetChest() {
    FTUEManager::instance()->SummonCompleted();
}

void DailySummon::PrepareAnimations(const List<std::string>& heroIds) {
    if (!IsContentActive()) return;
    const Sprite* squad = summonData()->SquadIcon();
    sqaudImage->SetSprite(squad);
    sqaudImage->gameObject().SetActive(squad != nullptr);
    preview->Show(heroIds, false, true);
}

void DailySummon::RefreshItems() {
    for (const auto& [heroId, hero] : HeroesManager::heroRoster()) heroRoster[heroId] = hero->IsHeroUnlocked(true);
}

void DailySummon::TakeResults(const Chest&) {
    shardsReceived = InOrderOfWorth(SummonManager::instance()->shardsReceived);
    customItemsReceived = SummonManager::instance()->customItemReceived;
}

void DailySummon::RevealResult(int position) {
    const ShardsReceivedHistory& record = shardsReceived[position];
    const HeroData& hero = HeroOf(record);
    Describe(hero.id(), hero.rarity(), EnumName(hero.heroClass()), Locale::GetString(hero.descID()));
    FillShardTile(*oneRewardShard, record, !heroRoster.ValueOr(hero.id(), true), true);
    oneRewardShard->SetShardButtonAction({this, [this, record] {
                                              TooltipManager::instance()->ShowHeroTooltipFromShardHistory(
                                                  record, oneRewardShard->transform().position());
                                          }});
    RevealProgress(record);
    HeroesManager::instance()->squadData->FillSquadInfo(hero, *squadPannelRef, true, true);
    const SkillTreeNode& ability = hero.skillTree().skills[SkillTree::kAbilityIndex];
    rewardSecondDescriptionImage->SetSprite(ability.icon);
    rewardSecondDescriptionText->SetText(Locale::GetString(ability.titleID));
    if (const HeroSummonPreviewData* look = spineData->Find(hero.id())) {
        SpineGVExtensions::SetSpineDataSkinAnim(*spineOneReward, look->puppet(), look->skin, look->summonAnimation,
                                                true);
    }
}

void DailySummon::RevealProgress(const ShardsReceivedHistory& record) {
    HeroShardProgres progress = record.shardProgressSnapshot;
    progress.EnableProgressAnimation(progress.cumulatedShards - record.addedShardsNo, progress.cumulatedShards);
    const Sprite* shard = SpriteManager::instance()->GetHeroShardSprite(record.heroID);
    const ShardDisplay displayMode = DisplayFor(record.unlockSnapshot);
    heroProgressBar->SetHeroShardImage(shard);
    // A pull that unlocks the hero begins against what that takes, which need not be what the next star does.
    const bool unlocks = progress.from < 0;
    HeroShardProgres before = progress;
    if (unlocks) before.unlockRequiredShards = ShardsToUnlock(HeroOf(record));
    heroProgressBar->bar().InitializeBar(before, displayMode, unlocks, record.addedShardsNo);
    if (progress.isHeroMaxedOut) heroProgressBar->ConvertShardsToDogTags(record.addedShardsNo);
    const auto fillBar = [this, progress, displayMode] {
        if (progress.AnimatesUnlock()) return heroProgressBar->bar().PlayUnlockAnimation(progress);
        if (!progress.isHeroMaxedOut) heroProgressBar->AddHeroDataValues(progress, displayMode);
    };
    shardObjectAnimated->PlayShardAnimation(shard, record.addedShardsNo, {this, fillBar});
}

// As he stands now, animated from the lowest count that the pull saw to the highest.
HeroShardProgres DailySummon::ProgressOverPull(HeroData& hero) const {
    int64_t lowest = INT64_MAX, highest = INT64_MIN;
    for (const ShardsReceivedHistory& record : shardsReceived) {
        if (record.heroID != hero.id()) continue;
        lowest = std::min(lowest, record.shardProgressSnapshot.cumulatedShards - record.addedShardsNo);
        highest = std::max(highest, record.shardProgressSnapshot.cumulatedShards);
    }
    HeroShardProgres progress = HeroesManager::instance()->GetHeroShardProgress(hero);
    // Counts from before an unlock include the shards that it then spent.
    progress.EnableProgressAnimation(lowest, std::min(highest, progress.cumulatedShards));
    return progress;
}

void DailySummon::FillGrid() {
    std::ranges::stable_sort(shardsReceived, {}, WorthOf);
    const int shards = shardsReceived.count();
    const auto fill = [&](HeroRewardShard& cell, int i) {
        if (i < shards) return FillCell(cell, shardsReceived[i]);
        FillDogTagTile(cell, Math::TruncateToLong(customItemsReceived[i - shards]->value));
    };
    FillRewardRows<HeroRewardShard>(*tenRewardsHolder, *cellTemplate, shards + customItemsReceived.count(), fill);
}

// A hero with every star has no use for shards, so here they turn into dog tags.
void DailySummon::FillCell(HeroRewardShard& cell, const ShardsReceivedHistory& record) {
    HeroData& hero = HeroOf(record);
    const bool isNew = !heroRoster.ValueOr(hero.id(), true) && hero.IsHeroUnlocked();
    const auto offer = summonData();
    FillShardTile(cell, record, isNew, !offer || offer->summonType != SummonType::Feature_Squad);
    cell.progressBarRef->gameObject().SetActive(true);
    const HeroShardProgres progress = ProgressOverPull(hero);
    InventoryManager& wallet = *InventoryManager::instance();
    if (!progress.isHeroMaxedOut || !wallet.RemoveInventoryItem(ItemIds::Shard(hero.id()), record.addedShardsNo))
        return cell.SetProgressBarValues(progress, DisplayFor(hero.IsHeroUnlocked()));

    const int64_t rate = HeroProgressBar::DogTagsPerShard(hero.rarity());
    wallet.AddInventoryItem(ItemIds::kDogTag, record.addedShardsNo * rate);
    GameStateManager::Instance()->RequestSave();
    cell.progressBarRef->SetProgressBarWhenHeroIsMax(record.addedShardsNo);
    cell.PlaySwitchAnimation(record.addedShardsNo, rate, hero.id());
}
