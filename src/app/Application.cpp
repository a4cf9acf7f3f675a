#include "app/Application.h"

#include "engine/platform/Platform.h"
#include "engine/platform/Settings.h"
#include "engine/routines/Workers.h"
#include "engine/scene/Scenes.h"

namespace {

// Long enough for files on their way to the disk, short enough not to keep the player waiting.
constexpr double kSecondsToFinishWork = 2;

}  // namespace

Application::Application(const LaunchOptions& options) {
    if (!options.dataFolder.empty()) Platform::SetDataFolder(options.dataFolder);
    if (!options.serverUrl.empty()) Settings::Set("server_url", options.serverUrl);
    folderLock.emplace(Platform::dataFolder());
    Scenes::LoadNow("EntryPointScene");
}

Application::~Application() {
    Engine::Quit();
    Engine::Reset();
    Workers::Settle(kSecondsToFinishWork);
}
