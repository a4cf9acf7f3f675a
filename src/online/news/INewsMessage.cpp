#include "online/news/INewsMessage.h"

#include "core/util/CommonUtils.h"

bool INewsMessage::CheckMinVersion() const {
    return CommonUtils::CompareVersions(GetMinimumVersion()) != VersionCompareResult::Newer;
}
