#pragma once

#include "engine/scene/Component.h"

class Button;
class Image;
class Label;
class SomethingToClaimBehavior;
class Sprite;
class TabButtonSelectedState;

// One tab of the shop. It is hidden while it has no action.
class MarketShopButton : public Component {
public:
    void SetShop(std::string_view id, std::string_view name, const Sprite* logo);
    void SetButtonAction(Callback action);
    void SelectButton(bool selected);
    // Until it is next selected or unselected.
    void SetGoldenButton();

    const std::string& ShopId() const { return shopId; }
    bool IsShown() const { return gameObject().activeSelf(); }
    bool IsSelected() const { return oldSelectionChoice; }

    FIELDS(backgroundRef, shopLogoRef, shopNameRef, buttonRef, somethingToClaimBehaviorRef, selectedMarkRef,
           selectedStateRef, selectedSprite, unselectedSprite, goldenSprite)

    Ref<SomethingToClaimBehavior> somethingToClaimBehaviorRef;

private:
    Ref<Image> backgroundRef;
    Ref<Image> shopLogoRef;
    Ref<Label> shopNameRef;
    Ref<Button> buttonRef;
    // These tell the open tab also when it is golden.
    Ref<GameObject> selectedMarkRef;
    Ref<TabButtonSelectedState> selectedStateRef;
    const Sprite* selectedSprite = nullptr;
    const Sprite* unselectedSprite = nullptr;
    const Sprite* goldenSprite = nullptr;
    bool oldSelectionChoice = false;
    std::string shopId;
};
