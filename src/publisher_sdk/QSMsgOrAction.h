#pragma once

#include <string>

#include "engine/codec/Value.h"
#include "engine/scene/Delegate.h"

namespace Quillstone {

ENUM(QSActionKind, Message = 1, Action = 2);

// The named arguments of a messaging action, with their defaults.
struct QSArgs {
    void AddObjectKVP(std::string_view name, Value fallback) { defaults.Set(name, std::move(fallback)); }

    Value defaults = Value::Map();
};

// Something that the messaging service can ask the game to do.
struct QSMsgOrAction {
    std::string referenceName;
    QSActionKind kind = QSActionKind::Action;
    QSArgs args;
    Delegate<void(const Value& arguments)> callback;
};

namespace QSUtils {

// The empty text when the key is absent.
inline std::string TryGetString(const Value& map, std::string_view key) {
    return map[key].ToString();
}

}  // namespace QSUtils

}  // namespace Quillstone
