#include "missions/idle/OfflineProgressionMenu.h"

#include "battle/driver/ActionPhaseCallbacks.h"
#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/model/MissionManager.h"
#include "telemetry/ads/AdsManager.h"
#include "ui/popups/EventListeners.h"
#include "ui/sound/SoundManager.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(OfflineProgressionMenu)
REGISTER_ACTIONS(OfflineProgressionMenu, CloseButtonPressed)

void OfflineProgressionMenu::OnCreate() {
    if (exists()) return Destroy(gameObject());
    LoomSingleton::OnCreate();
    uiContent->SetActive(false);
    GlobalCallbacks::OnDebtsDue.Register(this, &OfflineProgressionMenu::OnDebtsDue);
}

// After a mere pause the offer still stands, and the save counts the gold that it holds.
void OfflineProgressionMenu::OnDebtsDue(bool gameEnds) {
    if (gameEnds) AddGoldToInventory();
}

GVNumber OfflineProgressionMenu::GoldHeldFor(const Mission& mission) {
    return exists() && MissionManager::CurrentMission() == &mission ? instance()->_offlineGoldReward : GVNumber::Zero;
}

void OfflineProgressionMenu::ShowMenu(int checkpointsNum, const GVNumber& goldValue) {
    stagesWon += checkpointsNum;
    _offlineGoldReward += goldValue;
    SettleAbsence();
    stagesTextRef->SetText(Locale::GetString("String_stages", stagesWon));
    goldCoinsTextRef->SetText(_offlineGoldReward.ToString());
    adsGoldTextRef->SetText(GoldAfterAd().ToString());

    uiContent->SetActive(true);
    const bool offersAd = AdsManager::instance()->IsAdAvailable() && AdsManager::instance()->AreAdsUnlocked();
    SetPopupState(offersAd ? ProgressPopupState::AdsAvailable : ProgressPopupState::NoAdsAvailable);
    SlideTo(-magicCloseAnimDistance);
    EventListeners::instance()->RegisterBackButtonListener({this, &OfflineProgressionMenu::CloseButtonPressed});
    RestartAutoClose();
}

void OfflineProgressionMenu::SetPopupState(ProgressPopupState state) {
    const bool offersAd = state == ProgressPopupState::AdsAvailable;
    const bool watched = state == ProgressPopupState::AdsWatched;
    progressInfoPanelRef->SetActive(!watched);
    for (GameObject* part : {dividerLayoutRef, watchAdsTextRef, adsIconRef}) part->SetActive(offersAd);
    adsRewardTextRef->SetActive(watched);
    adsGoldTextRef->gameObject().SetActive(watched);
    buttonTextRef->SetText(Locale::GetString(offersAd ? "String_10x_Gold" : "String_ok"));
    watchAdsButtonRef->SetActionCallback({this, offersAd ? &OfflineProgressionMenu::TenXGoldButtonPressed
                                                         : &OfflineProgressionMenu::CloseButtonPressed});
}

GVNumber OfflineProgressionMenu::GoldAfterAd() const {
    constexpr int kAdFactor = 10;
    return multipliedGold + (_offlineGoldReward - multipliedGold) * GVNumber(kAdFactor);
}

void OfflineProgressionMenu::TenXGoldButtonPressed() {
    // Sliding out, it has paid already.
    if (_offlineGoldReward <= GVNumber::Zero) return;
    StopClosePopupCoroutine();
    const auto onPaid = [this, battle = MissionManager::CurrentMission(), extra = GoldAfterAd() - _offlineGoldReward] {
        // A battle that has ended took its gold with it.
        if (MissionManager::CurrentMission() == battle) OnAdPaid(extra);
    };
    AdsManager::instance()->ShowAd(nullptr, "OfflineGold", {this, onPaid}, true);
}

void OfflineProgressionMenu::OnAdPaid(const GVNumber& extra) {
    // The player has collected the rest already.
    if (_offlineGoldReward <= GVNumber::Zero) return InventoryManager::instance()->AddGold(extra);
    _offlineGoldReward = multipliedGold = GoldAfterAd();
    SetPopupState(ProgressPopupState::AdsWatched);
    RestartAutoClose();
}

void OfflineProgressionMenu::CloseButtonPressed() {
    StopClosePopupCoroutine();
    EventListeners::instance()->RemoveBackButtonListener({this, &OfflineProgressionMenu::CloseButtonPressed});
    if (_offlineGoldReward > GVNumber::Zero) SoundManager::instance()->PlaySoundEffect("breadcrumb_claim");
    AddGoldToInventory();
    SlideTo(magicCloseAnimDistance).OnComplete({this, [this] { uiContent->SetActive(false); }});
}

void OfflineProgressionMenu::AddGoldToInventory() {
    const GVNumber gold = std::exchange(_offlineGoldReward, GVNumber::Zero);
    multipliedGold = GVNumber::Zero;
    stagesWon = 0;
    if (gold <= GVNumber::Zero) return;
    ActionPhaseCallbacks::OnOfflineGoldCollected.NotifyAction(gold);
    InventoryManager::instance()->AddGold(gold);
}

// Saves mark a new absence, but not during an outage, and after a crash the old one would be paid again.
void OfflineProgressionMenu::SettleAbsence() {
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission || mission->closedAt() == DateTime::Min()) return;
    const DateTime now = TimerUtility::CurrentTime();
    mission->save->closedAt = std::max(mission->closedAt(), now);
    mission->save->offlineTimeStarted = std::max(mission->offlineTimeStarted(), now);
}

Tween OfflineProgressionMenu::SlideTo(float x) {
    slide.Kill();
    return slide = Tween::LocalMoveX(uiContent->transform(), x, magicCloseAnimDuration);
}

void OfflineProgressionMenu::RestartAutoClose() {
    StopClosePopupCoroutine();
    _closePupupDelayedCoroutine = StartRoutine(CloseAfterDelay());
}

Routine OfflineProgressionMenu::CloseAfterDelay() {
    co_await Seconds(magicCloseAnimStartDelay);
    watchAdsButtonRef->SetActionCallback({});
    CloseButtonPressed();
}
