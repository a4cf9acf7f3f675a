/*
 * Draws a gear piece with its stats and marks how it compares with another piece. SetData comes
 * first: it stores the piece, fills the card and clears old marks; ComparewWith then reads the
 * stored piece and sets arrows and colours on the rows. The piece is held by shared pointer, so it
 * stays alive while the card shows it.
 */
#include "heroes/screens/collections/DetailedGearItem.h"

#include "battle/combat/weapons/Weapon.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "heroes/gear/TrinketInstance.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/screens/collections/WeaponDetailsMenu.h"

REGISTER_COMPONENT(DetailedWeaponItem)
REGISTER_COMPONENT(DetailedTrinketItem)

void DetailedGearItem::ShowFilled(bool filled) {
    content->SetActive(filled);
    emptyHolderWarning->SetActive(!filled);
}

void DetailedGearItem::SetValue(const GameObject& row, const std::string& text) {
    row.Find("Value")->GetComponent<Label>()->SetText(text);
}

void DetailedGearItem::Draw(const GearLook& look, const std::string& typeName) {
    ShowFilled(true);
    ResetCompare();
    card->Draw(look);
    power->SetText(std::to_string(look.item.power.Get()));
    SetValue(*type, typeName);
    // A piece without perks shows the String_None text here. The second value appears only from
    // two perks up.
    SetValue(*effects, look.perks.empty() ? Locale::GetString("String_None") : look.perks[0].title);
    GameObject& second = *effects->Find("Value2");
    second.SetActive(look.perks.count() > 1);
    if (second.activeSelf()) second.GetComponent<Label>()->SetText(look.perks[1].title);
}

void DetailedGearItem::ResetCompare() {
    for (const Ref<GameObject>& row : comparedRows) Mark(*row, false, false);
}

// A better value gets the up arrow and the upgrade colour; a worse one gets the down arrow but
// keeps the normal colour. With 1.5 against 1.2 the row is better, and with equal values both
// arrows are off.
void DetailedGearItem::Mark(const GameObject& row, bool better, bool worse) const {
    row.Find("UpArrow")->SetActive(better);
    row.Find("DownArrow")->SetActive(worse);
    row.Find("Value")->GetComponent<Label>()->SetColor(better ? upgradeTextColor : normalTextColor);
}

void DetailedWeaponItem::SetData(WeaponData* weapon) {
    // A weapon without its design counts as no weapon, which lets the code below read data->weapon
    // unchecked. shared_from_this needs the piece to be owned by a shared_ptr already.
    data = weapon && weapon->weapon ? weapon->shared_from_this() : nullptr;
    if (!data) return SetEmpty();
    Weapon& design = *data->weapon;
    design.SetFalseCache();
    Draw(GearLook(*data), Locale::GetString(data->weaponType));
    SetValue(*dps, data->GetDPS().ToStringDecimal() + "x");
    SetValue(*damage, data->GetDamage_OnlyWeapon().ToStringDecimal() + "x");
    SetValue(*hitsPerSeconds, Format("{0}", design.hitsPerSecond));
    const auto [caption, hits] = DescribeTotalHits(design);
    totalHits->Find("Desc")->GetComponent<Label>()->SetText(caption);
    SetValue(*totalHits, hits);
}

void DetailedWeaponItem::ComparewWith(const WeaponData* compareData) {
    // Clearing comes before the early return, so a null or placeholder candidate also removes the
    // marks of the last comparison.
    ResetCompare();
    if (!data || !compareData || data->id == WeaponData::kPlaceholderId ||
        compareData->id == WeaponData::kPlaceholderId)
        return;
    Compare(*dps, data->GetDPS(), compareData->GetDPS());
    Compare(*damage, data->GetDamage_OnlyWeapon(), compareData->GetDamage_OnlyWeapon());
    Compare(*hitsPerSeconds, data->weapon->GetHitsPerSec(), compareData->weapon->GetHitsPerSec());
    Compare(*totalHits, data->weapon->GetAmmoCapacity(), compareData->weapon->GetAmmoCapacity());
}

void DetailedTrinketItem::SetData(TrinketInstance* trinket) {
    data = trinket ? trinket->shared_from_this() : nullptr;
    if (!data) return SetEmpty();
    Draw(GearLook(*data), Utf8::ToUpper(Locale::GetString("String_" + data->trinketType())));
    SetValue(*health, data->GetTrinketHealth().ToStringDecimal() + "x");
}

void DetailedTrinketItem::ComparewWith(const TrinketInstance* compareData) {
    ResetCompare();
    // A negative id on either side leaves the card without marks.
    if (!data || !compareData || data->id < 0 || compareData->id < 0) return;
    Compare(*health, data->GetTrinketHealth(), compareData->GetTrinketHealth());
}
