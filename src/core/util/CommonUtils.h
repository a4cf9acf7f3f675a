#pragma once

#include <string>
#include <string_view>

#include "engine/base/Enum.h"

// Pending(state)
namespace CommonUtils {

ENUM(VersionCompareResult, None, Older, Current, Newer);

inline VersionCompareResult CompareVersions(std::string_view other, std::string_view current) {
    return other == current ? VersionCompareResult::Current : VersionCompareResult::None;
}
inline std::string GetRandomString(int length) {
    return {};
}

}  // namespace CommonUtils
