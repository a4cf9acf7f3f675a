#include "liveops/offers/wheel/screens/WheelController.h"

#include "core/locale/Locale.h"
#include "core/util/CommonUtils.h"
#include "engine/scene/RectTransform.h"
#include "engine/skeleton/CanvasSkeleton.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/offers/wheel/WheelManager.h"
#include "liveops/offers/wheel/screens/WheelAnimator.h"
#include "liveops/offers/wheel/screens/WheelLightsController.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "rewards/grant/RewardsManager.h"
#include "shop/screens/MarketShopMenu.h"
#include "state/save/GameStateManager.h"
#include "telemetry/ads/AdsManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/currency/CurrencyHolder.h"
#include "ui/currency/CurrencyToast.h"
#include "ui/popups/EventListeners.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sound/SoundManager.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/decor/Badges.h"

namespace Gravewild::Wheel {

REGISTER_COMPONENT(WheelController)
REGISTER_ACTIONS(WheelController, ShowContent, HideContent, Skip, ShowChancesTooltip)

namespace {

constexpr char kAdPlacement[] = "Wheel";
constexpr char kFreeSpin[] = "free";
constexpr char kAdSpin[] = "ad";
constexpr float kSecondsBetweenRefreshes = 1;

}  // namespace

bool WheelController::IsWheelMenuValid() {
    return WheelManager::exists() && WheelManager::instance()->CurrentWheel() && MissionManager::exists() &&
           MissionManager::instance()->IsMissionFinished(MissionId::NewYork) &&
           WheelManager::instance()->HasValidWheelContent();
}

void WheelController::OnCreate() {
    LoomSingleton::OnCreate();
    contentRoot->SetActive(false);
}

void WheelController::OnUpdate() {
    if (mapButton->parent()->activeInHierarchy()) RefreshMapButton();
    if (!IsContentActive()) return;
    if (!wheel->IsSpinning() && WheelManager::instance()->CurrentWheel() != model) RecreateWheel(false);
    if (!IsContentActive() || !IsWheelMenuValid()) return;
    UpdateCooldown();
    UpdateFreeCooldown();
}

void WheelController::RefreshMapButton() {
    mapButton->SetActive(IsWheelMenuValid());
    if (!mapButton->activeSelf()) return;
    const std::shared_ptr<WheelModel> current = WheelManager::instance()->CurrentWheel();
    mapButton->GetComponentInChildren<SomethingToClaimBehavior>()->ShowSomethingToClaim(
        current->GetAvailableFreeSpins() + current->GetAvailableAdSpins());
}

void WheelController::ShowContent() {
    if (IsContentActive() || !IsWheelMenuValid()) return;
    EventListeners::instance()->RegisterBackButtonListener({this, &WheelController::OnBackPressed});
    contentRoot->SetActive(true);
    GlobalCallbacks::OnInterfaceOpen.NotifyAction(this);
    ShowSpinning(false);
    RecreateWheel(true);
    RefreshStatus("String_loading");
    StartAdWait();
    StartRoutine(RefreshExpiration(kSecondsBetweenRefreshes));
}

void WheelController::HideContent() {
    if (wheel->IsSpinning()) return Skip();
    if (!IsContentActive()) return;
    EventListeners::instance()->RemoveBackButtonListener({this, &WheelController::OnBackPressed});
    StopAllRoutines();
    contentRoot->SetActive(false);
    GlobalCallbacks::OnInterfaceClosed.NotifyAction(this);
}

void WheelController::Leave() {
    Skip();
    HideContent();
}

void WheelController::RecreateWheel(bool generateLights) {
    if (!IsWheelMenuValid()) return HideContent();
    model = WheelManager::instance()->CurrentWheel();
    dropChances.clear();
    for (int position = 0; position < model->slotCount(); ++position)
        dropChances.push_back(model->GetSlotChance(position));
    currencyHolder->UpdateCurrency(model->currency, {this, &WheelController::Leave});
    wheel->Refresh(*model);
    SetupSpinButton();
    SetupFreeButton();
    if (generateLights) lights->Generate();
}

void WheelController::FreeSpin() {
    if (!wheel->IsSpinning() && model->ConsumeFree()) Spin(kFreeSpin, 0);
}

void WheelController::TrySpinAd() {
    if (!AdsManager::instance()->IsAdAvailable()) {
        PopupReferences::instance()->ShowAdNotAvailablePopup(kAdPlacement);
    } else if (OnlineManager::instance()->IsCurrentTimeValid()) {
        AdsManager::instance()->ShowAd(nullptr, kAdPlacement, {this, &WheelController::SpinForAd}, true);
    }
}

void WheelController::SpinForAd() {
    Skip();
    if (!model->ConsumeAdSpin()) return;
    Spin(kAdSpin, 0);
    // Whoever has closed the wheel meanwhile gets the prize at once.
    if (!IsContentActive()) Skip();
}

void WheelController::Spin(const std::string& currencyType, int price) {
    if (wheel->IsSpinning()) return;
    if (price > 0 && !InventoryManager::instance()->PayCurrency(currencyType, price)) return;
    for (CanvasSkeleton* character : characters) {
        character->state().SetAnimation(0, "anim_wheel_spin", false);
        character->state().AddAnimation(0, "anim_wheel_idle", true);
    }
    const int position = CommonUtils::GetOptionFromChances(dropChances);
    const Outcome outcome{std::make_shared<Reward>(*model->GetActiveSlot(position).reward), currencyType, price};
    Pay(*outcome.prize, position);
    wheel->onSpinComplete = {this, [this, outcome] { CompleteSpin(outcome); }};
    wheel->SpinToSection(position);
    ShowSpinning(true);
    SoundManager::instance()->PlaySound("wheel_spin");
    GlobalCallbacks::OnZombieSpinnerPull.NotifyAction();
}

void WheelController::Skip() {
    wheel->Skip();
}

// Before the wheel turns: whoever sees it slow down at the wrong section could otherwise kill the game, and spin again.
void WheelController::Pay(Reward& prize, int position) {
    currencyHolder->Freeze();
    RewardsManager::instance()->CollectReward(prize);
    WheelManager::instance()->OnWheelSpinned(model->Id, position);
    GameStateManager::Instance()->SaveThisFrame();
}

void WheelController::CompleteSpin(const Outcome& outcome) {
    ShowSpinning(false);
    // Before the popup opens: a screen that closes makes the queue forget the popups over it.
    RecreateWheel(false);
    if (IsContentActive()) StartAdWait();

    SoundManager::instance()->PlaySound("wheel_win");
    PopupReferences::instance()->ShowRewardsPopup(outcome.prize);
    const bool wasPaid = outcome.costType != kFreeSpin && outcome.costType != kAdSpin;
    AnalyticsManager::SendWheelSpinEvent(
        outcome.costType, outcome.prize.get(),
        wasPaid ? std::optional(CurrencyValue{outcome.costType, outcome.price}) : std::nullopt);
}

void WheelController::ShowSpinning(bool turning) {
    spinContent->SetActive(!turning);
    skipContent->SetActive(turning);
    toasts->Hold(turning);
}

void WheelController::ShowChancesTooltip() {
    TooltipManager::gameplayInstance()->ShowTooltip(model->GetChancesTooltip(), Locale::GetString("String_Chances"),
                                                    TooltipManager::Above(infoButton->rectTransform()));
}

void WheelController::GoToMarket() {
    const Ref<GenericPopupBehavior> popup = PopupReferences::instance()->ShowGenericPopup(
        Locale::GetString("String_Not_Enough_Currency"), Locale::GetString("String_Not_Enough_Second_Currency"), {});
    popup->ActivateAction->SetActionCallback({this, [this, popup] {
                                                  popup->DisableObject();
                                                  HideContent();
                                                  MarketShopMenu::instance()->OpenOn(ClientShopTab::SugarloafShop);
                                              }});
}

void WheelController::ResetSave() {
    WheelManager::instance()->CheatResetSaves();
}

}  // namespace Gravewild::Wheel
