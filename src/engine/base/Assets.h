#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "engine/base/List.h"

// The files that ship with the game. Paths are relative to the assets folder and use '/'. Exists and Read also
// see the files that the build makes, such as the locale resource.
namespace Assets {

// GRAVEWILD_ASSETS, or else the folder beside the sources that the program was built from.
const std::filesystem::path& root();

// Puts a file held in memory over the folder's, for tests and tools.
void Provide(std::string_view path, std::string content);

// A path that would leave the assets folder never exists.
bool Exists(std::string_view path);
// Throws when the file is missing.
std::string Read(std::string_view path);
// The files at any depth under a folder that end in `extension`, sorted.
List<std::string> Find(std::string_view folder, std::string_view extension = "");

}  // namespace Assets
