#pragma once

#include "ui/popups/BasePopup.h"

class ButtonWrapper_UI2;
class Toggle;

// Lets the player choose which notifications to get. Closing it, in any way, counts as consent to those left on.
class NotificationPopup : public BasePopup {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;

    void OnFreeRewards(bool on);
    void OnExpeditions(bool on);
    void OnTeamStopped(bool on);
    void OnZeppelinStopped(bool on);
    void OnToggleNuggetGenerator(bool on);

    DERIVED_FIELDS(BasePopup, buttonRef, freeRewards, expeditions, missions, zeppelin, nuggedGenerator,
                   onButtonTextColor, offButtonTextColor)

private:
    struct Choice {
        Toggle& toggle;
        bool& setting;
    };

    void PerformClose() override;
    void CleanUp() override;
    std::array<Choice, 5> Choices() const;
    void UpdateToggleTextColor(const Toggle& toggle) const;

    Ref<ButtonWrapper_UI2> buttonRef;
    Ref<Toggle> freeRewards;
    Ref<Toggle> expeditions;
    Ref<Toggle> missions;
    Ref<Toggle> zeppelin;
    Ref<Toggle> nuggedGenerator;
    // Of the word that holds, and of the other.
    Color onButtonTextColor;
    Color offButtonTextColor;
};
