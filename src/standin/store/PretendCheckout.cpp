#include "standin/store/PretendCheckout.h"

#include "core/util/CommonUtils.h"
#include "engine/text/Label.h"
#include "ui/popups/EventListeners.h"

REGISTER_COMPONENT(PretendCheckout)
REGISTER_ACTIONS(PretendCheckout, Confirm, Cancel)

void PretendCheckout::Show(std::string_view priceText, Answer onAnswer) {
    price->SetText(CommonUtils::GetLocalizedPriceStringRussianFriendly(priceText));
    answer = std::move(onAnswer);
    StartRoutine(TakeBackKey());
}

Routine PretendCheckout::TakeBackKey() {
    // The game's "connecting" popup opens after this sheet, and claims the key at the end of that frame.
    co_await EndOfFrame();
    co_await NextFrame();
    EventListeners::instance()->RegisterBackButtonListener({this, &PretendCheckout::Cancel});
}

void PretendCheckout::Close(bool confirmed) {
    EventListeners::instance()->RemoveBackButtonListener({this, &PretendCheckout::Cancel});
    Destroy(gameObject());
    std::exchange(answer, {})(confirmed);
}
