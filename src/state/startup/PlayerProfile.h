#pragma once

#include <memory>
#include <string>

#include "core/numbers/GVNumber.h"
#include "core/time/TimerUtility.h"
#include "heroes/wallet/Inventory.h"
#include "online/flags/FlagVariableSave.h"
#include "state/save/ContentSave.h"
#include "tutorial/FtueType.h"

class Powerup;
class WeaponData;
struct PigeonDailyShinesSave;
struct TobSaveObject;
enum class EStatus;
enum class TutorialName;
enum class TutorialState;
namespace Crux {
struct CruxSaveObject;
}

// Marks of migrations that must happen only once.
enum class GeneralFlags { eResetMarket_upd4 = 1, eHeroRosterV2 = 2 };

// Which local notifications the player wants.
struct NotificationSettings {
    bool userPolicyAccepted = false;
    bool expecitionsOn = false;
    bool progressionOn = false;
    bool missionsOn = false;
    bool zeppelinOn = false;
    bool freeRewardsOn = false;
    bool nuggetGeneratorOn = false;
};

// A text that goes into every save under its key.
struct HackToCrashOldSaves {
    std::string Key;
    std::string Value;
};

struct MarketInfo {
    DateTime marketEndDate;
    bool hasBeenDiscovered = false;
};

struct ActiveBundleData {
    DateTime activationDate;
    int nbPurchases = 0;
};

// The half of the registry that the save fills. Managers use these members as their live state, and the next save is
// made from them.
struct PlayerProfile {
    void SetFlag(GeneralFlags flag) { generalFlags |= static_cast<int>(flag); }
    bool HasFlag(GeneralFlags flag) const { return (generalFlags & static_cast<int>(flag)) != 0; }

    // Identity and settings.
    std::string username;
    // A hero id.
    std::string avatar;
    bool soundOn = true;
    bool musicOn = true;
    bool batterySaver = true;
    NotificationSettings notificationSettings;
    bool LegalPass_v0 = false;
    bool userHasRatedTheGameFlag = false;
    // Starts over at every launch.
    int cloudLoginReminderIndex = 0;
    FlagVariableSave serverFlags;
    int generalFlags = 0;
    TimerUtilitySaveObject timeSaveObject;
    List<HackToCrashOldSaves> crashOldSaves;

    // Possessions: by item id, by mission id, by instance id and by mission id.
    OrderedMap<std::string, ProtectedLong> grInventory;
    OrderedMap<std::string, Inventory> gameInventories;
    OrderedMap<int, std::shared_ptr<WeaponData>> wpData;
    OrderedMap<std::string, GVNumber> prestigeDictionary;
    ProtectedInt purchasedRuleSlots;
    // By type, and then by the mission that it was activated in.
    OrderedMap<std::string, OrderedMap<std::string, std::shared_ptr<Powerup>>> activePowerups;
    TimeInterval zeppelinTime;

    // Guidance.
    FtueProgress ftueProgess;
    bool ftueHeroesInitialized = false;
    int ftueTaskIndex = 0;
    int nbTimesUsedFightBossButton = 0;
    int rateUsCounter = 0;
    OrderedMap<TutorialName, TutorialState> tutorialStates;
    OrderedMap<uint32_t, int> schemaCounters;
    OrderedMap<std::string, EStatus> goalsStatus;
    bool tutorialChangeName = false;

    // Purchases and adverts.
    float ltvValue = 0;
    ProtectedInt validatedPurchases;
    ProtectedInt failedPurchases;
    ProtectedInt addedPurchases;
    int currentCinemaIndex = 0;
    int totalAdsWatched = 0;
    DateTime lastInterstitialShowTime;
    DateTime clientMarketEndDate;
    OrderedMap<std::string, MarketInfo> savedMarketsInformation;
    std::string pendingDealsOrBundlesID;
    // The run in which that deal was on sale.
    int64_t pendingDealRun = 0;
    List<std::string> invalidBundleGroups;
    OrderedMap<std::string, ActiveBundleData> activeBundleData;

    // Scheduled content and live events.
    ContentSaveMaps wheelDiskSaves;
    ContentSaveMaps interstitialSave;
    ContentSaveMaps marketDiskSaves;
    ContentSaveMaps dealDiskSaves;
    ContentSaveMaps contestDiskSaves;
    ContentSaveMaps donationDiskSaves;
    SaveOwner raidSave;
    std::shared_ptr<Crux::CruxSaveObject> cruxSave;
    std::shared_ptr<TobSaveObject> tobSave;
    std::shared_ptr<TobSaveObject> towerOfDoomSave;
    std::shared_ptr<PigeonDailyShinesSave> pigeonDailyShinese;
    DateTime lastJourneyRewardCollected;
};
