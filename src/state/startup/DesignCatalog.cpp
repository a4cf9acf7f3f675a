/*
 * Turns rows of the design tables into the maps and lists that the game looks things up in. Guide
 * columns are read side by side by row number, as far as the shortest of them goes. Where a key
 * must be unique, AddUnique throws on a repeat; elsewhere rows with the same key are gathered in a
 * list, or the later row replaces the earlier. RefreshJourneyStartRewards works on the rewards
 * that LoadJourneyStartRewards has made, so it has to come after it.
 */
#include "state/startup/DesignCatalog.h"

#include "core/tables/GuideData.h"
#include "core/tables/HeroTables.h"
#include "core/tables/LiveOpsTables.h"
#include "core/tables/RewardTables.h"
#include "core/tables/TutorialTables.h"
#include "heroes/roster/HeroData.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "rewards/model/Reward.h"
#include "shop/purchases/IAPProduct.h"
#include "state/tuning/GameVars.h"
#include "tutorial/FtueTask.h"

namespace {

// The rows that all these columns of the guide have.
template <class... Columns>
int SharedRows(const Columns&... columns) {
    // Columns of 7, 7 and 6 rows give 6, so an index below the result is valid in each of them.
    return std::min({columns.count()...});
}

template <class Map, class Key>
void AddUnique(Map& map, const Key& key, typename Map::mapped_type value, std::string_view column) {
    // A false from Add means that the key was there already; the error names the column and the
    // key so that the row can be found in the sheet.
    if (!map.Add(key, std::move(value))) throw GameError(Format("the column {0} repeats {1}", column, key));
}

std::shared_ptr<Reward> MakeTaggedReward(RewardType type, const std::string& tag, float value) {
    auto reward = std::make_shared<Reward>();
    reward->rewardType = type;
    reward->tags = {tag};
    reward->value = value;
    return reward;
}

// Builds the three values by rarity for each star level. A level that occurs twice keeps the later
// row, because the whole inner map is assigned.
template <class Number>
void FillRarityStars(OrderedMap<int, DesignCatalog::ByRarity>& table, const List<int>& stars,
                     const List<Number>& common, const List<Number>& rare, const List<Number>& epic) {
    for (int i = 0; i < SharedRows(stars, common, rare, epic); ++i) {
        table[stars[i]] = {{"1Common", static_cast<float>(common[i])},
                           {"2Rare", static_cast<float>(rare[i])},
                           {"3Epic", static_cast<float>(epic[i])}};
    }
}

}  // namespace

void DesignCatalog::LoadHeroes(const HeroesData& table) {
    for (const HeroEntry& row : table.list) {
        if (row.ID.empty()) continue;
        const auto hero = std::make_shared<HeroData>();
        // Only a hero whose guarded load reports success enters the roster.
        if (Errors::Guard(row.ID, [&] { hero->LoadHeroModel(row); })) heroRoster[row.ID] = hero;
    }
}

void DesignCatalog::LoadPigeonAdRewards(const PigeonAdRewardsData& table) {
    for (const PigeonAdEntry& row : table.list) {
        if (row.Reward_Type == RewardType::Invalid) continue;
        const auto reward = MakeTaggedReward(row.Reward_Type, row.Tag, row.Value);
        reward->originalValue = row.Value;
        reward->weight = row.Weight;
        droneRewards[row.Mission_No].push_back(reward);
    }
    // Taken once all rows are in, and sorted because the rows may name missions in any order.
    droneTierSortedList = droneRewards.Keys();
    droneTierSortedList.Sort();
}

void DesignCatalog::LoadFromGuidesheet(const GuideData& guide) {
    LoadMultipliers(guide);
    LoadRuleCosts(guide);
    LoadPowerValues(guide);
    LoadJourneyStartRewards(guide);
    LoadShopRewards(guide);
}

