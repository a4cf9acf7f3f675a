#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>

#include "core/util/CachedValue.h"
#include "heroes/gear/GearTypes.h"
#include "heroes/gear/GearUpgradeData.h"
#include "heroes/roster/HeroGameModeHelper.h"
#include "heroes/wallet/CurrencyValue.h"

class HeroData;

// Who holds a piece of gear in one game mode.
struct Weapon_GameModeData {
    bool isUsed() const { return !heroId.empty(); }

    std::string heroId;
};
using TrinketGameModeData = Weapon_GameModeData;

// What owned weapons and trinkets have in common. A piece is levelled with scrap up to the end of its star, then
// evolved with materials to level 1 of the next. In each game mode at most one hero holds it.
class GearItem {
public:
    static constexpr int kMaxStars = 5;

    GearItem();
    GearItem(const GearItem&) = delete;
    GearItem& operator=(const GearItem&) = delete;
    virtual ~GearItem() = default;

    // 1 for common gear, 2 for rare and 3 for epic.
    static int GetRarityInteger(std::string_view name);
    // 3, 4 and 5 in that order, and 5 for any other rarity.
    static int GetStarCap(std::string_view rarity);

    // The holder's id is empty when there is none. Without a mode, these answer for the active one.
    bool isUsed() const { return !heroId().empty(); }
    const std::string& heroId() const;
    bool IsUsed(HeroGameModeEnum i_gameMode) const { return !GetUsingHero(i_gameMode).empty(); }
    const std::string& GetUsingHero(HeroGameModeEnum i_gameMode) const;
    // Moves it into that hero's slot and out of its last holder's, in the active mode. An empty id frees and unlocks
    // it. What the slot held is not told: the managers take that off first.
    void SetUsed(std::string i_heroId);
    virtual void EquipOnHero(std::string i_heroId) = 0;
    virtual void UnequipFromHero() = 0;
    // The two halves of mending a broken link. It gives way when its holder's slot has something else, and it leaves
    // the slot of a hero who is not its holder.
    void YieldToHoldersSlot();
    void LeaveWrongSlot(HeroData& hero);

    bool HasBestWith() const { return !GetBestWithHeroId().empty(); }
    virtual const std::string& GetBestWithHeroId() const = 0;

    virtual const GearUpgradeRows& upgradeRows() const = 0;
    const GearUpgradeData& currentRow() const { return upgradeRows()[stars - 1]; }
    // The scrap that one of its levels in that row costs now.
    virtual int GetLevelCost(const GearUpgradeData& row) const = 0;
    int GetNumberOfPerformedUpgrades() const;
    // Brings stars and level within its rows. Returns whether they were outside.
    bool ClampProgress();
    // Whether a step is left and the wallet can pay for it.
    bool CanUpgrade() const;
    bool CanEvolve() const;
    // The product of all its levels' factors, now and after the next level-up or evolution.
    GVNumber GetUpgradeMultiplier() const;
    GVNumber GetNextUpgradeMultiplier() const;

    // What scrapping pays for its first `starCount` stars: a base value for each kind of scrap, and the levels' cost.
    ItemCounts GetBaseRefund(int starCount) const;
    static ItemCounts WithScrapBonus(ItemCounts refund, float percent);
    // Credits the refund and takes it off its holders in every mode. Returns what was credited.
    List<CurrencyValue> Dismantle(const ItemCounts& refund);

    int id = 0;
    int level = 1;
    int stars = 1;
    // Recomputed only after a level-up or an evolution, and a weapon's also when a rule has changed its damage.
    mutable CachedValue<int64_t> power;
    // Pinned to its holder: auto-equip leaves it there, and it cannot be scrapped.
    bool isLocked = false;

protected:
    static int64_t PowerOf(std::string_view rarity, const GVNumber& strength);

    virtual int64_t CalculatePower() = 0;
    // What that hero has in the slot that this piece fits.
    virtual GearItem* GetOccupant(const HeroData& hero) const = 0;
    virtual void EnterSlot(HeroData& hero) = 0;
    virtual void LeaveSlot(HeroData& hero) = 0;

    // Gives a copy made for a preview the progress of this piece after its next step.
    void CopyNextStepTo(GearItem& preview) const;
    // These take the step, and return what was paid as negative amounts.
    List<CurrencyValue> BuyLevel();
    List<CurrencyValue> BuyStar();

private:
    bool HasNextStar() const { return stars < std::min(kMaxStars, upgradeRows().count()); }
    List<CurrencyValue> GetStarPrice() const;

    OrderedMap<HeroGameModeEnum, Weapon_GameModeData> usedInfo;
};
