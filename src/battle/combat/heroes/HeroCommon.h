#pragma once

#include "engine/scene/Component.h"

class Renderer;
class SpriteRenderer;
class WorldLabel;

// A bar of cells that fill from the left while a gun reloads.
class ReloadBar : public Component {
public:
    void UpdateBar();

    FIELDS(bulletSize, totalBullets, fillPercent, background, fill)

    // Of one cell.
    Vec2 bulletSize;
    int totalBullets = 10;
    // From 0 to 1.
    float fillPercent = 0.5f;
    Ref<SpriteRenderer> background;
    Ref<SpriteRenderer> fill;
};

// What every hero's template has besides its puppet: bars, texts and effects.
class HeroCommon : public Component {
public:
    // Both are fractions.
    void SetHealthAndShieldBars(float healthPercent, float shieldPercent, bool shieldActive);
    void HideAll();
    void DisplayAllVisuals(bool show);

    FIELDS(AttackAngles, reviveText, reloadText, HealthBar, ShieldBar, barFrame, reloadBar, visualsHolder, shadowObject,
           buffIndicatorBar, powerWeaponBar, powerWeaponGlow, healParticles, healAnchor, shieldParticles, shieldAnchor)

    // Where attacking zombies stand, in degrees from straight ahead.
    List<float> AttackAngles;
    Ref<WorldLabel> reviveText;
    Ref<WorldLabel> reloadText;
    Ref<SpriteRenderer> HealthBar;
    Ref<SpriteRenderer> ShieldBar;
    Ref<GameObject> barFrame;
    Ref<ReloadBar> reloadBar;
    Ref<GameObject> visualsHolder;
    Ref<GameObject> shadowObject;
    // Holds one picture for each BuffDisplayType, named after it.
    Ref<GameObject> buffIndicatorBar;
    Ref<Renderer> powerWeaponBar;
    Ref<SpriteRenderer> powerWeaponGlow;
    Ref<GameObject> healParticles;
    Ref<Transform> healAnchor;
    Ref<GameObject> shieldParticles;
    Ref<Transform> shieldAnchor;

private:
    void OnCreate() override;
};
