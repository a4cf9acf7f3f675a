#include "missions/map/plates/BaseCityPlate.h"

#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "ui/sprites/SpriteManager.h"

namespace {

// Of an icon, fully zoomed in.
constexpr float kStartScale = 0.2f;

}  // namespace

void BaseCityPlate::SetTapAction(Callback action) {
    button->SetInteractable(true);
    button->RemoveAllListeners();
    button->AddListener(std::move(action));
}

void BaseCityPlate::OnBeginDrag(const PointerEvent& eventData) {
    button->SetInteractable(false);
}

void BaseCityPlate::OnEndDrag(const PointerEvent& eventData) {
    button->SetInteractable(true);
}

bool BaseCityPlate::ScaleForZoom(Component& icon, float zoomNormalized, float farFactor) {
    if (std::exchange(oldZoom, zoomNormalized) == zoomNormalized) return false;
    icon.transform().SetLocalScale(Vec3(kStartScale * Math::Lerp(1.f, farFactor, zoomNormalized)));
    return true;
}

void BaseCityPlate::ShowHeroes(const List<std::string>& heroIds, int limit) {
    for (int i = 0; i < heroContent->childCount(); ++i) {
        GameObject& slot = heroContent->child(i);
        slot.SetActive(i < limit && heroIds.HasIndex(i));
        if (!slot.activeSelf()) continue;
        const Sprite* portrait = SpriteManager::instance()->GetHeroItemSprite(heroIds[i]);
        slot.Find("Portrait")->GetComponent<Image>()->SetSprite(portrait);
    }
}
