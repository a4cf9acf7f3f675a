/*
 * Adds caption, progress and event tag to a filled card. ShowCaption reads the stored item, so
 * Fill must come first, and it switches both upgrade marks off, so ShowProgress must come last.
 */
#include "heroes/screens/cards/GearItemCard.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/gear/GearItem.h"
#include "liveops/events/EventsManager.h"

void GearItemCard::OnCreate() {
    // Effect taps are connected once and pass only the slot number, so they stay right when the
    // card is filled with another item. Each effect image needs a Button beside it.
    for (int slot = 0; slot < effectImages.count(); ++slot)
        effectImages[slot]->GetComponent<Button>()->AddListener(this, [this, slot] { OnEffectTap(slot); });
}

void GearItemCard::ShowCaption(const std::string& designId, bool locked, bool bestWith) {
    weaponName->SetText(Locale::GetString(designId));
    level->SetText(fmt::format("{} {}", Locale::GetString("String_Level"), item->level));
    hasBestWithObject->SetActive(bestWith);
    lockObject->SetActive(locked);
    progressBar->SetActive(!locked);
    arrow->SetActive(false);
    star->SetActive(false);
    SetSelected(false);
    SetEventTag(designId);
    // Hides the power, stars, effects and holder that Fill has just shown.
    if (locked) HideProgress();
}

void GearItemCard::ShowProgress(float fill, bool canUpgrade, bool canEvolve) {
    progressFiller->SetFillAmount(fill);
    arrow->SetActive(canUpgrade);
    // An affordable level goes first: if both steps are possible, only the arrow shows.
    star->SetActive(!canUpgrade && canEvolve);
}

void GearItemCard::SetEventTag(std::string_view designId) {
    if (eventTagRef) eventTagRef->SetActive(!EventsManager::GetEventSpecialItemTooltip(designId).empty());
}
