#pragma once

#include "core/singletons/LoomSingleton.h"

class Image;

// Pending(map)
class PrestigeMenu : public LoomSingleton<PrestigeMenu> {
public:
    void HideContent() {}

    FIELDS(blackScreen)

    Ref<Image> blackScreen;
};