void DesignCatalog::LoadMultipliers(const GuideData& guide) {
    rarities.clear();
    for (int i = 0; i < SharedRows(guide.HeroRarity, guide.Prestige_HR_Mul); ++i) {
        // Rows with a blank rarity are skipped; otherwise a second blank would throw as a repeated
        // key.
        if (!guide.HeroRarity[i].empty())
            AddUnique(rarities, guide.HeroRarity[i], guide.Prestige_HR_Mul[i], "HeroRarity");
    }
    // Zero stars is seeded with a multiplier of 0, so a sheet row for star level 0 would count as
    // a repeat and throw.
    stars = {{0, 0.f}};
    for (int i = 0; i < SharedRows(guide.HeroStarLevel, guide.Prestige_HS_Mul); ++i)
        AddUnique(stars, guide.HeroStarLevel[i], guide.Prestige_HS_Mul[i], "HeroStarLevel");
    weaponEffectIncreases.clear();
    for (int i = 0; i < SharedRows(guide.StatusEffect, guide.ChanceStepIncrease); ++i)
        AddUnique(weaponEffectIncreases, guide.StatusEffect[i], guide.ChanceStepIncrease[i], "StatusEffect");
}

// The cost lists are appended to without clearing, so this expects a catalog that has not been
// filled yet. MissionManager's models must be there first, as the slot numbers are written
// straight into them.
void DesignCatalog::LoadRuleCosts(const GuideData& guide) {
    const auto appendCosts = [&](List<int64_t>& costs, const List<int64_t>& column) {
        // Rule_Up_No only bounds the number of rows; its values are not read, and costs keep the
        // order of the sheet.
        for (int i = 0; i < SharedRows(guide.Rule_Up_No, column); ++i) costs.push_back(column[i]);
    };
    appendCosts(rlManagerData.ruleUpgradeCosts, guide.Upgrade_Cost);
    appendCosts(rlManagerData.ruleSilverUpgradeCosts, guide.Upgrade_Cost_Silver);
    appendCosts(rlManagerData.ruleGoldUpgradeCosts, guide.Upgrade_Cost_Gold);

    for (int i = 0; i < SharedRows(guide.Mission_ID, guide.Rule_Slot_Open); ++i) {
        if (const auto model = MissionManager::instance()->missionModels.ValueOr(guide.Mission_ID[i]))
            model->ruleSlotsUnlock = guide.Rule_Slot_Open[i];
    }
    for (int i = 0; i < SharedRows(guide.Rule_Slot, guide.Sugarloaf_Cost); ++i) {
        // Costs of zero or less are left out, so a position in this list is not a slot number: 0,
        // 300, 100 becomes 100, 300 after the sort.
        if (guide.Sugarloaf_Cost[i] > 0) ruleSlotUnlockCostList.push_back(guide.Sugarloaf_Cost[i]);
    }
    ruleSlotUnlockCostList.Sort();
}

void DesignCatalog::LoadPowerValues(const GuideData& guide) {
    FillRarityStars(weaponRarityStar, guide.Weapon_Rarity_Star, guide.W_1Common, guide.W_2Rare, guide.W_3Epic);
    FillRarityStars(trinketRarityStar, guide.Trinket_Rarity_Star, guide.T_1Common, guide.T_2Rare, guide.T_3Epic);
    for (int i = 0; i < SharedRows(guide.HeroPower_Rarity_Base, guide.Base_Power_Rarity); ++i)
        heroPowerRarityBase[guide.HeroPower_Rarity_Base[i]] = guide.Base_Power_Rarity[i];
}

// Clearing first lets this run again without the earlier days counting as repeats. The rewards are
// new objects, so what was set on the former ones, such as rewardClaimed, is not carried over.
void DesignCatalog::LoadJourneyStartRewards(const GuideData& guide) {
    journeyStartRewards.clear();
    const int days = SharedRows(guide._7DayDay, guide._7DayRewardType, guide._7DayRewardID, guide._7DayRewardValue);
    for (int i = 0; i < days; ++i) {
        const auto reward =
            MakeTaggedReward(guide._7DayRewardType[i], guide._7DayRewardID[i], guide._7DayRewardValue[i]);
        AddUnique(journeyStartRewards, guide._7DayDay[i], reward, "_7DayDay");
    }
}

