/*
 * Holds plain records that senders create, fill and send once. FIELDS names the members that
 * AnalyticsRecord turns into the outgoing map. Texts and lists are optional and vanish from the
 * map when left unset, whereas numbers and flags go out even if nobody filled them, as 0 or false.
 * A new member therefore needs an entry in FIELDS too, and an optional type if "not filled" has to
 * differ from 0.
 */
#pragma once

#include "telemetry/analytics/AnalyticsEntity.h"

// The catalogue of analytics events. A field's name is its key, so the spellings belong to the analytics service.
namespace AnalyticsEvents {

using Text = std::optional<std::string>;
using Texts = std::optional<List<std::string>>;
using Ints = std::optional<List<int>>;

// Heroes, weapons and trinkets are described by separate lists, one for each property, instead of
// one list of records.
struct MissionStart : AnalyticsRecord<MissionStart> {
    std::string EventId() const override { return "mission_start"; }
    FIELDS(mission_id, mission_type, prestige_count, mission_location, mode, hero_count, wave_cap, total_team_health,
           total_skills_available, hero_ids, hero_stars, hero_types, hero_rarities, attempt_count, weapon_ids,
           weapon_levels, weapon_stars, weapon_rarities, weapon_classes, weapon_types, trinket_ids, trinket_rarities)

    Text mission_id, mission_type;
    // Starts at 0 because a plain number is always sent. Without the initial value an unfilled
    // field would send whatever was in memory.
    int prestige_count = 0;
    Text mission_location, mode;
    int hero_count = 0, wave_cap = 0, total_team_health = 0, total_skills_available = 0;
    Texts hero_ids;
    Ints hero_stars;
    Texts hero_types, hero_rarities;
    int attempt_count = 0;
    Texts weapon_ids;
    Ints weapon_levels, weapon_stars;
    Texts weapon_rarities, weapon_classes, weapon_types, trinket_ids, trinket_rarities;
};

// The hero, weapon and trinket keys it shares with MissionStart are spelled the same in both, so
// that a start and an end can be compared. Change such a key in both places.
struct MissionEnd : AnalyticsRecord<MissionEnd> {
    std::string EventId() const override { return "mission_end"; }
    FIELDS(action, mission_id, mission_type, mode, prestige_count, prestige_count_new, time_spent_mission,
           total_time_spent_mission, levelups, gold_spent, waves_defeated, hero_count, hero_ids, hero_levels,
           hero_rarities, hero_stars, hero_types, weapon_ids, weapon_levels, weapon_stars, weapon_rarities,
           weapon_classes, weapon_types, death_count, trinket_ids, trinket_rarities, ability_usage_count)

    Text action, mission_id, mission_type, mode;
    int prestige_count = 0, prestige_count_new = 0;
    int64_t time_spent_mission = 0, total_time_spent_mission = 0;
    int levelups = 0, gold_spent = 0, waves_defeated = 0, hero_count = 0;
    Texts hero_ids;
    Ints hero_levels;
    Texts hero_rarities;
    Ints hero_stars;
    Texts hero_types, weapon_ids;
    Ints weapon_levels, weapon_stars;
    Texts weapon_rarities, weapon_classes, weapon_types;
    int death_count = 0;
    Texts trinket_ids, trinket_rarities;
    int ability_usage_count = 0;
};

// Arrives at the service as mission_unlocked, so look for that id there and not for the type's
// name.
struct HardModeEvent : AnalyticsRecord<HardModeEvent> {
    std::string EventId() const override { return "mission_unlocked"; }
    FIELDS(mission_id, mode)

    Text mission_id, mode;
};

struct TaskProgression : AnalyticsRecord<TaskProgression> {
    std::string EventId() const override { return "task_progression"; }
    FIELDS(mission_id, mode, stage, prestige_count, levelups, waves_defeated, time_spent_mission)

    Text mission_id, mode;
    int stage = 0, prestige_count = 0, levelups = 0;
    // The key waves_defeated is 64 bits wide here and a plain int in MissionEnd.
    int64_t waves_defeated = 0, time_spent_mission = 0;
};

// Uses the same hero keys as MissionStart, but has none for weapons or trinkets.
struct MineStart : AnalyticsRecord<MineStart> {
    std::string EventId() const override { return "mine_start"; }
    FIELDS(mine_id, hero_count, hero_ids, hero_stars, hero_types, hero_rarities)

    Text mine_id;
    int hero_count = 0;
    Texts hero_ids;
    Ints hero_stars;
    Texts hero_types, hero_rarities;
};

// Has no key for what the mine yielded, so gains can only travel in the economy change given to
// Send.
struct MineEnd : AnalyticsRecord<MineEnd> {
    std::string EventId() const override { return "mine_end"; }
    FIELDS(mine_id, action)

