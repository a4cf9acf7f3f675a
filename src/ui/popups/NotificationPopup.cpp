/*
 * Shows five notification switches and keeps them in step with the settings held by
 * GameLoadingManager. Choices pairs each toggle with a reference to its saved flag, and both
 * opening and closing run over those pairs. In between, each handler stores its own switch at once
 * and recolours its labels. Closing writes the five again, marks the policy as accepted and then
 * enables push.
 */
#include "ui/popups/NotificationPopup.h"

#include "engine/text/Label.h"
#include "engine/ui/widgets/Toggle.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "state/startup/GameLoadingManager.h"
#include "ui/widgets/ButtonWrapper_UI2.h"
#include "ui/widgets/buttons/SwitchLabels.h"

REGISTER_COMPONENT(NotificationPopup)
REGISTER_ACTIONS(NotificationPopup, OnFreeRewards, OnExpeditions, OnTeamStopped, OnZeppelinStopped,
                 OnToggleNuggetGenerator)

namespace {

NotificationSettings& SavedNotifications() {
    return GameLoadingManager::instance()->notificationSettings;
}

}  // namespace

void NotificationPopup::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    BasePopup::Initialize(i_activeCanvas, std::move(i_dismissAction));
    for (const Choice& choice : Choices()) {
        // Until the policy is accepted, each switch shows on whatever is saved: a saved false
        // shows on before consent and off after it. Setting it silently keeps the handlers from
        // running, so the saved flags stay as they were, and the colour has to be updated by hand
        // below.
        choice.toggle.SetOnSilently(choice.setting || !SavedNotifications().userPolicyAccepted);
        UpdateToggleTextColor(choice.toggle);
    }
    buttonRef->SetActionCallback({this, &BasePopup::DisableObject}, true);
}

void NotificationPopup::OnFreeRewards(bool on) {
    SavedNotifications().freeRewardsOn = on;
    UpdateToggleTextColor(*freeRewards);
}

void NotificationPopup::OnExpeditions(bool on) {
    SavedNotifications().expecitionsOn = on;
    UpdateToggleTextColor(*expeditions);
}

void NotificationPopup::OnTeamStopped(bool on) {
    SavedNotifications().missionsOn = on;
    UpdateToggleTextColor(*missions);
}

void NotificationPopup::OnZeppelinStopped(bool on) {
    SavedNotifications().zeppelinOn = on;
    UpdateToggleTextColor(*zeppelin);
}

void NotificationPopup::OnToggleNuggetGenerator(bool on) {
    SavedNotifications().nuggetGeneratorOn = on;
    UpdateToggleTextColor(*nuggedGenerator);
}

// Writing from the toggles matters on the first showing, where a switch may show on over a saved
// false that no handler has changed. The settings are complete before push is enabled.
void NotificationPopup::PerformClose() {
    BasePopup::PerformClose();
    SavedNotifications().userPolicyAccepted = true;
    for (const Choice& choice : Choices()) choice.setting = choice.toggle.isOn();
    QuillstoneSDK::EnablePush();
}

void NotificationPopup::CleanUp() {
    buttonRef->SetActionCallback(nullptr, true);
}

// The settings are references, so assigning to `setting` changes the saved flag even through a
// const Choice. All five toggles are dereferenced and must be wired in the template.
std::array<NotificationPopup::Choice, 5> NotificationPopup::Choices() const {
    NotificationSettings& settings = SavedNotifications();
    return {{{*freeRewards, settings.freeRewardsOn},
             {*expeditions, settings.expecitionsOn},
             {*missions, settings.missionsOn},
             {*zeppelin, settings.zeppelinOn},
             {*nuggedGenerator, settings.nuggetGeneratorOn}}};
}

void NotificationPopup::UpdateToggleTextColor(const Toggle& toggle) const {
    ColorSwitchLabels(toggle, onButtonTextColor, offButtonTextColor);
}
