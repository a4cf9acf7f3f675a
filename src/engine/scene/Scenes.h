#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"

// The root objects that were loaded together and leave together.
struct Scene {
    std::string name;
    List<GameObject*> roots;
    // False while nothing in it may be active.
    bool live = true;
};

enum class SceneMode { Single, Additive };

// A scene on its way in. It can be awaited.
struct SceneLoad {
    // While this is false the load stops short of making any object, at a progress of 0.9.
    bool allowActivation = true;
    float progress = 0;

    bool IsDone() const { return progress >= 1; }
};

// The loaded scenes, each read from assets/scenes/NAME.xml.
class Scenes {
public:
    // The scene arrives at the start of a later frame. Loading it as the single one destroys all the others first,
    // except for objects kept across scenes, and makes it the active scene.
    static std::shared_ptr<SceneLoad> Load(std::string name, SceneMode mode = SceneMode::Single);
    // The same at once, for tests and tools. Throws when the scene is broken.
    static void LoadNow(std::string_view name, SceneMode mode = SceneMode::Single);
    // Destroys a scene that was added, or calls its load off, which then counts as done.
    static void Unload(std::string_view name);
    static bool IsLoaded(std::string_view name);

    // Where new root objects go.
    static Scene& active();
    static Scene& kept();
    static Scene& templates();
    // The roots of all loaded scenes, the kept objects first.
    static List<GameObject*> Roots();

    // The first active object with that name, or whose path ends in those names.
    static Ref<GameObject> Find(std::string_view path);
    // These search every object that is active, or all when asked: not for each frame.
    template <class T>
    static Ref<T> FindFirst(bool includeInactive = false) {
        for (const GameObject* root : Roots()) {
            if (!includeInactive && !root->activeInHierarchy()) continue;
            if (const Ref<T> match = root->GetComponentInChildren<T>(includeInactive)) return match;
        }
        return {};
    }
    template <class T>
    static List<Ref<T>> FindAll(bool includeInactive = false) {
        List<Ref<T>> found;
        for (const GameObject* root : Roots()) {
            if (includeInactive || root->activeInHierarchy())
                found.Append(root->GetComponentsInChildren<T>(includeInactive));
        }
        return found;
    }

private:
    friend class Engine;

    static void AdvanceLoads();
    static void UnloadEverything();
};
