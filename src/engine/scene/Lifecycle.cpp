/*
 * Keeps the hooks of components in step with the flags of their objects. A change first settles
 * activeInHierarchy_ over the tree and gathers the components it touches, and only then does
 * Refresh run their creation, enable or disable hooks. Enabled components pass through
 * RunStartHooks before they join the lists that RunFrameHook walks. Destruction marks the tree,
 * switches it off, runs the destroy hooks and empties the handles, while the memory stays until
 * FinishFrame. Hooks may call back into this code, so a flag is set before the hook it guards.
 */
#include "engine/scene/Lifecycle.h"

#include "engine/routines/Scheduler.h"
#include "engine/scene/Scenes.h"

namespace {

// RunFrameHook indexes this by the value of FrameHook, so the order here has to match that enum.
constexpr std::array<void (Component::*)(), kFrameHookCount> kHookMethods = {
    &Component::OnFixedUpdate, &Component::OnUpdate, &Component::OnLateUpdate};

// A component that leaves one of these lists leaves a null behind, and the next run closes the gap.
std::array<std::vector<Component*>, kFrameHookCount> hookLists;
std::vector<Ref<Component>> awaitingStart;
// A stack of the components whose objects have just been switched on or off. Hooks that switch more push on top.
std::vector<Component*> gathered;
// These are handles, so an object that was marked twice, or died before its turn, reads as null in
// FinishFrame.
std::vector<Ref<GameObject>> doomedObjects;
std::vector<Ref<Component>> doomedComponents;
// Already expired but still allocated, so that a hook running on one of them can return.
std::vector<GameObject*> deadObjects;
std::vector<Component*> deadComponents;

}  // namespace

// The transform is made first and so takes index 0 of the components, which Notify relies on. The
// object still has no parent or scene; Attach must give it one before it is announced.
GameObject& Lifecycle::NewObject(std::string name, const ComponentType& transformType) {
    auto* object = new GameObject();
    object->name_ = std::move(name);
    object->transform_ = static_cast<Transform*>(&NewComponent(*object, transformType));
    // A transform has no hooks to wait for.
    object->transform_->started_ = true;
    return *object;
}

Component& Lifecycle::NewComponent(GameObject& object, const ComponentType& type) {
    if (!type.create) throw GameError(fmt::format("{} is abstract", type.name));
    Component* component = type.create();
    component->gameObject_ = &object;
    component->componentType_ = &type;
    object.components_.push_back(component);
    return *component;
}

void Lifecycle::Attach(GameObject& object, GameObject* parent, Scene& sceneIfRoot) {
    // A new object has neither parent nor scene, and so no list of siblings to leave. Below,
    // siblings() already means the new list, because parent_ and scene_ have changed by then.
    if (object.parent_ || object.scene_) object.siblings().Remove(&object);
    object.parent_ = parent;
    object.scene_ = parent ? nullptr : &sceneIfRoot;
    object.siblings().push_back(&object);
    object.transform_->Link(parent ? parent->transform_ : nullptr);
}

// Runs no hooks. An object whose state does not change ends the descent, since everything below it
// already agrees: when a parent is switched on, a child with activeSelf_ false stays inactive and
// its subtree is skipped. A root must have its scene by now, as scene_ is read without a test.
void Lifecycle::PropagateActive(GameObject& object) {
    const bool surroundingsActive = object.parent_ ? object.parent_->activeInHierarchy_ : object.scene_->live;
    const bool active = object.activeSelf_ && surroundingsActive && !object.dying_;
    if (active == object.activeInHierarchy_) return;
    object.activeInHierarchy_ = active;
    gathered.insert(gathered.end(), object.components_.begin(), object.components_.end());
    for (GameObject* child : object.children_) PropagateActive(*child);
}

// Goes by index, because a hook that switches other objects pushes onto the same vector and may
// move its storage. Such a nested call cuts the stack back to its own start, so the entries from
// first to end stay in place.
void Lifecycle::RefreshGathered(size_t first) {
    const size_t end = gathered.size();
    for (size_t i = first; i < end; ++i) {
        Component& component = *gathered[i];
        // Only an inactive object ends routines here. Disable leaves them alone when just the
        // component is switched off.
        if (!component.gameObject_->activeInHierarchy_) Scheduler::StopRoutinesOf(component);
        Refresh(component);
    }
    gathered.resize(first);
}

