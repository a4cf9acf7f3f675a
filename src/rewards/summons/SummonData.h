#pragma once

#include <memory>
#include <optional>

#include "core/time/TimedCounter.h"
#include "heroes/wallet/CurrencyValue.h"
#include "online/content/ScheduleModel.h"
#include "rewards/chests/Chest.h"
#include "rewards/summons/SummonType.h"

class Mission;
class Sprite;
namespace GvOnline {
struct SummonModel;
}

ENUM(ChestSummonType, eSummonOnce, eSummonTen);
ENUM(SummonSubType, Undefined, weapon, equipment, trinket);

// The saved state of one offer.
struct SummonSave {
    FIELDS(summonID, freeData)

    std::string summonID;
    // The free-pull counter's own JSON.
    std::string freeData;
};

// One offer: its texts, prices and free pull. The manager builds it anew every hour, so screens keep only its id.
// A pull that is refused answers null and changes nothing.
class SummonData {
public:
    // The balance that counts as a ten pull waiting to be made.
    static constexpr int kTenPullBalance = 10;

    // Null for a type that the game does not know.
    static std::shared_ptr<SummonData> CreateFromOnlineModel(const GvOnline::SummonModel& summonModel);

    std::shared_ptr<Chest> GetChest(ChestSummonType power, const std::string& currencyId);
    std::shared_ptr<Chest> GetChestWithTwoCurrencies(ChestSummonType power);
    void RemoveNewRareOrEpicHeroes(Chest& chest, int maxNewHeroes) const;

    const ChestData& GetChestData(ChestSummonType power) const;
    bool HasChest(ChestSummonType power) const;
    bool HasFreeField() const { return freeCooldown.has_value(); }
    bool IsDailyFree() { return freeDailySummon && freeDailySummon->CanConsume(); }
    bool CanSummonFree(ChestSummonType power) { return power == ChestSummonType::eSummonOnce && IsDailyFree(); }
    bool HasTenPullBalance() const;
    int64_t SecondsUntilRefresh() const;
    std::string FormatRemainingFree() const;

    bool IsActive() const;
    bool IsInPreview() const;
    // The mission that still has to be finished, if it is known.
    const Mission* ActiveRestraint() const;
    bool IsFeatured() const;
    bool IsHero() const;
    bool IsWeapon() const { return summonSubType == SummonSubType::weapon; }
    bool IsTrinket() const { return summonSubType == SummonSubType::trinket; }
    bool IsTrinketAndWeapon() const { return summonSubType == SummonSubType::equipment; }
    // Null unless the offer features a squad that exists.
    const Sprite* SquadIcon() const;

    // An empty or damaged counter starts full.
    void LoadSave(const SummonSave& save);

    std::string summonID, title, description, desc_10x, infoID, backgroundArt;
    // Days.
    std::optional<int> freeCooldown;
    std::optional<int> limitedPurchases;
    std::string activeAfterMission, previewAfterMission;
    ChestData chest1, chest10;
    std::string featuredHero1, featuredHero2, content, currency;
    int order = 0;
    ScheduleModel scheduleModel;
    SummonType summonType = SummonType::Undefined;
    SummonSubType summonSubType = SummonSubType::Undefined;
    std::optional<TimedCounter> freeDailySummon;

private:
    std::shared_ptr<Chest> SummonFree();
    std::shared_ptr<Chest> CreateChestForSummon(ChestSummonType power, const List<CurrencyValue>& cost);
    void ArrangeHeroes(Chest& chest) const;
};

// A pull, as OnChestSummoned announces it.
struct ChestSummonInfo {
    std::shared_ptr<Chest> chest;
    // Empty for a free pull.
    List<CurrencyValue> cost;
    ChestSummonType summonType = ChestSummonType::eSummonOnce;
    const SummonData* summonData = nullptr;
};
