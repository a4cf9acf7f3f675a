#include "engine/scene/Actions.h"

#include <map>

#include "engine/base/Strings.h"
#include "engine/scene/Component.h"
#include "engine/scene/Templates.h"

namespace {

std::multimap<std::string_view, ActionMethod>& RegisteredActions() {
    static std::multimap<std::string_view, ActionMethod> actions;
    return actions;
}

std::pair<Object*, const ActionMethod*> FindAction(GameObject& object, std::string_view name) {
    const auto [first, last] = RegisteredActions().equal_range(name);
    for (auto each = first; each != last; ++each) {
        const ActionMethod& method = each->second;
        if (method.accepts(object)) return {&object, &method};
        for (Component* component : object.components()) {
            if (component != &object.transform() && method.accepts(*component)) return {component, &method};
        }
    }
    return {};
}

}  // namespace

bool ActionMethod::Register(const ActionMethod& method) {
    RegisteredActions().emplace(method.name, method);
    return true;
}

ActionList ActionList::Bind(std::string_view text, GameObject& from) {
    ActionList list;
    for (const std::string& call : Strings::Split(text, ";")) {
        if (!Strings::Trim(call).empty()) list.calls.push_back(BindCall(Strings::Trim(call), from));
    }
    return list;
}

ActionList::Call ActionList::BindCall(std::string_view text, GameObject& from) {
    std::optional<std::string> argument;
    if (const size_t open = text.find('('); open != text.npos && text.ends_with(')')) {
        argument = text.substr(open + 1, text.size() - open - 2);
        text = text.substr(0, open);
    }
    const size_t colon = text.find(':');
    const bool hasPath = colon != text.npos;
    const std::string_view name = text.substr(colon + 1);

    GameObject* object = hasPath ? &Templates::Locate(text.substr(0, colon), from) : &from;
    for (; object; object = hasPath ? nullptr : object->parent().get()) {
        const auto [target, method] = FindAction(*object, name);
        if (!target) continue;
        if (argument && !method->takesArgument) throw GameError(fmt::format("{} takes no argument", name));
        if (argument) method->call(nullptr, *argument);
        return {target->objectId(), method, argument};
    }
    throw GameError(fmt::format("no component within reach has the registered action \"{}\"", text));
}

void ActionList::operator()(std::string_view value) const {
    // A call may rebind or free the list.
    for (const Call& call : std::vector(calls)) {
        if (Object* target = call.target.Resolve()) call.method->call(target, call.argument ? *call.argument : value);
    }
}
