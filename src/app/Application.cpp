#include "app/Application.h"

#include "devtools/CheatsMenu.h"
#include "engine/base/Strings.h"
#include "engine/net/Http.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Settings.h"
#include "engine/routines/Workers.h"
#include "engine/scene/Scenes.h"
#include "engine/time/Clock.h"
#include "online/cloud/CloudBackup.h"
#include "online/cloud/CloudManagerRunner.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "standin/ads/StandInAdNetwork.h"
#include "standin/desktop/DesktopServices.h"
#include "standin/server/Database.h"
#include "standin/server/GameServer.h"
#include "standin/signin/StandInSignIns.h"
#include "standin/store/StandInStore.h"
#include "state/save/GameSaveRoller.h"

namespace {

// Long enough for files on their way to the disk, short enough not to keep the player waiting.
constexpr double kSecondsToFinishWork = 2;

// A game that can ask nothing of its server would look as in an outage.
void CheckServerAddress(const std::string& url) {
    if (url.empty() || Http::MaySendTo(url)) return;
    Strings::ThrowNotA("server's address like https://example.org or, on this machine, http://127.0.0.1:8787", url);
}

// The save is in files of its own, so the game can go on with a new database.
std::unique_ptr<GameServer> StartLocalServer(const LaunchOptions& options) {
    const std::string file = Platform::dataFolder() / "server.db";
    try {
        return std::make_unique<GameServer>(file);
    } catch (const DamagedDatabase& error) {
        const std::string aside = fmt::format("{}.damaged-{}", file, Clock::UtcNow().ToString("yyyyMMdd-HHmmss"));
        // SQLite's journal files belong to the old database, and must not meet the new one.
        for (const char* ending : {"-wal", "-shm", ""}) {
            if (Files::Exists(file + ending)) Files::Move(file + ending, aside + ending);
        }
        const std::string notice = fmt::format(
            "The local server's database was damaged. It is kept as {}, and a new one was started. Your save is "
            "untouched.",
            aside);
        PrintError(fmt::format("{}\n{}", error.what(), notice));
        if (options.showNotifications) Platform::ShowNotification(Platform::kAppName, notice);
        return std::make_unique<GameServer>(file);
    }
}

}  // namespace

Application::Application(const LaunchOptions& options) {
    CheatsMenu::tutorialsActive = options.tutorials;
    if (!options.dataFolder.empty()) Platform::SetDataFolder(options.dataFolder);
    if (!options.serverUrl.empty()) Settings::Set("server_url", options.serverUrl);
    GameSaveRoller::CheckSettings();
    CheckServerAddress(Settings::Get("server_url"));
    folderLock.emplace(Platform::dataFolder());
    GameSaveRoller::CheckFiles(CloudManagerRunner::saveFileName);
    Files::DeleteDrafts(Platform::dataFolder());
    if (Settings::Get("server_url").empty()) {
        localServer_ = StartLocalServer(options);
        localServer_->SetDown(options.localServerDown);
        Settings::Set("server_url", localServer_->url());
    }
    QuillstoneSDK::SetAdNetwork(std::make_unique<StandInAdNetwork>());
    QuillstoneSDK::SetStore(std::make_unique<StandInStore>());
    QuillstoneSDK::SetDevice(
        std::make_unique<DesktopServices>(options.showNotifications ? &Platform::ShowNotification : nullptr));
    SocialClients::facebook = std::make_unique<StandInFacebook>();
    SocialClients::apple = std::make_unique<StandInApple>();
    Scenes::LoadNow("EntryPointScene");
}

Application::~Application() {
    Engine::Quit();
    if (CloudManagerRunner::exists()) CloudManagerRunner::instance()->backup().UploadLastSave();
    Engine::Reset();
    Workers::Settle(kSecondsToFinishWork);
    if (localServer_) Settings::Set("server_url", "");
}
