#pragma once

#include "engine/scene/Delegate.h"
#include "online/flags/Flag.h"

template <class T = void>
class FlagVariable;

// A flag that the game has defined, and that tells when a login brings it a different value.
template <>
class FlagVariable<void> : public GvOnline::Flag {
public:
    explicit FlagVariable(Flag flag) : Flag(std::move(flag)) {}
    virtual ~FlagVariable() = default;

    // Stores the value and returns whether it differs. A text that does not parse changes nothing.
    virtual bool CheckChanged(std::string_view text) { return false; }
    void NotifyValueChanged() const { ValueChanged(); }

    Event<> ValueChanged;
};

// T is bool, int, float or std::string.
template <class T>
class FlagVariable final : public FlagVariable<> {
public:
    static constexpr GvOnline::FlagType kType = std::is_same_v<T, bool>    ? GvOnline::FlagType::Boolean
                                                : std::is_same_v<T, int>   ? GvOnline::FlagType::Integer
                                                : std::is_same_v<T, float> ? GvOnline::FlagType::Float
                                                                           : GvOnline::FlagType::String;

    explicit FlagVariable(Flag flag) : FlagVariable<>(std::move(flag)) {}

    // False, 0 or the empty text when what is stored does not convert.
    T Value() const;
    bool CheckChanged(std::string_view text) override;
};
