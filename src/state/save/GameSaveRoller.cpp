#include "state/save/GameSaveRoller.h"

#include "engine/codec/MessagePack.h"
#include "engine/platform/Files.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Settings.h"
#include "engine/scene/Engine.h"
#include "engine/time/Clock.h"
#include "state/save/MsgPackExtensions.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace {

constexpr std::string_view kDefaultBaseName = "gdata";
constexpr std::string_view kDefaultScrambleKey = "gR4v!";
constexpr std::string_view kDamagedSuffix = ".damaged";
constexpr std::string_view kReplacedSuffix = ".replaced";
constexpr size_t kScrambleKeySize = 5;
constexpr size_t kSmallestSave = 4;
constexpr std::string_view kWriteTimeKey = "writtenAt";

List<Files::Path> rejectedSlots;
// What a replacement held that would not load. Taking it again would restart the game without end.
Value unreadableReplacement;

void ForgetRejectedSlots() {
    rejectedSlots.clear();
    unreadableReplacement = nullptr;
}

Files::Path SlotPath(const Files::Path& first, int slot) {
    return slot == 0 ? first : Files::Path(first.string() + std::to_string(slot));
}

// A copy is a kindness, and no reason to stop the game.
void KeepCopy(const Files::Path& slot, const Files::Path& copy) {
    std::error_code ignored;
    copy_file(slot, copy, std::filesystem::copy_options::overwrite_existing, ignored);
}

}  // namespace

ON_ENGINE_RESET(ForgetRejectedSlots)

GameSaveRoller::GameSaveRoller(std::string_view baseName)
    : _finalPath(Platform::dataFolder() / (baseName.empty() ? kDefaultBaseName : baseName)) {
    for (int slot = 0; slot < maxSaves; ++slot) {
        const std::optional<DateTime> written = WriteTimeOf(slot);
        if (written <= lastWriteTime) continue;
        lastWriteTime = written;
        lastSaveIdx = slot;
    }
}

void GameSaveRoller::CheckFiles(std::string_view baseName) {
    std::optional<FileError> fault;
    bool isAnyReadable = false;
    for (int slot = 0; slot < maxSaves; ++slot) {
        try {
            if (Files::ReadIfExists(SlotPath(Platform::dataFolder() / baseName, slot))) isAnyReadable = true;
        } catch (const FileError& error) {
            if (!error.isDiskFault()) throw;
            fault = error;
        }
    }
    if (fault && !isAnyReadable) throw *fault;
}

std::string GameSaveRoller::ScrambleKey() {
    std::string key = Settings::Get("save_key", kDefaultScrambleKey);
    if (key.size() != kScrambleKeySize) throw GameError("the setting save_key must be five bytes long");
    return key;
}

void GameSaveRoller::EncodeData(std::string& bytes) {
    const std::string key = ScrambleKey();
    for (size_t i = 0; i < bytes.size(); ++i) bytes[i] = static_cast<char>(bytes[i] ^ key[i % kScrambleKeySize]);
}

bool GameSaveRoller::IsDataValid(std::string_view bytes, Value& map) {
    if (bytes.size() < kSmallestSave) return false;
    Value unpacked = MessagePack::Parse(bytes);
    if (!unpacked.IsMap()) throw CodecError("a save must be a map");
    if (!unpacked.Contains("version")) return false;
    map = std::move(unpacked);
    return true;
}

std::optional<std::string> GameSaveRoller::Sanitize(std::string bytes) {
    EncodeData(bytes);
    Value map;
    if (!IsDataValid(bytes, map)) return std::nullopt;
    map.Remove("playerID");
    map.Remove("lastSeen");
    return Pack(map);
}

std::string GameSaveRoller::Pack(const Value& map) {
    std::string bytes = MessagePack::Write(map);
    EncodeData(bytes);
    return bytes;
}

Value GameSaveRoller::Unpack(std::string bytes) {
    EncodeData(bytes);
    Value map;
    if (!IsDataValid(bytes, map)) throw CodecError("these bytes are not a save");
    return map;
}

const Value& GameSaveRoller::LoadObjectFromData(const Value& map, std::string_view key) {
    if (const Value* found = map.Find(key)) return *found;
    const std::string oldDateKey = fmt::format("date_object_{}", key);
    return map[oldDateKey];
}

std::filesystem::path GameSaveRoller::GetSavePath(int slot) const {
    return SlotPath(_finalPath, slot);
}

