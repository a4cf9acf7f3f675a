#include "rewards/summons/DailySummon.h"

#include "core/tuning/GameVars.h"
#include "core/util/SkeletonUtilities.h"
#include "engine/render/Sprite.h"
#include "engine/skeleton/CanvasSkeleton.h"
#include "engine/text/Label.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroSpineData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "rewards/popups/RewardRows.h"
#include "rewards/summons/SummonManager.h"
#include "rewards/summons/SummonPreview.h"
#include "state/save/GameStateManager.h"
#include "tutorial/FTUEManager.h"
#include "ui/locale/Locale.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/tooltips/TooltipManager.h"

REGISTER_COMPONENT(HeroRewardShard)
REGISTER_COMPONENT(DailySummon)

namespace {

HeroData& HeroOf(const ShardsReceivedHistory& record) {
    return *HeroesManager::FindHero(record.heroID);
}

std::pair<int, int> WorthOf(const ShardsReceivedHistory& record) {
    return {HeroData::GetRarityInteger(HeroOf(record).rarity()), record.addedShardsNo};
}

int DogTagRate(std::string_view rarity) {
    if (rarity == "3Epic") return GameVars::convertEpicToDogTags.Value();
    if (rarity == "2Rare") return GameVars::convertRareToDogTags.Value();
    return rarity == "1Common" ? GameVars::convertCommonToDogTags.Value() : 0;
}

}  // namespace

void HeroRewardShard::SetShards(const ShardsReceivedHistory& record, bool isNew) {
    constexpr float kFillSeconds = 0.8f;
    const HeroData& hero = HeroOf(record);
    const HeroShardProgres& progress = record.shardProgressSnapshot;
    background->SetSprite(Sprite::Find("weapon_" + hero.rarity()));
    icon->SetSprite(SpriteManager::instance()->GetHeroShardSprite(hero.id()));
    amountText->SetText(fmt::format("+{}", record.addedShardsNo));
    newHeroLabelRef->SetActive(isNew);
    evolveMark->SetActive(hero.IsHeroUnlocked() && hero.CanEvolve());
    bar->SetActive(true);
    barText->SetText(progress.isHeroMaxedOut
                         ? Locale::GetString("String_Max")
                         : fmt::format("{}/{}", progress.cumulatedShards, progress.unlockRequiredShards));
    const auto before = static_cast<float>(progress.cumulatedShards - record.addedShardsNo);
    Tween::KillAllOf(fill);
    fill->SetFillAmount(before / static_cast<float>(std::max<int64_t>(1, progress.unlockRequiredShards)));
    Tween::Fill(fill, progress.progressAmount(), kFillSeconds);
    button->RemoveAllListeners();
    button->AddListener({this, [this, record] {
                             TooltipManager::instance()->ShowHeroTooltipFromShardHistory(record,
                                                                                         transform().position());
                         }});
}

void HeroRewardShard::SetDogTags(int64_t amount) {
    background->SetSprite(Sprite::Get("random_none"));
    icon->SetSprite(Sprite::Get(ItemIds::kDogTag));
    amountText->SetText(fmt::format("+{}", amount));
    for (const Ref<GameObject>& part : {bar, newHeroLabelRef, evolveMark}) part->SetActive(false);
    button->RemoveAllListeners();
    button->AddListener({this, [this] {
                             TooltipManager::instance()->ShowTooltip(Reward(RewardType::DogTag, ItemIds::kDogTag, 1),
                                                                     Locale::GetString(ItemIds::kDogTag),
                                                                     transform().position());
                         }});
}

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
    shardsReceived = SummonManager::instance()->shardsReceived;
    customItemsReceived = SummonManager::instance()->customItemReceived;
    std::ranges::stable_sort(shardsReceived, std::greater(), WorthOf);
    // The sorting must not make a repeated hero's bar run backward.
    for (int i = 0; i < shardsReceived.count(); ++i) {
        for (int j = i + 1; j < shardsReceived.count(); ++j) {
            int64_t& earlier = shardsReceived[i].shardProgressSnapshot.cumulatedShards;
            int64_t& later = shardsReceived[j].shardProgressSnapshot.cumulatedShards;
            if (shardsReceived[i].heroID != shardsReceived[j].heroID || later >= earlier) continue;
            earlier = later;
            later += shardsReceived[i].addedShardsNo;
        }
    }
}

void DailySummon::RevealResult(int position) {
    const ShardsReceivedHistory& record = shardsReceived[position];
    const HeroData& hero = HeroOf(record);
    Describe(hero.id(), hero.rarity(), EnumName(hero.heroClass()), Locale::GetString(hero.descID()));
    oneRewardShard->SetShards(record, !heroRoster.ValueOr(hero.id(), true));
    const SkillTreeNode& ability = hero.skillTree().skills[SkillTree::kAbilityIndex];
    rewardSecondDescriptionImage->SetSprite(ability.icon);
    rewardSecondDescriptionText->SetText(Locale::GetString(ability.titleID));
    if (const HeroSummonPreviewData* look = spineData->Find(hero.id())) {
        SpineGVExtensions::SetSpineDataSkinAnim(*spineOneReward, *look->spineAsset, look->skin, look->summonAnimation,
                                                true);
    }
}

void DailySummon::FillGrid() {
    std::ranges::stable_sort(shardsReceived, {}, WorthOf);
    const int shards = shardsReceived.count();
    const auto fill = [&](HeroRewardShard& cell, int i) {
        if (i < shards) return FillCell(cell, shardsReceived[i]);
        cell.SetDogTags(Math::TruncateToLong(customItemsReceived[i - shards]->value));
    };
    FillRewardRows<HeroRewardShard>(*tenRewardsHolder, *cellTemplate, shards + customItemsReceived.count(), fill);
}

// A hero with every star has no use for shards, so here they turn into dog tags.
void DailySummon::FillCell(HeroRewardShard& cell, const ShardsReceivedHistory& record) {
    HeroData& hero = HeroOf(record);
    ShardsReceivedHistory current = record;
    current.shardProgressSnapshot = HeroesManager::instance()->GetHeroShardProgress(hero);
    InventoryManager& wallet = *InventoryManager::instance();
    if (!current.shardProgressSnapshot.isHeroMaxedOut ||
        !wallet.RemoveInventoryItem(ItemIds::Shard(hero.id()), record.addedShardsNo)) {
        return cell.SetShards(current, !heroRoster.ValueOr(hero.id(), true) && hero.IsHeroUnlocked());
    }
    const int64_t dogTags = int64_t{record.addedShardsNo} * DogTagRate(hero.rarity());
    wallet.AddInventoryItem(ItemIds::kDogTag, dogTags);
    GameStateManager::Instance()->RequestSave();
    cell.SetDogTags(dogTags);
}
