#pragma once

#include "heroes/screens/cards/GearCard.h"

// The large card of the collections. It adds the name, the level, and whether the next step can be paid for.
class GearItemCard : public GearCard {
public:
    // Replaces what a tap does until the card is filled again.
    void SetCustomButtonAction(Callback action) { SetTapAction(std::move(action)); }
    void SetSelected(bool isSelected) { selected->SetActive(isSelected); }
    // Explains the effect or ability behind that icon.
    virtual void OnEffectTap(int effectIndex) = 0;

    DERIVED_FIELDS(GearCard, arrow, star, progressBar, progressFiller, level, weaponName, lockObject, hasBestWithObject,
                   selected, eventTagRef)

    // Its place in its screen's list.
    int index = 0;

protected:
    // These follow Fill.
    void ShowCaption(const std::string& designId, bool locked, bool bestWith);
    void ShowProgress(float fill, bool canUpgrade, bool canEvolve);

private:
    void OnCreate() override;
    void SetEventTag(std::string_view designId);

    // The marks of an affordable level and of an affordable evolution.
    Ref<GameObject> arrow;
    Ref<GameObject> star;
    Ref<GameObject> progressBar;
    Ref<Image> progressFiller;
    Ref<Label> level;
    Ref<Label> weaponName;
    Ref<GameObject> lockObject;
    Ref<GameObject> hasBestWithObject;
    Ref<GameObject> selected;
    // May be absent.
    Ref<GameObject> eventTagRef;
};