std::string GameSaveRoller::PackAsNewest(Value& save) {
    // It must grow even when the clock is set back.
    lastWriteTime = std::max(Clock::UtcNow(), lastWriteTime.value_or(DateTime::Min()).AddTicks(1));
    save.Set(kWriteTimeKey, lastWriteTime->ToBinary());
    return Pack(save);
}

std::optional<std::filesystem::path> GameSaveRoller::Save(std::string_view bytes) {
    const int slot = (lastSaveIdx + 1) % maxSaves;
    const Files::Path path = GetSavePath(slot);
    try {
        Files::Write(path, bytes);
    } catch (const FileError& error) {
        CrashlyticsManager::LogCustom(fmt::format("GameSaveRoller: The game was not saved : {}", error.what()));
        failure_ = error.what();
        return std::nullopt;
    }
    failure_.clear();
    lastSaveIdx = slot;
    rejectedSlots.Remove(path);
    return path;
}

Value GameSaveRoller::Load() {
    if (lastSaveIdx < 0) return {};
    for (int attempt = 0; attempt < maxSaves; ++attempt) {
        if (Value map = ReadSlot(lastSaveIdx); !map.IsNull()) return map;
        lastSaveIdx = (lastSaveIdx + maxSaves - 1) % maxSaves;
    }
    return {};
}

void GameSaveRoller::RejectLoadedSlot() {
    if (lastSaveIdx < 0) return;
    rejectedSlots.push_back(LastSavePath());

    // A replacement is alone in slot 0 until the game has run on it.
    const Files::Path replaced = GetSavePath(0).concat(kReplacedSuffix);
    if (lastSaveIdx != 0 || Files::Exists(GetSavePath(1)) || !Files::Exists(replaced)) return;
    unreadableReplacement = Unpack(Files::Read(GetSavePath(0)));
    unreadableReplacement.Remove(kWriteTimeKey);
    KeepCopy(replaced, GetSavePath(1));
}

bool GameSaveRoller::KeepDamagedSlots() const {
    for (int slot = 0; slot < maxSaves; ++slot) KeepCopy(GetSavePath(slot), GetSavePath(slot).concat(kDamagedSuffix));
    return lastSaveIdx >= 0;
}

void GameSaveRoller::ClearAllSaves() {
    for (int slot = 0; slot < maxSaves; ++slot) {
        Files::Delete(GetSavePath(slot));
        Files::Delete(GetSavePath(slot).concat(kDamagedSuffix));
    }
    Files::Delete(GetSavePath(0).concat(kReplacedSuffix));
    ForgetRejectedSlots();
}

void GameSaveRoller::ReplaceAllSaves(Value save) {
    save.Remove(kWriteTimeKey);
    if (save == unreadableReplacement) throw GameError("this save has been tried, and cannot be read");
    if (lastSaveIdx >= 0) KeepCopy(LastSavePath(), GetSavePath(0).concat(kReplacedSuffix));
    // As the newest slot it counts from here on, whatever becomes of the others.
    Files::Write(GetSavePath(0), PackAsNewest(save));
    lastSaveIdx = 0;
    ForgetRejectedSlots();
    std::error_code ignored;
    for (int slot = 1; slot < maxSaves; ++slot) std::filesystem::remove(GetSavePath(slot), ignored);
}

Value GameSaveRoller::ReadSlot(int slot) const {
    const Files::Path path = GetSavePath(slot);
    if (!Files::Exists(path) || rejectedSlots.Contains(path)) return {};
    Value map;
    try {
        std::string bytes = Files::Read(path);
        EncodeData(bytes);
        if (!IsDataValid(bytes, map))
            CrashlyticsManager::LogCustom(fmt::format("GameSaveRoller: Loaded data not valid : {}", slot));
    } catch (const GameError&) {
        CrashlyticsManager::LogCustom(
            fmt::format("GameSaveRoller: Failed to unpack and validate save roll : {}", slot));
    }
    return map;
}

std::optional<DateTime> GameSaveRoller::WriteTimeOf(int slot) const {
    const Files::Path path = GetSavePath(slot);
    if (!Files::Exists(path)) return std::nullopt;
    try {
        // Only an old save does not say when it was written.
        if (const Value save = ReadSlot(slot); !save.IsNull())
            return MsgPackExtensions::LoadValueOrDefault(save, kWriteTimeKey, Files::WriteTime(path));
    } catch (const GameError&) {
    }
    // Any save comes before a slot that holds none.
    return DateTime::Min();
}
