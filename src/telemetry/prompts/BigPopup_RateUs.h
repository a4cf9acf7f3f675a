#pragma once

#include "ui/popups/BasePopup.h"

class ButtonWrapper_UI2;
class Label;

// Asks for a rating or for feedback, and pays a small gift for either while the server allows that.
class BigPopup_RateUs : public BasePopup {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;
    void CloseButtonCB() { DisableObject(); }

    DERIVED_FIELDS(BasePopup, bribeTokensNo, bribeSugarloafsNo, bribeSimNo, title, body, bribeText, tokensLabel,
                   sugarloafsLabel, simLabel, feedbackButton, rateButton, bribeTextParent, bribeItemsParent)

private:
    void RateButtonCB();
    void FeedbackButtonCB();
    void GiveBribeToPlayer() const;
    static void RegisterRateUsFlag();
    void CleanUp() override;

    int bribeTokensNo = 0, bribeSugarloafsNo = 0, bribeSimNo = 0;
    Ref<Label> title, body, bribeText;
    Ref<Label> tokensLabel, sugarloafsLabel, simLabel;
    Ref<ButtonWrapper_UI2> feedbackButton, rateButton;
    Ref<GameObject> bribeTextParent, bribeItemsParent;
};
