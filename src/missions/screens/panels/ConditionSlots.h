#pragma once

#include "engine/scene/Component.h"

class Image;
class Label;

// A fixed row of pictures for what a squad must bring, filled from the front. Each slot lies in a holder of its own.
class ConditionSlots {
public:
    struct Conditions {
        int numberOfHeroes = 0;
        int minPower = 0;
        int minStars = 0;
        List<std::string> requirements;
    };

    ConditionSlots(const List<Ref<Image>>& slots, Conditions conditions)
        : slots(slots), conditions(std::move(conditions)) {}

    // The pictures' names begin with the prefix. Returns the slot after the last one shown.
    int Show(std::string_view spritePrefix, Label& minPowerText) const;
    // Empty for a slot that holds no condition.
    std::string Explain(int slot) const;
    // Does nothing for a hidden slot, or without a text.
    void ShowTooltip(int slot, std::string_view text) const;

private:
    const List<Ref<Image>>& slots;
    Conditions conditions;
};
