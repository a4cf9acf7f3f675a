/*
 * Numbers layers in the order in which their names are first asked for, from the default 0 up to
 * 31.
 */
#include "engine/scene/Layers.h"

#include "engine/base/Errors.h"
#include "engine/base/List.h"

int Layers::Named(std::string_view name) {
    constexpr int kMostLayers = 32;
    static List<std::string> names{"Default"};
    if (const int known = names.IndexOf(name); known >= 0) return known;
    if (names.count() == kMostLayers) throw GameError("there are too many layers");
    names.emplace_back(name);
    return names.count() - 1;
}
