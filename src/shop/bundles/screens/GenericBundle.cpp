#include "shop/bundles/screens/GenericBundle.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "shop/bundles/BundleModel.h"
#include "shop/purchases/IAPManager.h"
#include "shop/purchases/screens/OfferView.h"
#include "ui/widgets/RewardIcon.h"

REGISTER_COMPONENT(GenericBundle)
REGISTER_ACTIONS(GenericBundle, BuyBundle)

namespace {

// Names the first of the rewards that exists, or hides both labels.
void ShowHeadline(Label& name, Label& description, const RewardList& rewards, std::string_view descriptionKey,
                  bool (*exists)(const std::string& id)) {
    const int found = rewards.FindIndex([&](const auto& reward) { return exists(reward->GetPrimaryTag()); });
    name.gameObject().SetActive(found >= 0);
    description.gameObject().SetActive(found >= 0);
    if (found < 0) return;
    name.SetText(Utf8::ToUpper(Locale::GetString(rewards[found]->GetPrimaryTag())));
    description.SetText(Locale::GetString(descriptionKey));
}

}  // namespace

void GenericBundle::SetBundle(std::shared_ptr<BundleModel> model) {
    bundle = std::move(model);
    UpdateRewards();
    UpdateWeaponDetails();
    UpdateHeroDetails();
    UpdateTimer();
    UpdatePurchaseLimit();
    Title->SetText(bundle->bundleTitle());
    discountText->SetText(Locale::GetString("String_Bundle_Extra_Value_2", bundle->discount));
    price->SetText(IAPManager::instance()->PriceText(bundle->iapId()));
    if (const Sprite* art = bundle->ServerArt(bundle->popupGraphicsLink)) bundleImage->SetSprite(art);
}

void GenericBundle::UpdateRewards() {
    int shown = 0;
    for (const Ref<GameObject>& row : rewardRows) {
        const int filled = Offers::FillIcons(row->GetComponentsInChildren<RewardIcon>(true), bundle->rewards, shown);
        row->SetActive(filled > 0);
        shown += filled;
    }
}

void GenericBundle::UpdateWeaponDetails() {
    if (!weaponName) return;
    ShowHeadline(*weaponName, *weaponDescription, bundle->RewardsOfType(RewardType::Weapon), "String_Epic_New_Weapon",
                 [](const std::string& id) { return static_cast<bool>(WeaponsManager::instance()->GetWeapon(id)); });
}

void GenericBundle::UpdateHeroDetails() {
    if (!heroName) return;
    ShowHeadline(*heroName, *heroDescription, bundle->RewardsOfType(RewardType::Hero), "String_Epic_New_Hero",
                 [](const std::string& id) { return HeroesManager::heroRoster().Contains(id); });
}

void GenericBundle::UpdatePurchaseLimit() {
    const int limit = bundle->maxPurchases;
    purchaseLimit->gameObject().SetActive(limit >= 1);
    purchaseLimit->SetText(limit == 1 ? Locale::GetString("String_Bundle_Only_One")
                                      : Locale::GetString("String_Bundle_Purchase_Limit",
                                                          fmt::format("{}/{}", bundle->nbPurchases(), limit)));
}

void GenericBundle::UpdateTimer() {
    const TimeSpan timeLeft = bundle ? bundle->TimeLeftToExpire() : TimeSpan();
    expirationText->gameObject().SetActive(timeLeft > TimeSpan());
    expirationText->SetText(Locale::GetString("String_Bundle_Expires", Offers::ClockText(timeLeft)));
}

void GenericBundle::BuyBundle() {
    Offers::StartPurchase(bundle->iapProduct, bundle->TimeLeftToExpire());
}

void GenericBundle::OnOutcome(bool succeeded) {
    PurchaseWatcher::ShowOutcome(succeeded);
    DisableObject();
}
