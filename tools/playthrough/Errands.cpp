#include "Errands.h"

#include "Hands.h"
#include "Wayfinding.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "liveops/events/screens/EventCard.h"
#include "liveops/events/screens/ladders/GatchaRewardContainer.h"
#include "liveops/offers/wheel/WheelManager.h"
#include "online/news/INewsMessage.h"
#include "online/news/NewsManager.h"
#include "shop/markets/MarketManager.h"
#include "shop/screens/MarketShopButton.h"

namespace {

constexpr double kSecondsForTheServer = 2;
constexpr int kMostClaimsOnAScreen = 60;

bool HasBadge(const GameObject& object) {
    return object.Find("ClaimBadge/Badge")->activeInHierarchy();
}

bool IsBadged(std::string_view path) {
    const Ref<GameObject> object = Scenes::Find(path);
    return object && HasBadge(*object);
}

// Some wheels take a currency of their own. Sugarloaves are for the summons.
void SpinTheWheel() {
    const auto wheel = Gravewild::Wheel::WheelManager::instance()->CurrentWheel();
    if (!wheel) return;
    if (wheel->GetAvailableFreeSpins() > 0) Wayfinding::TapInTurn({"Right/Wheel", "AtRest/Free/Press"});
    if (wheel->currency == ItemIds::kSugarloaf) return;
    for (int64_t spins = InventoryManager::generalInventory().Item(wheel->currency) / wheel->price; spins > 0;
         --spins) {
        Wayfinding::GoToMap();
        Wayfinding::TapInTurn({"Right/Wheel", "AtRest/Paid/Press"});
    }
}

void TakeFreeSlots(const Markets::MarketModel& market) {
    const Ref<GameObject> close = Scenes::Find("Screen/Frame/Header/CloseButton");
    List<std::shared_ptr<Markets::SlotModel>> slots = market.slotModels;
    slots.Sort([](const auto& a, const auto& b) { return a->slot < b->slot; });
    for (int i = 0; i < slots.count(); ++i) {
        if (!slots[i]->IsFree() || slots[i]->IsSoldOut() || !Wayfinding::ReturnTo(close)) continue;
        Wayfinding::DragToAndTap(*Scenes::Find(fmt::format("Slots/Items/Slot{}/Buy", i)));
    }
    Wayfinding::ReturnTo(close);
}

void VisitTheMarkets() {
    MarketManager::Models markets;
    for (const auto& [id, market] : MarketManager::instance()->GetActiveModels()) {
        if (market->IsOffered() && market->HasFreeItem()) markets[id] = market;
    }
    if (markets.empty()) return;
    Wayfinding::TapInTurn({"Tabs/Shop"});
    for (const Ref<MarketShopButton>& tab : Scenes::FindAll<MarketShopButton>()) {
        const auto market = markets.ValueOr(tab->ShopId());
        if (market && Wayfinding::TapIfFree(tab->gameObject())) TakeFreeSlots(*market);
    }
}

// Null when there is none. The premium side of the pass only offers the pass.
const GameObject* NextClaim(const GameObject& screen) {
    for (const Ref<Button>& button : screen.GetComponentsInChildren<Button>()) {
        const GameObject& press = button->gameObject();
        if (press.parent()->name() != "Claim" || !button->enabled() || !button->interactable()) continue;
        const auto cell = press.GetComponentInParent<GatchaRewardContainer>();
        if (!cell || cell->ClaimButtonStatus() == GatchaRewardContainer::ButtonStatus::eCanClaim) return &press;
    }
    return nullptr;
}

// False when something else has taken the screen's place.
bool ClaimEverythingOn(std::string_view path) {
    const Ref<GameObject> screen = Scenes::Find(path);
    const Ref<GameObject> close = screen ? screen->FindDescendant("CloseButton") : nullptr;
    for (int claims = 0; Wayfinding::ReturnTo(close); ++claims) {
        const GameObject* claim = NextClaim(*screen);
        if (!claim) return true;
        if (claims == kMostClaimsOnAScreen) throw GameError(fmt::format("{} never pays", claim->path()));
        Wayfinding::DragToAndTap(*claim);
    }
    return false;
}

void ClaimQuests() {
    if (!IsBadged("Left/Quests")) return;
    Wayfinding::TapInTurn({"Left/Quests"});
    if (!ClaimEverythingOn("QuestsMenu") || !IsBadged("Footer/Weekly")) return;
    Wayfinding::TapInTurn({"Footer/Weekly/Press"});
    ClaimEverythingOn("QuestsMenu");
}

void ClaimEvents() {
    if (!IsBadged("Left/Events")) return;
    Wayfinding::TapInTurn({"Left/Events"});
    // The cards are made anew after each visit.
    List<std::string> waiting;
    for (const Ref<EventCard>& card : Scenes::FindAll<EventCard>()) {
        if (HasBadge(card->gameObject())) waiting.push_back(card->gameObject().name());
    }
    const Ref<GameObject> close = Scenes::Find("EventsMenu/Screen/Header/CloseButton");
    for (const std::string& name : waiting) {
        if (!Wayfinding::ReturnTo(close)) return;
        const Ref<GameObject> card = Scenes::Find("Cards/Items/" + name);
        if (!card) continue;
        Wayfinding::DragToAndTap(*card);
        for (const char* layout : {"Layouts/Journey", "Layouts/Tasks", "Layouts/Ladder", "Layouts/Pass"})
            ClaimEverythingOn(layout);
    }
}

}  // namespace

void Errands::EmptyTheInbox() {
    if (std::ranges::none_of(NewsManager::instance()->currentNewsItems(), &INewsMessage::HasRewardsToClaim)) return;
    Wayfinding::TapInTurn({"Right/News", "Buttons/ClaimAll"});
    Hands::RunFor(kSecondsForTheServer);
}

void Errands::TakeWhatIsFree() {
    // In this order, since a spin and a free slot count for the quests, and the quests for the pass. An event that ends
    // may open the next, which owes something already.
    for (const auto errand : {EmptyTheInbox, SpinTheWheel, VisitTheMarkets, ClaimQuests, ClaimEvents, ClaimEvents}) {
        if (!Wayfinding::IsOnMap()) Wayfinding::GoToMap();
        errand();
    }
    Wayfinding::GoToMap();
}
