#include "shop/purchases/VipModel.h"

#include <gtest/gtest.h>

namespace {

CSVData VipItemRow(std::string_view kind, std::string_view id, std::string_view first, std::string_view last) {
    CSVData row;
    row.Set("VipItemType", kind);
    row.Set("VipItemId", id);
    row.Set("Reward_Type", "Token");
    row.Set("VIP_1", first);
    row.Set("VIP_15", last);
    return row;
}

// 0, 100, 300, 600... times the scale.
CSVData VipLevelsRow(int scale) {
    CSVData row;
    row.Set("Vip_System", "Vip_Xp");
    for (int i = 0; i < 15; ++i) row.Set(fmt::format("Level_{}", i), std::to_string(scale * 50 * i * (i + 1)));
    return row;
}

}  // namespace

TEST(VipModel, EachKindReadsItsCellsInItsOwnWay) {
    Vip::VipModel model;
    model.LoadModel({VipItemRow("Reward", "tokens", "0", "40"), VipItemRow("1", "speed", "x", "1.5"),
                     VipItemRow("Upgrade", "slots", "1.5", "3"), VipItemRow("Unlock", "skip", "1", "TRUE"),
                     VipItemRow("Other", "lost", "", "")},
                    {});
    EXPECT_EQ(model.vipItems.count(), 4);
    const auto& tokens = dynamic_cast<Vip::RewardItem&>(*model.vipItems.At("tokens"));
    EXPECT_FALSE(tokens.rewards[0]);
    EXPECT_EQ(tokens.rewards[14]->value, 40);
    EXPECT_EQ(tokens.rewards[14]->rewardType, RewardType::Token);
    const auto& speed = dynamic_cast<Vip::MechanicItem&>(*model.vipItems.At("speed")).vipValues;
    const auto& slots = dynamic_cast<Vip::UpgradeItem&>(*model.vipItems.At("slots")).vipValues;
    const auto& skip = dynamic_cast<Vip::UnlockItem&>(*model.vipItems.At("skip")).vipValues;
    EXPECT_EQ(std::tuple(speed[0], slots[0], skip[0]), std::tuple(0.f, 0, false));
    EXPECT_EQ(std::tuple(speed[14], slots[14], skip[14]), std::tuple(1.5f, 3, true));
}

TEST(VipModel, TheLastLevelsRowGivesTheThresholds) {
    Vip::VipModel model;
    model.LoadModel({}, {VipLevelsRow(9), VipLevelsRow(1)});
    for (const auto& [points, level] : {std::pair(0, 1), {150, 2}, {10499, 14}, {10500, 15}})
        EXPECT_EQ(model.GetVipLevel(points), level) << points;
    EXPECT_EQ(model.GetNextThreshold(2), 300);
    EXPECT_EQ(model.GetNextThreshold(15), INT64_MAX);

    CSVData damaged = VipLevelsRow(1);
    damaged.Set("Level_7", "many");
    EXPECT_THROW(model.LoadModel({}, {damaged}), GameError);
}
