#pragma once

#include "core/singletons/LoomSingleton.h"

// The spotlight that every use of an ability restarts: a level that fades in, holds and fades out. Nothing is drawn
// by it.
class AbilityManager : public LoomSingleton<AbilityManager> {
public:
    void Show(GameObject* highlight) { timer = stayTime; }
    float fade() const { return fade_; }

    FIELDS(fadeTime, stayTime)

private:
    void OnUpdate() override;

    // The level at which the fade-in stops, and the seconds for which it is held there.
    float fadeTime = 1.2f;
    float stayTime = 0.1f;
    float fade_ = 0;
    float timer = 0;
};
