#pragma once

#include "engine/scene/Component.h"
#include "shop/IShopBase.h"

class Button;
class CinemaItem;
class Label;
class ScrollView;

// A ladder of rewards, earned in order by watching videos. The last is free, and every market day begins it again.
class CinemaShop : public Component, public IShopBase {
public:
    void ShowContent() override;
    void HideContent() override { gameObject().SetActive(false); }
    void ResetCinema();
    void OnShowOfferwall();

    FIELDS(timerTextRef, adItemsList, scrollRect, offerwallButton)

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

    void ApplyOverrides();
    void UpdateCinemaItems();
    void UpdateSubtitle();

    Ref<Label> timerTextRef;
    List<Ref<CinemaItem>> adItemsList;
    Ref<ScrollView> scrollRect;
    Ref<Button> offerwallButton;
    bool cakeOverrideActive = false;
    int64_t cachedSeconds = 0;
};
