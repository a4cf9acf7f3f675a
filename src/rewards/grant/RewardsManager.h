#pragma once

#include <memory>
#include <string>

#include "core/singletons/LoomSingleton.h"
#include "engine/time/DateTime.h"
#include "engine/tween/Curve.h"
#include "rewards/chests/Chest.h"
#include "rewards/model/Reward.h"

class Camera;
class Mission;
class TopMenu;
class TrinketInstance;
class WeaponData;
class Zombie;
struct DamageInformation;
struct Notification;

// How large the pickups of one currency are.
struct CurrencyProperties {
    std::string currencyId;
    Vec3 currencyScale{1};

    FIELDS(currencyId, currencyScale)
};

// The reward side of play, in the game scene. Whatever the player is paid goes through CollectReward. Each group of
// operations below has a source file of its own.
class RewardsManager : public LoomSingleton<RewardsManager> {
public:
    using StageRewards = OrderedMap<int, std::shared_ptr<Reward>>;

    // Seconds that a pickup takes to land, and later to reach the counter.
    static constexpr float kDropDuration = 0.75f;

    // RewardGrant.cpp

    // Pays it unless it is claimed already. False when there is no hero, weapon, trinket or chest to be had for its
    // tags, and then it stays unclaimed. doNotClaim is for a record that pays more than once.
    bool CollectReward(Reward& reward, bool doNotClaim = false, SummonType type = SummonType::Feature_Hero);
    void RefreshRosters();
    // Makes a reward that names a draw name what was drawn, without paying it. False when there is nothing to be had.
    static bool DrawReward(Reward& reward, SummonType type = SummonType::Standard_Hero);
    static std::string GetRandomBlueprint();
    static std::string GetRandomScrap();
    static std::shared_ptr<Chest> NewChest(std::string_view chestType,
                                           RandomizedOption randomized = RandomizedOption::None);

    // RewardVocabulary.cpp

    static RewardType GetRewardTypeFromTagString(std::string_view tagString);
    static std::string GetDefaultTagForRewardType(RewardType rewardType);
    static bool RewardIsRaidCash(const Reward& reward);
    // In the player's language; empty when there is no such text.
    static std::string GetRewardName(const Reward& reward);
    static std::string GetRewardDescription(const Reward& reward);

    // RewardsManager.cpp: stage rewards, or breadcrumbs, and gifts.

    // By stage, with the player's bonuses. Null for a mission that has none.
    const StageRewards* GetRewardsForMission(std::string_view missionId);
    void RecalculateBreadcrumbRewards();
    void CollectBreadcrumbReward(std::string_view missionid, int level, bool silent = false);
    // For when the mission's end story is over.
    void ShowHeroPopupIfNeeded(std::string_view missionid);
    // Pays at once. The popup waits for the map.
    void AddGift(RewardList rewards);
    // Shows the oldest gift that waits.
    void CheckGiftPopups();

    // These are kept with the save.
    static DateTime& lastNuggetCollectionTime();
    static DateTime& marketShopAdTime();
    static DateTime& birdShopAdTime();

    // Nuggets.cpp: the generator, and what cashing in a mission pays.

    int maxNuggets() const;
    float minutesPerNugget() const { return minutesPerNugget_; }
    // Accrued and not yet collected. 0 without the server's time.
    float GetOfflineNuggets();
    // Takes the whole ones, and leaves the fraction to go on growing.
    void CollectNuggets();
    TimeSpan GetTimeUntilNextNugget(float crtNuggets) const;
    int GetNuggetCompensationValue() const;
    bool IsEligibleForNuggetsCompensation() const;
    void NuggetsCompensationReceived();
    int64_t GetPrestigeNuggetsReward(int stage, const Mission& currMission) const;
    int64_t GetMissionFinishedNuggetsReward(const Mission& mission) const;
    // These are of the battle under way, and 0 without one.
    int64_t GetPrestigeNuggetsReward() const;
    float GetHeroMultiplier() const;
    GVNumber GetStageReward() const;
    int64_t GetNuggetsDropValueFromBoss() const;

