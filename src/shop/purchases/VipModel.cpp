#include "shop/purchases/VipModel.h"

#include "engine/base/Strings.h"

namespace Vip {
namespace {

// Null for a kind that does not exist.
std::shared_ptr<BaseItem> CreateItem(std::string_view kindName) {
    const auto kind = TryParseEnum<VipItemType>(kindName);
    if (kind == VipItemType::Reward) return std::make_shared<RewardItem>();
    if (kind == VipItemType::Mechanic) return std::make_shared<MechanicItem>();
    if (kind == VipItemType::Upgrade) return std::make_shared<UpgradeItem>();
    if (kind == VipItemType::Unlock) return std::make_shared<UnlockItem>();
    return nullptr;
}

Levels ReadLevels(const CSVData& row) {
    Levels levels;
    for (int i = 0; i < vipLevelsCount; ++i) {
        const std::string column = fmt::format("Level_{0}", i);
        const auto points = Strings::TryParse<int64_t>(row[column]);
        if (!points) throw GameError(fmt::format("the VIP levels have no integer under {}", column));
        levels.requiredXp[i] = *points;
    }
    return levels;
}

}  // namespace

void BaseItem::Load(const CSVData& row) {
    itemId = row["VipItemId"];
}

int UpgradeItem::AssignValue(std::string_view cell) const {
    return Strings::TryParse<int>(cell).value_or(0);
}

int RewardItem::AssignValue(std::string_view cell) const {
    return Strings::TryParse<int>(cell).value_or(0);
}

float MechanicItem::AssignValue(std::string_view cell) const {
    return Strings::TryParse<float>(cell).value_or(0);
}

bool UnlockItem::AssignValue(std::string_view cell) const {
    return Strings::EqualsIgnoringCase(cell, "true");
}

void RewardItem::Load(const CSVData& row) {
    GenericItem::Load(row);
    rewardType = TryParseEnum<RewardType>(row["Reward_Type"]).value_or(RewardType::Invalid);
    for (int i = 0; i < vipLevelsCount; ++i) {
        if (vipValues[i] >= 1)
            rewards[i] = std::make_shared<Reward>(rewardType, itemId, static_cast<float>(vipValues[i]));
    }
}

void VipModel::LoadModel(const CSVSheet& vipItemsSheet, const CSVSheet& vipLevelsSheet) {
    vipItems.clear();
    for (const CSVData& row : vipItemsSheet) {
        const std::shared_ptr<BaseItem> item = CreateItem(row["VipItemType"]);
        if (!item) continue;
        item->Load(row);
        if (!vipItems.Add(item->itemId, item))
            throw GameError(fmt::format("the VIP item {} is repeated", item->itemId));
    }
    for (const CSVData& row : vipLevelsSheet) {
        if (row["Vip_System"] == "Vip_Xp") vipEvolution = ReadLevels(row);
    }
}

int VipModel::GetVipLevel(int64_t points) const {
    const auto& thresholds = vipEvolution.requiredXp;
    return static_cast<int>(std::ranges::find_if(thresholds, [&](int64_t xp) { return xp > points; }) -
                            thresholds.begin());
}

int64_t VipModel::GetNextThreshold(int level) const {
    return level < vipLevelsCount ? vipEvolution.requiredXp.at(level) : INT64_MAX;
}

}  // namespace Vip
