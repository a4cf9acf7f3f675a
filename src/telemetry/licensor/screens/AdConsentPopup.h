#pragma once

#include "telemetry/licensor/KitComponent.h"

class Label;

namespace Veltra {

// The dialog's texts in every language that the licensor has.
struct ConsentText {
    struct Localization {
        FIELDS(language, header, body, learnMoreText, learnMoreLink, confirmText, optInText, optOutText, optOutDetails)

        std::string language, header, body, learnMoreText, learnMoreLink, confirmText, optInText, optOutText,
            optOutDetails;
    };

    FIELDS(lastUpdated, texts)

    std::string lastUpdated;
    List<Localization> texts;
};

// The licensor's question whether adverts may be personal, asked once and only in Europe. It looks for newer texts
// once a day. The game does not show it.
class AdConsentPopup : public KitComponent<AdConsentPopup> {
public:
    // The callback runs at once when there is nothing to ask.
    static void Show(Callback onPopupClosed);
    static bool HasGrantedConsent();

    void OptIn() { Answer(true); }
    void OptOut() { Answer(false); }
    void LearnMore();

    FIELDS(window, txtOptInBtn, txtOptOutBtn, txtHeader, txtBody, txtLearnMore, txtConfirm, txtOptOutDetails,
           baseTranslations)

private:
    void OnStart() override;

    ConsentText ReadTexts() const;
    void Fill();
    Routine FetchTexts();
    void Answer(bool granted);

    Ref<GameObject> window;
    Ref<Label> txtOptInBtn, txtOptOutBtn, txtHeader, txtBody, txtLearnMore, txtConfirm, txtOptOutDetails;
    // The path of the texts that ship with the game.
    std::string baseTranslations;
    Callback onPopupClosed;
    std::string learnMoreLink;
    int lastLocalUpdate = 0;
};

}  // namespace Veltra
