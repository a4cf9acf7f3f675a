#include "ui/currency/CurrencyToast.h"

#include "core/events/NotificationCenter.h"
#include "ui/currency/CurrencyHolder.h"

REGISTER_COMPONENT(CurrencyToast)
REGISTER_COMPONENT(CurrencyToastManager)

namespace {

constexpr float kToastHiddenX = 400;
constexpr float kToastSlideSeconds = 0.5f;
constexpr float kToastStaySeconds = 2;
constexpr float kToastStaggerSeconds = 0.2f;
constexpr int kMostToasts = 3;
constexpr std::string_view kToastCurrencies[] = {"Item_001_Token", "Item_022_CruX1_Knuckle", "Item_023_CruX2_Gbullet",
                                                 "Item_020_Candy", "Item_025_Present"};

}  // namespace

void CurrencyToast::OnCreate() {
    seq = Tween::Sequence(this)
              .Append(Tween::AnchoredMoveX(movingPart, kToastHiddenX, kToastSlideSeconds).From())
              .AppendWait(kToastStaySeconds)
              .Append(Tween::AnchoredMoveX(movingPart, kToastHiddenX, kToastSlideSeconds))
              .OnComplete({this, &CurrencyToast::FinishAnimation})
              .KeepAlive()
              .Pause();
}

void CurrencyToast::Set(std::string_view currency) {
    ShowBalance(currency, *icon, *text);
}

void CurrencyToast::Show() {
    gameObject().SetActive(true);
    seq.Restart();
}

void CurrencyToastManager::OnEnable() {
    NotificationCenter::AddObserver({this, &CurrencyToastManager::OnObtainedCurrency}, "ObtainedCurrency");
}

void CurrencyToastManager::OnDisable() {
    NotificationCenter::RemoveObserver({this, &CurrencyToastManager::OnObtainedCurrency}, "ObtainedCurrency");
}

void CurrencyToastManager::OnObtainedCurrency(const Notification& notification) {
    const std::string_view currency = notification.sender.text();
    if (std::ranges::count(kToastCurrencies, currency) > 0 && !toastQueue.Contains(currency))
        toastQueue.emplace_back(currency);
}

void CurrencyToastManager::OnUpdate() {
    while (!isHeld && !toastQueue.empty() && ShowToast(toastQueue.front())) toastQueue.RemoveAt(0);
}

bool CurrencyToastManager::ShowToast(std::string_view currency) {
    int free = toasts.FindIndex([](Ref<CurrencyToast> toast) { return !toast->gameObject().activeSelf(); });
    if (free < 0) {
        if (toasts.count() == kMostToasts) return false;
        free = toasts.count();
        toasts.push_back(Instantiate(toastTemplate, toastParent));
        toasts.back()->InitDelay(kToastStaggerSeconds * toasts.count());
    }
    toasts[free]->Set(currency);
    toasts[free]->Show();
    return true;
}
