#include "standin/ads/AdScreen.h"

#include "ui/popups/EventListeners.h"

void AdScreen::OnUpdate() {
    if (!EventListeners::exists()) return;
    // Anew in each frame, since a popup that the game opens beneath must not take the back key.
    EventListeners::instance()->RemoveBackButtonListener({this, &AdScreen::Close});
    EventListeners::instance()->RegisterBackButtonListener({this, &AdScreen::Close});
}

void AdScreen::Close() {
    if (std::exchange(closed, true)) return;
    if (EventListeners::exists()) EventListeners::instance()->RemoveBackButtonListener({this, &AdScreen::Close});
    Destroy(gameObject());
    OnClosed();
}
