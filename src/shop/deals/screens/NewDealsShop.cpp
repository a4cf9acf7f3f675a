/*
 * Drives a single scrolling page of deal sections with pinned headers and bottom tabs.
 * UpdateContent passes the current models to the sections, in full on a reset and otherwise once a
 * second for stock and timers. Scrolling ends up in UpdateUserItem, which swaps each header
 * between its scrolling and its pinned copy and lets the selected tab follow. Pressing a tab or a
 * pinned header goes the other way and moves the page. Both directions share the section index and
 * isSpecialActive, which says whether counting starts at 0 or 1.
 */
#include "shop/deals/screens/NewDealsShop.h"

#include "engine/scene/RectTransform.h"
#include "engine/text/Label.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "shop/deals/screens/DealBottomTabs.h"
#include "shop/deals/screens/DealSections.h"

REGISTER_COMPONENT(NewDealsShop)

namespace {

constexpr double kTabSelectionPauseSeconds = 0.2;
// In pixels. A jump puts the two headers on the same line, give or take the rounding.
constexpr float kPinTolerance = 0.5f;

// World space makes a pinned and a scrolling header comparable, whatever their parents are.
float TopOf(const ShopListHeader& header) {
    return header.rectTransform().WorldCorners()[2].y;
}

}  // namespace

void NewDealsShop::ShowContent() {
    gameObject().SetActive(true);
    UpdateContent(true);
}

void NewDealsShop::HideContent() {
    gameObject().SetActive(false);
}

void NewDealsShop::OnEnable() {
    scrollRectRef->valueChanged.Add(this, &NewDealsShop::UpdateUserItem);
    GlobalCallbacks::ContentManagerHasRefreshedDueToSchedulingUpdate.Register(this, &NewDealsShop::OnContentChanged);
    StartRoutine(RefreshEverySecond());
}

void NewDealsShop::OnDisable() {
    scrollRectRef->valueChanged.Remove(this, &NewDealsShop::UpdateUserItem);
    GlobalCallbacks::ContentManagerHasRefreshedDueToSchedulingUpdate.Unregister(this, &NewDealsShop::OnContentChanged);
}

// Purchases are counted on the new models, so a card that kept its old one would never run out of stock.
void NewDealsShop::OnContentChanged(ContentKeysEnum contentKey) {
    // The reset also unpins the headers and takes the page back to the top.
    if (contentKey == ContentKeysEnum::Deals) UpdateContent(true);
}

Routine NewDealsShop::RefreshEverySecond() {
    while (true) {
        co_await Seconds(1);
        UpdateContent(false);
    }
}

void NewDealsShop::UpdateContent(bool reset) {
    // The bundles go first: isSpecialActive decides where the header loop below and the navigation
    // start.
    specialTabRef->UpdateContent(BundlesManager::instance()->GetActiveBundlesBySchedule(), reset);
    isSpecialActive = specialTabRef->gameObject().activeSelf();
    fixedHeaderList.front()->gameObject().SetActive(isSpecialActive);

    const DealsManager::Models& deals = DealsManager::instance()->GetActiveModels();
    regularDailyTabRef->UpdateContent(deals, DealModel::Type::daily, reset);
    regularWeeklyTabRef->UpdateContent(deals, DealModel::Type::weekly, reset);
    regularMonthlyTabRef->UpdateContent(deals, DealModel::Type::monthly, reset);
    for (int i = headerListStartIndex(); i < fixedHeaderList.count(); ++i)
        fixedHeaderList[i]->timerText->SetText(mobileHeaderList[i]->timerText->text());
    if (reset) ResetNavigation();
}

