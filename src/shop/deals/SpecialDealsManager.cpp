#include "shop/deals/SpecialDealsManager.h"

#include "core/time/TimerUtility.h"
#include "online/session/OnlineManager.h"
#include "shop/deals/screens/DealsShop.h"
#include "shop/purchases/IAPManager.h"

REGISTER_COMPONENT(SpecialDealsManager)

bool SpecialDealsManager::CanAddSpecialDealsButton() {
    return IAPManager::IsShopReady();
}

TimeSpan SpecialDealsManager::TimeLeftToExpire(std::string_view name) const {
    return (name.find("special2") != name.npos ? endDate2 : endDate) - TimerUtility::CurrentTime();
}

void SpecialDealsManager::SpecialDealsExpire() {
    StopAllRoutines();
    if (specialDealsButton) Destroy(*specialDealsButton);
    if (dealsShop) dealsShop->SpecialOfferExpire();
}
