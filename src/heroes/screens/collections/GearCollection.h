#pragma once

#include "core/locale/Locale.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/gear/GearItem.h"
#include "heroes/screens/cards/GearItemCard.h"
#include "heroes/screens/collections/CollectionItemsGeneric.h"
#include "heroes/screens/collections/ScrapMenu.h"
#include "home/BottomContentMenu.h"
#include "missions/map/MapManager.h"
#include "rewards/model/Reward.h"
#include "state/tuning/GameVars.h"

// A list of all owned weapons or trinkets. In scrap mode it shows only those that are neither held nor locked, and a
// tap marks a card instead of opening it.
template <class T, class Item>
class GearCollection : public CollectionItemsGeneric<T> {
    using Base = CollectionItemsGeneric<T>;

public:
    using Items = List<std::shared_ptr<Item>>;

    // Closes it when it is open, as a second tap on its tab does.
    void ShowContent() override {
        if (this->IsContentActive()) return HideContent();
        Base::ShowContent();
        MapManager::instance()->DisableControls(false);
        this->MakeVisibleContent(true);
        SetScrapMode(false);
        this->SetListsToDefault();
        this->FitColumns();
    }

    void HideContent() override {
        HideContentTemporary();
        BottomContentMenu::instance()->CloseMenu(tab());
    }

    void HideContentTemporary() override {
        if (!this->IsContentActive()) return;
        SetScrapMode(false);
        // A page opened from elsewhere steps through this list, which would keep gear that has since been scrapped.
        listed_.clear();
        grid->Reload();
        Base::HideContentTemporary();
        MapManager::instance()->EnableControls();
        MapManager::instance()->requestCityPlatesUpdate = true;
    }

    // Lists the items afresh, and stays where it was scrolled to.
    void UpdateItems() {
        const float scrollValue = this->scrollRectCollection->verticalPosition();
        SortItems();
        this->scrollRectCollection->SetVerticalPosition(scrollValue);
    }

    void ShowScrapHolder() {
        if (scrapMode) return;
        SetScrapMode(true);
        SortItems();
    }

    void HideScrapWindow() {
        SetScrapMode(false);
        SortItems();
    }

    int numberOfCells() override { return listed_.count(); }

    void cellSetup(int index, GameObject& cell) override {
        const std::shared_ptr<Item>& item = listed_[index];
        GearItemCard& card = FillCard(cell, *item);
        card.index = index;
        if (!scrapMode) return;
        card.SetSelected(toScrap.Contains(item));
        card.SetCustomButtonAction({this, [this, &card] { ToggleScrapWeapon(card); }});
    }

    DERIVED_FIELDS(Base, grid, gridArea, scrapMenu, headerImage, titleText, titleKey, collectionText, scrapButton,
                   bottomValueScrap)

protected:
    virtual MainMenuButton tab() const = 0;
    virtual RewardType refundType() const = 0;
    // What the picks of the bar leave, in their order.
    virtual Items ListItems() const = 0;
    virtual GearItemCard& FillCard(GameObject& cell, Item& item) = 0;
    virtual ItemCounts RefundOf(const Item& item) const = 0;
    virtual void Scrap(Item& item) = 0;

    const Items& listed() const { return listed_; }

private:
    static constexpr Color kScrapHeaderColor = Color::FromRgb(0xff7868);

    int maxStars() const override { return GearItem::kMaxStars; }

    void OnCreate() override {
        Base::OnCreate();
        scrapMenu->confirmed.Add(this, &GearCollection::ScrapMarked);
        scrapMenu->cancelled.Add(this, &GearCollection::HideScrapWindow);
    }

    void SortItems() override {
        listed_ = ListItems();
        if (scrapMode) listed_.RemoveIf([](const auto& item) { return item->isUsed() || item->isLocked; });
        toScrap.RemoveIf([&](const auto& item) { return !listed_.Contains(item); });
        this->noResultObject->SetActive(listed_.empty());
        this->scrollRectCollection->StopMovement();
        grid->SetDataSource(this);
        this->scrollRectCollection->SetVerticalPosition(1);
        ShowCount();
        CalculateScraps();
    }

    void ShowCount() {
        const std::string text = scrapMode
                                     ? fmt::format("{}/{}", toScrap.count(), listed_.count())
                                     : fmt::format("{}/{}", listed_.count(), GameVars::maxWeaponsAndTrinkets.Value());
        this->ShowCollectionScore(text);
        if (scrapMode) scrapMenu->UpdateSelectedText(": " + text);
    }

    void SetScrapMode(bool scrap) {
        scrapMode = scrap;
        toScrap.clear();
        scrapMenu->ShowContent(scrap);
        gridArea->SetOffsetMin({gridArea->offsetMin().x, scrap ? bottomValueScrap : 0});
        SwitchHeaderImage(scrap);
    }

    void SwitchHeaderImage(bool scrap) {
        headerImage->SetColor(scrap ? kScrapHeaderColor : Colors::kWhite);
        titleText->SetText(Locale::GetString(scrap ? "String_Scrapping" : titleKey));
        collectionText->SetText(Locale::GetString(scrap ? "String_Selected" : "String_Inventory"));
        scrapButton->SetInteractable(!scrap);
    }

    void ToggleScrapWeapon(GearItemCard& card) {
        const std::shared_ptr<Item>& item = listed_[card.index];
        const bool wasMarked = toScrap.Remove(item);
        if (!wasMarked) toScrap.push_back(item);
        card.SetSelected(!wasMarked);
        ShowCount();
        CalculateScraps();
    }

    // Counts only the scrap of each item's present star, though scrapping pays that of its earlier stars too.
    void CalculateScraps() {
        OrderedMap<std::string, int64_t> totals;
        for (const std::shared_ptr<Item>& item : toScrap) {
            const std::string& currency = item->currentRow().scrapType;
            totals[currency] += RefundOf(*item).ValueOr(currency, 0);
        }
        scrapMenu->HideItems();
        for (const auto& [currency, total] : totals) scrapMenu->UpdateItem(refundType(), currency, total);
    }

    void ScrapMarked() {
        for (const std::shared_ptr<Item>& item : std::exchange(toScrap, {})) Scrap(*item);
        HideScrapWindow();
    }

    Ref<PooledGrid> grid;
    Ref<RectTransform> gridArea;
    Ref<ScrapMenu> scrapMenu;
    Ref<Image> headerImage;
    Ref<Label> titleText;
    std::string titleKey;
    Ref<Label> collectionText;
    Ref<Button> scrapButton;
    // How far the grid's lower edge rises to make room for the scrap panel.
    float bottomValueScrap = 0;

    Items listed_;
    // In the order of marking.
    Items toScrap;
    bool scrapMode = false;
};
