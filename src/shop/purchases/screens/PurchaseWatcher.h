#pragma once

#include "engine/scene/Component.h"

struct Notification;

// Tells a screen how purchases end, whoever started them.
class PurchaseWatcher : public Object {
public:
    // The success popup, or the failure popup.
    static void ShowOutcome(bool succeeded);

    void Start(Delegate<void(bool succeeded)> onOutcome);
    void Stop();

private:
    void IapPurchaseSuccesfull(const Notification&) { handler(true); }
    void IapPurchaseFailed(const Notification&) { handler(false); }

    Delegate<void(bool)> handler;
};
