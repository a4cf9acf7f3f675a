#include "battle/taps/WantedZombiePopup.h"

#include "battle/taps/WantedZombiesManager.h"
#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "core/util/SkeletonUtilities.h"
#include "engine/skeleton/CanvasSkeleton.h"
#include "engine/ui/Image.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(WantedZombiePopup)

void WantedZombiePopup::SetData(const WantedZombieData& data) {
    SpineGVExtensions::SetSpineDataSkinAnim(*zombieGraphic, *data.skeleton, data.skin, data.anim, true);
    currentTitle = Locale::GetString(data.titleID);
    currentDesc = Locale::GetString(data.descriptionID);
}

void WantedZombiePopup::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    BigPopup_Base::Initialize(i_activeCanvas, i_dismissAction);
    bgImageRef->SetSprite(Sprite::Get(bgName()));
    goToButtonRef->SetActionCallback(std::move(i_dismissAction));
}

void WantedZombiePopup::PerformClose() {
    if (!gameObject().activeSelf()) return;
    gameObject().SetActive(false);
    // It may have been closed while it was still growing.
    MainPanel->transform().SetLocalScale(Vec3(1));
    GlobalCallbacks::OnPopupClosed.NotifyAction();
    LeaveBackStack();
    CleanUp();
}

std::string WantedZombiePopup::descriptionTitleText() {
    return Locale::GetString(descriptionTitleKey);
}
