#pragma once

#include "engine/scene/Component.h"

class Label;

// The plain panel about the speed-up that the zeppelin's popup has replaced. Nothing opens it.
class AdLocation : public Component {
public:
    static inline Ref<AdLocation> instance;

    void ShowContent();
    void HideContent();
    void OnActionButton() {}
    void OnBackPressed();

    FIELDS(content, iconSpeedupActive, iconNormal, iconNoAds, title, description, speedupStatus, actionButtonLabel)

private:
    void OnCreate() override;
    void OnUpdate() override;
    void Fill();

    Ref<GameObject> content, iconSpeedupActive, iconNormal, iconNoAds;
    Ref<Label> title, description, speedupStatus, actionButtonLabel;
    int cachedSeconds = -1;
};
