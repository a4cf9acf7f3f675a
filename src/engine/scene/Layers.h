#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Up to 32 named layers, by which cameras choose what they draw. A name gets its number when it is first used.
namespace Layers {

inline constexpr int kDefault = 0;

int Named(std::string_view name);
inline uint32_t MaskOf(std::string_view name) {
    return 1u << Named(name);
}

}  // namespace Layers
