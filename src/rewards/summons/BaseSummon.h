#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/base/OrderedMap.h"

// Pending(screens)
class BaseSummon {
public:
    // The lights behind a prize, by rarity.
    static inline const OrderedMap<std::string, Color> backgroundGlow{{"1Common", {0, 33 / 255.f, 1, 229 / 255.f}},
                                                                      {"2Rare", Color::FromRgb(0xad00ff)},
                                                                      {"3Epic", Color::FromRgb(0xff810b)}};
    static inline const OrderedMap<std::string, Color> circularGlow{{"1Common", Color::FromRgb(0x58d0ff)},
                                                                    {"2Rare", Color::FromRgb(0xff7e8c)},
                                                                    {"3Epic", Color::FromRgb(0xfff320)}};
    static inline const OrderedMap<std::string, Color> raysColor{{"1Common", Color::FromRgb(0x0088ff)},
                                                                 {"2Rare", Color::FromRgb(0xf000ff)},
                                                                 {"3Epic", Color::FromRgb(0xff9d00)}};
};
