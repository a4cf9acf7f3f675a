#pragma once

#include <array>
#include <memory>

#include "core/tables/CSVData.h"
#include "rewards/model/Reward.h"

// A programme of VIP levels, read from two sheets. The game does not run one.
namespace Vip {

inline constexpr int vipLevelsCount = 15;

ENUM(VipItemType, Reward, Mechanic, Upgrade, Unlock);

// Something whose value differs from level to level.
struct BaseItem {
    virtual ~BaseItem() = default;
    virtual void Load(const CSVData& row);

    std::string itemId;
};

template <class T>
struct GenericItem : BaseItem {
    void Load(const CSVData& row) override {
        BaseItem::Load(row);
        for (int i = 0; i < vipLevelsCount; ++i) vipValues[i] = AssignValue(row[fmt::format("VIP_{0}", i + 1)]);
    }
    // A cell that does not parse is 0, or false.
    virtual T AssignValue(std::string_view cell) const = 0;

    // From level 1.
    std::array<T, vipLevelsCount> vipValues{};
};

struct UpgradeItem : GenericItem<int> {
    int AssignValue(std::string_view cell) const override;
};

struct RewardItem : GenericItem<int> {
    void Load(const CSVData& row) override;
    int AssignValue(std::string_view cell) const override;

    RewardType rewardType = RewardType::Invalid;
    // From level 1; null where a level pays nothing.
    std::array<std::shared_ptr<Reward>, vipLevelsCount> rewards;
};

struct MechanicItem : GenericItem<float> {
    float AssignValue(std::string_view cell) const override;
};

struct UnlockItem : GenericItem<bool> {
    bool AssignValue(std::string_view cell) const override;
};

struct Levels {
    // The points that end each level, from level 0.
    std::array<int64_t, vipLevelsCount> requiredXp{};
};

class VipModel {
public:
    // Throws for a repeated item id, and for a level cell that is no integer.
    void LoadModel(const CSVSheet& vipItemsSheet, const CSVSheet& vipLevelsSheet);
    int GetVipLevel(int64_t points) const;
    int64_t GetNextThreshold(int level) const;

    OrderedMap<std::string, std::shared_ptr<BaseItem>> vipItems;
    Levels vipEvolution;
};

struct VipSaveObject {
    FIELDS(lvl)

    int lvl = 0;
};

}  // namespace Vip
