#pragma once

#include "engine/time/DateTime.h"
#include "ui/popups/BasePopup.h"

class ButtonWrapper;
class HeroChooseItem;
class HeroData;
class Label;

// A hero who rests after a raid node. A video takes an hour off, and sugarloaves end the rest.
class HeroCooldownPopup : public BasePopup {
public:
    void SetupPopup(HeroData& data);
    void TrySkipTimeAd();
    void TrySkipTime();

    DERIVED_FIELDS(BasePopup, heroChooseItem, watchAdButton, claimNowButton, priceToCooldownText)

private:
    void CleanUp() override {}
    void PerformClose() override;
    int SecondsOfRest() const;
    int SecondsUntilVideo() const;
    int Price() const;
    void RefreshTimes();
    Routine Tick();
    void OnVideoSkip();

    Ref<HeroChooseItem> heroChooseItem;
    Ref<ButtonWrapper> watchAdButton, claimNowButton;
    Ref<Label> priceToCooldownText;
    Ref<HeroData> heroData;
    bool refreshHeroList = false;
    RoutineHandle ticking;
};
