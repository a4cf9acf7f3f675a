#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "core/util/CommonUtils.h"
#include "engine/codec/Records.h"
#include "engine/scene/Component.h"
#include "state/save/GameSaveRoller.h"
#include "state/save/MsgPackExtensions.h"

// Owns the local save. Features never write files: they call RequestSave, and a poll writes the whole game when there
// was a request. The boot runner makes a new one for every start and restart. What the save holds is decided by the
// steps in state/sections, which read and write its keys through SaveObject and LoadObject.
class GameStateManager : public Object {
public:
    NESTED_ENUM(SaveCompatibility, NotLoaded, Incompatible, Compatible);
    // A load that fails leaves the managers half filled, so an older slot can only be tried after a restart.
    enum class LoadResult { Loaded, RestartWithOlderSlot, Unreadable, NeedsNewerApp };

    // Seconds of real time between two polls.
    static constexpr int localSaveCooldown = 15;

    // Never null: until the boot runner has made one, it is a manager that has no files and writes none.
    static GameStateManager* Instance();
    static void SetActiveInstance(std::unique_ptr<GameStateManager> manager);

    void LoadWithPath(std::string_view baseName);
    void StartSaveRoutine(Component& runner);
    // Reads the version and the player's identity, and starts the login.
    void LoadCriticalDataFromFile();
    LoadResult LoadFromFile();

    // With `resetCloudTimer`, the save also goes to the cloud without waiting for its cooldown.
    void RequestSave(bool resetCloudTimer = false);
    // Writes what was requested now. Whether a save was written.
    bool ForceSaveSynchronously();
    // For a change that a kill must not undo, and that may still be incomplete, as a prize whose price is yet to be
    // paid. The game is written once the frame is over.
    void SaveThisFrame();
    // Tells someone outside the game what was received, as soon as no requested save is waiting: at once, after a later
    // save, or never if the game ends or restarts first.
    void TellOnceSaved(Callback tell);
    void ClearAllSaves();
    // Puts another save in place of this game, for the restart that must follow. This manager then writes no more.
    void ReplaceAllSaves(Value save);

    int64_t TimePlayed() const { return timePlayed; }
    // -1 when there is none. By the server's clock.
    int64_t LastSaveTs() const { return lastSaveTs; }
    bool CriticalDataLoaded() const { return criticalDataLoaded; }
    CommonUtils::VersionCompareResult SaveVersionStatus() const { return saveVersionStatus; }
    SaveCompatibility saveCompatibilityStatus() const { return saveCompatibilityStatus_; }
    // Whether the last save could not be written, so that a restart would lose what came since.
    bool isSaveFailing() const { return saveRoller && !saveRoller->failure().empty(); }
    void ExplainFailingSaves() const;
    // The requests since the last written save.
    int saveCounter() const { return saveCounter_; }
    bool firstLaunch() const { return firstLaunch_; }
    // Whether this new game begins over slots that were no saves.
    bool keptDamagedSlots() const { return keptDamagedSlots_; }
    // Empty when the save has none.
    const std::string& saveFileVersion() const { return saveFileVersion_; }
    // False for a save without a version.
    bool IsSaveOlderThan(std::string_view version) const;
    // Whether a save was loaded that has no version, or an older one.
    bool NeedsMigrationTo(std::string_view version) const;

    void SaveObject(Value value, std::string_view key) { gameData.Set(key, std::move(value)); }
    void SaveObject(DateTime date, std::string_view key) { SaveObject(date.ToBinary(), key); }
    template <class Plain>
    void SaveObject(const ProtectedValue<Plain>& number, std::string_view key) {
        SaveObject(number.Get(), key);
    }
    // Writes a record as JSON text.
    template <class Record>
    void SaveType(const Record& record, std::string_view key) {
        SaveObject(ToJson(record), key);
    }

    bool HasKey(std::string_view key) const { return gameData.Contains(key); }
    // Null, which reads as an empty map or array, when the key is missing.
    const Value& LoadObject(std::string_view key) const { return GameSaveRoller::LoadObjectFromData(gameData, key); }
    // The fallback gives the type to read. A stored value of another kind throws.
    template <class T>
    T LoadObject(std::string_view key, T fallback) const {
        const Value& found = std::is_same_v<T, DateTime> ? LoadObject(key) : gameData[key];
        return found.IsNull() ? fallback : MsgPackExtensions::ReadAs<T>(found);
    }
    std::string LoadObject(std::string_view key, const char* fallback) const {
        return LoadObject(key, std::string(fallback));
    }
    // Reads a record from JSON text. Null when the text is missing or empty.
    template <class Record>
    std::shared_ptr<Record> LoadType(std::string_view key) const {
        const std::string json = LoadObject(key, "");
        return json.empty() ? nullptr : FromJson<std::shared_ptr<Record>>(json);
    }

    // For the sections that keep dates as doubles.
    static double ConvertDateToNumber(DateTime date) { return static_cast<double>(date.ToBinary()); }
    static DateTime ConvertNumberToDate(double number) { return MsgPackExtensions::ReadAs<DateTime>(number); }
    static void EncodeData(std::string& bytes) { GameSaveRoller::EncodeData(bytes); }
    static std::optional<std::string> SanitizeSave(std::string bytes) {
        return GameSaveRoller::Sanitize(std::move(bytes));
    }

    // The step that writes the manager's own keys.
    void SavePlayerId();

    // Kept here for the features that they belong to.
    int64_t lastSeenInChatTs = 0;
    int64_t lastCRUXInstanceId = 0;
    DateTime lastNuggetCollectionTime;
    DateTime marketShopAdTime;
    DateTime birdShopAdTime;
    int nuggetsCompensationEligible = 1;

private:
    static Routine SavePoll(Ref<GameStateManager> manager);
    static Routine SaveAtEndOfFrame(Ref<GameStateManager> manager);

    void LoadSaveFileToMemory();
    void LoadSaveVersion();
    void LoadPlayerIdAndInitializeOnline();
    void LoadConflictDataInternal();
    void LoadGameState();
    LoadResult GiveUpOnSlot();

    bool CanSave() const;
    bool WriteSave();
    void OnLoggedInFromDifferentDeviceCB() { anotherDeviceLoggedIn = true; }

    std::optional<GameSaveRoller> saveRoller;
    // The map being read or written.
    Value gameData;
    Ref<Component> saveRunner;
    RoutineHandle saveAtEndOfFrame;
    int saveCounter_ = 0;
    bool uploadsAtOnce = false;
    List<Callback> toTellOnceSaved;
    bool anotherDeviceLoggedIn = false;
    bool loadingInProgress = false;
    bool criticalDataLoaded = false;
    bool firstLaunch_ = true;
    bool keptDamagedSlots_ = false;
    // Why the slot in memory cannot be read; empty when it can.
    std::string loadFailure;

    int64_t timePlayed = 0;
    int64_t lastSaveTs = 0;

    SaveCompatibility saveCompatibilityStatus_ = SaveCompatibility::NotLoaded;
    CommonUtils::VersionCompareResult saveVersionStatus = CommonUtils::VersionCompareResult::None;
    std::string saveFileVersion_;
};
