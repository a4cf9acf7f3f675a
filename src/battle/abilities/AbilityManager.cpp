#include "battle/abilities/AbilityManager.h"

#include "battle/driver/GameTimeManager.h"

REGISTER_COMPONENT(AbilityManager)

void AbilityManager::OnUpdate() {
    const float step = Time::delta() / GameTimeManager::standardTimeScale();
    if (timer <= 0) {
        fade_ = std::max(0.0f, fade_ - 2 * step);
    } else if (fade_ < fadeTime) {
        fade_ += step;
    } else {
        fade_ = fadeTime;
        timer -= step;
    }
}
