#include "state/startup/LogoLoader.h"

#include "core/resources/ResourceLoader.h"
#include "engine/scene/RectTransform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "ui/popups/MessagePopups.h"

REGISTER_COMPONENT(LogoLoader)

namespace {

// An image without a picture would be a white rectangle.
void ShowPictureIn(Image& image, const Sprite* picture) {
    image.SetSprite(picture);
    image.SetEnabled(picture != nullptr);
}

}  // namespace

void LogoLoader::OnStart() {
    StartRoutine(ShowPictures());
    OnRectChanged();
}

// The background keeps its shape, and grows until it covers the screen.
void LogoLoader::OnRectChanged() {
    const Vec2 needed = rectTransform().size() / BkgRef->rectTransform().size();
    BkgRef->transform().SetLocalScale(Vec3(std::max(needed.x, needed.y)));
}

Routine LogoLoader::ShowPictures() {
    co_await Until([] { return ResourceLoader::exists() && ResourceLoader::instance()->LoadingSceneAssetsLoaded(); });
    ShowPictureIn(*LogoRef, ResourceLoader::instance()->GetLoadedAsset("Textures/Loading/GWD_Logo"));
    ShowPictureIn(*BkgRef, ResourceLoader::instance()->GetLoadedAsset("Textures/Loading/LoadingScreenBackground"));
}

void LogoLoader::UnloadLogo() {
    ShowPictureIn(*LogoRef, nullptr);
    ShowPictureIn(*BkgRef, nullptr);
    ResourceLoader::instance()->UnloadLoadingSceneAssets();
}

Ref<BlockingPopupWithButton> LogoLoader::ShowPopup(std::string_view title, std::string_view description,
                                                   std::string_view buttonText, Callback onOk) {
    const Ref<BlockingPopupWithButton> popup = Instantiate(blockingPopupWithButton, &gameObject());
    popup->Initialize(GetComponent<Canvas>(), {});
    popup->SetUp(title, description, buttonText, std::move(onOk));
    return popup;
}
