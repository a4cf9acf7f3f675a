#include "shop/deals/screens/DealBottomTabs.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"

REGISTER_COMPONENT(DealTabButtton)
REGISTER_COMPONENT(DealBottomTabs)

void DealTabButtton::ShowPressed(bool pressed) {
    isPressed = pressed;
    const bool special = buttonType == TabButtonType::Special;
    const Sprite* down = special ? specialDownSprite : regularDownSprite;
    const Sprite* up = special ? specialUpSprite : regularUpSprite;
    buttonImageRef->SetSprite(pressed ? down : up);
    buttonTextRef->SetColor(special ? specialTextColor : regularTextColor);
    buttonTextRef->SetVerticalAlign(pressed ? TextVerticalAlign::Bottom : TextVerticalAlign::Middle);
}

void DealBottomTabs::UpdateContent(bool isSpecialActive) {
    static const List<std::string> kLabels{"String_special_tab", "String_daily", "String_weekly", "String_monthly"};
    tabButttons.clear();
    for (const TabButtonName name : EnumValues<TabButtonName>()) {
        const bool special = name == TabButtonName::Special;
        const Ref<DealTabButtton> tab = tabButtonList[static_cast<int>(name)];
        tab->buttonType = special ? TabButtonType::Special : TabButtonType::Regular;
        tab->buttonTextRef->SetText(Locale::GetString(kLabels[static_cast<int>(name)]));
        tab->gameObject().SetActive(!special || isSpecialActive);
        if (tab->gameObject().activeSelf()) tabButttons[name] = tab;
    }
    SelectTabButton(isSpecialActive ? TabButtonName::Special : TabButtonName::Daily);
}

void DealBottomTabs::SelectTabButton(TabButtonName name) {
    for (const auto& [own, tab] : tabButttons) own == name ? tab->Select() : tab->Unselect();
}