    Text mine_id, action;
};

// The whole contest has one id, and action tells its steps apart. Numbers that a step does not
// fill still go out as 0 and exit_round as false, so read them only together with the action.
struct CRUXEvent : AnalyticsRecord<CRUXEvent> {
    std::string EventId() const override { return "crux_contest"; }
    FIELDS(action, crux_id, league_available, league_selected, hero_ids, hero_rarities, hero_stars, hero_types,
           weapon_ids, weapon_levels, weapon_stars, weapon_rarities, weapon_classes, weapon_types, trinket_ids,
           trinket_rarities, trinket_stars, trinket_levels, total_power, num_rounds, multiplier_conditions,
           bonus_levels, leaderboard_id, leaderboard_score, leaderboard_rank, round_score_total, round_boss_kills,
           round_zombie_kills, round_zombie_score, round_score_bonus_1, round_score_bonus_2, round_score_bonus_3,
           skill_points_assigned, times_tapped, abilities_activated, exit_round)

    Text action, crux_id;
    int league_available = 0, league_selected = 0;
    Texts hero_ids, hero_rarities;
    Ints hero_stars;
    Texts hero_types, weapon_ids;
    Ints weapon_levels, weapon_stars;
    Texts weapon_rarities, weapon_classes, weapon_types, trinket_ids, trinket_rarities;
    Ints trinket_stars, trinket_levels;
    int total_power = 0, num_rounds = 0;
    Ints multiplier_conditions, bonus_levels;
    Text leaderboard_id;
    // Scores are 64 bits wide, while ranks, kills and taps are plain ints.
    int64_t leaderboard_score = 0;
    int leaderboard_rank = 0;
    int64_t round_score_total = 0;
    int round_boss_kills = 0, round_zombie_kills = 0;
    int64_t round_zombie_score = 0, round_score_bonus_1 = 0, round_score_bonus_2 = 0, round_score_bonus_3 = 0;
    int skill_points_assigned = 0, times_tapped = 0, abilities_activated = 0;
    bool exit_round = false;
};

// The one record here whose id is not a constant. The id is read from towerName when the event is
// sent, so that field must be filled before Send. It is also listed in FIELDS, so the name goes
// out twice, as the id and as a key.
struct TowerEvent : AnalyticsRecord<TowerEvent> {
    std::string EventId() const override { return towerName.value_or(""); }
    FIELDS(towerName, tower_id, actions, node_def, node_floor, node_type, end_type)

    Text towerName, tower_id, actions;
    int node_def = 0, node_floor = 0;
    Text node_type, end_type;
};

struct RaidEvent : AnalyticsRecord<RaidEvent> {
    std::string EventId() const override { return "raid_action"; }
    FIELDS(raid_id, action)

    Text raid_id, action;
};

// Arrives as raid_debug_event and carries one free text.
struct DefensiveCodedFlowEvent : AnalyticsRecord<DefensiveCodedFlowEvent> {
    std::string EventId() const override { return "raid_debug_event"; }
    FIELDS(defensive_code_flow_message)

    Text defensive_code_flow_message;
};

// Serves several guild actions that fill different fields. Creating or editing a guild fills name,
// description, min_power and type, a rank change fills user_id and title, and a donation or claim
// fills xp. A rank change therefore still carries min_power and xp as 0.
struct GuildEvent : AnalyticsRecord<GuildEvent> {
    std::string EventId() const override { return "guild_action"; }
    FIELDS(guild_id, action, name, description, min_power, type, user_id, title, xp)

    Text guild_id, action, name, description;
    int min_power = 0;
    Text type, user_id, title;
    int xp = 0;
};

// Tiers count from 1, so a reward_tier of 0 means that no reward was claimed. Joining an event
// fills neither the task nor the two numbers.
struct EventProgression : AnalyticsRecord<EventProgression> {
    std::string EventId() const override { return "event_progression"; }
    FIELDS(action, ingame_event_id, type, task, reward_tier, xp_earned)

    Text action, ingame_event_id, type, task;
    int reward_tier = 0, xp_earned = 0;
};

struct PageOpenedEvent : AnalyticsRecord<PageOpenedEvent> {
    std::string EventId() const override { return "page_opened"; }
    FIELDS(page_id, page_type)

    Text page_id, page_type;
};

// Has no price key: what was paid and gained is in the economy change. The rule slot purchase puts
// the slot number into position, and the speed-ups send 0 there.
struct PurchaseItem : AnalyticsRecord<PurchaseItem> {
    std::string EventId() const override { return "purchase_item"; }
    FIELDS(page, currency_type, position)

    Text page, currency_type;
    int position = 0;
};

// The sender puts the same number into the economy change as a gain.
struct NuggetsGenerated : AnalyticsRecord<NuggetsGenerated> {
    std::string EventId() const override { return "nuggets_generated"; }
    FIELDS(nb_nuggets)

