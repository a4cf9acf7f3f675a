/*
 * Holds the typed delegates by which one feature announces a change and others react without
 * knowing who raised it. A listener registers itself together with a method, the poster notifies
 * the delegate with a payload, and the listener unregisters when it goes out of use, as
 * LanguageListener does in its OnEnable and OnDisable. The delegates are inline variables, so the
 * source files that include this header share the same objects rather than each having a copy.
 */
#pragma once

#include <string>

#include "core/events/CallbackGenerics.h"

// A declared name is enough here, since the delegates pass these types by pointer or reference. A
// source file that reads a payload's members has to include the definition itself.
class HeroData;
class IAPProduct;
class MiningMission;
class Mission;
class QueueInterface;
class Reward;
class Rule;
class TrinketInstance;
class WeaponData;
struct ChestSummonInfo;
struct CurrencyChange;
// A scoped enum declared without an underlying type is an int and is complete from here on, so it
// can be passed and stored by value. A definition that named another underlying type would not
// match this declaration.
enum class ContentKeysEnum;
enum class RuleTab;

namespace Crux {
struct CruxInfo;
enum class UpgradeType;
}  // namespace Crux
namespace Gravewild::Events {
struct EventModel;
struct RewardModel;
struct TaskModel;
enum class ETasks;
}  // namespace Gravewild::Events
namespace GvOnline {
struct Flag;
struct LeaderboardScore;
struct Tournament;
}  // namespace GvOnline
namespace TowerEvent {
class Node;
}

