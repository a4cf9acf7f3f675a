#include "heroes/screens/page/HeroEvolvePopup.h"

#include "core/locale/Locale.h"
#include "core/util/CommonUtils.h"
#include "core/util/RarityTexts.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "heroes/roster/HeroData.h"
#include "heroes/screens/page/HeroPreview.h"
#include "rewards/summons/BaseSummon.h"
#include "ui/popups/EventListeners.h"

REGISTER_COMPONENT(HeroEvolvePopup)
REGISTER_ACTIONS(HeroEvolvePopup, CloseEvolveScreen)

namespace {

void ShowStarCount(const List<Ref<GameObject>>& row, int count) {
    for (int index = 0; index < row.count(); ++index) row[index]->SetActive(index < count);
}

}  // namespace

void HeroEvolvePopup::OnDisable() {
    if (EventListeners::exists())
        EventListeners::instance()->RemoveBackButtonListener({this, &HeroEvolvePopup::CloseEvolveScreen});
}

void HeroEvolvePopup::SetHeroValuesBeforeEvolve(const HeroData& hero) {
    powerBefore->SetText(std::to_string(hero.GetBaseHeroPower()));
    ShowStarCount(starsBefore, hero.stars());
}

void HeroEvolvePopup::SetHeroValuesAfterEvolve(const HeroData& hero) {
    powerAfter->SetText(std::to_string(hero.GetBaseHeroPower()));
    ShowStarCount(starsAfter, hero.stars());
}

void HeroEvolvePopup::ShowEvolveScreen(const HeroData& hero) {
    gameObject().SetActive(true);
    EventListeners::instance()->RegisterBackButtonListener({this, &HeroEvolvePopup::CloseEvolveScreen});
    const Color tint = CommonUtils::GetColorFromRarity(hero.rarity());
    titleText->SetText(Locale::GetString(hero.id()));
    secondTitleText->SetText(RarityTexts::WithKind(hero.rarity(), EnumName(hero.heroClass())));
    glowImage->SetColor(BaseSummon::backgroundGlow.ValueOr(hero.rarity(), tint));
    circularGlowImage->SetColor(BaseSummon::circularGlow.ValueOr(hero.rarity(), tint));
    raysImage->SetColor(BaseSummon::raysColor.ValueOr(hero.rarity(), tint));
    preview->SetCustomHero(hero);
}
