#include "publisher_sdk/QSStateStore.h"

namespace Quillstone {

void QSDataState::Set(std::string_view property, Value value) {
    if (const Value* old = properties.Find(property); old && *old == value) return;
    properties.Set(property, std::move(value));
    changed = true;
    HasChanged(*this);
}

QSDataState& QSStateStore::GetState(std::string_view stateName, std::string_view stateVariant) {
    const std::string key =
        stateVariant.empty() ? std::string(stateName) : fmt::format("{}.{}", stateName, stateVariant);
    QSDataState& state = states[key];
    state.key = key;
    return state;
}

Value QSStateStore::TakeChanged() {
    Value changed = Value::Map();
    for (auto& [key, state] : states) {
        if (std::exchange(state.changed, false)) changed.Set(key, state.properties);
    }
    return changed;
}

}  // namespace Quillstone
