#include <fmt/format.h>
#include <CLI/CLI.hpp>

#include "app/Application.h"
#include "app/ScreenSize.h"
#include "engine/audio/Mixer.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Settings.h"
#include "engine/platform/Window.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Engine.h"

namespace {

constexpr int kFramesBetweenChores = 120;

void Play(const LaunchOptions& options, ScreenSize size) {
    std::optional<Window> window(std::in_place, Platform::kAppName, size.width, size.height);
    window->SetIcon(Sprite::Get("icon_zombie")->Rasterise());
    const std::unique_ptr<Mixer> mixer = Mixer::Open();
    const Application application(options);
    for (int64_t frame = 1; !Engine::quitRequested(); ++frame) {
        const bool wasPaused = Engine::paused();
        window->RunFrame();
        if (mixer && Engine::paused() != wasPaused) mixer->SetPaused(Engine::paused());
        if (frame % kFramesBetweenChores != 0) continue;
        Platform::ReturnFreedMemory();
        if (mixer && !Engine::paused()) mixer->ReplaceLostDevice();
    }
    // Nobody need watch the last save go up to the cloud.
    window.reset();
    if (mixer) mixer->SetPaused(true);
}

}  // namespace

int main(int argc, char** argv) {
    Platform::KeepHeapSmall();
    LaunchOptions options{.showNotifications = true};
    std::string size;
    std::vector<std::string> settings;
    CLI::App app("Gravewild, an idle zombie shooter.", "./play");
    app.add_option("--data-dir", options.dataFolder, "Where saves are kept (default: ~/.local/share/gravewild)")
        ->type_name("DIR");
    app.add_option("--server", options.serverUrl, "The game server (default: a local one, inside the game)")
        ->type_name("URL");
    app.add_option("--size", size, "The window, such as 540x960 (default: as tall as the screen allows)")
        ->type_name("WxH");
    app.add_option("--set", settings, "Overrides a line of settings.ini")->type_name("NAME=VALUE");
    try {
        app.parse(argc, argv);
        for (const std::string& setting : settings) Settings::SetFromArgument(setting);
        Play(options, size.empty() ? ScreenSize() : ScreenSize::Parse(size));
        return 0;
    } catch (const CLI::CallForHelp& help) {
        return app.exit(help);
    } catch (const std::exception& error) {
        PrintError(fmt::format("gravewild: {}", error.what()));
        return 1;
    }
}
