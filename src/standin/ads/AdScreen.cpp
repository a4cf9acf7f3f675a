#include "standin/ads/AdScreen.h"

#include "ui/popups/EventListeners.h"

void AdScreen::OnCreate() {
    if (EventListeners::exists()) EventListeners::instance()->RegisterBackButtonListener({this, &AdScreen::Close});
}

void AdScreen::Close() {
    if (std::exchange(closed, true)) return;
    if (EventListeners::exists()) EventListeners::instance()->RemoveBackButtonListener({this, &AdScreen::Close});
    Destroy(gameObject());
    OnClosed();
}
