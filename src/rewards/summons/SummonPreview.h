#pragma once

#include "engine/scene/Component.h"

class CanvasGroup;
class HeroSpineData;

// A few slots that show what an offer can yield. One at a time fades out and comes back as something else.
// A slot holds a picture, or a hero's skeleton when there is `spineData`.
class SummonPreview : public Component {
public:
    // With `mixed`, the first slot shows trinkets and the others weapons.
    void Show(const List<std::string>& ids, bool mixed, bool cycles);

    FIELDS(slots, spineData, timeToFade)

private:
    Routine Cycle();
    bool Draw(int slot);

    List<Ref<CanvasGroup>> slots;
    Ref<HeroSpineData> spineData;
    float timeToFade = 1;
    List<std::string> usedSprite, availableSprite;
    bool isMix = false;
};
