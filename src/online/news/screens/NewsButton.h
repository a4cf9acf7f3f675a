#pragma once

#include "engine/scene/Component.h"

class Label;

// Keeps the count of unread messages on the map's news button.
class NewsButton : public Component {
public:
    FIELDS(badge, badgeText)

private:
    void OnEnable() override;
    void OnStart() override { UpdateButton(); }
    void OnDisable() override;
    void UpdateButton();

    Ref<GameObject> badge;
    Ref<Label> badgeText;
};
