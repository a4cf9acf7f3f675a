/*
 * Fills the compact weapon and trinket cards and sets their change marks. SetData hands the piece
 * to Fill, draws its picture and name, and binds the tap. Drawing clears both marks, so a caller
 * shows an increase or a decrease only after SetData.
 */
#include "heroes/screens/cards/SmallGearItems.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "heroes/gear/TrinketInstance.h"
#include "heroes/gear/WeaponData.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(SmallWeaponItem)
REGISTER_COMPONENT(SmallTrinketItem)
REGISTER_COMPONENT(ItemIconManager)

namespace {

// The two marks exclude each other: the opposite one is hidden first, so a card switched from
// decrease to increase never shows both.
void ShowChangeMark(GameObject& shown, GameObject& hidden, std::string_view text) {
    hidden.SetActive(false);
    shown.SetActive(true);
    shown.GetComponentInChildren<Label>()->SetText(text);
}

}  // namespace

void SmallGearItem::ShowIncreaseText(std::string_view txt) {
    ShowChangeMark(*increase, *decrease, txt);
}

void SmallGearItem::ShowDecreaseText(std::string_view txt) {
    ShowChangeMark(*decrease, *increase, txt);
}

void SmallGearItem::ShowDesign(const std::string& designId, const Sprite* sprite) {
    increase->SetActive(false);
    decrease->SetActive(false);
    picture->SetSprite(sprite);
    itemName->SetText(Locale::GetString(designId));
}

void SmallWeaponItem::SetData(WeaponData& data, bool inGame) {
    Fill(data);
    ShowDesign(data.weaponId, SpriteManager::instance()->GetWeaponSprite(data.weaponId));
    PickOnTap(data, inGame);
}

void SmallTrinketItem::SetData(TrinketInstance& data, bool inGame) {
    Fill(data);
    ShowDesign(data.trinketId, SpriteManager::instance()->GetTrinketSprite(data.trinketId));
    PickOnTap(data, inGame);
}
