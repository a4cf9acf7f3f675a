#include "missions/model/MissionId.h"

#include "telemetry/crash/CrashlyticsManager.h"

OrderedMap<std::string, MissionId>& MissionId::Registry() {
    static OrderedMap<std::string, MissionId> registry = [] {
        OrderedMap<std::string, MissionId> named;
        const auto add = [&](const char* id) { named.Add(id, MissionId(id)); };
        for (const char* id : {FTUE, FreeExample, CRUX_01, TOD_1_M1, TOB_1_M, TOB_1_M1, GuildRaid}) add(id);
#define ADD_STORY(number, city) add(city);
#define ADD_HARD(number, city) add(city##_Hard);
        STORY_CITIES(ADD_STORY)
        STORY_CITIES(ADD_HARD)
#undef ADD_STORY
#undef ADD_HARD
        return named;
    }();
    return registry;
}

const MissionId* MissionId::FromString(std::string_view text) {
    if (text.empty()) {
        CrashlyticsManager::LogCustom("MissionId null");
        return nullptr;
    }
    Registry().Add(text, MissionId(text));
    return Registry().Find(text);
}
