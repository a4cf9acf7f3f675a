#include "online/cloud/CloudManagerRunner.h"

#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/resources/ResourceLoader.h"
#include "engine/net/Http.h"
#include "engine/tween/Tween.h"
#include "state/save/GameStateManager.h"
#include "tutorial/TutorialStateMachine.h"
#include "ui/locale/Locale.h"

REGISTER_COMPONENT(CloudManagerRunner)

void CloudManagerRunner::OnCreate() {
    LoomSingleton::OnCreate();
    Locale::SetLocale(Locale::DetectLocale());
    StartRoutine(LoadNextScene());
    gameObject().KeepAcrossScenes();
    GlobalCallbacks::OnGameRequiresRestart.Register(this, &CloudManagerRunner::OnGameRequiresRestart);
}

Routine CloudManagerRunner::LoadNextScene() {
    co_await Until(ResourceLoader::exists);
    const Ref<ResourceLoader> resources = ResourceLoader::instance();
    resources->StartRoutine(resources->LoadLoadingSceneAssets());
    co_await EndOfFrame();
    LoadGameStateManager();
    StartRoutine(InitializeFirebase());
    co_await Until([&] { return resources->LoadingSceneAssetsLoaded(); });
    Scenes::Load("LoadingScene");
}

void CloudManagerRunner::LoadGameStateManager() {
    auto manager = std::make_unique<GameStateManager>();
    manager->LoadWithPath(saveFileName);
    GameStateManager::SetActiveInstance(std::move(manager));
    GameStateManager::Instance()->StartSaveRoutine(*this);
}

void CloudManagerRunner::DeleteLocalSave() {
    GameStateManager::Instance()->ClearAllSaves();
    GlobalCallbacks::OnGameRequiresRestart.NotifyAction();
}

void CloudManagerRunner::OnGameRequiresRestart() {
    StartRoutine(RestartGame());
}

Routine CloudManagerRunner::RestartGame() {
    co_await EndOfFrame();
    BugsnagSetContext("CloudManagerRunner.RestartGame");
    LoomSingletonHolder::PurgeSingletons();
    NotificationCenter::Reset();
    CallbacksHolder::UnregisterAllDelegates();
    for (const std::string& name : externalGameObjectSingletons) DestroyGameObject(name);
    Tween::KillAll();
    Tasks::StopAll();
    Http::CancelAll();
    Time::SetScale(1);
    Scenes::Load("EntryPointScene");
    TutorialStateMachine::Instance().ReloadTutorialStates();
}

void CloudManagerRunner::DestroyGameObject(std::string_view i_name) {
    if (const Ref<GameObject> object = Scenes::Find(i_name)) Destroy(object);
}