void Lifecycle::Announce(GameObject& object) {
    const size_t first = gathered.size();
    PropagateActive(object);
    RefreshGathered(first);
    if (object.parent_) Notify(*object.parent_, &Component::OnChildrenChanged);
}

// All roots get their flags before the first hook runs, so a hook in one root already sees the
// others as active.
void Lifecycle::Announce(Scene& scene) {
    const size_t first = gathered.size();
    for (GameObject* root : scene.roots) PropagateActive(*root);
    RefreshGathered(first);
}

void Lifecycle::Refresh(Component& component) {
    // Evaluated anew each time, because OnCreate may switch off or destroy its own object, and the
    // component must then not be enabled.
    const auto present = [&] { return component.gameObject_->activeInHierarchy_ && !component.dying_; };
    if (present() && !component.created_) {
        component.created_ = true;
        component.Guard([&] { component.OnCreate(); });
    }
    const bool shouldRun = present() && component.enabled_;
    if (shouldRun && !component.running_) Enable(component);
    if (!shouldRun && component.running_) Disable(component);
}

void Lifecycle::Enable(Component& component) {
    component.running_ = true;
    if (component.started_) {
        // Joining comes before OnEnable, so a component that disables itself in that hook has
        // valid slots for Disable to clear.
        JoinFrameHooks(component);
    } else {
        awaitingStart.push_back(&component);
    }
    component.Guard([&] { component.OnEnable(); });
}

void Lifecycle::Disable(Component& component) {
    component.running_ = false;
    // A component that has not started never joined a list, so its slots mean nothing and must not
    // be used.
    for (size_t hook = 0; hook < kFrameHookCount && component.started_; ++hook) {
        if (component.componentType_->hooks[hook]) hookLists[hook][component.hookSlots_[hook]] = nullptr;
    }
    component.Guard([&] { component.OnDisable(); });
}

void Lifecycle::JoinFrameHooks(Component& component) {
    for (size_t hook = 0; hook < kFrameHookCount; ++hook) {
        if (!component.componentType_->hooks[hook]) continue;
        component.hookSlots_[hook] = static_cast<uint32_t>(hookLists[hook].size());
        hookLists[hook].push_back(&component);
    }
}

void Lifecycle::RunStartHooks() {
    // The size is read again on each pass, so components enabled by an OnStart get theirs in the
    // same run. One that was disabled and enabled again while waiting is listed twice, and
    // started_ skips the second entry.
    for (size_t i = 0; i < awaitingStart.size(); ++i) {
        Component* component = awaitingStart[i];
        if (!component || !component->running_ || component->started_) continue;
        component->started_ = true;
        JoinFrameHooks(*component);
        component->Guard([&] { component->OnStart(); });
    }
    awaitingStart.clear();
}

void Lifecycle::RunFrameHook(FrameHook hook) {
    const auto index = static_cast<size_t>(hook);
    std::vector<Component*>& list = hookLists[index];
    // Components that join during the run wait for the next one.
    const size_t joinedBefore = list.size();
    size_t kept = 0;
    for (size_t i = 0; i < list.size(); ++i) {
        Component* component = list[i];
        if (!component) continue;
        // Closes gaps on the way: from A, null, B, the last moves from slot 2 to slot 1 and the
        // list shrinks to two. The slot is updated before the hook runs, so a component that
        // disables itself there clears the right entry.
        component->hookSlots_[index] = static_cast<uint32_t>(kept);
        list[kept++] = component;
        if (i < joinedBefore) component->Guard([&] { (component->*kHookMethods[index])(); });
    }
    list.resize(kept);
}

void Lifecycle::Notify(GameObject& object, void (Component::*hook)()) {
    // Starts at 1 to pass over the transform, and reads the count each time because a hook may add
    // components.
    for (int i = 1; i < object.components_.count(); ++i) {
        Component& component = *object.components_[i];
        if (component.running_) component.Guard([&] { (component.*hook)(); });
    }
}

