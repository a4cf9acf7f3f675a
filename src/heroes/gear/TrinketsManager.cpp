/*
 * Loads the trinket designs and manages owned trinkets from creation to scrapping. Both live in
 * static maps, and designs must be loaded before a trinket can be created from one. Choosing,
 * repairing and copying loadouts is left to GearCollections, which gets the trinket's own rules as
 * lambdas. Upgrade rows come from WeaponsManager, by rarity.
 */
#include "heroes/gear/TrinketsManager.h"

#include "core/events/GlobalCallbacks.h"
#include "core/tables/GearTables.h"
#include "engine/scene/Engine.h"
#include "heroes/gear/GearCollections.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/stats/SkillsManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/analytics/AnalyticsManager.h"

namespace {

// What went into a trinket's fifth star is not paid back.
constexpr int kRefundedTrinketStars = 4;

void ForgetTrinkets() {
    TrinketsManager::trinketCollection.clear();
    TrinketsManager::trinketModels.clear();
}

}  // namespace

// The maps are static and would otherwise carry their contents over an engine reset.
ON_ENGINE_RESET(ForgetTrinkets)

void TrinketsManager::LoadTrinketModels() {
    // Trinkets already owned hold their design by shared_ptr, so they keep the old one after a
    // reload.
    trinketModels.clear();
    for (const TrinketDataEntry& row : TrinketsData::Get().list) {
        if (!row.trinketID.empty()) trinketModels[row.trinketID] = std::make_shared<TrinketModel>(row);
    }
    // Must come last, because each ability row looks up its model in the map just filled.
    LoadTrinketAbilities();
}

void TrinketsManager::LoadTrinketAbilities() {
    for (const TrinketAbilityEntry& row : TrinketAbilitiesData::Get().list) {
        TrinketModel* model = GetTrinketModel(row.trinket_id);
        if (!model) continue;
        TrinketAbility ability(row);
        // Table order decides an ability's index. Rows are appended, so a second run over the same
        // models would double them.
        if (ability.abilityId) model->abilities.push_back(std::move(ability));
    }
}

TrinketModel* TrinketsManager::GetTrinketModel(std::string_view id) {
    return trinketModels.ValueOr(id).get();
}

std::string TrinketsManager::GetTrinketIDFromNumber(int number) {
    // A linear search in which the first match wins, should two designs share a number.
    for (const auto& [id, model] : trinketModels) {
        if (model->NO == number) return id;
    }
    return {};
}

RibbonType TrinketsManager::GetRibbonType(std::string_view trinketId) {
    return GearCollections::RibbonOf(trinketModels, trinketId);
}

List<TrinketModel*> TrinketsManager::GetDroppableTrinketsWithTags(const List<std::string>& tags) {
    return GearCollections::DroppableWithTags<TrinketModel*>(trinketModels, tags);
}

TrinketModel* TrinketsManager::GetRandomTrinketWithTags(const List<std::string>& tags) {
    return GearCollections::RandomWithTags<TrinketModel*>(trinketModels, tags);
}

TrinketInstance* TrinketsManager::GetTrinketInstance(int id) {
    const auto* found = trinketCollection.Find(id);
    return found ? found->get() : nullptr;
}

TrinketInstance* TrinketsManager::CreateNewTrinket(std::string_view trinketId) {
    if (!TrinketExists(trinketId)) return nullptr;
    const auto trinket = std::make_shared<TrinketInstance>(trinketModels.At(trinketId));
    // One above the highest id in use: 1, 2 and 5 give 6, and an empty collection gives 1. Once
    // the highest is scrapped, its id can be given out again.
    int highestId = 0;
    for (const auto& [id, owned] : trinketCollection) highestId = std::max(highestId, id);
    trinket->id = highestId + 1;
    trinketCollection.Add(trinket->id, trinket);

    // The trinket already has its id and its place in the collection, so listeners can look it up.
    GlobalCallbacks::OnTrinketCreated.NotifyAction(trinket.get());
    AnalyticsManager::instance()->SendTrinketObtainEvent(*trinket);
    AnalyticsManager::instance()->UpdateTrinketStatus();
    return trinket.get();
}

bool TrinketsManager::TooManyTrinkets() {
    // Reaching the limit already counts as too many. Only trinkets are counted here.
    return trinketCollection.count() >= GameVars::maxWeaponsAndTrinkets.Value();
}

const OrderedMap<std::string, GearUpgradeRows>& TrinketsManager::trinketUpgrades() {
    return WeaponsManager::instance()->trinketUpgrades;
}

const GearUpgradeRows& TrinketsManager::GetTrinketUpgradeData(const TrinketInstance& trinket) {
    return trinketUpgrades().At(trinket.trinketRarity());
}

