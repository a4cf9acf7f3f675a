/*
 * Builds a layer mask from layer names, switching one bit at a time.
 */
#include "engine/render/LayerMask.h"

#include "engine/base/Strings.h"
#include "engine/scene/Layers.h"

void LayerMask::Set(std::string_view layerName, bool included) {
    const uint32_t bit = Layers::MaskOf(layerName);
    bits = included ? bits | bit : bits & ~bit;
}

void ParseText(std::string_view text, LayerMask& out) {
    // The first item sets the start: "-Background" begins with all layers, "Default" with none.
    out.bits = Strings::Trim(text).starts_with('-') ? ~0u : 0;
    for (const std::string& item : Strings::Split(text, ",")) {
        const std::string_view name = Strings::Trim(item);
        const bool leftOut = name.starts_with('-');
        // As a number leftOut is 0 or 1, so substr skips just the minus sign.
        if (!name.empty()) out.Set(name.substr(leftOut), !leftOut);
    }
}
