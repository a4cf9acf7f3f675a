#include "heroes/screens/picker/SelectedHeroItem.h"

#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/roster/HeroData.h"
#include "heroes/screens/page/HeroMenu.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/buttons/OnButtonHoldWrapper.h"

REGISTER_COMPONENT(SelectedHeroItem)
REGISTER_ACTIONS(SelectedHeroItem, ShowHeroInventory)

void SelectedHeroItem::SetHero(HeroData* hero) {
    heroHead->gameObject().SetActive(hero != nullptr);
    closeButton->gameObject().SetActive(hero != nullptr);
    if (!hero) return;
    selectedHeroData = hero;
    heroHead->SetSprite(SpriteManager::instance()->GetHeroItemSprite(hero->id()));
    Tween::CompleteAllOf(heroHead->transform());
    Tween::PunchScale(heroHead->transform(), Vec3(0.2f), 0.3f);
}

void SelectedHeroItem::SetDeselectFunction(Delegate<void(int)> deselect, int index) {
    closeButton->RemoveAllListeners();
    closeButton->AddListener([deselect, index] { deselect(index); });
}

void SelectedHeroItem::SelectSlot() {
    constexpr float kDimmest = 0.35f;
    constexpr float kPulseSeconds = 0.6f;
    pulse.Kill();
    selectedHero->gameObject().SetActive(true);
    selectedHero->SetAlpha(1);
    pulse = Tween::Fade(selectedHero, kDimmest, kPulseSeconds).SetLoops(Tween::kForever, LoopKind::Yoyo);
}

void SelectedHeroItem::DeselectSlot() {
    pulse.Kill();
    selectedHero->gameObject().SetActive(false);
}

void SelectedHeroItem::SetPositionText(std::string_view text) {
    positionText->SetText(text);
}

void SelectedHeroItem::ShowHeroInventory() {
    if (selectedHeroData) HeroMenu::mapInstance()->ShowHeroMenu(*selectedHeroData, 0, false);
}

void SelectedHeroItem::DisableShowInventory() {
    heroHead->gameObject().GetComponent<OnButtonHoldWrapper>()->DisableAction();
    heroHead->gameObject().GetComponent<Button>()->SetEnabled(false);
}
