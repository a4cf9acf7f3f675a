#pragma once

#include "core/singletons/LoomSingleton.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroShardProgres.h"
#include "heroes/roster/SquadData.h"
#include "rewards/summons/SummonType.h"

class Hero;
class TagList;
class Weapon;
class Zombie;
struct HeroUpgradeEntry;
enum class RibbonType;

// Serves the roster: heroes by id, the price of their stars, and the draws and sums that rewards and screens ask for.
class HeroesManager : public LoomSingleton<HeroesManager> {
public:
    using Roster = OrderedMap<std::string, std::shared_ptr<HeroData>>;

    // With those whom the player has yet to win. The profile holds it, so it is there before this manager.
    static const Roster& heroRoster();
    // Null for an id outside the roster.
    static HeroData* FindHero(std::string_view heroId);

    void LoadHeroUpgrades();
    void RefreshHeroMissionStatus();
    void FillHeroNamesDict();

    // The price of the step from that many stars to one more; null at the top.
    const HeroUpgradeEntry* GetHeroUpgradeData(const HeroData& hero) const;
    const HeroUpgradeEntry* GetHeroUpgradeDataForStars(std::string_view heroId, int stars) const;
    int64_t GetRequiredNumberOfShardsForStars(const HeroData& hero, int stars) const;
    // Those owned and those spent on stars.
    int64_t GetTotalNumberOfShards(const HeroData& hero) const;
    HeroShardProgres GetHeroShardProgress(HeroData& hero) const;

    HeroData* GetRandomUnlockedHeroOfRarity(std::string_view rarity) const;
    List<HeroData*> GetAllHeroesWithTags(const List<std::string>& tags, bool includeNonDroppable = false,
                                         SummonType summonType = SummonType::Undefined) const;
    HeroData* GetRandomHeroWithTags(const List<std::string>& tags, bool includeNonDroppable = false,
                                    SummonType summonType = SummonType::Undefined) const;
    RibbonType GetRibbonType(std::string_view heroId) const;

    static const OrderedMap<std::string, float>& heroPowerRarityBase();
    // Of the strongest unlocked heroes.
    int64_t GetTopHerosBasePower(int topCount) const;
    // Of the whole roster, locked heroes included.
    int64_t GetCollectionPower() const;
    int64_t GetCollectionPower(const List<HeroData*>& heroes) const;

    // Those of the ids that can take the field: known, not named twice, and no more than a party holds.
    static List<std::string> PlaceableHeroes(const List<std::string>& heroIds);
    // For the current mission (heroes/party).
    void PlaceHeroes();
    void PlaceFtueHeroes();
    // The hero's object, bound to its record but unarmed and outside the party.
    static Ref<Hero> CreateHero(std::string_view heroId, GameObject* parent);
    // Makes the hero in a slot of the formation for that many, armed and in the party.
    Ref<Hero> PlaceHero(std::string_view heroId, int partySize, int slot);
    void ShowObstacles(int partySize);
    void DeleteHeroes();
    // Copies what each hero in battle has become into its record.
    void SaveHeroData();

    List<Ref<Hero>> GetLivingHeroes() const;
    // Whom a zombie there goes for; null when all are dead.
    Hero* GetClosestHero(Vec3 zombiePosition);
    Vec3 GetRandomHeroAttackPosition(const Hero* targetHero, const Zombie* zombie) const;
    // Null unless that hero is in the battle with that weapon.
    Weapon* GetWeaponOnHero(const HeroData* heroData, const WeaponData* weaponData) const;
    // The party's mean z.
    float GetZAxisCenter() const;
    // Besides a hero's tags, it knows "Frontline" and "Backline".
    int GetHeroesCountForTag(std::string_view tag) const;
    // Whom a talent of currentHero targets. The list lasts until the next call.
    const List<Hero*>& GetCurrentHerosWithTags(const TagList& tags, Hero* currentHero, Hero* triggerHero);
    // Besides a hero's tags, it knows "All", "Others" and "Alive".
    int GetNumberOfCurrentHerosWithTag(std::string_view tag) const;
    // Null unless the talent's hero is in the battle.
    Hero* GetHeroFromSkillTreeNode(const SkillTreeNode& node) const;

    FIELDS(squadData)

    static constexpr int kMaxPartySize = 4;

    // In slot order; empty outside a battle.
    List<Ref<Hero>> heroesInMission;
    // For a party of k + 1, entry k holds the slots as its children, and the obstacles.
    List<Ref<GameObject>> heroParent;
    List<Ref<GameObject>> heroParentObstacles;
    // Longer in a larger party.
    float stayDeadForXSeconds = 3;
    Ref<SquadData> squadData;
    // By hero id.
    OrderedMap<std::string, std::string> heroNames;

private:
    void OnCreate() override;
    void OnStart() override;
    Routine DelayedInit();

    const List<const HeroUpgradeEntry*>& UpgradesOf(const HeroData& hero) const;
    const HeroUpgradeEntry* FindUpgrade(const HeroData& hero, int stars) const;

    // By rarity.
    OrderedMap<std::string, List<const HeroUpgradeEntry*>> heroUpgrades;
    List<Hero*> heroesWithTags;
    List<Hero*> targetCandidates;
};
