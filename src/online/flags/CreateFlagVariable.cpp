#include "online/flags/CreateFlagVariable.h"

#include "core/events/GlobalCallbacks.h"
#include "engine/scene/Engine.h"

namespace {

// Never destroyed at exit, when the events and handles that it is known to may be gone.
CreateFlagVariable* flagRegistry = nullptr;

void DropFlagRegistry() {
    delete std::exchange(flagRegistry, nullptr);
}

}  // namespace

ON_ENGINE_RESET(DropFlagRegistry)

CreateFlagVariable& CreateFlagVariable::instance() {
    if (!flagRegistry) flagRegistry = new CreateFlagVariable;
    return *flagRegistry;
}

void CreateFlagVariable::Subscribe(const FlagVariableSave& savedFlags) {
    lastKnown = savedFlags;
    GlobalCallbacks::OnServerFlagRefresh.RegisterOnce(this, &CreateFlagVariable::ServerFlagRefresh);
}

void CreateFlagVariable::ServerFlagRefresh(const GvOnline::Flag& flag) {
    lastKnown.AddFlag(flag);
    const auto variable = flagsCache.ValueOr(flag.key);
    if (!variable || variable->type != flag.type) return;
    if (variable->CheckChanged(flag.value.ToString())) variable->NotifyValueChanged();
}

GvOnline::Flag CreateFlagVariable::SavedOr(GvOnline::Flag fallback) const {
    const GvOnline::Flag* saved = GetFlagFromSave(fallback.key);
    if (!saved || (saved->value.IsString() && !ParsesAs(fallback.type, saved->value.AsString()))) return fallback;
    return *saved;
}
