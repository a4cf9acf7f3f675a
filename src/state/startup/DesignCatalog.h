#pragma once

#include <memory>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/time/DateTime.h"
#include "heroes/rules/RulesManagerData.h"
#include "liveops/tournament/CruxInfo.h"
#include "tutorial/Dialogue.h"

class FtueTask;
class HeroData;
class IAPProduct;
class MarketItemHolder;
class Reward;
struct BreadcrumbsData;
struct CruxData;
struct CruxStringsData;
struct CruxUpgradesData;
struct GuideData;
struct HeroesData;
struct IAPData;
struct PigeonAdRewardsData;
struct StoryData;
struct TasksData;
enum class WeaponEffectType;

// The half of the registry that the loading steps build from the design tables. A key that a table repeats where it
// must be unique throws.
class DesignCatalog {
public:
    using Rewards = List<std::shared_ptr<Reward>>;
    using NumberedRewards = OrderedMap<int, std::shared_ptr<Reward>>;
    using ByRarity = OrderedMap<std::string, float>;
    using MarketItems = OrderedMap<std::string, std::shared_ptr<MarketItemHolder>>;

    void LoadHeroes(const HeroesData& table);
    void LoadPigeonAdRewards(const PigeonAdRewardsData& table);
    void LoadFromGuidesheet(const GuideData& guide);
    void LoadJourneyStartRewards(const GuideData& guide);
    void LoadGameRewards(const BreadcrumbsData& table);
    void LoadTasks(const TasksData& table);
    void LoadIAP(const IAPData& table, std::string_view appIdentifier);
    void LoadCruxMain(const CruxData& table);
    void LoadCruxUpgradeCosts(const CruxUpgradesData& table);
    void LoadCruxStringsAndIcons(const CruxStringsData& table);
    void LoadStory(const StoryData& table);

    // Takes what each day pays from the set of rewards that the server has chosen. Claims stay.
    void RefreshJourneyStartRewards();
    bool IsJourneyFinished() const;

    MarketItems& marketRewards() { return allMarketRewards["Regular"]; }
    MarketItems& peaceMarketRewards() { return allMarketRewards["Peace"]; }
    MarketItems& pityMarketRewards() { return allMarketRewards["Pity"]; }

    OrderedMap<std::string, std::shared_ptr<HeroData>> heroRoster;
    ByRarity heroPowerRarityBase;
    // Prestige multipliers, by a hero's rarity and by its stars.
    ByRarity rarities;
    OrderedMap<int, float> stars;

    OrderedMap<WeaponEffectType, float> weaponEffectIncreases;
    // By stars.
    OrderedMap<int, ByRarity> weaponRarityStar;
    OrderedMap<int, ByRarity> trinketRarityStar;

    RulesManagerData rlManagerData;
    // Ascending.
    List<int> ruleSlotUnlockCostList;

    // By day.
    NumberedRewards journeyStartRewards;
    Rewards cinemaRewards;
    // By product id.
    OrderedMap<std::string, Rewards> battlePassRewards;
    // By mission number; the list holds those numbers, ascending.
    OrderedMap<int, Rewards> droneRewards;
    List<int> droneTierSortedList;
    // By mission id, and then by stage.
    OrderedMap<std::string, NumberedRewards> breadcrumbsRewards;

    // By group.
    OrderedMap<std::string, List<std::shared_ptr<FtueTask>>> tasks;
    // By mission id, and then by placement.
    OrderedMap<std::string, OrderedMap<std::string, List<Dialogue>>> dialogues;

    List<Crux::CruxInfo> cruxInfoList;
    // By ascending tier.
    List<Crux::CruxUpgradeCost> cruxUpgradeCosts;
    // By the tag of a tournament rule.
    OrderedMap<std::string, std::string> cruxStringIds;
    OrderedMap<std::string, std::string> cruxRuleIconIds;

    OrderedMap<std::string, std::shared_ptr<IAPProduct>> sugarloafShopDic;
    OrderedMap<std::string, MarketItems> allMarketRewards;
    OrderedMap<std::string, DateTime> marketTimers{
        {"refreshMarketAt", {}}, {"refreshPityMarketAt", {}}, {"refreshPeaceMarketAt", {}}};

private:
    void LoadMultipliers(const GuideData& guide);
    void LoadRuleCosts(const GuideData& guide);
    void LoadPowerValues(const GuideData& guide);
    void LoadShopRewards(const GuideData& guide);
    void AddCruxUpgradeCost(int tier, Crux::UpgradeType type, CurrencyValue cost);
};
