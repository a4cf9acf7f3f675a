#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/Delegate.h"

// The files that keep server content from one launch to the next. With a pass phrase a file is compressed and
// enciphered; without one it is plain text. They are only a cache: a file that cannot be read is deleted, and one that
// cannot be written is done without. A name that is not a plain file name throws.
namespace LocalFilePathAssistant {

enum class FilePath { SaveFolder, ContentFolder, CacheFolder };

std::filesystem::path GetFilePath(FilePath kind);
// The pass phrase of server content.
std::string ContentPassPhrase();

// Returns at once. Of several writes and deletions of one file, the last one asked for counts.
void SaveFile(std::string_view name, std::string text, FilePath kind, std::string passPhrase);
void DeleteFile(std::string_view name, FilePath kind);

std::optional<std::string> LoadFile(std::string_view name, FilePath kind, std::string_view passPhrase);
// Reads on a worker, and calls back on the main thread.
void LoadFileThreaded(std::string_view name, FilePath kind, std::string passPhrase,
                      Delegate<void(const std::optional<std::string>&)> callback);

}  // namespace LocalFilePathAssistant
