#pragma once

#include <string>
#include <string_view>

#include "core/singletons/LoomSingleton.h"

// The one manager that the entry scene starts with. It boots the game, restarts it when asked to by
// OnGameRequiresRestart, and owns the cloud save in between.
class CloudManagerRunner : public LoomSingleton<CloudManagerRunner> {
public:
    static constexpr std::string_view saveFileName = "gdata";

    // Where a crash reporter would hook in.
    static void BugsnagInit() {}
    static void BugsnagSetContext(std::string_view contextName,
                                  const OrderedMap<std::string, std::string>& metadata = {}) {}
    static void BugsnagEnableVerboseLogging() {}
    static void BugsnagSendTestError() {}

    // Starts the game over, as on a new device.
    void DeleteLocalSave();

    // Pending(cloud): also the two providers, the server-flag check, and their logout in DeleteLocalSave.
    void UploadCloud(const std::string& i_data, int64_t i_saveTs) {}
    std::optional<std::string> HostedUserId() const { return std::nullopt; }
    bool CloudSaveFlowResolved() const { return true; }
    bool accountConflictInProgress = false;

    FIELDS(externalGameObjectSingletons)

private:
    void OnCreate() override;

    Routine LoadNextScene();
    void LoadGameStateManager();
    // Pending(cloud)
    Routine InitializeFirebase() { co_return; }

    void OnGameRequiresRestart();
    Routine RestartGame();
    static void DestroyGameObject(std::string_view i_name);

    // The names of objects that are kept across scenes, but not across a restart.
    List<std::string> externalGameObjectSingletons;
};
