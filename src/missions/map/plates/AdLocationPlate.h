#pragma once

#include "missions/map/plates/BaseCityPlate.h"

// The zeppelin on the map, which offers to speed up offline progress. It is grey until Raleigh has been finished.
class AdLocationPlate : public BaseCityPlate {
public:
    void SetZoomLevel(float zoomNormalized) override;
    void OnAdLocationClick();

    DERIVED_FIELDS(BaseCityPlate, icon, iconSpeedupActive, iconNormal, iconNoAds, title, timerActive, timerInactive)

private:
    void OnUpdate() override;

    void SetGrayscale();
    void SetColored();
    void UpdateContent();
    void ShowContent(std::string_view titleKey, bool isSpeeding, bool hasTimer);

    Ref<Image> icon, iconSpeedupActive, iconNormal, iconNoAds;
    Ref<Label> title;
    Ref<Image> timerActive, timerInactive;
    // The clock's second at the last refresh.
    int cachedSeconds = -1;
    bool grayScale = false;
};
