/*
 * Turns the label and the background of a badge on and off together.
 */
#include "ui/widgets/decor/Badges.h"

#include "engine/text/Label.h"
#include "engine/ui/Image.h"

REGISTER_COMPONENT(SomethingToClaimBehavior)
REGISTER_COMPONENT(NewLabelBehavior)

void SomethingToClaimBehavior::ShowText(std::string_view i_text) {
    // An empty text means hidden: a count of 0 arrives as "", while 3 arrives as "3" and shows
    // both.
    ToClaimNumber->gameObject().SetActive(!i_text.empty());
    ToClaimBackground->gameObject().SetActive(!i_text.empty());
    ToClaimNumber->SetText(i_text);
}

void NewLabelBehavior::ShowNewLabel(bool show) {
    newLabel->gameObject().SetActive(show);
    newText->gameObject().SetActive(show);
}
