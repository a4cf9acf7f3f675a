#pragma once

#include "engine/scene/Component.h"

class Button;
class Label;
class PointerTrigger;

// What a new player sees over the loading screen: the ways to the privacy policy and the terms, and a blinking
// invitation to accept them by tapping anywhere.
class LegalElementsOnFirstRun : public Component {
public:
    void ShowLegal(Callback onTapToContinue);

    FIELDS(PrivacyPolicyRef, TermsOfServiceRef, TapToContinueRef, TOSWarningRef)

private:
    void OnStart() override;

    void SetShown(bool shown);
    Routine Blink();
    void Accept();

    Ref<Button> PrivacyPolicyRef;
    Ref<Button> TermsOfServiceRef;
    Ref<Label> TapToContinueRef;
    Ref<GameObject> TOSWarningRef;
    Ref<PointerTrigger> eventRef;
    Callback callbackRegistered;
    bool TapActive = false;
};
