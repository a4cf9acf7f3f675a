/*
 * Gathers the player's profile from the game's managers and sends it to the server. CanRun has to
 * hold first, because the gathering uses those managers without testing them. The upload sets its
 * own fields, then lets Measure fill in the standing it inherits, and succeeds only if the server
 * accepts it.
 */
#include "online/session/UploadProfileOperation.h"

#include "engine/platform/Device.h"
#include "engine/platform/Platform.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/model/MissionManager.h"
#include "missions/model/MissionStateProcessor.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/session/GvOnlineClientApi.h"
#include "online/session/OnlineManager.h"
#include "state/startup/GameLoadingManager.h"

void PlayerStanding::Measure() {
    // One limit for heroes, weapons and trinkets, so that the three powers are measured alike:
    // each is asked for with a count of 10.
    constexpr int kBestCounted = 10;
    const GameLoadingManager& profile = *GameLoadingManager::instance();
    sugarloafs = profile.grInventory.ValueOr(ItemIds::kSugarloaf);
    tokens = profile.grInventory.ValueOr(ItemIds::kToken);
    nuggets = profile.grInventory.ValueOr(ItemIds::kNugget);
    verified_purchases_count = profile.validatedPurchases;
    failed_purchases_count = profile.failedPurchases;
    missions_completed = MissionManager::instance()->CountFinishedMissions();
    last_completed_mission = MissionStateProcessor::lastCompletedMission;
    hero_power = HeroesManager::instance()->GetTopHerosBasePower(kBestCounted);
    weapon_power = WeaponsManager::instance()->GetTopWeaponsPower(kBestCounted);
    trinket_power = TrinketsManager::GetTopTrinketsPower(kBestCounted);
    os_version = Device::current().operatingSystem;
    client_version = Platform::kAppVersion;
}

// The managers are tested for existence, but the trinkets are read through static members, so a
// filled model list is the sign that they are loaded.
bool UploadProfileOperation::CanRun() {
    return MissionManager::exists() && InventoryManager::exists() && HeroesManager::exists() &&
           WeaponsManager::exists() && GameLoadingManager::exists() && !TrinketsManager::trinketModels.empty();
}

Task<bool> UploadProfileOperation::GvOnlineApiCall() {
    const GameLoadingManager& profile = *GameLoadingManager::instance();
    // The hosted service's own id for the user comes first; the one kept in OnlineManager serves
    // only when there is none. The inherited standing can't be named in this initialiser and is
    // still at its defaults afterwards.
    UploadProfileRequest request{.firebase_id = CloudManagerRunner::instance()->HostedUserId().value_or(
                                     OnlineManager::instance()->serverFirebaseId),
                                 .name = profile.username,
                                 .avatar = profile.avatar,
                                 .clock_sync_issue_counter = profile.timeSaveObject.diffCounter,
                                 .player_power = HeroesManager::instance()->GetCollectionPower(),
                                 .ltv_value = InventoryManager::instance()->GetCurrentLTVValue(),
                                 .language = OnlineManager::GetLocaleCountry()};
    // Must come before the sending, or the server would be told of zero tokens, missions and
    // powers.
    request.Measure();
    co_return (co_await GvOnlineClientApi::UploadProfile(request)).accepted;
}
