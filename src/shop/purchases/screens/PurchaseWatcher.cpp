#include "shop/purchases/screens/PurchaseWatcher.h"

#include "core/events/NotificationCenter.h"
#include "shop/purchases/IAPManager.h"

void PurchaseWatcher::ShowOutcome(bool succeeded) {
    succeeded ? IAPManager::instance()->ShowSuccessPopup() : IAPManager::instance()->ShowFailPopup();
}

void PurchaseWatcher::Start(Delegate<void(bool)> onOutcome) {
    handler = std::move(onOutcome);
    NotificationCenter::AddObserver({this, &PurchaseWatcher::IapPurchaseSuccesfull}, IAPManager::kPurchaseSucceeded);
    NotificationCenter::AddObserver({this, &PurchaseWatcher::IapPurchaseFailed}, IAPManager::kPurchaseFailed);
}

void PurchaseWatcher::Stop() {
    NotificationCenter::RemoveObserver({this, &PurchaseWatcher::IapPurchaseSuccesfull}, IAPManager::kPurchaseSucceeded);
    NotificationCenter::RemoveObserver({this, &PurchaseWatcher::IapPurchaseFailed}, IAPManager::kPurchaseFailed);
}
