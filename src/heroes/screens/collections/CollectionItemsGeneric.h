#pragma once

#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/PooledGrid.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/screens/collections/DropdownBar.h"
#include "ui/menus/GenericInterfaceController.h"

// The base of the collections of heroes, weapons and trinkets: a pooled grid under a bar of filters, and the score of
// what it shows. A collection keeps nothing of its own, and reads its items afresh at every sort.
template <class T>
class CollectionItemsGeneric : public GenericInterfaceController<T>, public GridDataSource {
public:
    bool IsContentActive() const override { return content->activeInHierarchy(); }
    // Makes way for another tab's screen.
    virtual void HideContentTemporary() {
        GenericInterfaceController<T>::HideContent();
        MakeVisibleContent(false);
    }

    FIELDS(dropdownBar, content, itemListContent, collectionScoreText, scrollRectCollection, noResultObject)

protected:
    virtual int maxStars() const = 0;
    virtual void SetSquadsPerkDropdown() {}
    virtual void SetClassTypeDropdown() {}
    // Rebuilds the list from the bar's picks, and shows it with its score.
    virtual void SortItems() = 0;

    void OnCreate() override {
        GenericInterfaceController<T>::OnCreate();
        dropdownBar->SetRarityDropdown();
        dropdownBar->SetStarsDropdown(maxStars());
        SetSquadsPerkDropdown();
        SetClassTypeDropdown();
        dropdownBar->changed.Add(this, &CollectionItemsGeneric::SortItems);
        MakeVisibleContent(false);
    }

    void SetListsToDefault() {
        dropdownBar->SetListsToDefault();
        SortItems();
    }
    void ShowCollectionScore() { collectionScoreText->SetText(std::to_string(collectionScore)); }
    void ShowCollectionScore(std::string_view text) { collectionScoreText->SetText(text); }
    void MakeVisibleContent(bool visible) { content->SetActive(visible); }

    // The columns are counted at the first opening, and again only when the window has changed its shape.
    void FitColumns() {
        const float width = scrollRectCollection->gameObject().rectTransform().size().x;
        if (std::exchange(fittedWidth, width) != width) ScaleWithWidth(SetItemColumns());
    }

    // Fixes the grid at as many columns as it has room for, and returns that count.
    int SetItemColumns() {
        PooledGrid& grid = *scrollRectCollection->template GetComponent<PooledGrid>();
        grid.SetColumns(0);
        const int itemColumns = grid.ColumnCount();
        grid.SetColumns(itemColumns);
        return itemColumns;
    }

    // Fits a list of few columns to the shape of the screen.
    void ScaleWithWidth(int columns) {
        constexpr int kMostScaledColumns = 3;
        constexpr float kReferenceRatio = 0.4619140625f, kMinScale = 0.8f, kMaxScale = 1.5f;
        if (columns > kMostScaledColumns) return;
        const float ratio = Screen::size().x / Screen::size().y;
        itemListContent->SetLocalScale(Vec3(Math::Clamp(ratio / kReferenceRatio, kMinScale, kMaxScale)));
    }

    Ref<DropdownBar> dropdownBar;
    Ref<ScrollView> scrollRectCollection;
    Ref<GameObject> noResultObject;
    int64_t collectionScore = 0;

private:
    void OnUpdate() override {
        if (IsContentActive()) FitColumns();
    }

    float fittedWidth = -1;
    Ref<GameObject> content;
    Ref<Transform> itemListContent;
    Ref<Label> collectionScoreText;
};
