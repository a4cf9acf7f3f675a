#pragma once

#include "engine/render/renderers/SpriteRenderer.h"

class ActivatedAbility;

// A present for each hero of the squad, tossed up from the far hand in a widening fan. It is only a show.
struct FanThrow {
    // With a sprite renderer in it, which shows the sprites in turn.
    Ref<GameObject> itemTemplate;
    List<const Sprite*> sprites;
    // Plays on whoever catches one.
    Ref<GameObject> glowEffect;
    // Seconds up to the top, down to the hero, and between two throws.
    float flyTime = 0;
    float landTime = 0;
    float timeBetweenItems = 0;
    // Degrees a second.
    float rotationSpeed = 0;
    // Of the top, above the ground.
    float throwHeight = 0;
    float handYOffset = 0;
    // The tops lie this far to the right and to the left of the hand, then twice as far, and so on.
    float spreadOffset = 0;
};

// The presents are among the ability's objectsToRelease, so its clean-up must stop its routines.
Routine ThrowToSquad(ActivatedAbility& ability, FanThrow fan);
