#pragma once

#include "engine/scene/Component.h"

class Image;
class Label;

// A gauge of the nuggets owned against the generator's capacity. While it is shown, it collects them.
class RulesShard : public Component {
public:
    void UpdateNuggetsNumbers();

    FIELDS(fillImage, progressText)

private:
    void OnUpdate() override { UpdateNuggetsNumbers(); }

    Ref<Image> fillImage;
    Ref<Label> progressText;
    // Owned, and capacity.
    std::pair<int64_t, int> shown{-1, -1};
};

// Shows by an arrow on the tab bar that the player can afford to raise a rule.
class RulesButton : public Component {
public:
    void RefreshRulesButton();

    FIELDS(rulesShardRef, upgradeArrow)

    Ref<RulesShard> rulesShardRef;

private:
    void OnEnable() override { StartRoutine(KeepRefreshing()); }
    Routine KeepRefreshing();

    Ref<GameObject> upgradeArrow;
};
