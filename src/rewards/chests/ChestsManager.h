#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/codec/Value.h"
#include "rewards/chests/ChestsPayload.h"
#include "rewards/chests/DropItem.h"

// Turns the server's chests into slots to draw from, and carries the slots' counters through saves and new content, so
// that neither a relaunch nor a refresh reshuffles a deck.
class ChestsManager : public LoomSingleton<ChestsManager> {
public:
    static std::shared_ptr<Reward> CreateRewardFromSlotItem(const ChestSlotItem& chestSlotItem);

    void RefreshChests();
    bool IsAvailable() const { return !chestItemChances.empty(); }
    // Null for an unknown id. It lasts until the content is refreshed.
    List<DropItem>* GetChestDrops(std::string_view chestId) { return chestItemChances.Find(chestId); }
    // What the chest might hold, by plain chance and without touching the counters. Nothing for an unknown id.
    std::optional<RewardList> RandomPreviewChestContents(std::string_view chestId) const;

    // What the chests of the last grant held, as it was paid. It is for the popup that follows.
    RewardList lastOpened;

    // Anything but a map counts as an empty one.
    void LoadDropHistoryDictionaryFromSave(const Value& msgPackDict);
    // Null until a save has been loaded.
    const Value& GetDropHistorySave();

private:
    void OnCreate() override;
    void OnContentRetrieved(ContentKeysEnum contentKey);
    Routine ReloadChestsFromServerData();
    void LoadChests(const ChestsPayload& payload);
    void SaveDropHistoryDictionaryFromChances();
    void LoadDropHistoryToChances();
    void ListHistories();

    Value dropHistoryDictionary;
    // By chest id.
    OrderedMap<std::string, List<DropItem>> chestItemChances;
    // The counters in there of every reward of every slot, by the key that they are saved under.
    OrderedMap<std::string, DropItem::History*> histories;
    OrderedMap<std::string, List<ChestSlot>> originalChestContent;
    RoutineHandle reloadChestRoutine;
};
