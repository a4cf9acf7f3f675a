#pragma once

#include "core/numbers/GVNumber.h"
#include "core/singletons/LoomSingleton.h"
#include "engine/tween/Tween.h"

class ButtonWrapper;
class Label;
class Mission;

// Greets the player with the stages and gold that the squad won without them, and offers ten times the gold for a
// video. The gold is paid as it closes, which it does by itself after a while.
class OfflineProgressionMenu : public LoomSingleton<OfflineProgressionMenu> {
public:
    // What it has offered and not paid yet.
    static GVNumber GoldHeldFor(const Mission& mission);

    // While it is open, both are added to what it holds.
    void ShowMenu(int checkpointsNum, const GVNumber& goldValue);
    void TenXGoldButtonPressed();
    void CloseButtonPressed();
    void AddGoldToInventory();
    void StopClosePopupCoroutine() { _closePupupDelayedCoroutine.Stop(); }
    bool IsMenuActive() const { return uiContent->activeInHierarchy(); }

    FIELDS(uiContent, stagesTextRef, goldCoinsTextRef, buttonTextRef, progressInfoPanelRef, dividerLayoutRef,
           watchAdsTextRef, adsRewardTextRef, adsGoldTextRef, adsIconRef, watchAdsButtonRef, magicCloseAnimDistance,
           magicCloseAnimDuration, magicCloseAnimStartDelay)

private:
    enum class ProgressPopupState { AdsAvailable, NoAdsAvailable, AdsWatched };

    void OnCreate() override;
    void OnDebtsDue(bool gameEnds);
    void SetPopupState(ProgressPopupState state);
    GVNumber GoldAfterAd() const;
    void OnAdPaid(const GVNumber& extra);
    static void SettleAbsence();
    Tween SlideTo(float x);
    void RestartAutoClose();
    Routine CloseAfterDelay();

    Ref<GameObject> uiContent;
    Ref<Label> stagesTextRef, goldCoinsTextRef, buttonTextRef, adsGoldTextRef;
    Ref<GameObject> progressInfoPanelRef, dividerLayoutRef, watchAdsTextRef, adsRewardTextRef, adsIconRef;
    Ref<ButtonWrapper> watchAdsButtonRef;
    // It slides between this local x and its negative.
    float magicCloseAnimDistance = 0;
    float magicCloseAnimDuration = 0;
    float magicCloseAnimStartDelay = 0;

    RoutineHandle _closePupupDelayedCoroutine;
    Tween slide;
    int stagesWon = 0;
    GVNumber _offlineGoldReward;
    // The part of the reward that a video has multiplied already.
    GVNumber multipliedGold;
};
