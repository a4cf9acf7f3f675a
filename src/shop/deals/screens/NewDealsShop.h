#pragma once

#include "engine/scene/Component.h"
#include "shop/IShopBase.h"

class DealBottomTabs;
class RectTransform;
class RegularTab;
class ScrollView;
class ShopListHeader;
class SpecialTab;
enum class ContentKeysEnum;
enum class TabButtonName;

// The shop's deals tab: one long page with a section for the bundles and one for each period of deals. The header of a
// section that scrolls out stays pinned at the top, under those before it, and leads back to it.
class NewDealsShop : public Component, public IShopBase {
public:
    void ShowContent() override;
    void HideContent() override;
    // Without `reset`, it only refreshes stock and timers.
    void UpdateContent(bool reset);
    void OnBottomTabButtonPressed(TabButtonName tabButtonName);
    // The scroll position, 1 at the top, that puts the section under the pinned headers.
    float GetJumpToPosition(TabButtonName tabButtonName) const;

    FIELDS(verticalLayoutRef, specialTabRef, regularDailyTabRef, regularWeeklyTabRef, regularMonthlyTabRef,
           dealBottomTabs, scrollRectRef, fixedHeaderList, mobileHeaderList)

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnContentChanged(ContentKeysEnum contentKey);
    Routine RefreshEverySecond();

    void ResetNavigation();
    void MoveScrollToTab(TabButtonName tabButtonName);
    void UpdateUserItem(Vec2 scrollValue);
    void Pin(int section, bool pinned);
    void FollowScroll(int section);
    int headerListStartIndex() const { return isSpecialActive ? 0 : 1; }

    Ref<RectTransform> verticalLayoutRef;
    Ref<SpecialTab> specialTabRef;
    Ref<RegularTab> regularDailyTabRef, regularWeeklyTabRef, regularMonthlyTabRef;
    Ref<DealBottomTabs> dealBottomTabs;
    Ref<ScrollView> scrollRectRef;
    // By section: the pinned copies, and those that scroll.
    List<Ref<ShopListHeader>> fixedHeaderList, mobileHeaderList;

    bool isSpecialActive = false;
    // Until then, scrolling leaves the selected tab alone.
    double tabSelectionResumesAt = 0;
};
