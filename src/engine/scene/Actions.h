#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Engine.h"
#include "engine/scene/Object.h"

class GameObject;

// A method that data may call by name. It takes no argument, or one that has a text form.
struct ActionMethod {
    std::string_view name;
    bool takesArgument;
    bool (*accepts)(Object& target);
    // With a null target this only checks the argument.
    void (*call)(Object* target, std::string_view argument);

    static bool Register(const ActionMethod& method);

    template <class Class, auto Method, class Result, class Owner, class... Parameters>
    static ActionMethod Describe(std::string_view name, Result (Owner::*)(Parameters...)) {
        static_assert(sizeof...(Parameters) <= 1, "an action takes at most one argument");
        return {name, sizeof...(Parameters) == 1,
                [](Object& target) { return dynamic_cast<Class*>(&target) != nullptr; },
                [](Object* target, std::string_view argument) {
                    [&](auto... values) {
                        if (target) (static_cast<Class*>(target)->*Method)(values...);
                    }(ParseAs<std::decay_t<Parameters>>(argument)...);
                }};
    }
};

// The calls that a template binds to a button, a toggle or a moment of a clip. As a field it is written
//
//     onClick="Close"    onClick="SelectTab(2); Details:SetActive(false)"
//
// Without a path, the method is that of the nearest component, on this object or above it, that offers it.
class ActionList {
public:
    // Throws when a path or a method leads nowhere.
    static ActionList Bind(std::string_view text, GameObject& from);

    // A method that takes an argument and was bound without one gets `value`. Targets that are gone are skipped.
    void operator()(std::string_view value = "") const;
    bool empty() const { return calls.empty(); }
    void Clear() { calls.clear(); }

    template <class Visit>
    void ForEachTarget(Visit visit) {
        for (Call& call : calls) visit(call.target);
    }

private:
    struct Call {
        ObjectId target;
        const ActionMethod* method;
        std::optional<std::string> argument;
    };

    static Call BindCall(std::string_view text, GameObject& from);

    std::vector<Call> calls;
};

template <>
struct CustomField<ActionList> {
    static constexpr FieldType type{.kind = FieldKind::Opaque};
};

// Offers public methods of a class, and so of every class derived from it, to templates:
// REGISTER_ACTIONS(SettingsMenu, ToggleSound, SelectLanguage)
#define REGISTER_ACTIONS(Class, ...) GRAVEWILD_AT_LOAD(GRAVEWILD_RESCAN(GRAVEWILD_ACTIONS(Class, __VA_ARGS__)))

#define GRAVEWILD_ACTIONS(Class, Method, ...)                                                      \
    ActionMethod::Register(ActionMethod::Describe<Class, &Class::Method>(#Method, &Class::Method)) \
        __VA_OPT__(, GRAVEWILD_ACTIONS_AGAIN GRAVEWILD_PARENS(Class, __VA_ARGS__))
#define GRAVEWILD_ACTIONS_AGAIN() GRAVEWILD_ACTIONS
#define GRAVEWILD_PARENS ()
#define GRAVEWILD_RESCAN(...) GRAVEWILD_RESCAN8(GRAVEWILD_RESCAN8(GRAVEWILD_RESCAN8(__VA_ARGS__)))
#define GRAVEWILD_RESCAN8(...) GRAVEWILD_RESCAN2(GRAVEWILD_RESCAN2(GRAVEWILD_RESCAN2(__VA_ARGS__)))
#define GRAVEWILD_RESCAN2(...) GRAVEWILD_RESCAN1(GRAVEWILD_RESCAN1(__VA_ARGS__))
#define GRAVEWILD_RESCAN1(...) __VA_ARGS__
