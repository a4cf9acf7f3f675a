#pragma once

#include <optional>

#include "battle/abilities/ActivatedAbility.h"
#include "engine/tween/Tween.h"

class Button;
class HeroHolderMenu;
class Image;
class Label;
class Sprite;

// The ability's button on a hero's card. It rises when the ability is ready and sinks behind the card while that cools
// down or the hero is dead. A tap uses the ability, and holding it explains it.
class ActivatedAbilityMenuItem : public Component {
public:
    void InitButton();
    void PointerDown();
    void PointerUp();
    void OnClick();

    FIELDS(heroHolderMenu, holderImage, abilityImage, cooldownText, activatedButton, durationImage, durationText,
           backgroundDPS, backgroundSupport, backgroundTank, waitTime)

private:
    void OnUpdate() override;
    void OnFocus(bool) override { PointerUp(); }
    void OnPause(bool) override { PointerUp(); }
    void OnDisable() override { DropPress(); }

    void HideForDeath();
    void DrawStatus();
    void DrawTimers(const ActivatedAbility& ability);
    void SetRaised(bool raised);
    void ShowSeconds(Label& label, float seconds);
    void ShowTooltip();
    // A button that vanishes under the finger never hears of the release.
    void DropPress();

    Ref<HeroHolderMenu> heroHolderMenu;
    Ref<Image> holderImage, abilityImage, durationImage;
    Ref<Label> cooldownText, durationText;
    Ref<Button> activatedButton;
    const Sprite* backgroundDPS = nullptr;
    const Sprite* backgroundSupport = nullptr;
    const Sprite* backgroundTank = nullptr;
    // Seconds of holding that open the tooltip.
    float waitTime = 0.5f;

    Ref<Hero> hero;
    // What is drawn; NONE asks for a redraw.
    AbilityStatus status = AbilityStatus::NONE;
    int secondsShown = -1;
    bool showButton = true;
    Tween move, fade;
    bool hasPressedButton = false;
    bool isTooltipShown = false;
    std::optional<double> startTime;
};
