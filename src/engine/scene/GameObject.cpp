/*
 * Maintains the tree of game objects: creation, parents, sibling order, search and destruction.
 * Structural changes go through Lifecycle, where Attach links an object to its parent or scene and
 * Announce follows once the object is in its final state. An object owns its children and
 * components and deletes them with itself. Lookups walk the child lists directly, and the root of
 * a tree decides which scene it belongs to.
 */
#include "engine/scene/GameObject.h"

#include "engine/scene/Lifecycle.h"
#include "engine/scene/RectTransform.h"
#include "engine/scene/Scenes.h"

REGISTER_ACTIONS(GameObject, SetActive)

namespace {

Ref<GameObject> CreateWith(const ComponentType& transformType, std::string name, GameObject* parent) {
    GameObject& object = Lifecycle::NewObject(std::move(name), transformType);
    Lifecycle::Attach(object, parent, Scenes::active());
    Lifecycle::Announce(object);
    return &object;
}

// Holds a Ref across the wait, so an object that was destroyed in the meantime reads as null,
// which Destroy ignores.
Routine DestroyWhenDue(Ref<GameObject> object, float seconds) {
    co_await Seconds(seconds);
    Destroy(object);
}

}  // namespace

Ref<GameObject> GameObject::Create(std::string name, GameObject* parent) {
    return CreateWith(ComponentTypeOf<Transform>(), std::move(name), parent);
}

Ref<GameObject> GameObject::CreateRect(std::string name, GameObject* parent) {
    return CreateWith(ComponentTypeOf<RectTransform>(), std::move(name), parent);
}

GameObject::~GameObject() {
    // Children go first, then the components from last to first, so the transform at index 0
    // outlives the others.
    for (GameObject* each : children_) delete each;
    while (!components_.empty()) {
        delete components_.back();
        components_.pop_back();
    }
}

std::string GameObject::path() const {
    return parent_ ? parent_->path() + "/" + name_ : name_;
}

void GameObject::SetActive(bool active) {
    if (active == activeSelf_) return;
    activeSelf_ = active;
    Lifecycle::Announce(*this);
}

void GameObject::SetLayerRecursively(int layer) {
    layer_ = layer;
    for (GameObject* each : children_) each->SetLayerRecursively(layer);
}

const GameObject& GameObject::root() const {
    return parent_ ? parent_->root() : *this;
}

bool GameObject::isTemplate() const {
    return root().scene_ == &Scenes::templates();
}

void GameObject::KeepAcrossScenes() {
    // It becomes a root first, keeping its place in the world, and then moves to the kept scene.
    SetParent(nullptr, true);
    Lifecycle::Attach(*this, nullptr, Scenes::kept());
}

RectTransform* GameObject::rectTransformOrNull() const {
    return transform_->isRect() ? static_cast<RectTransform*>(transform_) : nullptr;
}

RectTransform& GameObject::rectTransform() const {
    if (RectTransform* rect = rectTransformOrNull()) return *rect;
    throw GameError(fmt::format("{} is not a rectangle of the canvas", path()));
}

void GameObject::SetParent(GameObject* parent, bool keepWorldPosition) {
    if (parent == parent_ || dying_) return;
    // A cycle would make path(), root() and IsWithin() recurse without end.
    if (parent && parent->IsWithin(*this)) throw GameError(fmt::format("{} cannot be put inside itself", path()));
    GameObject* oldParent = parent_;
    // World values have to be read while the old parent still applies; after Attach they would be
    // relative to the new one.
    const Vec3 position = transform_->position();
    const Quat rotation = transform_->rotation();
    const Vec3 scale = transform_->worldScale();

    // With a null parent, the object becomes a root of the scene that it was already in.
    Lifecycle::Attach(*this, parent, *root().scene_);
    if (keepWorldPosition) {
        transform_->SetPosition(position);
        transform_->SetRotation(rotation);
        transform_->SetWorldScale(scale);
    }
    Lifecycle::NotifyParentChanged(*this);
    Lifecycle::Announce(*this);
    if (oldParent) Lifecycle::Notify(*oldParent, &Component::OnChildrenChanged);
}

List<GameObject*>& GameObject::siblings() const {
    return parent_ ? parent_->children_ : scene_->roots;
}

int GameObject::siblingIndex() const {
    return siblings().IndexOf(this);
}

void GameObject::SetSiblingIndex(int index) {
    List<GameObject*>& order = siblings();
    if (!order.Remove(this)) return;
    // The count no longer includes this object, so with three siblings an index of 5 is clamped to
    // 2, which puts it last.
    order.insert(order.begin() + Math::Clamp(index, 0, order.count()), this);
    if (parent_) Lifecycle::Notify(*parent_, &Component::OnChildrenChanged);
}

bool GameObject::IsWithin(const GameObject& ancestor) const {
    return this == &ancestor || (parent_ && parent_->IsWithin(ancestor));
}

Ref<GameObject> GameObject::Find(std::string_view path) const {
    const size_t slash = path.find('/');
    for (GameObject* each : children_) {
        // Without a slash, substr(0, npos) is the whole path, so the last part is compared in
        // full.
        if (each->name_ != path.substr(0, slash)) continue;
        if (slash == path.npos) return each;
        // Siblings may share a name: for "A/B", a first A without a B does not end the search, and
        // the next A is tried.
        if (const Ref<GameObject> found = each->Find(path.substr(slash + 1))) return found;
    }
    return {};
}

Ref<GameObject> GameObject::FindDescendant(std::string_view name) const {
    // Searches level by level, so the match nearest to this object wins, and the object itself is
    // not considered. The queue grows during the loop, which is why it goes by index.
    List<GameObject*> queue = children_;
    for (int i = 0; i < queue.count(); ++i) {
        if (queue[i]->name_ == name) return queue[i];
        queue.Append(queue[i]->children_);
    }
    return {};
}

Component& GameObject::AddComponent(const ComponentType& type) {
    Component& component = Lifecycle::NewComponent(*this, type);
    Lifecycle::Refresh(component);
    return component;
}

void Destroy(GameObject* object) {
    if (object) Lifecycle::DestroyLater(*object);
}

void DestroyAfter(GameObject* object, float seconds) {
    // A task rather than a routine, so the wait goes on while the object is inactive. It belongs
    // to the transform.
    if (object) object->transform().StartTask(DestroyWhenDue(object, seconds));
}

void DestroyChildren(GameObject& parent) {
    // The loop relies on Destroy being deferred, as removing a child at once would change the list
    // that it walks.
    for (GameObject* each : parent.children()) Destroy(each);
}

void DestroyImmediate(GameObject* object) {
    if (object) Lifecycle::DestroyNow(*object);
}
