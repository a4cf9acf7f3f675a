#pragma once

#include <string>
#include <string_view>

#include "engine/base/List.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Object.h"

class Component;
class RectTransform;
class Transform;
struct Scene;

// A named node of a scene: a transform, ordered children and the components that give it behaviour. It is owned by its
// parent, or by its scene, and ended with Destroy.
class GameObject final : public Object {
public:
    // An empty, active object. Without a parent it becomes a root of the active scene.
    static Ref<GameObject> Create(std::string name, GameObject* parent = nullptr);
    // The same with a RectTransform, for the canvas.
    static Ref<GameObject> CreateRect(std::string name, GameObject* parent = nullptr);

    GameObject(const GameObject&) = delete;
    GameObject& operator=(const GameObject&) = delete;

    const std::string& name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    // The names from the root down, joined by '/'.
    std::string path() const;

    bool activeSelf() const { return activeSelf_; }
    bool activeInHierarchy() const { return activeInHierarchy_; }
    // The hooks of the components concerned run before this returns.
    void SetActive(bool active);

    int layer() const { return layer_; }
    void SetLayer(int layer) { layer_ = layer; }
    void SetLayerRecursively(int layer);

    // Pools begin a new spawn each time they hand the object out; see SpawnRef.
    uint32_t spawnGeneration() const { return spawnGeneration_; }
    void BeginNewSpawn() { ++spawnGeneration_; }

    // Whether it belongs to a loaded template, which is never active and only there to be copied.
    bool isTemplate() const;
    // Makes it a root that survives the loading of other scenes.
    void KeepAcrossScenes();

    Transform& transform() const { return *transform_; }
    // Throws when the object has a plain transform.
    RectTransform& rectTransform() const;
    // Null when it has a plain transform.
    RectTransform* rectTransformOrNull() const;

    Ref<GameObject> parent() const { return parent_; }
    // Null makes it a root. Unless it keeps its place in the world, it keeps its local values.
    void SetParent(GameObject* parent, bool keepWorldPosition = false);
    // Walk a copy if the loop can add, move or reorder children.
    const List<GameObject*>& children() const { return children_; }
    int childCount() const { return children_.count(); }
    GameObject& child(int index) const { return *children_[index]; }
    int siblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(INT32_MAX); }
    // True for the object itself too.
    bool IsWithin(const GameObject& ancestor) const;

    // Follows child names separated by '/', active or not.
    Ref<GameObject> Find(std::string_view path) const;
    // The shallowest descendant with that name, active or not.
    Ref<GameObject> FindDescendant(std::string_view name) const;

    // The transform comes first.
    const List<Component*>& components() const { return components_; }

    // On an active object, the creation and enable hooks run before this returns.
    template <class T>
    Ref<T> AddComponent() {
        return static_cast<T*>(&AddComponent(ComponentTypeOf<T>()));
    }
    Component& AddComponent(const ComponentType& type);

    // T may also be an interface that components implement.
    template <class T>
    T* FindComponent() const {
        for (Component* component : components_) {
            if (T* match = dynamic_cast<T*>(component)) return match;
        }
        return nullptr;
    }
    template <class T>
    Ref<T> GetComponent() const {
        return FindComponent<T>();
    }
    // Looks at this object first, then upward.
    template <class T>
    Ref<T> GetComponentInParent() const {
        T* match = FindComponent<T>();
        return match || !parent_ ? Ref<T>(match) : parent_->GetComponentInParent<T>();
    }
    // Looks at this object first, then depth first. Children that are switched off are left out unless asked for.
    template <class T>
    Ref<T> GetComponentInChildren(bool includeInactive = false) const {
        if (T* match = FindComponent<T>()) return match;
        for (const GameObject* each : children_) {
            if (!includeInactive && !each->activeSelf_) continue;
            if (const Ref<T> match = each->GetComponentInChildren<T>(includeInactive)) return match;
        }
        return {};
    }
    template <class T>
    List<Ref<T>> GetComponentsInChildren(bool includeInactive = false) const {
        List<Ref<T>> found;
        for (Component* component : components_) {
            if (T* match = dynamic_cast<T*>(component)) found.push_back(match);
        }
        for (const GameObject* each : children_) {
            if (includeInactive || each->activeSelf_) found.Append(each->GetComponentsInChildren<T>(includeInactive));
        }
        return found;
    }

private:
    friend class Lifecycle;

    GameObject() = default;
    ~GameObject() override;

    List<GameObject*>& siblings() const;
    const GameObject& root() const;

    std::string name_;
    GameObject* parent_ = nullptr;
    // Set on roots only.
    Scene* scene_ = nullptr;
    Transform* transform_ = nullptr;
    List<GameObject*> children_;
    List<Component*> components_;
    int layer_ = Layers::kDefault;
    uint32_t spawnGeneration_ = 0;
    bool activeSelf_ = true;
    bool activeInHierarchy_ = false;
    bool dying_ = false;
};

// Copies an object, a template's or a live one, with its children and the listed fields of their components. References
// within the original point into the copy. If the copy is active, its creation hooks run before this returns.
Ref<GameObject> Instantiate(const GameObject& original, GameObject* parent = nullptr);
inline Ref<GameObject> Instantiate(const Ref<GameObject>& original, GameObject* parent = nullptr) {
    return Instantiate(*original, parent);
}
// Places the copy in the world before any hook runs.
Ref<GameObject> Instantiate(const GameObject& original, Vec3 position, Quat rotation = {},
                            GameObject* parent = nullptr);

// Destroys the object and its children at the end of the frame. These do nothing for null.
void Destroy(GameObject* object);
inline void Destroy(GameObject& object) {
    Destroy(&object);
}
void DestroyAfter(GameObject* object, float seconds);
void DestroyChildren(GameObject& parent);
// Runs the hooks and empties the handles now. Code that is running on the object may still finish its call.
void DestroyImmediate(GameObject* object);
