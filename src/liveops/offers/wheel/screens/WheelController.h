#pragma once

#include "core/singletons/LoomSingleton.h"
#include "ui/popups/QueueInterface.h"

class ButtonWrapper_UI2;
class CanvasSkeleton;
class CurrencyHolder;
class CurrencyToastManager;
class Label;
class OpenAdButtonBehavior;
class Reward;

namespace Gravewild::Wheel {

class WheelAnimator;
class WheelLightsController;
class WheelModel;

// The screen of the prize wheel, and its button on the map. The prize is drawn and paid as a spin starts, and
// shown as it ends.
class WheelController : public LoomSingleton<WheelController>, public QueueInterface {
public:
    // Whether the wheel is unlocked, and one is running.
    static bool IsWheelMenuValid();

    void ShowContent();
    // During a spin it only skips that.
    void HideContent();
    bool IsContentActive() const { return contentRoot->activeSelf(); }
    // Ends a running spin now.
    void Skip();
    void ShowChancesTooltip();
    // For developers.
    void ResetSave();

    FIELDS(contentRoot, wheel, lights, characters, spinContent, skipContent, spinButton, spinButtonFree, spinButtonAd,
           spinButtonCooldown, currencyHolder, infoButton, mapButton, expirationParent, expirationTextRef, freeTimer,
           freeTimerText, toasts)

private:
    // A spin under way.
    struct Outcome {
        std::shared_ptr<Reward> prize;
        // "free", "ad" or the id of a currency.
        std::string costType;
        int price;
    };

    void OnCreate() override;
    void OnUpdate() override;
    void OnBackPressed() { HideContent(); }
    void Leave();
    void RefreshMapButton();
    void RecreateWheel(bool generateLights);

    void FreeSpin();
    void TrySpinAd();
    void SpinForAd();
    void Spin(const std::string& currencyType, int price);
    void Pay(Reward& prize, int position);
    void CompleteSpin(const Outcome& outcome);
    void ShowSpinning(bool turning);
    void GoToMarket();

    // WheelButtons.cpp
    void SetupSpinButton();
    void SetupFreeButton();
    void RefreshStatus(std::string_view unavailableKey);
    void StartAdWait();
    Routine SetupAdWait();
    void UpdateCooldown();
    void UpdateFreeCooldown();
    Routine RefreshExpiration(float i_refreshTimeSec);
    void SetExpirationText(std::string_view text);

    Ref<GameObject> contentRoot;
    Ref<WheelAnimator> wheel;
    Ref<WheelLightsController> lights;
    List<Ref<CanvasSkeleton>> characters;
    // Shown at rest, and during a spin.
    Ref<GameObject> spinContent, skipContent;
    Ref<ButtonWrapper_UI2> spinButton, spinButtonFree, spinButtonCooldown;
    Ref<OpenAdButtonBehavior> spinButtonAd;
    Ref<CurrencyHolder> currencyHolder;
    Ref<GameObject> infoButton, mapButton, expirationParent, freeTimer;
    Ref<Label> expirationTextRef, freeTimerText;
    Ref<CurrencyToastManager> toasts;

    // The wheel as last built.
    std::shared_ptr<WheelModel> model;
    List<double> dropChances;
    RoutineHandle adWait;
};

}  // namespace Gravewild::Wheel

using Gravewild::Wheel::WheelController;
