#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Errors.h"
#include "engine/time/DateTime.h"

// A file operation that the system refused. Its message names the file and the reason.
class FileError : public GameError {
public:
    FileError(std::string_view action, const std::filesystem::path& path, int errorNumber);

    // As on a bad sector, where permissions and names are all right.
    bool isDiskFault() const { return isDiskFault_; }

private:
    bool isDiskFault_;
};

// The player's files. Whatever fails throws a FileError. Safe on any thread.
namespace Files {

using Path = std::filesystem::path;

bool Exists(const Path& path);
std::string Read(const Path& path);
// Empty when there is no such file. A file that is there but cannot be read still throws.
std::optional<std::string> ReadIfExists(const Path& path);
// Replaces the file in one step, so that a crash or a power cut leaves either the old content or the new. Missing
// folders are made, and only the owner may read it.
void Write(const Path& path, std::string_view content);
// A crash in the middle of a Write leaves its draft behind. Delete them only while nothing writes to the folder.
bool IsDraft(const Path& path);
void DeleteDrafts(const Path& folder);
// Returns whether there was such a file.
bool Delete(const Path& path);
// Replaces what is at `to`.
void Move(const Path& from, const Path& to);
void CreateFolder(const Path& folder);
// The files directly inside a folder, sorted. A missing folder has none.
List<Path> InFolder(const Path& folder);

// In UTC.
DateTime WriteTime(const Path& path);
// The file system's own, which a copy does not share.
uint64_t NumberOf(const Path& path);

// Whether a name that came from outside can be joined to a folder without leading out of it.
bool IsPlainName(std::string_view name);

}  // namespace Files

// Keeps a second copy of the game out of a folder for as long as it lives. A crash releases it too.
class FolderLock {
public:
    // Throws when another process holds the folder, and does not let go within moments.
    explicit FolderLock(const Files::Path& folder);
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;
    ~FolderLock();

private:
    int descriptor;
};

// A new, empty folder that is removed with all it holds, for tests and tools.
class TemporaryFolder {
public:
    TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    ~TemporaryFolder();

    const Files::Path& path() const { return path_; }

private:
    Files::Path path_;
};
