/*
 * Fills the sections of the deals page with cards and keeps them current. A reset hides the cards,
 * hands them the offers in order and hides a section in which no card could be filled; the calls
 * in between only refresh the cards that are showing. A regular section also remembers the first
 * deal it could show and takes its timer from that one.
 */
#include "shop/deals/screens/DealSections.h"

#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/util/CommonUtils.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/Button.h"
#include "shop/deals/screens/ShopCards.h"

REGISTER_COMPONENT(ShopListHeader)
REGISTER_COMPONENT(RegularTab)
REGISTER_COMPONENT(SpecialTab)

namespace {

// Gives each offer the next free card, and returns the first that could be shown.
template <class Card, class Model>
std::shared_ptr<Model> FillCards(const List<Ref<Card>>& cards, const List<std::shared_ptr<Model>>& offers) {
    for (const Ref<Card>& card : cards) card->gameObject().SetActive(false);
    std::shared_ptr<Model> first;
    int used = 0;
    for (const std::shared_ptr<Model>& offer : offers) {
        // A refused offer leaves the card free for the next one: with offers A, B and C and B
        // refused, A takes card 0 and C takes card 1.
        if (used == cards.count() || !cards[used]->UpdateContent(offer)) continue;
        if (used++ == 0) first = offer;
    }
    return first;
}

template <class Card>
void RefreshCards(const List<Ref<Card>>& cards) {
    for (const Ref<Card>& card : cards) {
        // Hidden cards must be skipped: FillCards hides them without clearing their model, and a
        // refresh would show that old offer again.
        if (card->gameObject().activeSelf()) card->UpdateContent(nullptr);
    }
}

}  // namespace

void RegularTab::UpdateContent(const DealsManager::Models& models, DealModel::Type type, bool reset) {
    if (reset) {
        Rebuild(DealsManager::OfType(models, type));
    } else {
        RefreshCards(shopCardItemsParent->GetComponentsInChildren<ShopCardRegular>(true));
    }
    if (referenceDealModel) UpdateTimer(type);
}

void RegularTab::Rebuild(const List<std::shared_ptr<DealModel>>& deals) {
    resetShopNotificaion = true;
    CommonUtils::EnsureEnoughChildren(*shopCardItemsParent, *cardTemplate, deals.count());
    const auto cards = shopCardItemsParent->GetComponentsInChildren<ShopCardRegular>(true);
    for (int i = 0; i < cards.count(); ++i) cards[i]->gameObject().SetName(fmt::format("Offer{}", i));
    referenceDealModel = FillCards(cards, deals);
    gameObject().SetActive(referenceDealModel != nullptr);
}

void RegularTab::UpdateTimer(DealModel::Type type) {
    const TimeSpan timeLeft = referenceDealModel->TimeLeftToExpire();
    shopListHeaderRef->timerText->SetText(Locale::GetString("String_Ends_in") + ": " +
                                          TimerUtility::FormatTimeInterval(std::max(timeLeft, TimeSpan())));
    // The flag is tested last, so only an expired daily deal uses it up, and the notification goes
    // out once per rebuild instead of at every tick.
    if (timeLeft < TimeSpan() && type == DealModel::Type::daily && std::exchange(resetShopNotificaion, false))
        NotificationCenter::PostNotification("ContentTimerExpired", "");
}

void SpecialTab::UpdateContent(const BundlesManager::Bundles& models, bool reset) {
    if (!reset) return RefreshCards(shopCardSpecialList);
    List<std::shared_ptr<BundleModel>> bundles = models.Values();
    // The lowest uiPriority comes first, so with more bundles than cards the highest numbers are
    // left out.
    std::ranges::stable_sort(bundles, {}, &BundleModel::uiPriority);
    gameObject().SetActive(FillCards(shopCardSpecialList, bundles) != nullptr);
}
