#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "engine/platform/Files.h"

class GameServer;

struct LaunchOptions {
    // Empty for the player's own.
    std::filesystem::path dataFolder;
    // Empty for the address in the settings, or else a local server inside this process.
    std::string serverUrl;
    // Whether the local server refuses connections at first.
    bool localServerDown = false;
    // Whether reminders appear on the desktop. Tests and tools only record them.
    bool showNotifications = false;
    // Tests and tools that are about something else switch them off.
    bool tutorials = true;
};

// One run of the game: it takes the data folder, wires up what lies outside the game and loads the entry scene. Whoever
// makes it then steps the engine. Ending it quits the game, which saves.
class Application {
public:
    // Throws, with a line for the player, when the game cannot start.
    explicit Application(const LaunchOptions& options);
    Application(const Application&) = delete;
    ~Application();

    // Null when the game talks to a server elsewhere.
    GameServer* localServer() const { return localServer_.get(); }

private:
    std::optional<FolderLock> folderLock;
    std::unique_ptr<GameServer> localServer_;
};
