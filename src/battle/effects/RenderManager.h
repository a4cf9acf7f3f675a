#pragma once

#include "core/resources/GlobalTextureProvider.h"
#include "engine/scene/Component.h"

// Publishes the pictures that every shader may sample.
class RenderManager : public Component {
public:
    FIELDS(gtProvider)

private:
    void OnStart() override { gtProvider.Init(); }

    GlobalTextureProvider gtProvider;
};
