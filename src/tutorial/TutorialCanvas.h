#pragma once

#include <optional>

#include "core/singletons/LoomSingleton.h"

class FTUEui;

// The canvas in front of every screen and popup. It has an overlay for the scripted lines and one for the hints of the
// data-driven tutorials, so that neither takes down what the other put up. Hints wait while a scripted line shows.
class TutorialCanvas : public LoomSingleton<TutorialCanvas> {
public:
    // For scripts and tests: where on the screen a player who does as told would tap now, if anywhere.
    static std::optional<Vec2> RequestedTap();

    FIELDS(scripted, hints)

    Ref<FTUEui> scripted;
    Ref<FTUEui> hints;

private:
    void OnLateUpdate() override;
};
