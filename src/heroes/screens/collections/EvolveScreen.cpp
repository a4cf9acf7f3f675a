/*
 * Shows what evolving a piece of gear changes: its power, stars and effects before and after.
 * ShowContent draws everything from one GearLook. While the screen is enabled it is registered as
 * a back button listener, so that the button calls HideConent.
 */
#include "heroes/screens/collections/EvolveScreen.h"

#include "core/locale/Locale.h"
#include "core/numbers/NumberFormatter.h"
#include "core/util/RarityTexts.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "heroes/gear/GearItem.h"
#include "rewards/summons/BaseSummon.h"
#include "ui/popups/EventListeners.h"

REGISTER_COMPONENT(EvolveScreen)
REGISTER_ACTIONS(EvolveScreen, HideConent)

void EvolveScreen::OnEnable() {
    if (EventListeners::exists())
        EventListeners::instance()->RegisterBackButtonListener({this, &EvolveScreen::HideConent});
}

void EvolveScreen::OnDisable() {
    if (EventListeners::exists())
        EventListeners::instance()->RemoveBackButtonListener({this, &EvolveScreen::HideConent});
}

void EvolveScreen::ShowContent(const GearLook& look) {
    gameObject().SetActive(true);
    evolveTitle->SetText(Utf8::ToUpper(look.name));
    evolveDescription->SetText(RarityTexts::WithKind(look.rarity, kindKey));
    card->Draw(look);
    SetEffects(look);
    SetStarUpgrade(look.item.stars);
    beforePower->SetText(NumberFormatter::FormatLong(look.item.power.Get()));
    afterPower->SetText(NumberFormatter::FormatLong(look.nextPower));
    SetGlow(look.rarity);
}

void EvolveScreen::SetStarUpgrade(int stars) {
    // With 3 stars, the first row lights children 0 to 2 and the second 0 to 3. The count comes
    // from beforeStars, so afterStars needs at least as many children.
    for (int i = 0; i < beforeStars->childCount(); ++i) {
        beforeStars->child(i).SetActive(i < stars);
        afterStars->child(i).SetActive(i <= stars);
    }
}

void EvolveScreen::SetEffects(const GearLook& look) {
    for (int i = 0; i < effectRows.count(); ++i) {
        GameObject& row = *effectRows[i];
        // The index test comes first, so a perk that does not exist is never read. A perk without
        // an icon or a before text hides its row, and the texts below are then skipped.
        row.SetActive(i < look.perks.count() && look.perks[i].icon && !look.perks[i].before.empty());
        if (!row.activeSelf()) continue;
        row.FindDescendant("Txt")->GetComponent<Label>()->SetText(look.perks[i].title);
        row.FindDescendant("Before")->GetComponent<Label>()->SetText(look.perks[i].before);
        row.FindDescendant("After")->GetComponent<Label>()->SetText(look.perks[i].after);
    }
}

void EvolveScreen::SetGlow(const std::string& rarity) {
    const auto tint = [&](std::string_view part, const OrderedMap<std::string, Color>& colors) {
        // A rarity missing from a table leaves that part's present colour in place.
        if (const Color* color = colors.Find(rarity)) anim->Find(part)->GetComponent<Image>()->SetColor(*color);
    };
    tint("Glow", BaseSummon::backgroundGlow);
    tint("CircularGlow", BaseSummon::circularGlow);
    tint("Rays", BaseSummon::raysColor);
}
