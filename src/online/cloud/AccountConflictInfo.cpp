#include "online/cloud/AccountConflictInfo.h"

#include "engine/base/Strings.h"
#include "engine/platform/Platform.h"
#include "missions/model/MissionManager.h"
#include "online/cloud/CloudBackup.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/session/OnlineManager.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"

namespace {

constexpr std::pair<const char*, std::string AccountConflictInfo::*> kConflictTexts[] = {
    {"playerId", &AccountConflictInfo::playerId},
    {"saveTs", &AccountConflictInfo::saveTs},
    {"timePlayed", &AccountConflictInfo::timePlayed},
    {"currentMission", &AccountConflictInfo::currentMission},
    {"currentStage", &AccountConflictInfo::currentStage},
    {"qsdid", &AccountConflictInfo::qsdid},
    {"device", &AccountConflictInfo::device},
    {"version", &AccountConflictInfo::version},
    {"name", &AccountConflictInfo::name},
    {Hosted::kFileIdKey, &AccountConflictInfo::saveId}};

}  // namespace

AccountConflictInfo AccountConflictInfo::FromLocal(int64_t i_timestamp) {
    const Mission* mission = MissionManager::instance()->GetMostAdvancedStoryMission(false);
    return {.playerId = OnlineManager::PlayerId(),
            .saveTs = std::to_string(i_timestamp),
            .timePlayed = std::to_string(GameStateManager::Instance()->TimePlayed()),
            .currentMission = mission ? mission->missionId() : "",
            .currentStage = mission ? std::to_string(mission->currentLevel()) : "",
            .qsdid = QuillstoneSDK::Instance().Qsdid(),
            .device = CommonUtils::DeviceModel(),
            .version = Platform::kAppVersion,
            .name = GameLoadingManager::instance()->username,
            .saveId = CloudManagerRunner::instance()->backup().lineage().id};
}

AccountConflictInfo AccountConflictInfo::FromStorageMetadata(const Hosted::FileMetadata& i_metadata) {
    AccountConflictInfo info;
    for (const auto& [key, field] : kConflictTexts) info.*field = i_metadata.custom.ValueOr(key);
    info.priority = Strings::TryParse<int>(i_metadata.custom.ValueOr("priority")).value_or(kNormal);
    return info;
}

Hosted::CustomMetadata AccountConflictInfo::ToDictionary() const {
    Hosted::CustomMetadata entries;
    for (const auto& [key, field] : kConflictTexts) {
        if (!(this->*field).empty()) entries.Add(key, this->*field);
    }
    entries.Add("priority", std::to_string(priority));
    return entries;
}
