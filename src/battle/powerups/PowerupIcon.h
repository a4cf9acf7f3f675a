#pragma once

#include <string>

#include "battle/driver/SpeedRule.h"
#include "engine/scene/Component.h"

class Image;
class Label;

// Shows one kind of power-up while it runs: a countdown, a ring that empties, and a tooltip when it is tapped.
class PowerupIcon : public Component {
public:
    virtual void UpdateStatus();
    virtual void ShowTooltip();

    FIELDS(progress, timer, tooltipPos)

    std::string powerupType;

protected:
    void ShowTooltipWith(const std::string& title, const std::string& content) const;

    Ref<Image> progress;

private:
    Ref<Label> timer;
    Ref<Transform> tooltipPos;
};

// Shows the speed rule as if it were a power-up. Its ring fills toward the stage at which the speed-up ends.
class PowerupIconForSpeedRule : public PowerupIcon {
public:
    void UpdateStatus() override;
    void ShowTooltip() override;

private:
    SpeedRule rule;
    bool raidMode = false;
};

// Refreshes the icons once a second. They start hidden, and the first three are those of the power-ups.
class PowerupIconGroup : public Component {
public:
    FIELDS(powerupIcons)

private:
    void OnCreate() override;
    void OnEnable() override { StartRoutine(Refresh()); }
    Routine Refresh();

    List<Ref<PowerupIcon>> powerupIcons;
};
