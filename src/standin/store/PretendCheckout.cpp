/*
 * Shows a price and turns Confirm, Cancel or the back button into one yes-or-no answer, all three
 * by way of Close.
 */
#include "standin/store/PretendCheckout.h"

#include "core/util/CommonUtils.h"
#include "engine/text/Label.h"
#include "ui/popups/EventListeners.h"

REGISTER_COMPONENT(PretendCheckout)
REGISTER_ACTIONS(PretendCheckout, Confirm, Cancel)

void PretendCheckout::Show(std::string_view priceText, Answer onAnswer) {
    price->SetText(CommonUtils::GetLocalizedPriceStringRussianFriendly(priceText));
    answer = std::move(onAnswer);
    EventListeners::instance()->RegisterBackButtonListener({this, &PretendCheckout::Cancel});
}

void PretendCheckout::Close(bool confirmed) {
    EventListeners::instance()->RemoveBackButtonListener({this, &PretendCheckout::Cancel});
    Destroy(gameObject());
    // Moved out first, so the component no longer holds the delegate while it runs.
    std::exchange(answer, {})(confirmed);
}
