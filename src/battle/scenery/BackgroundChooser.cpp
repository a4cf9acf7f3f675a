#include "battle/scenery/BackgroundChooser.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/heroes/states/SwapWeaponState.h"
#include "battle/scenery/Background.h"
#include "core/events/NotificationCenter.h"
#include "engine/render/gl/Atlas.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "heroes/party/Party.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/PrestigeMenu.h"

REGISTER_COMPONENT(BackgroundChooser)

namespace {

constexpr float kCoverFadeSeconds = 0.5f;

void SetOff(Hero& hero) {
    hero.CancelAbility();
    if (hero.IsSwapWeaponInProgress()) hero.swapWeapon->CancelSwap();
    hero.ChangeState(hero.walkState);
}

}  // namespace

void BackgroundChooser::OnCreate() {
    LoomSingleton::OnCreate();
    world = &GameObject::Create("worldRoot", &gameObject())->transform();
    NotificationCenter::AddObserver({this, &BackgroundChooser::LoadBackground}, "LoadBackground");
}

void BackgroundChooser::LoadBackground(const Notification& note) {
    UnloadBackground();
    crtLoadedScene = note.sender.text();
    cover.Stop();
    cover = StartRoutine(CoverWhileLoading(Scenes::Load(Background::SceneOf(crtLoadedScene), SceneMode::Additive)));
}

Routine BackgroundChooser::CoverWhileLoading(std::shared_ptr<SceneLoad> load) {
    const Ref<Image> screen = PrestigeMenu::instance()->blackScreen;
    Tween::KillAllOf(screen);
    screen->SetColor(Colors::kBlack);
    screen->gameObject().SetActive(true);
    // Each place has zombies of its own, and nobody sees the last one's go.
    Atlas::RenewWorld(true);
    co_await Until([&] { return load->IsDone(); });
    // A wipe that takes the screen over kills this tween, and then hides the screen itself.
    Tween::Fade(screen, 0, kCoverFadeSeconds).OnComplete({this, [screen] { screen->gameObject().SetActive(false); }});
}

void BackgroundChooser::UnloadBackground() {
    activeBackground = nullptr;
    if (!crtLoadedScene.empty()) Scenes::Unload(Background::SceneOf(std::exchange(crtLoadedScene, {})));
}

void BackgroundChooser::SetActiveBackground(GameObject* o) {
    activeBackground = o;
    // A battle that follows another without the map in between would otherwise jump at its first advance.
    Scroll(0);
    o->GetComponent<Background>()->Init(MissionManager::CurrentMission());
}

void BackgroundChooser::HideGameplay() {
    if (crtLoadedScene.empty()) return;
    UnloadBackground();
    Atlas::RenewWorld(false);
    world->SetPosition(Vec3(0));
    backgroundOffset = targetOffset = 0;
}

Routine BackgroundChooser::AdvanceBackground() {
    if (!activeBackground) co_await Until([this] { return static_cast<bool>(activeBackground); });
    NotificationCenter::PostNotification("BackgroundStartedMoving");
    backgroundIsMoving = true;
    const List<Ref<Hero>> walkers = Party();
    for (Hero* hero : walkers) {
        if (hero) SetOff(*hero);
    }

    targetOffset += backgroundStep;
    while (activeBackground && backgroundOffset < targetOffset) {
        Scroll(Time::delta() * backgroundSpeed);
        co_await NextFrame();
    }
    if (backgroundOffset > kRepeatDistance) {
        backgroundOffset -= kRepeatDistance;
        targetOffset -= kRepeatDistance;
    }

    NotificationCenter::PostNotification("BackgroundStopped");
    backgroundIsMoving = false;
    for (Hero* hero : walkers) {
        if (hero) hero->ChangeToDefaultState();
    }
}

void BackgroundChooser::Scroll(float distance) {
    backgroundOffset += distance;
    activeBackground->transform().SetPosition({-backgroundOffset, 0, 0});
    world->Translate({-distance, 0, 0});
}

void BackgroundChooser::TempAttach(GameObject* t) {
    if (!exists()) return;
    List<Rider>& riders = instance()->riders;
    // A pooled object can be back before it got off, and must not take the world root for its home.
    const auto known = std::ranges::find_if(riders, [t](const Rider& rider) { return rider.object.get() == t; });
    Rider& rider = known != riders.end() ? *known : riders.emplace_back(Rider{t, t->parent()});
    rider.spawn = t->spawnGeneration();
    rider.getsOff = false;
    t->SetParent(&world->gameObject(), true);
}

void BackgroundChooser::OnLateUpdate() {
    for (int index = riders.count() - 1; index >= 0; --index) {
        Rider& rider = riders[index];
        if (rider.object && !rider.getsOff) {
            rider.getsOff = !rider.object->activeSelf() || rider.object->spawnGeneration() != rider.spawn;
            continue;
        }
        if (rider.object) rider.object->SetParent(rider.oldParent, true);
        riders.RemoveAt(index);
    }
}
