#include "online/flags/FlagVariableSave.h"

void FlagVariableSave::AddFlag(const GvOnline::Flag& flag) {
    using GvOnline::FlagType;
    if (!ParsesAs(flag.type, flag.value.ToString())) return;
    const auto saved = std::ranges::find(flags, flag.key, &GvOnline::Flag::key);
    if (saved == flags.end()) return flags.push_back(flag);
    // Numbers convert to any type, but a text has to parse.
    if (flag.value.IsString() && !ParsesAs(saved->type, flag.value.AsString())) return;
    saved->value = flag.value;
    if (saved->type == FlagType::None || saved->type == FlagType::Empty) saved->type = flag.type;
}

const GvOnline::Flag* FlagVariableSave::Find(std::string_view key) const {
    const auto found = std::ranges::find(flags, key, &GvOnline::Flag::key);
    return found == flags.end() ? nullptr : &*found;
}
