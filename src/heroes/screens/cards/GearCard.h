#pragma once

#include "engine/scene/Component.h"
#include "ui/widgets/GeneralItemData.h"

class Button;
class GearItem;
class Image;
class Label;
class TrinketInstance;
class WeaponData;

// What every card of a weapon or trinket shows: rarity, power, stars, effects and holder. Cards are reused, so each
// fill sets all of it and replaces what a tap does. Stars, effects and the holder are left out where the template has
// no place for them.
class GearCard : public Component {
public:
    void SetEmpty();

    FIELDS(content, background, colorData, power, stars, emptyStars, effectImages, heroImage, detailsButton)

protected:
    void Fill(WeaponData& weapon);
    void Fill(TrinketInstance& trinket);
    void SetTapAction(Callback action);
    // A tap picks the item in the screen that equips it.
    void PickOnTap(WeaponData& weapon, bool inGame);
    void PickOnTap(TrinketInstance& trinket, bool inGame);
    void ShowHolder();
    // Leaves only the picture and the name.
    void HideProgress();

    // Shared, since the item may be scrapped or be a preview that nobody else keeps.
    std::shared_ptr<GearItem> item;
    List<Ref<Image>> effectImages;
    Ref<Button> detailsButton;

private:
    void FillCommon(std::shared_ptr<GearItem> shown, std::string_view rarity);
    void ClearTapAction();
    void ShowStars(int filled, int cap);

    Ref<GameObject> content;
    Ref<Image> background;
    List<GeneralItemData> colorData;
    Ref<Label> power;
    List<Ref<GameObject>> stars;
    List<Ref<GameObject>> emptyStars;
    Ref<Image> heroImage;
};
