#pragma once

#include <memory>

#include "heroes/gear/GearItem.h"
#include "heroes/gear/TrinketModel.h"

// One owned trinket. It gives its holder health, and the abilities of its model at the strength of its stars.
class TrinketInstance final : public GearItem, public std::enable_shared_from_this<TrinketInstance> {
public:
    explicit TrinketInstance(std::shared_ptr<TrinketModel> model);

    const std::string& trinketRarity() const { return trinketModel->rarity; }
    const std::string& trinketType() const { return trinketModel->trinketType; }
    float baseValue() const { return trinketModel->baseValue; }
    const List<TrinketAbility>& abilities() const { return trinketModel->abilities; }
    const std::string& bestWith() const { return trinketModel->bestWith; }
    const std::string& GetBestWithHeroId() const override { return bestWith(); }
    TrinketType GetTrinketType() const { return slot; }

    void EquipOnHero(std::string i_heroId) override;
    void UnequipFromHero() override { EquipOnHero({}); }

    GVNumber GetTrinketHealth() const;
    int64_t GetPower() const;
    int64_t GetNextTrinketPower() const;

    // Empty or 0 past the end of the abilities.
    std::string GetAbilityTitle(int index) const;
    std::string GetAbilityDescription(int index, bool showUpgrade) const;
    float GetAbilityValue(int index) const;
    float GetAbilityDuration(int index) const;

    const GearUpgradeRows& upgradeRows() const override;
    int GetLevelCost(const GearUpgradeData& row) const override { return row.GetUpgradeScrapsNumberForTrinket(*this); }
    // These change nothing when the step does not exist or cannot be paid for.
    void Upgrade();
    void Evolve();

    const std::string trinketId;
    const std::shared_ptr<TrinketModel> trinketModel;
    mutable CachedValue<int64_t> powerNext;

private:
    int64_t CalculatePower() override { return GetPower(); }
    GearItem* GetOccupant(const HeroData& hero) const override;
    void EnterSlot(HeroData& hero) override;
    void LeaveSlot(HeroData& hero) override;
    void InvalidatePower();

    TrinketType slot;
};
