/*
 * Keeps a piece's progress and its holder in each game mode, and prices its steps. Level-ups,
 * evolutions and refunds share one wallet booking, which ends in a save request. A change of
 * holder runs through SetUsed, which rewrites the active mode's entry and calls the derived
 * class's LeaveSlot and EnterSlot to keep the heroes' slots in step. Costs, multipliers and
 * refunds read the same rows, where index stars - 1 is the current star and index stars the next.
 */
#include "heroes/gear/GearItem.h"

#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "state/save/GameStateManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/analytics/AnalyticsManager.h"

namespace {

// Adds each amount, which may be negative, to the wallet.
void BookInWallet(const List<CurrencyValue>& changes) {
    InventoryWrapper wallet = InventoryManager::instance()->generalInventory();
    for (const auto& [item, amount] : changes) {
        // SetItem takes the new total, so the balance is read again for each entry and an item
        // listed twice still adds up.
        wallet.SetItem(item, wallet.Item(item) + amount);
        AnalyticsManager::instance()->UpdateCurrencyAmount(item);
    }
    GameStateManager::Instance()->RequestSave();
}

}  // namespace

// The lambda puts off the virtual call, because CalculatePower is pure here and cannot run before
// the derived object exists. It captures this, which stays valid because a piece cannot be copied
// or moved.
GearItem::GearItem() : power([this] { return CalculatePower(); }) {}

int GearItem::GetRarityInteger(std::string_view name) {
    if (name == "3Epic") return 3;
    return name == "2Rare" ? 2 : 1;
}

int GearItem::GetStarCap(std::string_view rarity) {
    if (rarity == "1Common") return 3;
    return rarity == "2Rare" ? 4 : kMaxStars;
}

const std::string& GearItem::heroId() const {
    return GetUsingHero(HeroGameModeHelper::ActiveMode());
}

const std::string& GearItem::GetUsingHero(HeroGameModeEnum i_gameMode) const {
    // Gives the no-holder case something to refer to. Otherwise the result points into usedInfo
    // and lasts only until that entry is removed.
    static const std::string nobody;
    const Weapon_GameModeData* holder = usedInfo.Find(i_gameMode);
    return holder ? holder->heroId : nobody;
}

// The id is taken by value because callers may pass heroId(), which refers to the entry removed
// below. Both heroes are looked up before that removal, or the last holder would be lost. An id
// that finds no hero ends like an empty one, while a move from hero to hero keeps the lock.
void GearItem::SetUsed(std::string i_heroId) {
    const HeroGameModeEnum mode = HeroGameModeHelper::ActiveMode();
    HeroData* const next = HeroesManager::FindHero(i_heroId);
    HeroData* const last = HeroesManager::FindHero(GetUsingHero(mode));
    usedInfo.Remove(mode);
    if (last) LeaveSlot(*last);
    if (!next) {
        isLocked = false;
        return;
    }
    usedInfo[mode].heroId = std::move(i_heroId);
    EnterSlot(*next);
}

void GearItem::YieldToHoldersSlot() {
    const HeroData* holder = HeroesManager::FindHero(heroId());
    if (!holder) return;
    GearItem* occupant = GetOccupant(*holder);
    if (occupant == this) return;
    // From here heroId() is empty, so the next line takes the id from the hero. Equipping the
    // occupant again makes its own record name the hero whose slot it already fills.
    UnequipFromHero();
    if (occupant) occupant->EquipOnHero(holder->id());
}

void GearItem::LeaveWrongSlot(HeroData& hero) {
    if (heroId() == hero.id()) return;
    LeaveSlot(hero);
    // Enters the real holder's slot again. Without a holder the id is empty, and the piece is
    // merely freed and unlocked.
    EquipOnHero(heroId());
}

int GearItem::GetNumberOfPerformedUpgrades() const {
    // Level 1 of the first star is free, and each evolution counts as one upgrade. With 10 levels
    // a star, star 3 at level 4 gives 3 + 10 + 10 = 23.
    int upgrades = level - 1;
    for (int row = 0; row < stars - 1; ++row) upgrades += upgradeRows()[row].noLevels;
    return upgrades;
}

bool GearItem::ClampProgress() {
    const std::pair before(stars, level);
    // Stars come first, because currentRow() indexes by them and the level's limit depends on the
    // row found.
    stars = Math::Clamp(stars, 1, std::min(kMaxStars, upgradeRows().count()));
    level = Math::Clamp(level, 1, currentRow().noLevels);
    return before != std::pair(stars, level);
}

bool GearItem::CanUpgrade() const {
    const GearUpgradeData& row = currentRow();
    return level < row.noLevels && InventoryManager::instance()->CanPayCurrency(row.scrapType, GetLevelCost(row));
}

