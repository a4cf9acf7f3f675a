#include "tutorial/StoryActor.h"

#include "core/locale/LocalizedText.h"
#include "core/util/SkeletonUtilities.h"
#include "engine/skeleton/CanvasSkeleton.h"
#include "engine/ui/Image.h"
#include "heroes/roster/HeroSpineData.h"

REGISTER_COMPONENT(StoryActor)

namespace {

constexpr Color kListenerShade{0.5f, 0.46f, 0.6f, 1};
constexpr float kListenerScale = 0.9f;
constexpr float kActorStepSeconds = 0.25f;

}  // namespace

void StoryActor::Speak(const std::string& characterId) {
    if (characterId != character) Become(characterId);
    nameTag->SetActive(true);
    nameTag->GetComponentInChildren<LocalizedText>()->SetTextId(characterId);
    Light(Colors::kWhite, 1);
}

void StoryActor::Listen() {
    nameTag->SetActive(false);
    Light(kListenerShade, kListenerScale);
}

void StoryActor::Leave() {
    character.clear();
    gameObject().SetActive(false);
}

void StoryActor::Become(const std::string& characterId) {
    character = characterId;
    gameObject().SetActive(true);
    transform().SetLocalScale(Vec3(kListenerScale));
    const HeroSummonPreviewData* hero = spineData->Find(characterId);
    puppet->gameObject().SetActive(hero != nullptr);
    picture->gameObject().SetActive(!hero);
    if (hero) {
        SpineGVExtensions::SetSpineDataSkinAnim(*puppet, hero->puppet(), hero->skin, hero->portraitAnimation, true);
    } else {
        picture->SetSprite(Sprite::Get(characterId));
    }
}

void StoryActor::Light(Color color, float scale) {
    puppet->SetColor(color);
    picture->SetColor(color);
    step.Kill();
    step = Tween::Scale(transform(), scale, kActorStepSeconds).SetEase(Ease::OutBack).Unscaled();
}
