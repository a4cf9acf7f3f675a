#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"

class Reward;
class Weapon;
struct ShardsReceivedHistory;
struct TrinketModel;

enum class BestWithType { Hero, Weapon, Trinket };

struct TooltipText {
    std::string title;
    std::string body;
};

// What the standard tooltips say, in the player's language and with colour tags.
namespace TooltipTexts {

// `title` serves the rewards that have none of their own.
TooltipText ForReward(const Reward& reward, std::string title);
// Nothing for a hero outside the roster.
std::optional<TooltipText> ForShards(const ShardsReceivedHistory& history);
TooltipText ForWeapon(const Weapon& weapon);
TooltipText ForTrinket(const TrinketModel& trinket);

// The squads among the tags, in the order of the squad table.
std::string GetHeroSquads(const OrderedSet<std::string>& list);
std::string GetBestWith(BestWithType bestWithType, std::string_view itemId);

}  // namespace TooltipTexts
