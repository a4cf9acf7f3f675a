#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(cloud): in no scene, so no news is fetched.
class NewsManager : public LoomSingleton<NewsManager> {
public:
    void ShowNewsWindow() {}
};
