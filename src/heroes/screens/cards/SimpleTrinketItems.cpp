/*
 * Fills a trinket's card with the common parts, its picture and the mark, and sets the tap last
 * because Fill removes it.
 */
#include "heroes/screens/cards/SimpleTrinketItems.h"

#include "engine/ui/Image.h"
#include "heroes/gear/TrinketInstance.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(SimpleTrinketItems)

void SimpleTrinketItems::SetData(TrinketInstance& data, bool inGame, bool weaponIsBestWithHero) {
    Fill(data);
    picture->SetSprite(SpriteManager::instance()->GetTrinketSprite(data.trinketId));
    hasBestWithObject->SetActive(weaponIsBestWithHero);
    PickOnTap(data, inGame);
}