ItemCounts TrinketsManager::GetBaseCostUpgrade(const TrinketInstance& trinketInstance) {
    // At star 5 this pays for four full stars and nothing for the fifth. At star 3, level 2, it
    // pays for two full stars and two levels of the third.
    return trinketInstance.GetBaseRefund(std::min(trinketInstance.stars, kRefundedTrinketStars));
}

ItemCounts TrinketsManager::GetScrapValue(const TrinketInstance& trinket) {
    // The bonus is a percentage, applied to each kind of scrap in the base refund.
    const GVNumber bonus = SkillsManager::GetTotalSkillValue(AbilityId::IncreaseTrinketScrapBonus);
    return GearItem::WithScrapBonus(GetBaseCostUpgrade(trinket), bonus.ToFloat_Unsafe());
}

void TrinketsManager::ScrapTrinket(TrinketInstance& trinket) {
    // This copy keeps the trinket alive after its removal, through the callback below. Comparing
    // the pointers turns away a trinket that is not the one registered under its id, such as one
    // already scrapped, so nothing is refunded twice.
    const std::shared_ptr<TrinketInstance> scrapped = trinketCollection.ValueOr(trinket.id);
    if (scrapped.get() != &trinket) return;
    // The refund is worked out before Dismantle takes the trinket off its holders, so the bonus is
    // read while it is still worn.
    const List<CurrencyValue> credited = trinket.Dismantle(GetScrapValue(trinket));
    AnalyticsManager::instance()->SendTrinketScrapEvent(trinket, credited);
    trinketCollection.Remove(trinket.id);
    GlobalCallbacks::OnTrinketScrapped.NotifyAction(&trinket);
}

void TrinketsManager::EquipTrinketOnHero(std::string heroId, TrinketInstance& i_trinket) {
    // Taking it off also clears its lock, even when it returns to the same hero. This comes before
    // the lookup, so an unknown id still frees the trinket.
    if (i_trinket.isUsed()) i_trinket.UnequipFromHero();
    const HeroData* hero = HeroesManager::FindHero(heroId);
    if (!hero) return;
    // SetUsed ignores what the slot held, so the worn trinket must come off first or it would go
    // on naming this hero as its holder.
    if (TrinketInstance* worn = hero->GetEquippedTrinketOnSlot(i_trinket.GetTrinketType())) worn->UnequipFromHero();
    i_trinket.EquipOnHero(std::move(heroId));
}

void TrinketsManager::ResetGameMode(HeroGameModeEnum i_gameMode) {
    // Going through EquipTrinketOnHero clears the target slot before each trinket is put in.
    GearCollections::CopyMainLoadout(trinketCollection, i_gameMode, [](HeroData& hero, TrinketInstance& trinket) {
        EquipTrinketOnHero(hero.id(), trinket);
    });
}

void TrinketsManager::ParseEquippedTrinketsForError(HeroGameModeEnum i_gameMode) {
    GearCollections::RepairHolders(trinketCollection, i_gameMode, kTrinketSlots, &HeroData::GetEquippedTrinketOnSlot);
}

bool TrinketsManager::IsAvailableInInventory(const TrinketInstance& i_trinketInstance, TrinketType i_trinketType) {
    return GearCollections::IsAvailable(i_trinketInstance, [&](const HeroData& hero) {
        return hero.GetEquippedTrinketOnSlot(i_trinketType) == &i_trinketInstance;
    });
}

TrinketInstance* TrinketsManager::GetMostPowerfullTrinket(HeroData& heroData, TrinketType type) {
    // Locked trinkets stay where they are pinned, and the type must match the slot's name exactly.
    const auto isCandidate = [&](const TrinketInstance& each) {
        return each.trinketType() == EnumName(type) && !each.isLocked && IsAvailableInInventory(each, type);
    };
    return GearCollections::ChooseReplacement<TrinketInstance>(
        trinketCollection, heroData.GetEquippedTrinketOnSlot(type), isCandidate,
        {[&](const TrinketInstance& each) { return each.bestWith() == heroData.id(); },
         [](const TrinketInstance&) { return true; }});
}

bool TrinketsManager::IsBetterTrinketAvailable(const TrinketInstance& trinket) {
    return GearCollections::AnyFree(trinketCollection, [&](const TrinketInstance& each) {
        // Strictly greater, so neither the trinket itself nor one of equal power counts as better.
        return each.trinketType() == trinket.trinketType() && each.power.Get() > trinket.power.Get();
    });
}

bool TrinketsManager::AnyUnequipedTrinket(TrinketType type) {
    return GearCollections::AnyFree(trinketCollection,
                                    [&](const TrinketInstance& each) { return each.GetTrinketType() == type; });
}

int64_t TrinketsManager::GetTopTrinketsPower(int topCount) {
    return GearCollections::TopPower(trinketCollection, topCount);
}
