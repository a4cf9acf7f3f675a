#pragma once

#include "engine/scene/Component.h"

// Where a slide begins: a page's width to the right, or the screen's width beyond that.
enum class AnimationTypes { Screen, RectTransform };

// The base of the tournament's pages. One shows at a time; the back key, like its close button, leaves it.
class CRUXSubMeniu : public Component {
public:
    void ShowMenu();
    void ShowNoAnim(CRUXSubMeniu* oldMenu);
    // With the mask it is clipped to the hub as it comes in.
    void ShowFromRight(CRUXSubMeniu* oldMenu, bool useMask, AnimationTypes animType);
    // The same slide.
    void ShowFromLeft(CRUXSubMeniu* oldMenu, bool useMask, AnimationTypes animType) {
        ShowFromRight(oldMenu, useMask, animType);
    }
    // Back to the page before, or out of the hub.
    void PopMenu();
    virtual void OnCloseButtonPressed() { PopMenu(); }
    bool IsContentActive() const { return gameObject().activeInHierarchy(); }
    // Whether it has arrived, and takes taps.
    bool IsSettled() const { return IsContentActive() && !blockScreen->activeSelf(); }

    FIELDS(blockScreen, closeButton)

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void HideContentInternal();
    void TakeOverFrom(CRUXSubMeniu& oldMenu);
    Routine Transition(bool useMask);

    Ref<GameObject> blockScreen;
    Ref<GameObject> closeButton;
    Ref<CRUXSubMeniu> previousMenu;
};

// A page with nothing of its own.
class CruxLeagueMenu : public CRUXSubMeniu {};
