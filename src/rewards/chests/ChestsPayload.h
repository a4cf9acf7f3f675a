#pragma once

#include <string>

#include "engine/base/Fields.h"
#include "engine/base/OrderedMap.h"
#include "online/content/ContentPayload.h"

// The server's content "chests".

struct ChestSlotItem {
    // The name of a RewardType.
    std::string type;
    // Its values are the reward's tags.
    OrderedMap<std::string, std::string> tags;
    int value = 0;
    // A fraction of 1.
    float weight = 0;

    FIELDS(type, tags, value, weight)
};

struct ChestSlot {
    int slot = 0;
    List<ChestSlotItem> content;

    FIELDS(slot, content)
};

struct ContentChest {
    std::string id;
    List<ChestSlot> slots;

    FIELDS(id, slots)
};

using ChestsPayload = ContentDocument<ContentChest>;
