#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "heroes/gear/TrinketInstance.h"

// The registry of trinket designs and owned trinkets, and what is done with the latter: creating, equipping,
// scrapping, and choosing among them.
class TrinketsManager {
public:
    TrinketsManager() = delete;

    static void LoadTrinketModels();
    // Null, or empty, when there is none.
    static TrinketModel* GetTrinketModel(std::string_view id);
    static std::string GetTrinketIDFromNumber(int number);
    static bool TrinketExists(std::string_view id) { return trinketModels.Contains(id); }
    static RibbonType GetRibbonType(std::string_view trinketId);
    // No tags match nothing.
    static List<TrinketModel*> GetDroppableTrinketsWithTags(const List<std::string>& tags);
    // A tag that is a model's id gives that model, whether or not it drops.
    static TrinketModel* GetRandomTrinketWithTags(const List<std::string>& tags);

    // Null for an unknown id.
    static TrinketInstance* GetTrinketInstance(int id);
    static TrinketInstance* CreateNewTrinket(std::string_view trinketId);
    static bool TooManyTrinkets();

    static const OrderedMap<std::string, GearUpgradeRows>& trinketUpgrades();
    static const GearUpgradeRows& GetTrinketUpgradeData(const TrinketInstance& trinket);
    static GVNumber GetBaseHealthUpgrade(const TrinketInstance& trinket) { return trinket.GetUpgradeMultiplier(); }
    static GVNumber GetNextBaseHealthUpgrade(const TrinketInstance& trinket) {
        return trinket.GetNextUpgradeMultiplier();
    }
    static bool CanUpgradeTrinket(const TrinketInstance* trinket) { return trinket && trinket->CanUpgrade(); }
    static bool CanEvolveeTrinket(const TrinketInstance* trinket) { return trinket && trinket->CanEvolve(); }

    static const std::string& GetScrapType(const TrinketInstance& trinket) { return trinket.currentRow().scrapType; }
    // The refund without and with the scrap bonus.
    static ItemCounts GetBaseCostUpgrade(const TrinketInstance& trinketInstance);
    static ItemCounts GetScrapValue(const TrinketInstance& trinket);
    // Whoever still needs the record afterwards must hold its shared_ptr.
    static void ScrapTrinket(TrinketInstance& trinket);

    // In the active game mode. An id outside the roster only takes the trinket off.
    static void EquipTrinketOnHero(std::string heroId, TrinketInstance& i_trinket);
    static void UnequipTrinket(TrinketInstance& i_trinket) { i_trinket.UnequipFromHero(); }
    // Gives that mode the main mode's loadout.
    static void ResetGameMode(HeroGameModeEnum i_gameMode);
    // Makes the trinkets and the heroes' slots agree on who holds what.
    static void ParseEquippedTrinketsForError(HeroGameModeEnum i_gameMode);

    static bool IsAvailableInInventory(const TrinketInstance& i_trinketInstance, TrinketType i_trinketType);
    // What auto-equip should put into that slot; null when it should leave the slot alone.
    static TrinketInstance* GetMostPowerfullTrinket(HeroData& heroData, TrinketType type);
    static bool IsBetterTrinketAvailable(const TrinketInstance& trinket);
    static bool AnyUnequipedTrinket(TrinketType type);
    static int64_t GetTopTrinketsPower(int topCount);

    static inline OrderedMap<std::string, std::shared_ptr<TrinketModel>> trinketModels;
    // By instance id, from 1.
    static inline OrderedMap<int, std::shared_ptr<TrinketInstance>> trinketCollection;

private:
    static void LoadTrinketAbilities();
};