void DesignCatalog::LoadShopRewards(const GuideData& guide) {
    const int cinemaRows =
        SharedRows(guide.Cinema_Order, guide.Cinema_RewardType, guide.Cinema_RewardTag, guide.Cinema_ItemValue);
    for (int i = 0; i < cinemaRows; ++i) {
        cinemaRewards.push_back(
            MakeTaggedReward(guide.Cinema_RewardType[i], guide.Cinema_RewardTag[i], guide.Cinema_ItemValue[i]));
    }
    const int passRows =
        SharedRows(guide.BattlePass_SKU, guide.BattlePass_RType, guide.BattlePass_RTag, guide.BattlePass_ItemValue);
    // Several rows may share one SKU; their rewards gather in its list in sheet order.
    for (int i = 0; i < passRows; ++i) {
        battlePassRewards[guide.BattlePass_SKU[i]].push_back(
            MakeTaggedReward(guide.BattlePass_RType[i], guide.BattlePass_RTag[i], guide.BattlePass_ItemValue[i]));
    }
}

// Matches rewards to guide rows by position, without looking at the day column, and edits the
// shared Reward objects in place. Days beyond the shortest column keep what they had.
void DesignCatalog::RefreshJourneyStartRewards() {
    const GuideData& guide = GuideData::Get();
    // The second set needs both an initialized messaging service and the switch at 1; otherwise
    // the first set applies.
    const bool secondSet =
        OnlineManager::instance()->IsLeanplumInitalized() && GameVars::sevenDaysRewardsSwitch.Value() == 1;
    const auto& tags = secondSet ? guide._7DayRewardID_V2 : guide._7DayRewardID;
    const auto& types = secondSet ? guide._7DayRewardType_V2 : guide._7DayRewardType;
    const auto& values = secondSet ? guide._7DayRewardValue_V2 : guide._7DayRewardValue;
    const Rewards rewards = journeyStartRewards.Values();
    for (int i = 0; i < SharedRows(rewards, tags, types, values); ++i) {
        rewards[i]->tags = {tags[i]};
        rewards[i]->rewardType = types[i];
        rewards[i]->value = static_cast<float>(values[i]);
    }
}

// With no days loaded this returns true, as all_of holds for an empty range.
bool DesignCatalog::IsJourneyFinished() const {
    return std::ranges::all_of(journeyStartRewards, [](const auto& day) { return day.second->rewardClaimed; });
}

// A stage must be unique within its mission but may recur in others, since each mission starts its
// own map. A mission whose rows are all invalid still gets an empty entry.
void DesignCatalog::LoadGameRewards(const BreadcrumbsData& table) {
    breadcrumbsRewards.clear();
    for (const MissionBreadcrumbsEntry& mission : table.list) {
        if (mission.Mission_ID.empty()) continue;
        NumberedRewards byStage;
        for (const BreadcrumbsEntry& row : mission.list) {
            if (row.Reward_Type == RewardType::Invalid) continue;
            const auto reward = std::make_shared<Reward>();
            reward->rewardType = row.Reward_Type;
            if (!row.Reward_Tag1.empty()) reward->tags.push_back(row.Reward_Tag1);
            reward->InitTag();
            reward->value = reward->originalValue = row.Value;
            reward->missionId = mission.Mission_ID;
            reward->stage = row.Stage;
            AddUnique(byStage, row.Stage, reward, "Stage of " + mission.Mission_ID);
        }
        breadcrumbsRewards[mission.Mission_ID] = std::move(byStage);
    }
}

