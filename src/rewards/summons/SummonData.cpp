#include "rewards/summons/SummonData.h"

#include "core/events/GlobalCallbacks.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Utf8.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/roster/SquadData.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"
#include "online/content/ContentRecords.h"
#include "rewards/chests/ChestsManager.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/summons/SummonManager.h"
#include "state/save/GameStateManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"

namespace {

std::optional<SummonType> TypeOf(const GvOnline::SummonModel& model) {
    using enum SummonType;
    const std::string type = Utf8::ToLower(model.type);
    if (type == "hero") return model.featured ? Feature_Hero : Standard_Hero;
    if (type == "equipment") return model.featured ? Feature_Equipment : Standard_Equipment;
    if (type == "squad") return model.featured ? Feature_Squad : Undefined;
    if (type == "undefined") return Undefined;
    return std::nullopt;
}

ChestData PriceOf(const std::string& chestId, const GvOnline::SummonChestData& cost) {
    return {chestId, cost.currency1, cost.currency2, cost.value1, cost.value2};
}

bool IsFinished(std::string_view missionId) {
    return MissionManager::exists() && MissionManager::FindMission(missionId) &&
           MissionManager::instance()->IsMissionFinished(missionId);
}

// Makes it enough shards to unlock the hero.
void GiveWholeHero(Reward& reward, const HeroData& hero) {
    reward.SetPrimaryTag(hero.id());
    reward.value = hero.rarity() == "3Epic" ? 40 : hero.rarity() == "2Rare" ? 20 : 10;
}

bool IsHeroReward(const std::shared_ptr<Reward>& reward) {
    return reward->rewardType == RewardType::Hero;
}

}  // namespace

std::shared_ptr<SummonData> SummonData::CreateFromOnlineModel(const GvOnline::SummonModel& summonModel) {
    const std::optional<SummonType> type = TypeOf(summonModel);
    if (!type) return nullptr;
    const auto offer = std::make_shared<SummonData>();
    offer->summonType = *type;
    for (const SummonSubType subType : {SummonSubType::weapon, SummonSubType::equipment, SummonSubType::trinket}) {
        if (summonModel.subtype == EnumName(subType)) offer->summonSubType = subType;
    }
    offer->summonID = summonModel.id;
    offer->title = summonModel.title.GetString();
    offer->description = summonModel.description.GetString();
    offer->desc_10x = summonModel.tenx_description.GetString();
    offer->infoID = summonModel.info.GetString();
    offer->backgroundArt = summonModel.art_background;
    if (summonModel.free_refresh_days >= 1) offer->freeCooldown = summonModel.free_refresh_days;
    if (summonModel.limited_purchases >= 1) offer->limitedPurchases = summonModel.limited_purchases;
    offer->activeAfterMission = summonModel.active_after_mission;
    offer->previewAfterMission = summonModel.preview_after_mission;
    offer->chest1 = PriceOf(summonModel.summon_1, summonModel.summon_1_cost);
    offer->chest10 = PriceOf(summonModel.summon_2, summonModel.summon_2_cost);
    offer->featuredHero1 = summonModel.featured_hero_1;
    offer->featuredHero2 = summonModel.featured_hero_2;
    offer->content = summonModel.content;
    offer->currency = summonModel.currency;
    offer->order = summonModel.order;
    return offer;
}

std::shared_ptr<Chest> SummonData::GetChest(ChestSummonType power, const std::string& currencyId) {
    if (!HasChest(power)) return nullptr;
    if (CanSummonFree(power)) return SummonFree();
    const ChestData& price = GetChestData(power);
    if (currencyId != price.curr1 && currencyId != price.curr2) return nullptr;
    return CreateChestForSummon(power, {{currencyId, currencyId == price.curr1 ? price.C1_Price : price.C2_Price}});
}

std::shared_ptr<Chest> SummonData::GetChestWithTwoCurrencies(ChestSummonType power) {
    if (!HasChest(power)) return nullptr;
    return CanSummonFree(power) ? SummonFree() : CreateChestForSummon(power, GetChestData(power).GetCostToPay());
}

std::shared_ptr<Chest> SummonData::SummonFree() {
    freeDailySummon->ConsumeCharge();
    SummonManager::instance()->OnFreeSummonConsumed(*this);
    return CreateChestForSummon(ChestSummonType::eSummonOnce, {});
}

std::shared_ptr<Chest> SummonData::CreateChestForSummon(ChestSummonType power, const List<CurrencyValue>& cost) {
    if (!cost.empty() && !InventoryManager::instance()->PayCurrencies(cost)) return nullptr;
    for (const CurrencyValue& paid : cost) AnalyticsManager::instance()->UpdateCurrencyAmount(paid.currencyId);

    SummonManager::instance()->shardsReceived.clear();
    SummonManager::instance()->customItemReceived.clear();
    const auto chest = RewardsManager::NewChest(GetChestData(power).chestID, RandomizedOption::Randomized);
    if (!IsFeatured()) ArrangeHeroes(*chest);
    AnalyticsManager::instance()->SendAdjustEvent(chest->rewards.count() >= 2 ? "summon_10" : "summon_1");
    chest->CollectChestItems_NoClaim(summonType);
    GlobalCallbacks::OnChestSummoned.NotifyAction(ChestSummonInfo{chest, cost, power, this});
    GameStateManager::Instance()->RequestSave();
    return chest;
}

