#include "state/save/ContentSave.h"

#include "telemetry/crash/CrashlyticsManager.h"

Value PackContentSaves(const ContentSaveMaps& maps) {
    Value packed = Value::Map();
    for (const auto& [id, map] : maps) packed.Set(id, *map);
    return packed;
}

void UnpackContentSaves(const Value& packed, ContentSaveMaps& maps) {
    for (const auto& [id, map] : packed.entries()) {
        if (!map.IsMap()) throw CodecError(fmt::format("the save of {} is not a map", id.ToString()));
        maps.Add(id.ToString(), std::make_shared<Value>(map));
    }
}

bool ContentSave::ReadStored(const Value& map, const std::function<void(std::string_view)>& parse) {
    const Value* json = map.Find("save");
    if (!json) return false;
    try {
        parse(json->AsString());
        return true;
    } catch (const GameError& error) {
        CrashlyticsManager::LogCustom(fmt::format("a content's save is damaged and starts anew: {}", error.what()));
        return false;
    }
}

void SaveOwner::LoadData(const Value& map) {
    if (map.IsNull()) return;
    diskSavesCache.clear();
    UnpackContentSaves(map, diskSavesCache);
}

const Value& SaveOwner::RefreshSaveDictionaryFromCache() {
    finalSaveDictionary = PackContentSaves(diskSavesCache);
    return finalSaveDictionary;
}
