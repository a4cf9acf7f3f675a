#pragma once

#include <functional>
#include <optional>

#include "app/Application.h"
#include "engine/codec/Value.h"
#include "online/hosted/LoginType.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "support/EngineTest.h"

// The base of tests that need the real game: its scenes, managers, tables and save. The data folder is a temporary one,
// and the clock moves only with the frames. A test begins with Launch().
class GameTest : public EngineTest {
protected:
    GameTest();
    void TearDown() override;

    // Starts the game, accepts the legal screen if it shows, and runs until the loading screen is gone.
    void Launch();
    // The two halves of Launch, for tests of start-up itself.
    void BeginLaunch();
    static void FinishLoading();
    // As closing the window, which saves.
    void Quit();
    // Quits, lets that much time pass, and launches on the same data folder.
    void Relaunch(TimeSpan away = {});
    // The game's own restart, within the process. It does not save first.
    static void Restart();
    static void Save();
    // No save can be written between these two, as on a full disk.
    static void FillDisk();
    static void MakeRoom();

    // These move the clock along and let background work finish between frames.
    static void RunFrame();
    static void RunFrameOf(float seconds);
    static void RunFor(double seconds);
    // Throws when the condition does not come true in time.
    static void RunUntil(const std::function<bool()>& condition, double seconds = 20);

    // A press, a frame, the release and another frame.
    static void TapAt(Vec2 point);
    static void TapOn(const GameObject& control);
    static void SignIn(LoginType provider, const char* account);
    static void AnswerSignIn(const char* account);

    // The map of the newest valid slot.
    static Value ReadSave();
    // Writes the map as the newest slot.
    static void WriteSave(const Value& map);
    // Quits, changes what was saved, and launches.
    void RelaunchWith(const std::function<void(Value& save)>& change);

    static GameLoadingManager& profile() { return *GameLoadingManager::instance(); }
    static GameStateManager& state() { return *GameStateManager::Instance(); }
    GameServer& server() const { return *application->localServer(); }
    const Files::Path& dataFolder() const { return folder.path(); }

    // For the next launch. Without tutorials, the game begins with all of them finished.
    bool tutorials = false;
    bool serverDown = false;

private:
    TemporaryFolder folder;
    std::optional<Application> application;
};