void Lifecycle::NotifyParentChanged(GameObject& object) {
    if (!object.activeInHierarchy_) return;
    Notify(object, &Component::OnParentChanged);
    for (int i = 0; i < object.childCount(); ++i) NotifyParentChanged(object.child(i));
}

void Lifecycle::Broadcast(const std::function<void(Component&)>& call) {
    for (Component* component : Scenes::FindAll<Component>()) {
        if (component && component->created_) component->Guard([&] { call(*component); });
    }
}

void Lifecycle::DestroyLater(GameObject& object) {
    doomedObjects.push_back(&object);
}

void Lifecycle::DestroyLater(Component& component) {
    if (&component == &component.transform()) throw GameError("a transform cannot be removed from its object");
    doomedComponents.push_back(&component);
}

void Lifecycle::DestroyNow(GameObject& object) {
    if (!object.dying_) DestroyTogether({&object});
}

// The roots are passed as a copy, since DestroyTogether takes them out of the list itself.
void Lifecycle::DestroyNow(Scene& scene) {
    // Destruction hooks may make new roots.
    while (!scene.roots.empty()) DestroyTogether(List<GameObject*>(scene.roots));
}

// The steps run over all tops in turn, so every object is marked and switched off before the first
// OnDestroy, and handles between the doomed objects still resolve while those hooks run.
void Lifecycle::DestroyTogether(const List<GameObject*>& tops) {
    List<Component*> components;
    for (GameObject* top : tops) MarkDying(*top, components);
    for (GameObject* top : tops) Announce(*top);
    for (Component* component : components) RunDestroyHook(*component);
    for (GameObject* top : tops) {
        // A hook may have destroyed an ancestor, which took this object along.
        if (!top->alive()) continue;
        top->siblings().Remove(top);
        ExpireTree(*top);
        deadObjects.push_back(top);
        // The parent was already told in Announce, when the child was still in its list. Now it is
        // gone from there.
        if (top->parent_) Notify(*top->parent_, &Component::OnChildrenChanged);
    }
}

void Lifecycle::DestroyNow(Component& component) {
    RunDestroyHook(component);
    component.gameObject_->components_.Remove(&component);
    component.Expire();
    deadComponents.push_back(&component);
}

void Lifecycle::RunDestroyHook(Component& component) {
    // Setting dying_ first makes a second call return at once, and makes Refresh see the component
    // as absent and disable it. One that was never created gets no OnDestroy either.
    if (std::exchange(component.dying_, true)) return;
    Refresh(component);
    if (component.created_) component.Guard([&] { component.OnDestroy(); });
    Scheduler::StopAllOf(component);
}

void Lifecycle::MarkDying(GameObject& object, List<Component*>& components) {
    object.dying_ = true;
    components.Append(object.components_);
    for (GameObject* child : object.children_) MarkDying(*child, components);
}

void Lifecycle::ExpireTree(GameObject& object) {
    // Whatever a hook added to the dying tree has not been through its own destruction yet.
    object.dying_ = true;
    for (int i = 0; i < object.components_.count(); ++i) {
        RunDestroyHook(*object.components_[i]);
        // RunDestroyHook returns early for a component that has been through it, so this ends
        // routines that later hooks started on it.
        Scheduler::StopAllOf(*object.components_[i]);
        object.components_[i]->Expire();
    }
    for (GameObject* child : List<GameObject*>(object.children_)) ExpireTree(*child);
    object.Expire();
}

void Lifecycle::FinishFrame() {
    // Destroy hooks may mark more objects, so this repeats until both lists stay empty. Memory is
    // freed only after that, when no more of these hooks are due.
    while (!doomedObjects.empty() || !doomedComponents.empty()) {
        for (Component* component : std::exchange(doomedComponents, {})) {
            if (component) DestroyNow(*component);
        }
        for (GameObject* object : std::exchange(doomedObjects, {})) {
            if (object) DestroyNow(*object);
        }
    }
    for (Component* component : std::exchange(deadComponents, {})) delete component;
    for (GameObject* object : std::exchange(deadObjects, {})) delete object;
}
