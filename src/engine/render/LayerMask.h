#pragma once

#include <cstdint>
#include <string_view>

// A set of layers, all of them at first. Its text names those in it, "Default, Foreground", or those left out of all,
// "-Background, -HardMode".
struct LayerMask {
    bool Has(int layer) const { return bits >> layer & 1; }
    void Set(std::string_view layerName, bool included);

    uint32_t bits = ~0u;
};

void ParseText(std::string_view text, LayerMask& out);
