#include "state/tuning/LPCachedVar.h"

#include <fmt/format.h>

#include "online/flags/CreateFlagVariable.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace {

bool logVaribleUsedBeforeLeanplumComplete = true;

void ExpectFirstRead() {
    logVaribleUsedBeforeLeanplumComplete = true;
}

void ReportEarlyRead(std::string_view key) {
    const auto& started = QuillstoneSDK::LeanplumInitialized();
    if (started.completed() && *started.result()) return;
    const auto state = started.completed() ? "completed with an error" : "is not ready";
    CrashlyticsManager::LogCustom(fmt::format("The variable {} was read, but the remote configuration {}", key, state),
                                  false);
}

}  // namespace

ON_ENGINE_RESET(ExpectFirstRead)

template <class T>
struct LPCachedVar<T>::Cache {
    void ValueChangedCB() { isDirty = true; }

    std::weak_ptr<FlagVariable<T>> _variable;
    T _cachedValue{};
    bool isDirty = true;
};

template <class T>
LPCachedVar<T> LPCachedVar<T>::Define(std::string_view name, T defaultValue) {
    const auto flag = CreateFlagVariable::instance().Define(name, std::move(defaultValue));
    if (!flag) throw GameError(fmt::format("the variable {} is already defined with another type", name));
    LPCachedVar variable;
    variable.cache = std::make_shared<Cache>();
    variable.cache->_variable = flag;
    flag->ValueChanged.Add([cache = variable.cache] { cache->ValueChangedCB(); });
    return variable;
}

template <class T>
bool LPCachedVar<T>::isDefined() const {
    return cache && !cache->_variable.expired();
}

template <class T>
const T& LPCachedVar<T>::Value() const {
    if (!isDefined()) throw GameError("a tuning variable was read before GameVars::LoadGameVariables");
    if (std::exchange(cache->isDirty, false)) cache->_cachedValue = cache->_variable.lock()->Value();
    if (std::exchange(logVaribleUsedBeforeLeanplumComplete, false)) ReportEarlyRead(cache->_variable.lock()->key);
    return cache->_cachedValue;
}

template class LPCachedVar<bool>;
template class LPCachedVar<int>;
template class LPCachedVar<float>;
template class LPCachedVar<std::string>;
