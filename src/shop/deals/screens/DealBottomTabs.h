#pragma once

#include "engine/base/Color.h"
#include "engine/scene/Component.h"

class Button;
class Image;
class Label;
class Sprite;

// The sections of the deals page, from the top.
ENUM(TabButtonName, Special, Daily, Weekly, Monthly);
enum class TabButtonType { Regular, Special };

// The button that jumps to one section.
class DealTabButtton : public Component {
public:
    void Select() { ShowPressed(true); }
    void Unselect() { ShowPressed(false); }

    FIELDS(specialDownSprite, specialUpSprite, regularDownSprite, regularUpSprite, specialTextColor, regularTextColor,
           buttonRef, buttonImageRef, buttonTextRef)

    Ref<Button> buttonRef;
    Ref<Label> buttonTextRef;
    TabButtonType buttonType = TabButtonType::Regular;
    bool isPressed = false;

private:
    void ShowPressed(bool pressed);

    const Sprite* specialDownSprite = nullptr;
    const Sprite* specialUpSprite = nullptr;
    const Sprite* regularDownSprite = nullptr;
    const Sprite* regularUpSprite = nullptr;
    Color specialTextColor, regularTextColor;
    Ref<Image> buttonImageRef;
};

// The row of those buttons under the page.
class DealBottomTabs : public Component {
public:
    // Selects the first section that shows.
    void UpdateContent(bool isSpecialActive);
    void SelectTabButton(TabButtonName name);
    bool IsTabButtonActive(TabButtonName name) const { return tabButttons.Contains(name); }

    FIELDS(tabButtonList)

    // Only those that show.
    OrderedMap<TabButtonName, Ref<DealTabButtton>> tabButttons;

private:
    // In the order of the names.
    List<Ref<DealTabButtton>> tabButtonList;
};
