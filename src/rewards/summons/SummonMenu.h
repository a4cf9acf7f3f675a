/*
 * Declares the summon screen and the rows in its list. SummonMenu decides which offers appear and
 * owns the pull views' opening and closing, while each SummonMenuItem presents one offer and keeps
 * its texts current. Rows reach the menu through its singleton and pass only an offer id.
 */
#pragma once

#include "core/singletons/LoomSingleton.h"
#include "rewards/summons/SummonData.h"
#include "ui/popups/QueueInterface.h"

class Button;
class CanvasGroup;
class DailyCrate;
class DailySummon;
class Image;
class Label;
class ScrollView;
class Sprite;
class SummonPreview;

// One offer in the list.
class SummonMenuItem : public Component {
public:
    void SetupItem(std::shared_ptr<SummonData> offer, const List<std::string>& animationList);

    FIELDS(titleText, descriptionText, currencyValueText, currencyImage, freeObject, featuredObject, nextFreeImage,
           nextFreeText, nextFreeObject, summonButton, bgImage, bgText, squadSymbol, art, preview)

private:
    // Never ends by itself; the next SetupItem stops it.
    Routine UpdateRemainingTime();
    std::string StatusText() const;
    void Open();

    Ref<Label> titleText, descriptionText, currencyValueText, nextFreeText;
    Ref<Image> currencyImage, nextFreeImage, bgImage, bgText, squadSymbol;
    Ref<GameObject> freeObject, featuredObject, nextFreeObject;
    Ref<Button> summonButton;
    Ref<CanvasGroup> art;
    Ref<SummonPreview> preview;
    // Shared, so the row can go on reading its offer after the manager has dropped it in a
    // rebuild.
    std::shared_ptr<SummonData> data;
};

// The full screen that lists the summon offers, and opens each in the pull view of its kind.
class SummonMenu : public LoomSingleton<SummonMenu>, public QueueInterface {
public:
    // What the pull view shows behind the offers of one kind.
    struct SummonBackround {
        SummonType type = SummonType::Undefined;
        const Sprite* sprite = nullptr;

        FIELDS(type, sprite)
    };

    void ShowContent();
    void HideContent();
    void Refresh();
    // Does nothing when the id has no running offer.
    void ShowDailySummon(const std::string& id);
    // Also false when no content object is set.
    bool IsContentActive() const { return content && content->activeSelf(); }
    bool IsTutorial() const;
    bool IsSummonMenuAllowed() const;
    void OnBackPressed();

    FIELDS(content, list, listContent, dailySummon, dailyCrate, summonItemTemplate, dailyBackgroundSprites)

private:
    // The result refers to the cached list, not to a copy.
    const List<std::string>& PreviewIds(const SummonData& offer);

    Ref<GameObject> content, listContent, summonItemTemplate;
    Ref<ScrollView> list;
    Ref<DailySummon> dailySummon;
    Ref<DailyCrate> dailyCrate;
    // Searched from the front by type, so the first entry of a kind wins.
    List<SummonBackround> dailyBackgroundSprites;
    // By offer id.
    OrderedMap<std::string, List<std::string>> spriteListForAnimation;
};
