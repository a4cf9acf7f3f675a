#pragma once

#include <array>
#include <concepts>
#include <string_view>

#include "engine/scene/Engine.h"
#include "engine/scene/Object.h"

class Component;

enum class FrameHook { FixedUpdate, Update, LateUpdate };
inline constexpr size_t kFrameHookCount = 3;

// What the engine knows of one component class.
struct ComponentType {
    std::string_view name;
    // Null for a class that cannot be made without arguments.
    Component* (*create)() = nullptr;
    bool (*matches)(const Component& component) = nullptr;
    void (*listFields)(Component& component, FieldList& fields) = nullptr;
    // Which frame hooks the class overrides. The others are never called.
    std::array<bool, kFrameHookCount> hooks{};

    static bool Register(const ComponentType& type);
    // Null for a class that is not registered.
    static const ComponentType* Find(std::string_view name);
};

template <class T>
constexpr ComponentType DescribeComponent() {
    using Inherited = void (Component::*)();
    ComponentType type{TypeName<T>()};
    if constexpr (std::is_default_constructible_v<T>) type.create = []() -> Component* { return new T(); };
    type.matches = [](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; };
    type.listFields = [](Component& component, FieldList& fields) {
        if constexpr (HasFields<T>) static_cast<T&>(component).ListFields(fields);
    };
    // The base's hooks are public, so one that cannot even be named from here is an override too.
    type.hooks = {!requires {{&T::OnFixedUpdate} -> std::same_as<Inherited>;
}
, !requires {
    { &T::OnUpdate } -> std::same_as<Inherited>;
}, !requires {
    { &T::OnLateUpdate } -> std::same_as<Inherited>;
}
}
;
return type;
}

template <class T>
const ComponentType& ComponentTypeOf() {
    static constexpr ComponentType type = DescribeComponent<T>();
    return type;
}

// Makes a component class, abstract or not, known to templates by its name.
#define REGISTER_COMPONENT(Class) GRAVEWILD_AT_LOAD(ComponentType::Register(ComponentTypeOf<Class>()))
