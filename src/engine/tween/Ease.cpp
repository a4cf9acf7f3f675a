#include "engine/tween/Ease.h"

#include <glm/ext/scalar_constants.hpp>
#define GLM_ENABLE_EXPERIMENTAL
#include <glm/gtx/easing.hpp>

namespace {

// In the order of Ease, where each family has an in, an out and an in-out form.
constexpr float (*kEaseInFamilies[])(const float&) = {
    glm::sineEaseIn,        glm::quadraticEaseIn, glm::cubicEaseIn, glm::quarticEaseIn, glm::quinticEaseIn,
    glm::exponentialEaseIn, glm::circularEaseIn,  glm::backEaseIn,  glm::elasticEaseIn, glm::bounceEaseIn};

}  // namespace

float ApplyEase(Ease ease, float t) {
    if (!(t > 0)) return 0;
    if (t >= 1) return 1;
    if (ease == Ease::Linear) return t;
    const int index = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
    const auto easeIn = kEaseInFamilies[index / 3];
    switch (index % 3) {
        case 0: return easeIn(t);
        case 1: return 1 - easeIn(1 - t);
        default: return t < 0.5f ? easeIn(2 * t) / 2 : 1 - easeIn(2 - 2 * t) / 2;
    }
}
