#pragma once

#include <string>

struct Bitmap;

namespace Png {

// The bytes of a PNG file. Safe on any thread.
std::string Encode(const Bitmap& bitmap);

}  // namespace Png
