#include "support/GameTest.h"

#include "core/events/GlobalCallbacks.h"
#include "engine/base/Strings.h"
#include "engine/input/Input.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Settings.h"
#include "engine/render/Screen.h"
#include "engine/routines/Workers.h"
#include "engine/text/TextInput.h"
#include "engine/time/Clock.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/cloud/screens/SignInFlow.h"
#include "standin/signin/SignInDialog.h"

GameTest::GameTest() {
    Platform::SetDataFolder(folder.path());
    Clock::Fix(DateTime(2030, 3, 5, 12, 0, 0, DateTimeKind::Utc));
}

void GameTest::TearDown() {
    Quit();
    EngineTest::TearDown();
    Clock::FollowSystem();
    Settings::Reset();
}

void GameTest::Launch() {
    BeginLaunch();
    FinishLoading();
}

void GameTest::BeginLaunch() {
    application.emplace(
        LaunchOptions{.dataFolder = folder.path(), .localServerDown = serverDown, .tutorials = tutorials});
}

void GameTest::FinishLoading() {
    RunUntil([] {
        if (!GameLoadingManager::exists()) return false;
        // The progress bar gives way to the legal screen, which a tap anywhere accepts.
        if (!profile().LegalPass_v0 && !Scenes::Find("LoadingScreen/Progress")) {
            InputFeed::PressPointer(Screen::size() / 2.f);
            RunFrame();
            InputFeed::ReleasePointer(Screen::size() / 2.f);
        }
        return profile().finished();
    });
}

void GameTest::Quit() {
    application.reset();
}

void GameTest::Relaunch(TimeSpan away) {
    Quit();
    Clock::Advance(away);
    Launch();
}

void GameTest::Restart() {
    GlobalCallbacks::OnGameRequiresRestart.NotifyAction();
    RunUntil([] { return !GameLoadingManager::exists(); });
    FinishLoading();
}

void GameTest::Save() {
    state().RequestSave();
    state().ForceSaveSynchronously();
}

// Folders stand where the next saves belong.
void GameTest::FillDisk() {
    Save();
    const GameSaveRoller roller(CloudManagerRunner::saveFileName);
    for (int slot = 0; slot < GameSaveRoller::maxSaves; ++slot) {
        const Files::Path path = roller.GetSavePath(slot);
        if (path == roller.LastSavePath()) continue;
        Files::Delete(path);
        Files::Write(path / "in the way", "");
    }
}

void GameTest::MakeRoom() {
    const GameSaveRoller roller(CloudManagerRunner::saveFileName);
    for (int slot = 0; slot < GameSaveRoller::maxSaves; ++slot) {
        if (is_directory(roller.GetSavePath(slot))) remove_all(roller.GetSavePath(slot));
    }
}

void GameTest::RunFrame() {
    RunFrameOf(Engine::kFrameSeconds);
}

void GameTest::RunFrameOf(float seconds) {
    Clock::Advance(TimeSpan::FromSeconds(seconds));
    Engine::Step(seconds);
    if (!Workers::Settle()) throw GameError("background work never finished");
}

void GameTest::TapAt(Vec2 point) {
    InputFeed::PressPointer(point);
    RunFrame();
    InputFeed::ReleasePointer(point);
    RunFrame();
}

void GameTest::TapOn(const GameObject& control) {
    TapAt(control.rectTransform().WorldBounds().center());
}

void GameTest::RunFor(double seconds) {
    for (int64_t frames = Math::RoundToLong(seconds / Engine::kFrameSeconds); frames > 0; --frames) RunFrame();
}

void GameTest::RunUntil(const std::function<bool()>& condition, double seconds) {
    for (const double end = Time::unscaledNow() + seconds; !condition(); RunFrame()) {
        if (Time::unscaledNow() > end) throw GameError("waited in vain\n" + Strings::Join(Errors::Take(), "\n"));
    }
}

void GameTest::SignIn(LoginType provider, const char* account) {
    SignInFlow::Start(provider);
    AnswerSignIn(account);
}

void GameTest::AnswerSignIn(const char* account) {
    RunUntil([] { return Scenes::FindFirst<SignInDialog>() != nullptr; });
    const Ref<SignInDialog> dialog = Scenes::FindFirst<SignInDialog>();
    dialog->GetComponentInChildren<TextInput>()->SetText(account);
    dialog->Accept();
    RunFrame();
}

Value GameTest::ReadSave() {
    return GameSaveRoller(CloudManagerRunner::saveFileName).Load();
}

void GameTest::WriteSave(const Value& map) {
    GameSaveRoller roller(CloudManagerRunner::saveFileName);
    Value save = map;
    roller.Save(roller.PackAsNewest(save));
}

void GameTest::RelaunchWith(const std::function<void(Value&)>& change) {
    Quit();
    Value save = ReadSave();
    change(save);
    WriteSave(save);
    Launch();
}
