#pragma once

#include <string>

#include "engine/codec/Value.h"
#include "engine/scene/Delegate.h"

namespace Quillstone {

// A named set of facts about the player, the device or the game. Those that changed travel with the next event.
class QSDataState {
public:
    const std::string& Key() const { return key; }
    const Value& operator[](std::string_view property) const { return properties[property]; }
    void Set(std::string_view property, Value value);

    Event<const QSDataState&> HasChanged;

private:
    friend class QSStateStore;

    std::string key;
    Value properties = Value::Map();
    bool changed = false;
};

class QSStateStore {
public:
    // Made on first use.
    QSDataState& GetState(std::string_view stateName, std::string_view stateVariant = "");
    // The properties of each state that changed since the last call, by its key.
    Value TakeChanged();

private:
    OrderedMap<std::string, QSDataState> states;
};

}  // namespace Quillstone
