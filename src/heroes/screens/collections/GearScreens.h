#pragma once

#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"
#include "heroes/gear/GearTypes.h"

class GearItem;
class HeroData;
class Image;
class Sprite;

// Small steps that the cards and screens of gear have in common.
namespace GearScreens {

// When the item is locked, says so with that text and answers true. Null is not locked.
bool RefuseIfLocked(const GearItem* item, std::string_view textKey);
GVNumber HeroDamageIn(WeaponType slot, const HeroData& hero);
// Shows the sprite, or hides the image when there is none.
void ShowSpriteOrHide(Image& image, const Sprite* sprite);
void ShowHeroClasses(const List<Ref<Image>>& icons, const List<std::string>& classes);

}  // namespace GearScreens