    // pickups/BattleGold.cpp

    // `dmgInfo` is the killing hit, or null. `fromTap` pays a tenth, for the developers' gold on tap.
    void GiveRewardForZombie(Zombie* zombie, const DamageInformation* dmgInfo, bool fromTap = false);
    // The ordinary reward of a kill, without asking the rule set.
    void PayForZombie(Zombie* zombie, const DamageInformation* dmgInfo, bool fromTap);
    int64_t GetTokensDropValueFromBoss() const;

    // pickups/Pickups.cpp. Pickups are only the sight of what has been paid already.

    void DropObjectsOnTheGround(GameObject* pickupTemplate, int nbObjects, Vec3 fromPosition,
                                float duration = kDropDuration);
    void DropCurrencyOnTheGround(std::string_view currencyId, int nbObjects, Vec3 fromPosition,
                                 float duration = kDropDuration);
    // Sends the pickups near that point of the screen to the counter. False when there are none.
    bool CheckCoinClick(Vec2 clickPos);
    void CollectAllCoins();
    // Pickups fly to the point of the battlefield that lies behind that part of the interface.
    void AimCoinsAt(const Transform& counter);
    int droppedObjectCount() const { return droppedObjectList.count(); }

    FIELDS(goldDropCurves, goldCoin, goldCoinBoss, tokenBonus, nuggetsBonus, crux1Bonus, crux2Bonus,
           defaultCurrencyTemplate, currencyTemplates, scalableCurrenciesList, minutesPerNugget_)

    Ref<GameObject> goldCoin, goldCoinBoss, tokenBonus, nuggetsBonus, crux1Bonus, crux2Bonus;
    // The battle's top bar sets it.
    Ref<TopMenu> topMenu;

    // What the player had just before the last grant: whether each hero was unlocked, and the gear by instance id.
    OrderedMap<std::string, bool> heroRoster;
    OrderedMap<int, std::shared_ptr<WeaponData>> weaponRoster;
    OrderedMap<int, std::shared_ptr<TrinketInstance>> trinketRoster;

private:
    struct DroppedObject {
        Ref<GameObject> object;
        RoutineHandle flight;
    };

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

    bool Pay(Reward& reward, SummonType type);
    bool OpenChests(const Reward& reward);
    static void CheckMarketRewards();
    // By mission id. The registry holds them, for the missions' saves.
    static OrderedMap<std::string, StageRewards>& breadcrumsRewards();
    void HandleCacheInvalidationEvent(const Notification&) { rewardsUpToDate = false; }
    void PayStageReward(Mission& mission, const std::shared_ptr<Reward>& reward);
    void RollForBossTokens(Vec3 position);

    void PreparePickups();
    void Drop(Ref<GameObject> object, Vec3 fromPosition, float duration);
    void SendToCounter(const DroppedObject& dropped);
    Routine FlyDroppedObject(Ref<GameObject> object, Vec3 fromPosition, Vec3 ground, float duration);
    Routine MoveToTop(Vec3 finalPos, float time, Ref<GameObject> obj);

    // The first shapes the hop of a pickup.
    List<Curve> goldDropCurves;
    Ref<GameObject> defaultCurrencyTemplate;
    List<Ref<GameObject>> currencyTemplates;
    List<CurrencyProperties> scalableCurrenciesList;
    float minutesPerNugget_ = 60;

    // By currency id.
    OrderedMap<std::string, Ref<GameObject>> currencyTemplateMap;
    OrderedMap<std::string, Vec3> scalableCurrenciesDict;
    List<DroppedObject> droppedObjectList;
    Vec3 coinDestination{0};

    List<std::string> chestsBeingOpened;
    List<RewardList> currentGifts;
    bool rewardsUpToDate = false;
    // The id of the mission whose end story comes before its new hero's popup.
    std::string missionUnlockedAHeroAfterStoryScreen;
};
