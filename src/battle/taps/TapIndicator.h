#pragma once

#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"

class Label;

// Tells what one tap deals, on a plate that is out only while the player taps.
class TapIndicator : public Component {
public:
    static inline Ref<TapIndicator> instance;

    void Show();
    void Hide();
    void OnShowTooltip();

    FIELDS(content, damageText)

    Ref<GameObject> content;
    Ref<Label> damageText;

private:
    void OnCreate() override;
    void OnUpdate() override;
    void Write(const GVNumber& damage);

    // Shown, or sliding in.
    bool active = false;
    GVNumber cachedDamage;
};