    int nb_nuggets = 0;
};

// The summon callback fills pulls with 1 or 10. The payment is a list because a summon may cost
// more than one currency.
struct SummonEvent : AnalyticsRecord<SummonEvent> {
    std::string EventId() const override { return "summon"; }
    FIELDS(type, pulls, payment_type)

    Text type;
    int pulls = 0;
    Texts payment_type;
};

// With no keys the map is empty, so the id and the economy change, if one is given, say
// everything.
struct FindRuleEvent : AnalyticsRecord<FindRuleEvent> {
    std::string EventId() const override { return "find_rule"; }
    FIELDS()
};

// One id covers different items and changes, which item_type and action tell apart. An unset
// replacement is left out, but allocated_nuggets goes out as 0.
struct ModifyItem : AnalyticsRecord<ModifyItem> {
    std::string EventId() const override { return "modify_item"; }
    FIELDS(item_id, item_type, rarity, action, to_level, to_stars, replacement, allocated_nuggets)

    Text item_id, item_type, rarity, action;
    int to_level = 0, to_stars = 0;
    Text replacement;
    int allocated_nuggets = 0;
};

struct SkillUnlockEvent : AnalyticsRecord<SkillUnlockEvent> {
    std::string EventId() const override { return "skill_unlock"; }
    FIELDS(hero_id, hero_type, hero_max_level, hero_stars, skill_id)

    Text hero_id, hero_type;
    int hero_max_level = 0, hero_stars = 0;
    Text skill_id;
};

// Begins with the same five keys as SkillUnlockEvent and adds the level reached and the action.
struct SkillUpgradeEvent : AnalyticsRecord<SkillUpgradeEvent> {
    std::string EventId() const override { return "skill_upgrade"; }
    FIELDS(hero_id, hero_type, hero_max_level, hero_stars, skill_id, skill_to_level, skill_action)

    Text hero_id, hero_type;
    int hero_max_level = 0, hero_stars = 0;
    Text skill_id;
    int skill_to_level = 0;
    Text skill_action;
};

// The three bundle records name bundle_id, bundle_duration and sku alike because one template,
// SendAboutBundle, fills them. A different name in one of them would stop that template from
// compiling.
struct BundleTriggeredEvent : AnalyticsRecord<BundleTriggeredEvent> {
    std::string EventId() const override { return "bundle_triggered"; }
    FIELDS(bundle_id, bundle_duration, sku)

    Text bundle_id;
    int bundle_duration = 0;
    Text sku;
};

struct BundleButtonShownEvent : AnalyticsRecord<BundleButtonShownEvent> {
    std::string EventId() const override { return "bundle_button_shown"; }
    FIELDS(bundle_id, bundle_duration, sku)

    Text bundle_id;
    int bundle_duration = 0;
    Text sku;
};

// Set shown_auto before handing the record to SendAboutBundle, since that call also sends it.
struct BundlePopupShownEvent : AnalyticsRecord<BundlePopupShownEvent> {
    std::string EventId() const override { return "bundle_popup_shown"; }
    FIELDS(bundle_id, bundle_duration, shown_auto, sku)

    Text bundle_id;
    int bundle_duration = 0;
    bool shown_auto = false;
    Text sku;
};

// An advert that was not filled is reported as well, with ad_filled false.
struct AddFillEvent : AnalyticsRecord<AddFillEvent> {
    std::string EventId() const override { return "ad_fill"; }
    FIELDS(ad_filled, ad_placement)

    bool ad_filled = false;
    Text ad_placement;
};

struct SpinWheelEvent : AnalyticsRecord<SpinWheelEvent> {
    std::string EventId() const override { return "spin_wheel"; }
    FIELDS(spin_cost_type)

    Text spin_cost_type;
};

// The map is empty, and the reward, if there was one, is in the economy change.
struct PigeonKillEvent : AnalyticsRecord<PigeonKillEvent> {
    std::string EventId() const override { return "pigeon_kill"; }
    FIELDS()
};

struct RateGame : AnalyticsRecord<RateGame> {
    std::string EventId() const override { return "rate_the_game"; }
    FIELDS(mission_id)

    Text mission_id;
};

// A failed start is worth an event too: the plain flag is sent as false and not dropped.
struct LeanplumSessionStartedEvent : AnalyticsRecord<LeanplumSessionStartedEvent> {
    std::string EventId() const override { return "leanplum_started"; }
    FIELDS(success)

    bool success = false;
};

struct CloudFlowEvent : AnalyticsRecord<CloudFlowEvent> {
    std::string EventId() const override { return "cloud_flow"; }
    FIELDS(cloud_flow_message)

    Text cloud_flow_message;
};

}  // namespace AnalyticsEvents