void NewDealsShop::ResetNavigation() {
    for (int i = 0; i < fixedHeaderList.count(); ++i) Pin(i, false);
    dealBottomTabs->UpdateContent(isSpecialActive);
    for (const auto& [name, tab] : dealBottomTabs->tabButttons) {
        const Callback jump{this, [this, section = name] { OnBottomTabButtonPressed(section); }};
        // The tab's name doubles as the section index: 0 for the bundles, then 1 daily, 2 weekly
        // and 3 monthly. Old listeners are removed because every reset comes through here again.
        for (const Ref<Button>& button : {tab->buttonRef, fixedHeaderList[static_cast<int>(name)]->headerButtonRef}) {
            button->RemoveAllListeners();
            button->AddListener(jump);
        }
    }
    scrollRectRef->StopMovement();
    scrollRectRef->SetVerticalPosition(1);
}

void NewDealsShop::OnBottomTabButtonPressed(TabButtonName tabButtonName) {
    dealBottomTabs->SelectTabButton(tabButtonName);
    // Set before the move, because the scrolling it causes can reach FollowScroll, which might
    // select another tab than the one just pressed.
    tabSelectionResumesAt = Time::now() + kTabSelectionPauseSeconds;
    MoveScrollToTab(tabButtonName);
}

void NewDealsShop::MoveScrollToTab(TabButtonName tabButtonName) {
    // The jump is computed from sizes and positions, which may be out of date after cards were
    // shown or hidden.
    Layout::RebuildNow(verticalLayoutRef->gameObject());
    scrollRectRef->StopMovement();
    scrollRectRef->SetVerticalPosition(GetJumpToPosition(tabButtonName));
}

// Example for the weekly section with all sections shown: a page of 3000 in a view of 1000 leaves
// a travel of 2000. At a depth of 1400 under two pinned headers of 100 each, the result is 1 -
// (1400 - 200) / 2000 = 0.4. A section too close to the end is clamped to 0. The first section and
// a page that fits the view return 1, which also keeps the index and the division below valid. The
// headers are taken to be equally high.
float NewDealsShop::GetJumpToPosition(TabButtonName tabButtonName) const {
    const int section = static_cast<int>(tabButtonName);
    const int headersAbove = section - headerListStartIndex();
    const float travel = verticalLayoutRef->size().y - scrollRectRef->rectTransform().size().y;
    if (headersAbove <= 0 || travel <= 0) return 1;

    const List<Ref<RegularTab>> sections{regularDailyTabRef, regularWeeklyTabRef, regularMonthlyTabRef};
    const float depth = std::abs(sections[section - 1]->rectTransform().anchoredPosition().y);
    const float pinned = static_cast<float>(headersAbove) * fixedHeaderList[1]->rectTransform().size().y;
    return std::clamp(1 - (depth - pinned) / travel, 0.f, 1.f);
}

void NewDealsShop::UpdateUserItem(Vec2 scrollValue) {
    bool changed = false;
    int lastPinned = headerListStartIndex();
    for (int i = headerListStartIndex(); i < fixedHeaderList.count(); ++i) {
        const bool pinned = mobileHeaderList[i]->gameObject().activeInHierarchy() &&
                            TopOf(*mobileHeaderList[i]) + kPinTolerance >= TopOf(*fixedHeaderList[i]);
        if (pinned) lastPinned = i;
        changed |= pinned != fixedHeaderList[i]->headerContentRef->activeSelf();
        Pin(i, pinned);
    }
    // The tab follows only when a header was pinned or released, not at every scroll step. With
    // none pinned, it is the first section's.
    if (changed) FollowScroll(lastPinned);
}

// Only the contents are switched. The headers themselves stay active, since UpdateUserItem goes on
// comparing their tops.
void NewDealsShop::Pin(int section, bool pinned) {
    fixedHeaderList[section]->headerContentRef->SetActive(pinned);
    mobileHeaderList[section]->headerContentRef->SetActive(!pinned);
}

void NewDealsShop::FollowScroll(int section) {
    if (Time::now() >= tabSelectionResumesAt) dealBottomTabs->SelectTabButton(static_cast<TabButtonName>(section));
}