bool GearItem::CanEvolve() const {
    // HasNextStar() must be tested first, since GetStarPrice() reads the row after the current
    // one.
    return HasNextStar() && level == currentRow().noLevels &&
           InventoryManager::instance()->CanPayCurrencies(GetStarPrice());
}

GVNumber GearItem::GetUpgradeMultiplier() const {
    const GearUpgradeRows& rows = upgradeRows();
    GVNumber multiplier = 1;
    for (int row = 0; row < stars; ++row) {
        // Finished stars count all their levels, the current one only those reached. Star 2 at
        // level 3, after a star of 10 levels, gives the first factor to the 10th power times the
        // second cubed.
        multiplier *= GVNumber::Pow(rows[row].damageMul, row < stars - 1 ? rows[row].noLevels : level);
    }
    return multiplier;
}

GVNumber GearItem::GetNextUpgradeMultiplier() const {
    const GearUpgradeRows& rows = upgradeRows();
    if (level < currentRow().noLevels) return GetUpgradeMultiplier() * currentRow().damageMul;
    if (!HasNextStar()) return GetUpgradeMultiplier();
    // The star is full and another follows, so every star so far counts whole, and the next adds
    // the factor of its level 1.
    GVNumber multiplier = 1;
    for (int row = 0; row < stars; ++row) {
        multiplier *= std::pow(rows[row].damageMul, static_cast<float>(rows[row].noLevels));
    }
    return multiplier * rows[stars].damageMul;
}

ItemCounts GearItem::GetBaseRefund(int starCount) const {
    const GearUpgradeRows& rows = upgradeRows();
    ItemCounts refund;
    for (int index = 0; index < starCount; ++index) {
        const GearUpgradeData& row = rows[index];
        refund.Add(row.scrapType, row.baseScrapValue);
        // Levels are valued at today's cost, not at what was paid. Stars before the current one
        // count in full, the current one up to its level, with level 1 included.
        refund[row.scrapType] += GetLevelCost(row) * (index == stars - 1 ? level : row.noLevels);
    }
    return refund;
}

ItemCounts GearItem::WithScrapBonus(ItemCounts refund, float percent) {
    // Fractions are dropped for each item: 25 scrap with a 10 percent bonus gives 27.
    for (auto& [item, count] : refund) count = Math::TruncateToInt(count * (1 + percent / 100));
    return refund;
}

List<CurrencyValue> GearItem::Dismantle(const ItemCounts& refund) {
    List<CurrencyValue> credited;
    for (const auto& [item, count] : refund) credited.push_back({item, count});
    BookInWallet(credited);
    for (const HeroGameModeEnum mode : EnumValues<HeroGameModeEnum>()) {
        // UnequipFromHero() works on the active mode alone, so each mode is made active for one
        // pass.
        const HeroGameModeHelper::Scope scope(mode);
        UnequipFromHero();
    }
    return credited;
}

int64_t GearItem::PowerOf(std::string_view rarity, const GVNumber& strength) {
    const float indent = rarity == "3Epic"   ? GameVars::epicEqIndent
                         : rarity == "2Rare" ? GameVars::rareEqIndent
                                             : GameVars::commonEqIndent;
    // Power follows the logarithm of strength, scaled by rarity. With an indent of 2, a constant
    // of 10 and a logarithm of 3.2 it is 64 + 1 = 65.
    return Math::RoundToLong(indent * (GameVars::roundingConst * strength.LogOfPower())) + 1;
}

void GearItem::CopyNextStepTo(GearItem& preview) const {
    const bool levelsLeft = level < currentRow().noLevels;
    const bool evolves = !levelsLeft && HasNextStar();
    // Level 10 of 10 on star 2 becomes star 3, level 1. At the very end the preview equals this
    // piece.
    preview.stars = evolves ? stars + 1 : stars;
    preview.level = evolves ? 1 : levelsLeft ? level + 1 : level;
}

List<CurrencyValue> GearItem::BuyLevel() {
    // Nothing is checked here: the caller must have asked CanUpgrade() first.
    const List<CurrencyValue> paid{{currentRow().scrapType, -GetLevelCost(currentRow())}};
    ++level;
    BookInWallet(paid);
    return paid;
}

List<CurrencyValue> GearItem::BuyStar() {
    // The price must be read before stars goes up, or it would be that of the star after next.
    List<CurrencyValue> paid = GetStarPrice();
    for (CurrencyValue& material : paid) material.value = -material.value;
    BookInWallet(paid);
    level = 1;
    ++stars;
    return paid;
}

List<CurrencyValue> GearItem::GetStarPrice() const {
    List<CurrencyValue> price;
    for (const auto& [item, count] : upgradeRows()[stars].materials) price.push_back({item, count});
    return price;
}
