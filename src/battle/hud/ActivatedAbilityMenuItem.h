#pragma once

#include "engine/scene/Component.h"

// Pending(abilities): the button on a hero's card. Battle/HeroCard keeps an empty place for it.
class ActivatedAbilityMenuItem : public Component {
public:
    void InitButton() {}
};
