#pragma once

#include "heroes/screens/collections/GearPortrait.h"

class Label;

// Celebrates a new star. It is shown just before the piece evolves, so it reads the "after" side from the next step.
class EvolveScreen : public Component {
public:
    void ShowContent(const GearLook& look);
    void HideConent() { gameObject().SetActive(false); }

    FIELDS(anim, card, evolveTitle, evolveDescription, beforeStars, afterStars, beforePower, afterPower, effectRows,
           kindKey)

private:
    void OnEnable() override;
    void OnDisable() override;
    void SetStarUpgrade(int stars);
    void SetEffects(const GearLook& look);
    void SetGlow(const std::string& rarity);

    Ref<GameObject> anim;
    Ref<GearPortrait> card;
    Ref<Label> evolveTitle, evolveDescription, beforePower, afterPower;
    Ref<GameObject> beforeStars, afterStars;
    List<Ref<GameObject>> effectRows;
    // Names the kind of gear after its rarity.
    std::string kindKey;
};
