#pragma once

#include "publisher_sdk/LocalRecord.h"

// The attribution service, which knows each milestone by a token.
namespace AttributionClient {

inline void TrackEvent(std::string_view token) {
    LocalRecord::Write("attribution", "milestone", token);
}

}  // namespace AttributionClient
