#include "app/Application.h"

#include "devtools/CheatsMenu.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Settings.h"
#include "engine/routines/Workers.h"
#include "engine/scene/Scenes.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "standin/ads/StandInAdNetwork.h"
#include "standin/desktop/DesktopServices.h"
#include "standin/server/GameServer.h"
#include "standin/signin/StandInSignIns.h"

namespace {

// Long enough for files on their way to the disk, short enough not to keep the player waiting.
constexpr double kSecondsToFinishWork = 2;

}  // namespace

Application::Application(const LaunchOptions& options) {
    CheatsMenu::tutorialsActive = options.tutorials;
    if (!options.dataFolder.empty()) Platform::SetDataFolder(options.dataFolder);
    if (!options.serverUrl.empty()) Settings::Set("server_url", options.serverUrl);
    folderLock.emplace(Platform::dataFolder());
    Files::DeleteDrafts(Platform::dataFolder());
    if (Settings::Get("server_url").empty()) {
        localServer_ = std::make_unique<GameServer>(Platform::dataFolder() / "server.db");
        localServer_->SetDown(options.localServerDown);
        Settings::Set("server_url", localServer_->url());
    }
    QuillstoneSDK::SetAdNetwork(std::make_unique<StandInAdNetwork>());
    QuillstoneSDK::SetDevice(
        std::make_unique<DesktopServices>(options.showNotifications ? &Platform::ShowNotification : nullptr));
    SocialClients::facebook = std::make_unique<StandInFacebook>();
    SocialClients::apple = std::make_unique<StandInApple>();
    Scenes::LoadNow("EntryPointScene");
}

Application::~Application() {
    Engine::Quit();
    Engine::Reset();
    Workers::Settle(kSecondsToFinishWork);
    if (localServer_) Settings::Set("server_url", "");
}
