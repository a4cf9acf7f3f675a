#pragma once

#include "ui/popups/BigPopup_Base.h"

class CanvasSkeleton;
struct WantedZombieData;

// A wanted poster with the living zombie on it. Unlike other popups it is only hidden when it closes, and used again.
class WantedZombiePopup : public BigPopup_Base {
public:
    void SetData(const WantedZombieData& data);
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;

    DERIVED_FIELDS(BigPopup_Base, zombieGraphic, descriptionTitleKey, backgroundName)

    Ref<CanvasSkeleton> zombieGraphic;

private:
    void PerformClose() override;

    std::string headerTitleText() override { return currentTitle; }
    std::string descriptionTitleText() override;
    std::string description() override { return currentDesc; }
    std::string bgName() override { return backgroundName; }

    std::string descriptionTitleKey;
    std::string backgroundName;
    std::string currentTitle;
    std::string currentDesc;
};
