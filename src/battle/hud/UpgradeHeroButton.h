#pragma once

#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"

class Button;
class HeroHolderMenu;
class Image;
class Label;
struct Notification;

// The button on a hero's card that buys the next step with the mission's gold. Held down, it buys faster and faster.
class UpgradeHeroButton : public Component {
public:
    void InitButton();
    void SetUpgradeButtonTextAndIcon();
    void UpgradeHero();
    void PointerDown();
    void PointerUp();

    FIELDS(heroHolderMenu, enabledButtonTitle, desabledButtonTitle, buttonCostText, goldIcon, background)

private:
    void OnCreate() override;
    void OnUpdate() override;
    void OnDisable() override { PointerUp(); }
    void OnPause(bool) override { PointerUp(); }
    void OnFocus(bool) override { PointerUp(); }

    void HeroRevived(const Notification& note);
    void InvalidateCache(const Notification& note);
    bool HasHero() const;
    bool IsAffordable() const;
    bool CompletesLevel() const;
    void ShowAffordable(bool affordable);
    void SetPressedLayout(bool pressed);
    void RepeatWhileHeld();

    static constexpr float waitTimeStart = 0.1f;

    Ref<HeroHolderMenu> heroHolderMenu;
    Ref<Label> enabledButtonTitle, desabledButtonTitle, buttonCostText;
    Ref<Image> goldIcon, background;
    Ref<Button> upgradeButton;
    GVNumber upgradeCost;
    // In seconds: when the press began (0 for none), when it last repeated, and the wait until it does again.
    double startTime = 0;
    double repeatTime = 0;
    float waitTime = waitTimeStart;
    double soundTime = 0;
};
