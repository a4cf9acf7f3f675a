#pragma once

#include <array>
#include <string>

#include "engine/base/Errors.h"
#include "engine/base/Fields.h"
#include "engine/routines/Task.h"
#include "engine/scene/Actions.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/Delegate.h"
#include "engine/scene/GameObject.h"
#include "engine/scene/Object.h"
#include "engine/scene/Time.h"

class RectTransform;
class Transform;

// A piece of behaviour on a game object. The engine calls its hooks, and catches and reports what they throw.
// A class that is named in a template, or in a Ref field, needs REGISTER_COMPONENT in its source file.
class Component : public Object {
public:
    Component() = default;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    // Once, when its object is first active in the hierarchy, even if the component is disabled. Its fields are set.
    virtual void OnCreate() {}
    // Whenever it becomes active and enabled; the first time right after its own OnCreate.
    virtual void OnEnable() {}
    // Once, before its first frame hook, and after the creation hooks of everything that was made with it.
    virtual void OnStart() {}
    virtual void OnFixedUpdate() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnDisable() {}
    // Only if OnCreate ran. Handles to the object, its children and their components still work.
    virtual void OnDestroy() {}
    virtual void OnPause(bool paused) {}
    virtual void OnFocus(bool focused) {}
    virtual void OnQuit() {}

    // These four reach components that are active and enabled.
    // Its object, or an ancestor, got another parent.
    virtual void OnParentChanged() {}
    // A child was added, removed, reordered, shown or hidden.
    virtual void OnChildrenChanged() {}
    // The size or pivot of its rectangle changed.
    virtual void OnRectChanged() {}
    // The same of a child.
    virtual void OnChildResized() {}

    GameObject& gameObject() const { return *gameObject_; }
    Transform& transform() const { return gameObject_->transform(); }
    RectTransform& rectTransform() const { return gameObject_->rectTransform(); }
    const ComponentType& componentType() const { return *componentType_; }
    // The object's path and the component's class, for messages.
    std::string Describe() const;

    bool enabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    // True between OnEnable and OnDisable.
    bool activeAndEnabled() const { return running_; }

    template <class T>
    Ref<T> GetComponent() const {
        return gameObject_->GetComponent<T>();
    }
    template <class T>
    Ref<T> GetComponentInChildren(bool includeInactive = false) const {
        return gameObject_->GetComponentInChildren<T>(includeInactive);
    }
    template <class T>
    List<Ref<T>> GetComponentsInChildren(bool includeInactive = false) const {
        return gameObject_->GetComponentsInChildren<T>(includeInactive);
    }
    template <class T>
    Ref<T> GetComponentInParent() const {
        return gameObject_->GetComponentInParent<T>();
    }

    // Runs the first step now. The routine stops when the object is deactivated or the component destroyed; on an
    // inactive object it does not start.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutine(RoutineHandle routine) { routine.Stop(); }
    void StopAllRoutines();

    // As StartRoutine, but it goes on while the object is inactive, and whoever awaits the future gets its result.
    template <class T>
    Future<T> StartTask(Task<T> task) {
        return Tasks::Start(std::move(task), this);
    }

    // Runs a handler on this component's behalf, reporting what it throws under the object's path.
    template <class Function>
    void Guard(Function&& function) {
        try {
            function();
        } catch (const std::exception& error) {
            Errors::Report(Describe(), error.what());
        }
    }

private:
    friend class GameObject;
    friend class Lifecycle;
    friend class Scheduler;

    GameObject* gameObject_ = nullptr;
    const ComponentType* componentType_ = nullptr;
    Fiber* firstFiber_ = nullptr;
    // Where it stands in the list of each frame hook.
    std::array<uint32_t, kFrameHookCount> hookSlots_{};
    bool enabled_ = true;
    bool created_ = false;
    bool running_ = false;
    bool started_ = false;
    bool dying_ = false;
};

// A reference to one life of a pooled object: it also reads as empty once the object has been spawned anew.
template <class T>
class SpawnRef {
public:
    SpawnRef() = default;
    SpawnRef(std::nullptr_t) {}
    SpawnRef(T* target) : target(target), generation(target ? target->gameObject().spawnGeneration() : 0) {}
    SpawnRef(Ref<T> target) : SpawnRef(target.get()) {}

    Ref<T> ref() const { return target && target->gameObject().spawnGeneration() == generation ? target : Ref<T>(); }
    T* get() const { return ref().get(); }
    operator T*() const { return get(); }
    T* operator->() const { return &*ref(); }
    T& operator*() const { return *ref(); }

private:
    Ref<T> target;
    uint32_t generation = 0;
};

// Removes one component at the end of the frame. Does nothing for null.
void DestroyComponent(Component* component);

// Copies the component's object and returns the copy's matching component.
Ref<Component> InstantiateComponent(const Component& original, GameObject* parent);
template <std::derived_from<Component> T>
Ref<T> Instantiate(const T& original, GameObject* parent = nullptr) {
    return static_cast<T*>(InstantiateComponent(original, parent).get());
}
template <std::derived_from<Component> T>
Ref<T> Instantiate(const Ref<T>& original, GameObject* parent = nullptr) {
    return Instantiate(*original, parent);
}

// Components need these all the time.
#include "engine/scene/Transform.h"