// The two tutorials' pulls bring the heroes that the story counts on; any other brings one new rare or epic at most.
void SummonData::ArrangeHeroes(Chest& chest) const {
    const FtueProgress& progress = FTUEManager::instance()->ftueProgess();
    RewardList& rewards = chest.rewards;
    if (progress.ValueOr(FtueType::HeroSummonTutorial) == FTUE_Step::summonHero) {
        HeroData* hero = HeroesManager::FindHero("H_017_Charlotte");
        const auto first = std::ranges::find_if(rewards, IsHeroReward);
        if (!hero || hero->IsHeroUnlocked(true) || first == rewards.end()) return;
        (*first)->SetPrimaryTag(hero->id());
        (*first)->value = 10;
        return;
    }
    if (progress.ValueOr(FtueType::BigSummonTutorial) != FTUE_Step::bigSummonHero || rewards.count() < 10) {
        return RemoveNewRareOrEpicHeroes(chest, 1);
    }
    RemoveNewRareOrEpicHeroes(chest, 0);
    if (IsHeroReward(rewards[8])) {
        rewards[8]->SetPrimaryTag("2Rare");
        rewards[8]->value = 20;
    }
    const HeroData* hero = HeroesManager::FindHero(GameVars::heroForSummonTutorial.Value());
    if (hero && IsHeroReward(rewards[9])) GiveWholeHero(*rewards[9], *hero);
}

void SummonData::RemoveNewRareOrEpicHeroes(Chest& chest, int maxNewHeroes) const {
    for (const auto& reward : chest.rewards) {
        if (!IsHeroReward(reward)) continue;
        if (!HeroesManager::FindHero(reward->GetPrimaryTag())) reward->DrawRandomHeroBasedOnTags(summonType);
        HeroData* hero = HeroesManager::FindHero(reward->GetPrimaryTag());
        if (!hero || hero->IsHeroUnlocked(true) || HeroData::GetRarityInteger(hero->rarity()) < 2) continue;
        if (--maxNewHeroes >= 0) continue;
        const HeroData* owned = HeroesManager::instance()->GetRandomUnlockedHeroOfRarity(hero->rarity());
        if (!owned) owned = HeroesManager::instance()->GetRandomUnlockedHeroOfRarity("1Common");
        if (owned) GiveWholeHero(*reward, *owned);
    }
}

const ChestData& SummonData::GetChestData(ChestSummonType power) const {
    return power == ChestSummonType::eSummonTen ? chest10 : chest1;
}

bool SummonData::HasChest(ChestSummonType power) const {
    return ChestsManager::instance()->GetChestDrops(GetChestData(power).chestID) != nullptr;
}

bool SummonData::HasTenPullBalance() const {
    return InventoryManager::generalInventory().Item(currency) >= kTenPullBalance;
}

int64_t SummonData::SecondsUntilRefresh() const {
    if (!freeDailySummon) return std::numeric_limits<int64_t>::max();
    const TimeSpan left = freeDailySummon->NextResetDt() - TimerUtility::CurrentTime();
    return std::max<int64_t>(0, Math::TruncateToLong(left.totalSeconds()));
}

std::string SummonData::FormatRemainingFree() const {
    return TimerUtility::FormatSeconds(SecondsUntilRefresh());
}

bool SummonData::IsActive() const {
    return IsFinished(activeAfterMission);
}

bool SummonData::IsInPreview() const {
    return !IsActive() && IsFinished(previewAfterMission);
}

const Mission* SummonData::ActiveRestraint() const {
    return IsActive() ? nullptr : MissionManager::FindMission(activeAfterMission);
}

bool SummonData::IsFeatured() const {
    using enum SummonType;
    return summonType == Feature_Hero || summonType == Feature_Equipment || summonType == Feature_Squad;
}

bool SummonData::IsHero() const {
    using enum SummonType;
    return summonType == Standard_Hero || summonType == Feature_Hero || summonType == Feature_Squad;
}

const Sprite* SummonData::SquadIcon() const {
    if (summonType != SummonType::Feature_Squad) return nullptr;
    const List<SquadEntry>& squads = HeroesManager::instance()->squadData->entries;
    const auto squad = std::ranges::find(squads, featuredHero1, &SquadEntry::tagName);
    return squad == squads.end() ? nullptr : squad->icon;
}

void SummonData::LoadSave(const SummonSave& save) {
    if (!freeCooldown) return;
    const auto oneCharge = [] { return 1; };
    try {
        freeDailySummon = TimedCounter::LoadTimedCounter(save.freeData, *freeCooldown, oneCharge);
    } catch (const GameError&) {
        freeDailySummon = TimedCounter::LoadTimedCounter("", *freeCooldown, oneCharge);
    }
}
