#pragma once

#include <string>

#include "publisher_sdk/Once.h"

namespace Quillstone {

// The advert that led to this installation. Both texts are empty when none did.
struct Attribution {
    std::string network, campaign;
};

namespace AdjustTracker {
// Known once the SDK has been initialised. No advert leads to this edition.
Once<Attribution>& Result();
}  // namespace AdjustTracker

}  // namespace Quillstone
