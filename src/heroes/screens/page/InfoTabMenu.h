#pragma once

#include "engine/scene/Component.h"

class GVNumber;
class HeroData;
class HeroPreview;
class Label;
class ScrollView;
class TabButton;
class TextWithAutoScroll;

// The hero page's tab that only tells: his damage and health, and either the gear that works best with him, owned or
// not, or his story.
class InfoTabMenu : public Component {
public:
    void InitHeroInfo(HeroData& hero, bool inBattle);
    void Refresh();
    void SetupBestWith();
    void SetupBio();

    FIELDS(preview, statsParent, power, level, primaryDamage, secondaryDamage, meleeDamage, health, bestWithButton,
           bioButton, textWithAutoScroll, bestWithMessage, strip, weaponsHolder, trinketsHolder, weaponItem,
           trinketItem)

private:
    enum class TabType { Default, BestWithTab, BioTab };

    void OnEnable() override;
    void OnDisable() override;

    void ShowBattleStats();
    void ShowMapStats();
    void ShowStats(const GVNumber& ranged, const GVNumber& special, const GVNumber& melee, const GVNumber& maxHealth);
    void SelectDefaultInformationTab();
    void SetupTab(TabType tabType);
    void ShowWeapons();
    void ShowTrinkets();

    Ref<HeroPreview> preview;
    Ref<GameObject> statsParent;
    Ref<Label> power, level, primaryDamage, secondaryDamage, meleeDamage, health;
    Ref<TabButton> bestWithButton, bioButton;
    Ref<TextWithAutoScroll> textWithAutoScroll;
    Ref<GameObject> bestWithMessage;
    Ref<ScrollView> strip;
    // The strip's two runs of cards, and the templates of those.
    Ref<GameObject> weaponsHolder, trinketsHolder, weaponItem, trinketItem;

    bool inGame = true;
    Ref<HeroData> heroData;
    TabType previouslySelectedTab = TabType::Default;
};
