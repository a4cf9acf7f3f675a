#include "engine/platform/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <thread>

#include <fmt/format.h>

namespace {

constexpr int64_t kNanosecondsPerTick = 100;
constexpr std::string_view kDraftPrefix = ".writing-";

// Closes a file descriptor at the end of its scope.
class OpenFile {
public:
    explicit OpenFile(int descriptor) : descriptor_(descriptor) {}
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;
    ~OpenFile() {
        if (descriptor_ >= 0) close(descriptor_);
    }

    int descriptor() const { return descriptor_; }

private:
    int descriptor_;
};

bool WriteEveryByte(int descriptor, std::string_view content) {
    while (!content.empty()) {
        const ssize_t written = write(descriptor, content.data(), content.size());
        if (written < 0 && errno != EINTR) return false;
        if (written > 0) content.remove_prefix(written);
    }
    return true;
}

// Writes down which names the folder holds and which places on the disk are taken. A USB stick does so late and in any
// order, and a power cut in between could take a file. Not every file system can be told.
void SyncFolder(const std::filesystem::path& folder) {
    const OpenFile names(open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (names.descriptor() >= 0) fsync(names.descriptor());
}

}  // namespace

FileError::FileError(std::string_view action, const std::filesystem::path& path, int errorNumber)
    : GameError(fmt::format("cannot {} {}: {}", action, path.string(), std::generic_category().message(errorNumber))),
      isDiskFault_(errorNumber == EIO) {}

bool Files::Exists(const Path& path) {
    std::error_code ignored;
    return exists(path, ignored);
}

std::string Files::Read(const Path& path) {
    if (auto content = ReadIfExists(path)) return std::move(*content);
    throw FileError("read", path, ENOENT);
}

std::optional<std::string> Files::ReadIfExists(const Path& path) {
    const OpenFile file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
    if (file.descriptor() < 0 && errno == ENOENT) return std::nullopt;
    if (file.descriptor() < 0) throw FileError("read", path, errno);
    std::string content;
    std::array<char, 16 << 10> chunk;
    while (const ssize_t count = read(file.descriptor(), chunk.data(), chunk.size())) {
        if (count < 0 && errno != EINTR) throw FileError("read", path, errno);
        if (count > 0) content.append(chunk.data(), count);
    }
    return content;
}

void Files::Write(const Path& path, std::string_view content) {
    if (path.has_parent_path()) CreateFolder(path.parent_path());
    // As long as it is open, the old content keeps its place. The name may lead there until the end.
    const OpenFile replaced(open(path.c_str(), O_RDONLY | O_CLOEXEC));
    std::string draft = (path.parent_path() / kDraftPrefix).string() + "XXXXXX";
    const OpenFile file(mkostemp(draft.data(), O_CLOEXEC));
    if (file.descriptor() < 0) throw FileError("write", path, errno);
    const bool isWritten = WriteEveryByte(file.descriptor(), content);
    // The new content's place is taken before the draft leads there. Deleting a draft that leads to a free place would
    // turn the disk read-only. The sync of any file does it, and the old one's costs other disks next to nothing.
    if (isWritten && (replaced.descriptor() < 0 || fsync(replaced.descriptor()) != 0)) SyncFolder(path.parent_path());
    if (isWritten && fdatasync(file.descriptor()) == 0 && rename(draft.c_str(), path.c_str()) == 0) {
        // The draft's name is gone before the file's leads there, or deleting the draft would take the file's content.
        SyncFolder(path.parent_path());
        fsync(file.descriptor());
        return;
    }
    const int reason = errno;
    unlink(draft.c_str());
    throw FileError("write", path, reason);
}

bool Files::IsDraft(const Path& path) {
    return path.filename().native().starts_with(kDraftPrefix);
}

void Files::DeleteDrafts(const Path& folder) {
    for (const Path& path : InFolder(folder)) {
        if (IsDraft(path)) unlink(path.c_str());
    }
}

bool Files::Delete(const Path& path) {
    if (unlink(path.c_str()) == 0) return true;
    if (errno != ENOENT) throw FileError("delete", path, errno);
    return false;
}

void Files::Move(const Path& from, const Path& to) {
    if (rename(from.c_str(), to.c_str()) != 0) throw FileError("move", from, errno);
}

void Files::CreateFolder(const Path& folder) {
    std::error_code error, ignored;
    // A disk that knows no owners, such as one shared with another system, refuses.
    if (create_directories(folder, error)) permissions(folder, std::filesystem::perms::owner_all, ignored);
    if (error) throw FileError("create the folder", folder, error.value());
}

List<Files::Path> Files::InFolder(const Path& folder) {
    List<Path> paths;
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(folder, error)) {
        if (entry.is_regular_file()) paths.push_back(entry.path());
    }
    if (error && error.value() != ENOENT) throw FileError("list", folder, error.value());
    paths.Sort();
    return paths;
}

uint64_t Files::NumberOf(const Path& path) {
    struct stat facts {};
    if (stat(path.c_str(), &facts) != 0) throw FileError("find", path, errno);
    return facts.st_ino;
}

DateTime Files::WriteTime(const Path& path) {
    struct stat facts {};
    if (stat(path.c_str(), &facts) != 0) throw FileError("read the time of", path, errno);
    return DateTime::FromUnixSeconds(facts.st_mtim.tv_sec).AddTicks(facts.st_mtim.tv_nsec / kNanosecondsPerTick);
}

bool Files::IsPlainName(std::string_view name) {
    const auto isForbidden = [](unsigned char c) { return c < ' ' || c == '/' || c == '\\'; };
    return !name.empty() && name != "." && name != ".." && std::ranges::none_of(name, isForbidden);
}

FolderLock::FolderLock(const Files::Path& folder) {
    Files::CreateFolder(folder);
    // On a USB stick, the first names in a new folder are written down with its parent's.
    SyncFolder(folder / "..");
    descriptor = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (descriptor < 0) throw FileError("open", folder, errno);
    // A game that is closing may need a moment.
    for (int tries = 0; tries < 40; ++tries) {
        // A file system that cannot lock is no reason to keep the player out.
        if (flock(descriptor, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    close(descriptor);
    throw GameError(fmt::format("another copy of the game is using {}", folder.string()));
}

FolderLock::~FolderLock() {
    close(descriptor);
}

TemporaryFolder::TemporaryFolder() {
    std::string name = (std::filesystem::temp_directory_path() / "gravewild-XXXXXX").string();
    if (!mkdtemp(name.data())) throw FileError("create the folder", name, errno);
    path_ = name;
}

TemporaryFolder::~TemporaryFolder() {
    std::error_code ignored;
    remove_all(path_, ignored);
}
