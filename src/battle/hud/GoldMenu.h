#pragma once

#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"

class Label;
struct Notification;

// Shows the purse of the current mission.
class GoldMenu : public Component {
public:
    // Makes dropped gold fly to this counter.
    void CalculateCoinWorldPos();

    FIELDS(GoldText)

private:
    void OnStart() override;
    void OnUpdate() override;
    void LevelStarted(const Notification&) { ShowGold(); }
    void ShowGold();

    Ref<Label> GoldText;
    GVNumber cachedGold = -1;
};
