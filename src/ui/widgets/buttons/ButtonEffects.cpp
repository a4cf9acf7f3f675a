/*
 * Tints the listed images on a press and gives them back their remembered colours on release. With
 * an empty list the button's own colours do the work.
 */
#include "ui/widgets/buttons/ButtonEffects.h"

#include "engine/ui/Image.h"

REGISTER_COMPONENT(ButtonEffects)

void ButtonEffects::OnCreate() {
    disabledColor = colors().disabled;
    if (objectsToChangeColor.empty()) return SetColors({colors().normal, onPressedColor, disabledColor});
    // The same white in each state keeps the button's own tint out of the way of the listed
    // images.
    SetColors({Colors::kWhite, Colors::kWhite, Colors::kWhite});
    if (interactable()) return;
    for (const Ref<Image> image : objectsToChangeColor) image->SetColor(disabledColor);
}

void ButtonEffects::OnPointerDown(const PointerEvent& event) {
    if (!interactable()) return;
    Button::OnPointerDown(event);
    objectsToChangeColorDefaultColors.clear();
    for (const Ref<Image> image : objectsToChangeColor) {
        // An image still in the disabled colour would get that back on release, so `onUpColor` is
        // remembered instead.
        const Color resting = image->color() == disabledColor ? onUpColor : image->color();
        objectsToChangeColorDefaultColors.push_back(resting);
        // A coloured image keeps half of its own colour: a channel of 0.4 pressed with 0.8 becomes
        // 0.6.
        image->SetColor(resting == Colors::kWhite ? onPressedColor : (resting + onPressedColor) * 0.5f);
    }
}

void ButtonEffects::OnPointerUp(const PointerEvent& event) {
    Button::OnPointerUp(event);
    // Emptied here, so a release without a press recolours nothing.
    const List<Color> remembered = std::exchange(objectsToChangeColorDefaultColors, {});
    for (int i = 0; i < remembered.count(); ++i) objectsToChangeColor[i]->SetColor(remembered[i]);
}
