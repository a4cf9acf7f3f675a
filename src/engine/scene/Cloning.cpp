/*
 * Copies an object with its whole subtree and lets the copy's hooks run only when it is complete.
 * The tree is duplicated first, recording which id in the copy stands for each original object and
 * component, and which copied fields may hold ids. A second pass rewrites those ids, so that a
 * reference within the original tree leads to its counterpart in the copy, while one to anything
 * outside stays as it was. The instantiating functions make their last changes to the copy before
 * Lifecycle::Announce.
 */
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Scenes.h"

namespace {

// Copies a tree of objects without running hooks.
class Cloner {
public:
    GameObject& Clone(const GameObject& original, GameObject* parent) {
        GameObject& copy = CopyTree(original, nullptr);
        // This waits for the whole tree, because a field may refer to an object that is copied
        // after it.
        for (const auto& field : copiedFields) Remap(field);
        // Attached last, so that an object can be copied into its own subtree.
        Lifecycle::Attach(copy, parent, Scenes::active());
        return copy;
    }

private:
    // With a null parent the copy stays unattached, as the top of the tree does until Clone
    // attaches it.
    GameObject& CopyTree(const GameObject& original, GameObject* parent) {
        GameObject& copy = Lifecycle::NewObject(original.name(), original.transform().componentType());
        if (parent) Lifecycle::Attach(copy, parent, Scenes::active());
        Lifecycle::SetActiveQuietly(copy, original.activeSelf());
        copy.SetLayer(original.layer());
        copy.transform().CopyFrom(original.transform());
        copies[original.objectId()] = copy.objectId();
        copies[original.transform().objectId()] = copy.transform().objectId();
        // Starts at 1 because component 0 is the transform, which came with the new object and was
        // filled by CopyFrom.
        for (int i = 1; i < original.components().count(); ++i) CopyComponent(*original.components()[i], copy);
        for (const GameObject* child : original.children()) CopyTree(*child, &copy);
        return copy;
    }

    void CopyComponent(Component& original, GameObject& object) {
        const ComponentType& type = original.componentType();
        Component& copy = Lifecycle::NewComponent(object, type);
        Lifecycle::SetEnabledQuietly(copy, original.enabled());
        copies[original.objectId()] = copy.objectId();

        from.clear();
        to.clear();
        type.listFields(original, from);
        type.listFields(copy, to);
        // Both lists come from the same listFields, so an index means the same field in each.
        for (size_t i = 0; i < from.size(); ++i) {
            const FieldRef field = to[i].value;
            field.type->copy(field.address, from[i].value.address);
            // Depends on the order of FieldKind: kinds up to Text are never remapped, so a kind
            // that can hold ids has to come after it.
            if (field.type->kind > FieldKind::Text) copiedFields.push_back(field);
        }
    }

    void Remap(ObjectId& id) const {
        // An id that is not in the map belongs to something outside the copied tree and is kept.
        if (const auto found = copies.find(id); found != copies.end()) id = found->second;
    }

    void Remap(FieldRef field) const {
        const FieldType& type = *field.type;
        if (type.kind == FieldKind::Handle) {
            Remap(field.As<ObjectId>());
        } else if (&type == FieldTypeOf<ActionList>()) {
            field.As<ActionList>().ForEachTarget([&](ObjectId& target) { Remap(target); });
        } else if (type.kind == FieldKind::Record) {
            for (const auto& member : FieldList(field)) Remap(member.value);
        } else if (type.kind == FieldKind::Map) {
            std::vector<std::string> keys;
            std::vector<FieldRef> values;
            type.entries(field.address, keys, values);
            for (const FieldRef value : values) Remap(value);
        } else if (type.element && !type.shared) {
            for (size_t i = 0; i < type.size(field.address); ++i) Remap(type.element(field.address, i));
        }
    }

    std::unordered_map<ObjectId, ObjectId> copies;
    std::vector<FieldRef> copiedFields;
    FieldList from, to;
};

}  // namespace

Ref<GameObject> Instantiate(const GameObject& original, GameObject* parent) {
    GameObject& copy = Cloner().Clone(original, parent);
    Lifecycle::Announce(copy);
    return &copy;
}

Ref<GameObject> Instantiate(const GameObject& original, Vec3 position, Quat rotation, GameObject* parent) {
    GameObject& copy = Cloner().Clone(original, parent);
    // Placed before the announcement, so that creation hooks already see the final position and
    // rotation.
    copy.transform().SetPosition(position);
    copy.transform().SetRotation(rotation);
    Lifecycle::Announce(copy);
    return &copy;
}

Ref<Component> InstantiateComponent(const Component& original, GameObject* parent) {
    GameObject& copy = Cloner().Clone(original.gameObject(), parent);
    // Components are copied in order, so the one at index 2 of the original is at index 2 of the
    // copy. It is looked up before hooks run, since they may change the list.
    const Ref<Component> match = copy.components()[original.gameObject().components().IndexOf(&original)];
    Lifecycle::Announce(copy);
    return match;
}
