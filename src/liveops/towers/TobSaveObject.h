#pragma once

#include <optional>
#include <string>

#include "engine/base/Fields.h"
#include "engine/base/List.h"

struct NodeSave {
    FIELDS(nodeIndex, finished)

    int nodeIndex = 0;
    bool finished = false;
};

// The player's progress in one run of a tower.
struct TobSaveObject {
    FIELDS(instanceId, graphName, graphSave, showHowToPlay, eventPopupShowed)

    int64_t instanceId = 0;
    std::string graphName;
    // One entry for each slot of the graph. Absent until the save is first applied to it.
    std::optional<List<std::optional<NodeSave>>> graphSave;
    bool showHowToPlay = true;
    bool eventPopupShowed = false;
};
