/*
 * Keeps cached text in files that several threads may use at once. Saving, loading and deleting go
 * through FileNamed, which gives all users of a path one CacheFile with its lock and request
 * counter. Saves encipher and write in a job; loads read under the lock and return nothing when
 * the file is missing or unreadable. With a pass phrase the text goes out through PackPayload and
 * StringCipher, and comes back through Decode.
 */
#include "state/cache/LocalFilePathAssistant.h"

#include <atomic>
#include <mutex>

#include "engine/codec/Encoding.h"
#include "engine/codec/Value.h"
#include "engine/platform/Files.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Settings.h"
#include "engine/routines/Task.h"
#include "engine/routines/Workers.h"
#include "state/cache/StringCipher.h"
#include "state/cache/ThreadedJob.h"

namespace LocalFilePathAssistant {

namespace {

constexpr size_t kLengthBytes = 4;

// What the threads that use one file share.
struct CacheFile {
    Files::Path path;
    std::mutex access;
    // Counts the writes and deletions asked for, so that a write that was overtaken can stand back.
    std::atomic<int64_t> latestRequest = 0;
};

std::shared_ptr<CacheFile> FileNamed(std::string_view name, FilePath kind) {
    if (!Files::IsPlainName(name)) throw GameError(fmt::format("\"{}\" cannot be the name of a cache file", name));
    const Files::Path path = GetFilePath(kind) / fmt::format("{}.dat", name);
    // Entries are never removed, so a path keeps its lock and counter for the whole run. The map
    // has no lock of its own: FileNamed runs on the caller's thread, and jobs and workers are
    // given the pointer it found.
    static OrderedMap<std::string, std::shared_ptr<CacheFile>> files;
    std::shared_ptr<CacheFile>& file = files[path.native()];
    if (!file) {
        file = std::make_shared<CacheFile>();
        file->path = path;
    }
    return file;
}

// The text's length, least significant byte first, and then its gzip.
std::string PackPayload(std::string_view text) {
    std::string payload;
    // A length of 300 is 0x012C and is stored as 2C 01 00 00.
    for (size_t i = 0; i < kLengthBytes; ++i) payload += static_cast<char>(text.size() >> 8 * i);
    return payload + Gzip::Compress(text);
}

std::string UnpackPayload(std::string_view payload) {
    if (payload.size() < kLengthBytes) throw CodecError("the length is missing");
    size_t length = 0;
    // Through uint8_t, because a signed char of 0x80 or more would be widened with ones and spoil
    // the higher bytes.
    for (size_t i = 0; i < kLengthBytes; ++i) length |= size_t{static_cast<uint8_t>(payload[i])} << 8 * i;
    std::string text = Gzip::Decompress(payload.substr(kLengthBytes));
    if (text.size() < length) throw CodecError("the text is cut short");
    text.resize(length);
    return text;
}

std::string Decode(std::string bytes, std::string_view passPhrase) {
    if (bytes.empty()) throw CodecError("the file is empty");
    if (passPhrase.empty()) return bytes;
    if (Gzip::HasHeader(bytes)) throw CodecError("the file is not enciphered");
    return UnpackPayload(StringCipher::Decrypt(bytes, passPhrase));
}

std::optional<std::string> ReadOrDelete(CacheFile& file, std::string_view passPhrase) {
    // Held over the deletion as well, so a save cannot put a fresh file in place between the
    // failed read and the removal.
    const std::scoped_lock lock(file.access);
    try {
        if (auto bytes = Files::ReadIfExists(file.path)) return Decode(std::move(*bytes), passPhrase);
    } catch (const GameError&) {
        std::error_code ignored;
        remove(file.path, ignored);
    }
    return std::nullopt;
}

class EncryptSaveJob : public ThreadedJob {
public:
    EncryptSaveJob(std::shared_ptr<CacheFile> target, std::string text, std::string passPhrase)
        : file(std::move(target)),
          request(++file->latestRequest),
          fileContent(std::move(text)),
          cypherKey(std::move(passPhrase)) {}

private:
    void ThreadFunction() override {
        try {
            if (!cypherKey.empty()) fileContent = StringCipher::Encrypt(PackPayload(fileContent), cypherKey);
            const std::scoped_lock lock(file->access);
            // If saves 1 and 2 are asked for and job 1 gets here last, 1 no longer matches the
            // latest request, 2, and nothing is written. A deletion raises the counter too, so it
            // also overtakes saves still under way.
            if (request == file->latestRequest) Files::Write(file->path, fileContent);
        } catch (const GameError&) {
            // The content is fetched from the server again.
        }
    }

    // Must stay declared before request, whose initialiser reads the counter through it.
    std::shared_ptr<CacheFile> file;
    int64_t request;
    std::string fileContent;
    std::string cypherKey;
};

using LoadCallback = Delegate<void(const std::optional<std::string>&)>;

Routine DeliverText(Future<std::optional<std::string>> text, LoadCallback callback) {
    callback(co_await text);
}

}  // namespace

// SaveFolder and ContentFolder both lead to the data folder, so one name under either is the same
// file and shares one CacheFile.
std::filesystem::path GetFilePath(FilePath kind) {
    return kind == FilePath::CacheFolder ? Platform::cacheFolder() : Platform::dataFolder();
}

std::string ContentPassPhrase() {
    return Settings::Get("cache_pass_phrase", "long road, short fuse");
}

void SaveFile(std::string_view name, std::string text, FilePath kind, std::string passPhrase) {
    std::make_shared<EncryptSaveJob>(FileNamed(name, kind), std::move(text), std::move(passPhrase))->Start();
}

void DeleteFile(std::string_view name, FilePath kind) {
    const auto file = FileNamed(name, kind);
    const std::scoped_lock lock(file->access);
    ++file->latestRequest;
    Files::Delete(file->path);
}

std::optional<std::string> LoadFile(std::string_view name, FilePath kind, std::string_view passPhrase) {
    return ReadOrDelete(*FileNamed(name, kind), passPhrase);
}

void LoadFileThreaded(std::string_view name, FilePath kind, std::string passPhrase, LoadCallback callback) {
    // The name is checked and looked up here, so a bad name throws to the caller and not on the
    // worker.
    const auto read = [file = FileNamed(name, kind), passPhrase = std::move(passPhrase)] {
        return ReadOrDelete(*file, passPhrase);
    };
    Tasks::Launch(DeliverText(Workers::Run(read), std::move(callback)));
}

}  // namespace LocalFilePathAssistant
