#include "shop/bundles/screens/BundleButton.h"

#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "shop/bundles/BundlesManager.h"
#include "shop/purchases/screens/OfferView.h"
#include "tutorial/FTUEManager.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(BundleButtonBase)
REGISTER_ACTIONS(BundleButtonBase, ShowBundlePopup)
REGISTER_COMPONENT(BundleButton)

void BundleButtonBase::SetBundle(std::shared_ptr<BundleModel> model) {
    bundleModel = std::move(model);
    gameObject().SetName(bundleModel->bundleId);
    Draw();
}

void BundleButtonBase::ShowBundlePopup() {
    BundlesManager::instance()->ShowBundleDetailsPopup(bundleModel->bundleId);
}

Routine BundleButtonBase::UpdateBundle() {
    co_await Until([this] { return FTUEManager::exists() && bundleModel && bundleModel->IsActivated(); });
    while (bundleModel->IsActiveBySchedule() && !bundleModel->isConsumed()) {
        Draw();
        co_await Seconds(1);
    }
    timerTextRef->gameObject().SetActive(false);
    BundlesManager::instance()->RequestRefresh();
}

void BundleButtonBase::Draw() {
    nameTextRef->SetText(bundleModel->bundleShortTitle());
    timerTextRef->SetText(Offers::ClockText(bundleModel->TimeLeftToExpire()));
    RefreshBundleGraphics();
}

void BundleButton::RefreshBundleGraphics() {
    if (const Sprite* art = bundleModel->ServerArt(bundleModel->buttonGraphicsLink)) buttonImage->SetSprite(art);
}
