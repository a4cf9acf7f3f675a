#pragma once

#include "engine/codec/Value.h"

// What a save holds of the player's progress, one value at a time.
class SavedProgress {
public:
    // Takes a save, and the one that a launch made of it. What the launch changed is not progress.
    SavedProgress(const Value& save, const Value& relaunched);

    // Throws when something is missing from the save that a launch made of the damaged one, though the damage touched
    // neither it nor what it depends on.
    void ExpectKept(const Value& damaged, const Value& relaunched) const;

private:
    Value original;
    // By key of the save, then by path.
    Value facts = Value::Map();
};
