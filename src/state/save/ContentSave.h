#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/codec/Records.h"

// The map that a content's record lives in between saves. The registry and the record share it.
using ContentSaveMap = std::shared_ptr<Value>;
// By content id.
using ContentSaveMaps = OrderedMap<std::string, ContentSaveMap>;

// To and from the map of maps that a section writes. Reading keeps an id that is there already.
Value PackContentSaves(const ContentSaveMaps& maps);
void UnpackContentSaves(const Value& packed, ContentSaveMaps& maps);

// What the player has done with one piece of scheduled content, such as a deal or a contest. It counts for one instance
// of the schedule only.
class ContentSave {
public:
    virtual ~ContentSave() = default;

    int64_t InstanceId() const { return iId; }
    void SetInstanceId(int64_t instanceId) { iId = instanceId; }

    // Writes the record into its map.
    virtual void RefreshSaveDictionary() = 0;

    // Hands the map's JSON to `parse`. False if there is none, or if it is damaged, which is reported.
    static bool ReadStored(const Value& map, const std::function<void(std::string_view)>& parse);

    FIELDS(iId)

protected:
    int64_t iId = 0;
};

// The base of a record that is kept as JSON under its map's key "save":
//
//     struct DealSave : StoredContentSave<DealSave> {
//         DERIVED_FIELDS(ContentSave, purchases)
//         int purchases = 0;
//     };
template <class Record>
class StoredContentSave : public ContentSave {
public:
    // Replaces whatever was stored for the content.
    static std::shared_ptr<Record> CreateEmptySave(ContentSaveMaps& maps, std::string_view contentId,
                                                   int64_t instanceId) {
        maps.Remove(contentId);
        return Deserialize(maps[contentId] = std::make_shared<Value>(Value::Map()), instanceId);
    }

    // Null without a map. A map that holds no record, or a damaged one, gives an empty one of the active instance.
    static std::shared_ptr<Record> Deserialize(const ContentSaveMap& map, int64_t activeInstanceId) {
        if (!map) return nullptr;
        auto record = std::make_shared<Record>();
        if (!ReadStored(*map, [&](std::string_view json) { *record = FromJson<Record>(json); })) {
            record->SetInstanceId(activeInstanceId);
        }
        record->saveDictionaryRef = map;
        return record;
    }

    // The stored record if it is of the active instance, and else a new one in its place.
    static std::shared_ptr<Record> ForInstance(ContentSaveMaps& maps, std::string_view contentId, int64_t instanceId) {
        const auto stored = Deserialize(maps.ValueOr(contentId), instanceId);
        return stored && stored->InstanceId() == instanceId ? stored : CreateEmptySave(maps, contentId, instanceId);
    }

    void RefreshSaveDictionary() override {
        if (saveDictionaryRef) *saveDictionaryRef = Value::Map({{"save", ToJson(static_cast<Record&>(*this))}});
    }

private:
    ContentSaveMap saveDictionaryRef;
};

// The base of the records of content that saves nothing.
class StatelessContentSave : public ContentSave {
public:
    void RefreshSaveDictionary() override {}
};

// Holds the maps of the raids' records.
class SaveOwner {
public:
    // Null changes nothing.
    void LoadData(const Value& map);
    const Value& RefreshSaveDictionaryFromCache();

    ContentSaveMaps diskSavesCache;

private:
    Value finalSaveDictionary;
};
