#pragma once

#include <string_view>

#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"

class Image;
class Label;
class Sprite;

// The bar of the wave on the field: its kind, the health that it has left, and how near it is to its next rage.
class JourneyMenu : public Component {
public:
    void SetMenuAspect(bool hardMode);
    void SetJourneyTitle();
    void SetTextPosition(bool hardMode);

    FIELDS(journeyImage, enrageProgress, journeyBarBg, enrageBarBg, waveType, waveHpText, skullLeft, skullRight,
           journeyBarNormalSprite, journeyBarHardSprite, enrageBarNormalSprite, enrageBarHardSprite,
           journeyProgressBarNormalSprite, journeyProgressBarHardSprite, textAlignamentNormalValue,
           textAlignamentHardValue, objectNormalWidth, objectHardWidth)

private:
    // The language may have changed meanwhile.
    void OnEnable() override { shownTitleKey = {}; }
    void OnUpdate() override;

    Ref<Image> journeyImage, enrageProgress, journeyBarBg, enrageBarBg;
    Ref<Label> waveType, waveHpText;
    Ref<GameObject> skullLeft, skullRight;
    const Sprite* journeyBarNormalSprite = nullptr;
    const Sprite* journeyBarHardSprite = nullptr;
    const Sprite* enrageBarNormalSprite = nullptr;
    const Sprite* enrageBarHardSprite = nullptr;
    const Sprite* journeyProgressBarNormalSprite = nullptr;
    const Sprite* journeyProgressBarHardSprite = nullptr;
    // How far the two labels stand in from the ends.
    float textAlignamentNormalValue = 80;
    float textAlignamentHardValue = 100;
    float objectNormalWidth = 510;
    float objectHardWidth = 430;

    std::string_view shownTitleKey;
    GVNumber shownMultiplier;
    GVNumber shownHealth = -1;
};
