#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string_view>
#include <type_traits>

#include "engine/base/Fields.h"

class Object;

// A slot in the table of live objects and the generation that the slot had when the object took it.
struct ObjectId {
    uint32_t slot = 0;
    uint32_t generation = 0;

    // Null once the object is gone.
    Object* Resolve() const { return table[slot].generation == generation ? table[slot].object : nullptr; }
    bool operator==(const ObjectId&) const = default;

    struct Slot {
        Object* object;
        uint32_t generation;
        uint32_t nextFree;
    };
    static Slot* table;
};

// Anything that a Ref or a Delegate can point at and outlive: game objects, components, and plain classes that derive
// from it. Main thread only.
class Object {
public:
    Object();
    // A copy is another object.
    Object(const Object&) : Object() {}
    Object& operator=(const Object&) { return *this; }
    virtual ~Object() { Expire(); }

    ObjectId objectId() const { return objectId_; }
    // False from the moment it is destroyed, although its memory lasts to the end of the frame.
    bool alive() const { return objectId_.Resolve() != nullptr; }

protected:
    // Empties every handle to this object.
    void Expire();

private:
    ObjectId objectId_;
};

// The name of a type as written in the source. The type need only be declared.
template <class T>
constexpr std::string_view TypeName() {
    constexpr std::string_view signature = __PRETTY_FUNCTION__;
    constexpr size_t start = signature.find("T = ") + 4;
    return signature.substr(start, signature.size() - start - 1);
}

[[noreturn]] void ThrowEmptyRef(std::string_view typeName);

// A stored reference to an object. It reads as empty once its target is destroyed, and using an empty one throws.
// T need only be declared where a Ref is stored, copied, tested or listed as a field.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : id(target ? target->objectId() : ObjectId()) {}
    template <class Derived>
        requires(!std::is_same_v<Derived, T> && std::is_base_of_v<T, Derived>)
    Ref(const Ref<Derived>& other) : id(other.objectId()) {}

    // Null when empty.
    T* get() const { return static_cast<T*>(id.Resolve()); }
    operator T*() const { return get(); }
    T* operator->() const {
        if (T* target = get()) [[likely]]
            return target;
        ThrowEmptyRef(TypeName<T>());
    }
    T& operator*() const { return *operator->(); }
    explicit operator bool() const { return id.Resolve() != nullptr; }

    // The same target as a derived class; empty when it is not one.
    template <class Derived>
    Ref<Derived> As() const {
        return dynamic_cast<Derived*>(id.Resolve());
    }

    ObjectId objectId() const { return id; }

    template <class Other>
    bool operator==(const Ref<Other>& other) const {
        return id.Resolve() == other.objectId().Resolve();
    }
    template <class Other>
    bool operator==(Other* other) const {
        return id.Resolve() == static_cast<const Object*>(other);
    }
    bool operator==(std::nullptr_t) const { return !id.Resolve(); }

private:
    ObjectId id;
};

// A map keyed by ObjectId keeps its entries apart even after their objects are gone.
template <>
struct std::hash<ObjectId> {
    size_t operator()(ObjectId id) const { return size_t{id.generation} << 32 | id.slot; }
};

// The field type of every Ref. Its tag is the name of the class referred to, and its value is an ObjectId.
template <class T>
struct CustomField<Ref<T>> {
    static constexpr std::string_view kTarget = TypeName<T>();
    static constexpr FieldType type{.kind = FieldKind::Handle, .tag = &kTarget};
};