// The typed events through which features tell each other of changes. A payload is the live object: handlers read it
// at once and do not keep the pointer.
namespace GlobalCallbacks {

// Identifies a task by values alone. It holds no pointer to a live object, so a handler may copy
// it and keep the copy.
struct TaskUniqueId {
    std::string eventId;
    Gravewild::Events::ETasks kind;
    int number;
};

// Joins two pointers into one argument. The record owns neither object, and copying it copies only
// the pointers, so a copy must not be kept either.
struct EventRewardClaimed {
    Gravewild::Events::RewardModel* rewardDescriptor;
    Gravewild::Events::EventModel* eventDescriptor;
};

inline GenericVoidDelegate<const TaskUniqueId&> OnTaskProgressed;
// Hands over the task's model, where OnTaskProgressed hands over its id, so a handler for one does
// not fit the other.
inline GenericVoidDelegate<Gravewild::Events::TaskModel*> OnTaskProgressClaimed;
inline GenericVoidDelegate<Gravewild::Events::EventModel*> OnEventCompleted;
inline GenericVoidDelegate<ContentKeysEnum> OnContentRefreshed;
// Handlers read the poster's own list through the reference and copy the entries that they need
// later.
inline GenericVoidDelegate<const List<GvOnline::LeaderboardScore>&> OnCruxLeaderboardRefreshed;
inline GenericVoidDelegate<const EventRewardClaimed&> OnEventRewardClaimed;
// Carries the model of one event, whereas OnEventsExpired carries a list of ids. They are separate
// objects: a listener on one hears nothing of the other.
inline GenericVoidDelegate<Gravewild::Events::EventModel*> OnEventExpired;
inline GenericVoidDelegate<const List<std::string>&> OnEventsExpired;     // Event ids.
inline GenericVoidDelegate<const List<std::string>&> OnEventsDiscovered;  // Event ids.
// Without a payload, a handler has to look up the state that it needs.
inline EmptyVoidDelegate OnShowEventUI;
inline EmptyVoidDelegate OnEventTabEntryPressed;
// This and the five weapon events after it share one signature. One method can therefore serve
// several of them, but its argument does not tell which was raised.
inline GenericVoidDelegate<WeaponData*> OnWeaponCreated;
inline GenericVoidDelegate<WeaponData*> OnWeaponUpgraded;
inline GenericVoidDelegate<WeaponData*> OnWeaponEvolved;
inline GenericVoidDelegate<WeaponData*> OnWeaponScrapped;
inline GenericVoidDelegate<WeaponData*> OnWeaponEquipped;
inline GenericVoidDelegate<WeaponData*> OnWeaponUnequipped;
inline GenericVoidDelegate<Reward*> OnMarketItemPurchased;
inline GenericVoidDelegate<const ChestSummonInfo&> OnChestSummoned;
inline EmptyVoidDelegate OnSummonManagerRefrshed;
inline GenericVoidDelegate<TrinketInstance*> OnTrinketCreated;
inline GenericVoidDelegate<TrinketInstance*> OnTrinketUpgraded;
inline GenericVoidDelegate<TrinketInstance*> OnTrinketEquipped;
inline GenericVoidDelegate<TrinketInstance*> OnTrinketUnequip;
inline GenericVoidDelegate<TrinketInstance*> OnTrinketEvolved;
inline GenericVoidDelegate<TrinketInstance*> OnTrinketScrapped;
inline GenericVoidDelegate<HeroData*> OnHeroEvolved;
inline GenericVoidDelegate<const std::string&, int> OnHeroShardsAdded;  // Hero id, shards added.
inline GenericVoidDelegate<Rule*> OnRuleUnlocked;
inline GenericVoidDelegate<Rule*> OnRuleShuffled;
inline GenericVoidDelegate<Rule*> OnRuleUpgraded;
// Success and failure are separate events with the same payload, so a listener that waits for the
// outcome registers on both.
inline GenericVoidDelegate<IAPProduct*> OnIapItemPurchased;
inline GenericVoidDelegate<IAPProduct*> OnIapItemFailed;
inline EmptyVoidDelegate OnGameRequiresRestart;
// Before a save that cannot wait, as on a pause: pay what the game still owes the player. True when the game then ends.
inline GenericVoidDelegate<bool> OnDebtsDue;
inline EmptyVoidDelegate OnLocalNotificationsWillSchedule;
inline GenericVoidDelegate<Mission*> OnOfflineMissionProgressed;
inline GenericVoidDelegate<Mission*> OnActiveMissionProgressed;
inline EmptyVoidDelegate OnOfflineProgressionSpeedupStatusChanged;
inline EmptyVoidDelegate CinemaAdWatched;
inline EmptyVoidDelegate AvatarChanged;
inline EmptyVoidDelegate OnEventsHaveSomethingToClaim;
// Locale::SetLocale raises this after it has loaded the new table and stored the code, so a
// handler can call Locale::GetString at once and gets the new texts.
inline GenericVoidDelegate<const std::string&> OnLanguageChanged;  // Language code.
inline EmptyVoidDelegate OnNameChanged;
inline GenericVoidDelegate<MiningMission*> OnMineStarted;
inline GenericVoidDelegate<GvOnline::Tournament*> OnTournamentExpired;
inline EmptyVoidDelegate OnAnotherDeviceLoggedIn;
// Being called does not by itself mean success: a handler has to test the argument.
inline GenericVoidDelegate<bool> OnLeanplumInitialized;  // Success.
inline EmptyVoidDelegate OnShowCruxMenu;
inline GenericVoidDelegate<Crux::UpgradeType> OnCruxStatUpgraded;
inline EmptyVoidDelegate OnNewsRefreshed;
inline EmptyVoidDelegate OnPremiumPassPurchased;
inline EmptyVoidDelegate OnServerTimeRetrieved;
inline EmptyVoidDelegate OnDailyServerReset;
inline EmptyVoidDelegate OnOffineIconActivated;
inline GenericVoidDelegate<Crux::CruxInfo*> OnCruxStarted;
inline GenericVoidDelegate<const CurrencyChange&> OnCurrencyChanged;
inline EmptyVoidDelegate OnTowerIsAboutToExpire;
inline GenericVoidDelegate<const std::string&, const std::string&> OnTowerIsAboutToExpireWithParameters;
inline EmptyVoidDelegate OnTowerExpired;
inline GenericVoidDelegate<TowerEvent::Node*> OnTowerNodeFinished;
inline EmptyVoidDelegate OnGraphUpdateNodes;
inline GenericVoidDelegate<int> OnVipLevelUp;
inline EmptyVoidDelegate OnRulesPopupClosed;
inline EmptyVoidDelegate OnPopupOpen;
inline EmptyVoidDelegate OnPopupClosed;
inline GenericVoidDelegate<QueueInterface*> OnInterfaceOpen;
inline GenericVoidDelegate<QueueInterface*> OnInterfaceClosed;
inline EmptyVoidDelegate OnLoginComplete;
inline EmptyVoidDelegate OnZeppelinSuccessfulCharge;
inline EmptyVoidDelegate OnZombieSpinnerPull;
inline GenericVoidDelegate<int> OnRaidNodeComplete;  // Highest completed node.
inline EmptyVoidDelegate OnRaidJoin;
inline GenericVoidDelegate<bool> OnHeroRaidCooldownReduction;
inline EmptyVoidDelegate OnHeroMenuOpened;
inline EmptyVoidDelegate OnHeroMenuClosed;
inline EmptyVoidDelegate OnGoToHeroLocation;
inline GenericVoidDelegate<const std::string&> OnMissionFinished;  // Mission id.
inline EmptyVoidDelegate OnWeaponDetailsMenuClose;
inline EmptyVoidDelegate OnTrinketDetailsMenuClose;
inline GenericVoidDelegate<const std::string&> OnCharacterUnlock;  // Hero id.
inline GenericVoidDelegate<RuleTab, bool> OnRuleTabUpdate;
inline EmptyVoidDelegate OnAvatarPopupClose;
inline EmptyVoidDelegate OnIapItemsAvailable;
// Has the signature of OnContentRefreshed but is an object of its own, so a listener to both
// registers twice.
inline GenericVoidDelegate<ContentKeysEnum> ContentManagerHasRefreshedDueToSchedulingUpdate;
inline EmptyVoidDelegate OnDonationComplete;
inline GenericVoidDelegate<const GvOnline::Flag&> OnServerFlagRefresh;

}  // namespace GlobalCallbacks