void DesignCatalog::LoadTasks(const TasksData& table) {
    tasks.clear();
    for (const TaskEntry& row : table.list) {
        // An empty group ends the table here, so rows after it are not read, whereas other loaders
        // skip a blank row and go on.
        if (row.TaskGroupID.empty()) break;
        const auto task = std::make_shared<FtueTask>();
        task->type = row.Type;
        task->tag1 = row.Tag1;
        task->tag2 = row.Tag2;
        task->stringId = row.String_ID;
        task->reward = row.Reward;
        task->order = row.Order;
        tasks[row.TaskGroupID].push_back(task);
    }
    // Sorted once all rows are in, so the sheet need not list the tasks of a group in order.
    for (auto& [group, list] : tasks) list.Sort([](const auto& a, const auto& b) { return a->order < b->order; });
}

void DesignCatalog::LoadIAP(const IAPData& table, std::string_view appIdentifier) {
    sugarloafShopDic.clear();
    for (const IAPEntry& row : table.list) {
        if (row.HC_ID.empty()) continue;
        const auto product = std::make_shared<IAPProduct>();
        product->simpleID = product->InGameID = row.HC_ID;
        // An app identifier of a.b and an HC_ID of c give a.b.c, while simpleID and the map key
        // stay the bare c.
        product->iap_ID = fmt::format("{}.{}", appIdentifier, row.HC_ID);
        product->reffrenceName = row.Title;
        product->amount = row.Amount;
        product->type = row.Type;
        AddUnique(sugarloafShopDic, row.HC_ID, product, "HC_ID");
    }
}

void DesignCatalog::LoadCruxMain(const CruxData& table) {
    for (const CruxEntry& row : table.list)
        cruxInfoList.push_back({row.Tier, row.Mission_ID, row.OffsetStage, row.OffsetGen});
}

// Each row prices six upgrade types of one tier in one currency. Two rows for tier 1 with
// different currencies thus give six entries of two costs each, not twelve entries.
void DesignCatalog::LoadCruxUpgradeCosts(const CruxUpgradesData& table) {
    using enum Crux::UpgradeType;
    cruxUpgradeCosts.clear();
    for (const CruxUpgradeEntry& row : table.list) {
        AddCruxUpgradeCost(row.Tier, eHeroScore, {row.Currency, row.Hero_score});
        AddCruxUpgradeCost(row.Tier, eWeaponScore, {row.Currency, row.Weapon_score});
        AddCruxUpgradeCost(row.Tier, eKillTypeScore, {row.Currency, row.Kill_type_score});
        AddCruxUpgradeCost(row.Tier, eGameDuration, {row.Currency, row.Game_time});
        AddCruxUpgradeCost(row.Tier, eGameSpeed, {row.Currency, row.Game_speed});
        AddCruxUpgradeCost(row.Tier, eHeroStartLevel, {row.Currency, row.Hero_initial_level});
    }
    cruxUpgradeCosts.Sort([](const auto& a, const auto& b) { return a.tier < b.tier; });
}

// The first cost for a pair of tier and type creates its entry, and later ones are added to that
// entry.
void DesignCatalog::AddCruxUpgradeCost(int tier, Crux::UpgradeType type, CurrencyValue cost) {
    const int index =
        cruxUpgradeCosts.FindIndex([&](const auto& each) { return each.tier == tier && each.upgradeType == type; });
    if (index < 0) return cruxUpgradeCosts.push_back({type, tier, {std::move(cost)}});
    cruxUpgradeCosts[index].cost.push_back(std::move(cost));
}

void DesignCatalog::LoadCruxStringsAndIcons(const CruxStringsData& table) {
    for (const CruxStringEntry& row : table.list) {
        // A repeated tag throws here, before the next assignment could replace the earlier icon.
        AddUnique(cruxStringIds, row.Tags, row.String_ID, "Tags");
        cruxRuleIconIds[row.Tags] = row.Icon_ID;
    }
}

void DesignCatalog::LoadStory(const StoryData& table) {
    dialogues.clear();
    for (const StoryEntry& row : table.list) {
        if (row.Mission_ID.empty()) continue;
        // Indexing creates the mission and the placement as needed. Lines stay in table order; the
        // row's Index is stored but not sorted by.
        dialogues[row.Mission_ID][row.Placement].push_back(
            {row.Character_ID, row.Screen_Pos, row.Index, row.String_ID});
    }
}
