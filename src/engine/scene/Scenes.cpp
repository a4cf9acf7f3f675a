/*
 * Holds the loaded scenes and the queue of loads. Load only queues; AdvanceLoads carries out at
 * most one load per call through LoadNow, which builds the scene while it is not live and then
 * announces all its roots together. Unloaded scenes move to a retired list, so that pointers to
 * them stay valid.
 */
#include "engine/scene/Scenes.h"

#include <list>

#include "engine/scene/Lifecycle.h"
#include "engine/scene/TemplateBuilder.h"
#include "engine/scene/TemplateExpander.h"

namespace {

constexpr float kHeldProgress = 0.9f;

struct PendingLoad {
    std::string name;
    SceneMode mode;
    std::shared_ptr<SceneLoad> state;
};

// The first is the active scene. Before any is loaded, that is a nameless one.
std::list<Scene> loadedScenes(1);
// Scenes that were unloaded: objects that die in this frame still point at them.
std::list<Scene> retiredScenes;
std::list<PendingLoad> pendingLoads;

void UnloadScenes() {
    for (Scene& scene : loadedScenes) Lifecycle::DestroyNow(scene);
    // Hooks in the later scenes may have made new roots in the active one. The caller must add a
    // scene afterwards, because active() needs a first entry.
    Lifecycle::DestroyNow(loadedScenes.front());
    retiredScenes = std::exchange(loadedScenes, {});
}

GameObject* FindActive(GameObject& object, std::string_view path) {
    // An inactive object hides its whole subtree. Otherwise the path may begin at any depth: for
    // "A/B", an object named A looks for B below itself, and failing that the search goes on
    // through its children.
    if (!object.activeInHierarchy()) return nullptr;
    const size_t slash = path.find('/');
    if (object.name() == path.substr(0, slash)) {
        GameObject* match = slash == path.npos ? &object : object.Find(path.substr(slash + 1)).get();
        if (match && match->activeInHierarchy()) return match;
    }
    for (GameObject* child : object.children()) {
        if (GameObject* match = FindActive(*child, path)) return match;
    }
    return nullptr;
}

}  // namespace

std::shared_ptr<SceneLoad> Scenes::Load(std::string name, SceneMode mode) {
    // A held load belongs to the scenes that are about to go.
    if (mode == SceneMode::Single) pendingLoads.clear();
    return pendingLoads.emplace_back(PendingLoad{std::move(name), mode, std::make_shared<SceneLoad>()}).state;
}

void Scenes::LoadNow(std::string_view name, SceneMode mode) {
    // Expanded before anything is unloaded, so a failure here leaves the current scenes as they
    // were.
    const XmlElement source = TemplateExpander::ExpandScene(name);
    if (mode == SceneMode::Single) UnloadScenes();
    Scene& scene = loadedScenes.emplace_back(Scene{.name = std::string(name), .live = false});
    TemplateBuilder builder;
    try {
        for (const XmlElement& root : source.children) builder.Build(root, scene);
        builder.ReadFields();
    } catch (...) {
        Lifecycle::DestroyNow(scene);
        // The blank entry stays in the list, so active() still has a scene to return after a
        // failed Single load.
        scene = {};
        throw;
    }
    scene.live = true;
    Lifecycle::Announce(scene);
}

void Scenes::Unload(std::string_view name) {
    pendingLoads.remove_if([&](const PendingLoad& load) {
        // Whoever waits on the dropped load sees it as finished.
        if (load.name == name) load.state->progress = 1;
        return load.name == name;
    });
    // The search starts at the second scene, so the active one is not unloaded here.
    const auto scene = std::ranges::find(std::next(loadedScenes.begin()), loadedScenes.end(), name, &Scene::name);
    if (scene == loadedScenes.end()) return;
    Lifecycle::DestroyNow(*scene);
    retiredScenes.splice(retiredScenes.end(), loadedScenes, scene);
}

bool Scenes::IsLoaded(std::string_view name) {
    return std::ranges::find(loadedScenes, name, &Scene::name) != loadedScenes.end();
}

Scene& Scenes::active() {
    return loadedScenes.front();
}

Scene& Scenes::kept() {
    static Scene scene;
    return scene;
}

Scene& Scenes::templates() {
    // Not being live keeps everything below its roots inactive, whatever their own flags say.
    static Scene scene{.live = false};
    return scene;
}

List<GameObject*> Scenes::Roots() {
    List<GameObject*> roots = kept().roots;
    for (const Scene& scene : loadedScenes) roots.Append(scene.roots);
    return roots;
}

Ref<GameObject> Scenes::Find(std::string_view path) {
    for (GameObject* root : Roots()) {
        if (GameObject* match = FindActive(*root, path)) return match;
    }
    return {};
}

void Scenes::AdvanceLoads() {
    if (pendingLoads.empty()) return;
    // Only the first load is looked at, so one that is held back also holds those behind it.
    SceneLoad& state = *pendingLoads.front().state;
    state.progress = kHeldProgress;
    if (!state.allowActivation) return;
    // Taken off the queue before it runs, since hooks may queue or clear loads meanwhile. The
    // local copy keeps state alive.
    const PendingLoad load = std::move(pendingLoads.front());
    pendingLoads.pop_front();
    if (Errors::Guard(load.name, [&] { LoadNow(load.name, load.mode); })) state.progress = 1;
}

void Scenes::UnloadEverything() {
    Lifecycle::DestroyNow(kept());
    UnloadScenes();
    loadedScenes.emplace_back();
    Lifecycle::DestroyNow(templates());
    // Comes last, to drop loads that the destroy hooks asked for as well.
    pendingLoads.clear();
}
