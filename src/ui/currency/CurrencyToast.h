#pragma once

#include "engine/tween/Tween.h"

class Image;
class Label;
struct Notification;

// A balance that slides in from the edge of the screen, stays a moment and leaves.
class CurrencyToast : public Component {
public:
    // The wait comes before every showing.
    void InitDelay(float delay) { seq.PrependWait(delay); }
    void Set(std::string_view currency);
    void Show();

    FIELDS(text, icon, movingPart)

private:
    void OnCreate() override;

    void FinishAnimation() { gameObject().SetActive(false); }

    Ref<Label> text;
    Ref<Image> icon;
    Ref<RectTransform> movingPart;
    Tween seq;
};

// Shows a toast when the player obtains one of a few currencies: three at a time, and the rest in turn.
class CurrencyToastManager : public Component {
public:
    // False while all toasts are busy.
    bool ShowToast(std::string_view currency);
    // Keeps new toasts back, for a prize that is paid and yet to be seen.
    void Hold(bool hold) { isHeld = hold; }

    FIELDS(toastTemplate, toastParent)

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

    void OnObtainedCurrency(const Notification& notification);

    Ref<CurrencyToast> toastTemplate;
    Ref<GameObject> toastParent;
    List<Ref<CurrencyToast>> toasts;
    List<std::string> toastQueue;
    bool isHeld = false;
};
