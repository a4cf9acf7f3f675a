#pragma once

#include <functional>

#include "engine/scene/Component.h"

// Makes, wakes and ends objects, and calls the hooks of their components in the right order. For the engine's own use.
class Lifecycle {
public:
    // Building runs no hooks: make the tree, attach it, fill its fields, then announce its top.
    static GameObject& NewObject(std::string name, const ComponentType& transformType);
    static Component& NewComponent(GameObject& object, const ComponentType& type);
    static void Attach(GameObject& object, GameObject* parent, Scene& sceneIfRoot);
    static void SetActiveQuietly(GameObject& object, bool active) { object.activeSelf_ = active; }
    static void SetEnabledQuietly(Component& component, bool enabled) { component.enabled_ = enabled; }
    // Brings a tree's components in line with its active flags, and tells its parent.
    static void Announce(GameObject& object);
    // The same for all roots of a scene, which become active together.
    static void Announce(Scene& scene);
    static void Refresh(Component& component);

    static void Notify(GameObject& object, void (Component::*hook)());
    static void NotifyParentChanged(GameObject& object);
    // Reaches every created component on an active object.
    static void Broadcast(const std::function<void(Component&)>& call);
    static void RunStartHooks();
    static void RunFrameHook(FrameHook hook);

    static void DestroyLater(GameObject& object);
    static void DestroyLater(Component& component);
    static void DestroyNow(GameObject& object);
    static void DestroyNow(Scene& scene);
    // Destroys what was marked, and frees what was destroyed.
    static void FinishFrame();

private:
    static void PropagateActive(GameObject& object);
    static void RefreshGathered(size_t first);
    static void Enable(Component& component);
    static void Disable(Component& component);
    static void JoinFrameHooks(Component& component);
    static void DestroyTogether(const List<GameObject*>& tops);
    static void DestroyNow(Component& component);
    static void RunDestroyHook(Component& component);
    static void MarkDying(GameObject& object, List<Component*>& components);
    static void ExpireTree(GameObject& object);
};
