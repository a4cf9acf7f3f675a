#include "shop/bundles/screens/BundleDetailsPopup.h"

#include "core/curves/AnimationCurvesManager.h"
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "core/util/CoroutineUtils.h"
#include "engine/base/Strings.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "heroes/screens/page/BestWithContainer.h"
#include "shop/bundles/BundlesManager.h"
#include "shop/bundles/screens/BundleHeroHolder.h"
#include "shop/bundles/screens/BundlePurchaseContent.h"
#include "shop/screens/PiratesIndex.h"

REGISTER_COMPONENT(BundleDetailsPopup)
REGISTER_ACTIONS(BundleDetailsPopup, SwapBundle)

namespace {

constexpr float kRevealStepSeconds = 0.1f;

std::string DescriptionOf(const BundleModel& bundle) {
    List<std::string> lines{bundle.description1(), bundle.description2(), bundle.description3()};
    lines.RemoveIf([](const std::string& line) { return line.empty(); });
    return Strings::Join(lines, "<br>");
}

}  // namespace

bool BundleDetailsPopup::UpdateBundleData(std::string_view visibleBundleId) {
    const BundlesManager::Bundles& active = BundlesManager::instance()->GetActiveBundlesBySchedule();
    if (!active.Contains(visibleBundleId)) return false;
    activeBundleModel = active.At(visibleBundleId);
    activeBundleIdList = active.Keys();
    activeBundleIndex = activeBundleIdList.IndexOf(activeBundleModel->bundleId);

    popupContentRef->SetActive(false);
    bundleTitleTextRef->SetText(activeBundleModel->bundleTitle());
    bundlePurchaseContentRef->UpdateContent(activeBundleModel);
    backgroundImageRef->SetSprite(activeBundleModel->Background());
    bundleDescTextRef->SetText(DescriptionOf(*activeBundleModel));
    UpdateFeaturedContent(activeBundleModel->isBaked ? BundleContentType::Baked
                                                     : DetermineContentType(*activeBundleModel));
    ShowTimeLeft();
    ShowPaging();
    return true;
}

void BundleDetailsPopup::ShowPaging() {
    const bool hasPages = activeBundleIdList.count() > 1;
    leftArrowButtonRef->SetActive(hasPages);
    rightArrowButtonRef->SetActive(hasPages);
    piratesIndexRef->gameObject().SetActive(hasPages);
    piratesIndexRef->SetMeEnemyNumber(activeBundleIdList.count());
    piratesIndexRef->LightMeEnemySkull(activeBundleIndex);
}

void BundleDetailsPopup::SwapBundle(int step) {
    const int last = std::min(piratesIndexRef->MaxSkullNumber(), activeBundleIdList.count()) - 1;
    // A page may have been bought out or have ended since the list was taken.
    for (int index = activeBundleIndex, tries = 0; tries <= last; ++tries) {
        index += step;
        index = index < 0 ? last : index > last ? 0 : index;
        if (UpdateBundleData(std::string(activeBundleIdList[index]))) return StartReveal();
    }
}

void BundleDetailsPopup::OnShowAnimationFinished() {
    StartReveal();
    StartRoutine(RefreshEverySecond());
}

void BundleDetailsPopup::StartReveal() {
    StopRoutine(reveal);
    reveal = StartRoutine(Reveal());
}

Routine BundleDetailsPopup::Reveal() {
    const List<Ref<GameObject>> parts{headerContentRef, centerContentRef, bottomContentRef};
    for (const Ref<GameObject>& part : parts) part->SetActive(false);
    buttonsContentRef->SetActive(false);
    co_await NextFrame();
    popupContentRef->SetActive(true);
    for (const Ref<GameObject>& part : parts) {
        co_await CoroutineUtils::AnimateWithCurve(part, AnimationCurvesManager::instance()->ftu_CameraIntro_PanY,
                                                  kRevealStepSeconds);
    }
    buttonsContentRef->SetActive(true);
}

Routine BundleDetailsPopup::RefreshEverySecond() {
    while (activeBundleModel->TimeLeftToExpire() > TimeSpan()) {
        ShowTimeLeft();
        backgroundImageRef->SetSprite(activeBundleModel->Background());
        bundlePurchaseContentRef->RefreshUiElements();
        co_await Seconds(1);
    }
    DisableObject();
}

void BundleDetailsPopup::ShowTimeLeft() {
    timeLimitTextRef->SetText(fmt::format("{}: <b><color=yellow>{}</color></b>", Locale::GetString("String_Ends_in"),
                                          TimerUtility::FormatTimeInterval(activeBundleModel->TimeLeftToExpire())));
}
