#pragma once

#include "engine/base/Color.h"

// Reads and writes the colour of anything drawn, whether it keeps that behind accessors or in a public field.
namespace Tinting {

template <class T>
Color ColorOf(const T& drawn) {
    if constexpr (requires { drawn.color(); }) {
        return drawn.color();
    } else {
        return drawn.color;
    }
}

template <class T>
void SetColor(T& drawn, Color color) {
    if constexpr (requires { drawn.SetColor(color); }) {
        drawn.SetColor(color);
    } else {
        drawn.color = color;
    }
}

template <class T>
float AlphaOf(const T& drawn) {
    if constexpr (requires { drawn.alpha(); }) {
        return drawn.alpha();
    } else {
        return ColorOf(drawn).a;
    }
}

template <class T>
void SetAlpha(T& drawn, float alpha) {
    if constexpr (requires { drawn.SetAlpha(alpha); }) {
        drawn.SetAlpha(alpha);
    } else {
        SetColor(drawn, ColorOf(drawn).WithAlpha(alpha));
    }
}

}  // namespace Tinting
