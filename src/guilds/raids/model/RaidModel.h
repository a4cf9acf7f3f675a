#pragma once

#include "guilds/raids/model/RaidGraphModel.h"
#include "online/content/ContentModel.h"
#include "state/save/ContentSave.h"

// What a player does in a raid is kept by its RaidSave, not by its definition.
struct RaidDummySave : StatelessContentSave {};

// A raid that a guild can start.
class RaidModel : public ContentModel<RaidDummySave> {
public:
    explicit RaidModel(const RaidGrid& grid);

    const NodeModelBase* GetNode(int index) const { return graphModel.GetNode(index); }
    int GetMaxIndex() const { return graphModel.maxIndex(); }
    const RaidGraphModel& GetRaidGraphModel() const { return graphModel; }
    // The row of a node, counted from 1.
    int FloorOf(int index) const { return (index + baseLength - 1) / baseLength; }
    // How long a hero rests after a node, before the rules shorten it.
    int RestHours() const { return heroCooldownHours >= 1 ? heroCooldownHours : kDefaultRestHours; }

    Routine PreloadAndCacheResources() override { co_return; }

    // At least 1.
    const int baseLength;
    const int battlegroupCount, playersPerBattlegroup, recommendedPower;
    const std::string name;
    // A RaidDifficulty.
    const int difficulty;
    const std::string rewardTemplateId;
    const int64_t durationSeconds;
    const int rewardCash, heroCooldownHours;
    const List<RewardCashInterval> rewardCashIntervals;
    const RaidGraphModel graphModel;

private:
    static constexpr int kDefaultRestHours = 4;
};
