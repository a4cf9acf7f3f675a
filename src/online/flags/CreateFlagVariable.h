#pragma once

#include <memory>

#include "online/flags/FlagVariable.h"
#include "online/flags/FlagVariableSave.h"

// The registry of flag variables. There is one for the whole process, so that variables outlive a restart.
class CreateFlagVariable : public Object {
public:
    static CreateFlagVariable& instance();

    // Learns the saved flags and follows the server's. A restart drops the subscription, so every start-up calls this.
    void Subscribe(const FlagVariableSave& savedFlags);

    // The default counts only until the server has sent the flag once. Every definition of a name shares one variable;
    // null when the name is defined with another type.
    template <class T>
    std::shared_ptr<FlagVariable<T>> Define(std::string_view name, T defaultValue) {
        constexpr auto type = FlagVariable<T>::kType;
        if (const auto* known = flagsCache.Find(name)) {
            return (*known)->type == type ? std::dynamic_pointer_cast<FlagVariable<T>>(*known) : nullptr;
        }
        auto variable = std::make_shared<FlagVariable<T>>(SavedOr({std::string(name), type, std::move(defaultValue)}));
        flagsCache.Add(name, variable);
        return variable;
    }

    const GvOnline::Flag* GetFlagFromSave(std::string_view key) const { return lastKnown.Find(key); }

private:
    void ServerFlagRefresh(const GvOnline::Flag& flag);

    GvOnline::Flag SavedOr(GvOnline::Flag fallback) const;

    OrderedMap<std::string, std::shared_ptr<FlagVariable<>>> flagsCache;
    // A copy, since the profile that holds the saved flags ends with each restart.
    FlagVariableSave lastKnown;
};
