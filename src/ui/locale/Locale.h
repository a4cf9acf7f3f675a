#pragma once

#include <string>
#include <string_view>

#include "engine/text/Format.h"

// Pending(ui)
class Locale {
public:
    template <class... Arguments>
    static std::string GetString(std::string_view key, const Arguments&... arguments) {
        return Format(key, arguments...);
    }
};
