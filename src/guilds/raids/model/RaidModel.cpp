#include "guilds/raids/model/RaidModel.h"

#include "core/locale/Locale.h"

RaidModel::RaidModel(const RaidGrid& grid)
    : baseLength(std::max(grid.base_length, 1)),
      battlegroupCount(grid.battlegroups_count),
      playersPerBattlegroup(grid.players_per_battlegroup),
      recommendedPower(grid.recommended_power),
      name(Locale::StringExists(grid.id) ? Locale::GetString(grid.id) : grid.name),
      difficulty(grid.difficulty),
      rewardTemplateId(grid.reward_template_id),
      durationSeconds(int64_t{grid.duration_hours} * 3600),
      rewardCash(grid.reward_cash),
      heroCooldownHours(grid.hero_cooldown_hours),
      rewardCashIntervals(grid.reward_cash_intervals),
      graphModel(grid) {
    Id = grid.id;
}
