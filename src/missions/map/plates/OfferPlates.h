#pragma once

#include "missions/map/plates/BaseCityPlate.h"

// A plate that is no more than a picture to tap.
class OfferPlate : public BaseCityPlate {
public:
    void SetZoomLevel(float zoomNormalized) override;

    DERIVED_FIELDS(BaseCityPlate, icon)

private:
    Ref<Image> icon;
};

// The way to the offerwall.
class OfferwallPlate : public OfferPlate {
public:
    void OnOfferwallClick();
};

// The way to the prize wheel.
class WheelPlate : public OfferPlate {
public:
    void Click();
};
