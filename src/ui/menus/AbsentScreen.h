#pragma once

#include "core/singletons/LoomSingleton.h"

// Tells the player that what they tapped is locked, and gives the tab bar back its neutral look.
void ShowLockedFeatureNotice();

// The base of a Pending full screen, so that no way to it is silently dead.
template <class T>
class AbsentScreen : public LoomSingleton<T> {
public:
    void ShowContent() { ShowLockedFeatureNotice(); }
    void ToggleContent() { ShowContent(); }
    void HideContent(bool enableMapControls = true) {}
    void HideContentTemporary() {}
};
