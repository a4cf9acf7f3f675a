#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/codec/Value.h"
#include "engine/time/DateTime.h"

// The five files that saves are written to in turn, so that a damaged one costs only its own few seconds of play. Each
// holds one MessagePack map, scrambled with a repeating key. The map says when it was written, as a player who copies
// the folder may lose the files' own times.
class GameSaveRoller {
public:
    static constexpr int maxSaves = 5;

    explicit GameSaveRoller(std::string_view baseName);

    // Throws for a scramble key in the settings that no save can be written with. To go on would look like five
    // damaged saves.
    static void CheckSettings() { ScrambleKey(); }
    // Throws for a slot that is there but cannot be read, perhaps because another user put it back. It would look like
    // a damaged one, too, and be written over. A bad sector stops the game only if no other slot can be read.
    static void CheckFiles(std::string_view baseName);
    // Scrambles, and unscrambles.
    static void EncodeData(std::string& bytes);
    // Takes plain bytes, and throws when they are not a map.
    static bool IsDataValid(std::string_view bytes, Value& map);
    // Scrambled save bytes without the player's identity.
    static std::optional<std::string> Sanitize(std::string bytes);
    // To scrambled bytes, and back. Throws when they are not a save.
    static std::string Pack(const Value& map);
    static Value Unpack(std::string bytes);
    // Null when the key is missing.
    static const Value& LoadObjectFromData(const Value& map, std::string_view key);

    const std::filesystem::path& FilePath() const { return _finalPath; }
    std::filesystem::path GetSavePath(int slot) const;
    // The one written or loaded last. Ask only if there is one.
    std::filesystem::path LastSavePath() const { return GetSavePath(lastSaveIdx); }

    // Dates the save as the newest, and returns its scrambled bytes.
    std::string PackAsNewest(Value& save);
    // Takes scrambled bytes and returns where they went. A failure is reported, and the next save tries that slot
    // again.
    std::optional<std::filesystem::path> Save(std::string_view bytes);
    // Why the last save could not be written; empty when it was.
    const std::string& failure() const { return failure_; }
    // The map of the newest valid slot, or null.
    Value Load();
    // Has every roller of this process pass over the slot that was loaded, until it is written again. If it
    // held a replacement, the save that it replaced comes back.
    void RejectLoadedSlot();
    // Copies every slot to a name that no save is written to, before a new game begins over them. False
    // when there are none.
    bool KeepDamagedSlots() const;
    void ClearAllSaves();
    // Makes this the only save, and keeps a copy of the last one in case it turns out not to load. If it cannot be
    // written, or has failed to load before, this throws, and every slot is as it was.
    void ReplaceAllSaves(Value save);

private:
    static std::string ScrambleKey();
    Value ReadSlot(int slot) const;
    std::optional<DateTime> WriteTimeOf(int slot) const;

    std::filesystem::path _finalPath;
    // The slot written or loaded last; -1 while there is none.
    int lastSaveIdx = -1;
    std::optional<DateTime> lastWriteTime;
    std::string failure_;
};
