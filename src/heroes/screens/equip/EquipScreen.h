#pragma once

#include "engine/scene/Component.h"

class HeroData;
class WeaponData;

// A screen that puts gear on a hero. Each exists twice, over the battle and over the map.
class EquipScreen : public Component {
public:
    void HideContent();
    bool IsContentActive() const { return content->activeSelf(); }
    virtual void OnBackPressed() { HideContent(); }

    FIELDS(content, cell)

protected:
    void Open(bool inBattle);
    // Whether the weapon is for everybody, for his class, or for him by name.
    static bool CanCarry(const HeroData& hero, const WeaponData& weapon);

    Ref<GameObject> content;
    Ref<GameObject> cell;
    bool inGame = false;
};
