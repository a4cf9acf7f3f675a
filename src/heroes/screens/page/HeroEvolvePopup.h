#pragma once

#include "engine/scene/Component.h"

class HeroData;
class HeroPreview;
class Image;
class Label;

// The celebration of a new star, with the hero's stars and power before and after. Its opening clip starts his dance.
class HeroEvolvePopup : public Component {
public:
    void SetHeroValuesBeforeEvolve(const HeroData& hero);
    void SetHeroValuesAfterEvolve(const HeroData& hero);
    void ShowEvolveScreen(const HeroData& hero);
    void CloseEvolveScreen() { gameObject().SetActive(false); }

    FIELDS(preview, titleText, secondTitleText, glowImage, circularGlowImage, raysImage, powerBefore, powerAfter,
           starsBefore, starsAfter)

private:
    void OnDisable() override;

    Ref<HeroPreview> preview;
    Ref<Label> titleText, secondTitleText;
    Ref<Image> glowImage, circularGlowImage, raysImage;
    Ref<Label> powerBefore, powerAfter;
    List<Ref<GameObject>> starsBefore, starsAfter;
};
