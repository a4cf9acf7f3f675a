#pragma once

// One tab of a shop screen.
class IShopBase {
public:
    virtual ~IShopBase() = default;

    // Shows the tab and fills it.
    virtual void ShowContent() = 0;
    virtual void HideContent() = 0;
};
