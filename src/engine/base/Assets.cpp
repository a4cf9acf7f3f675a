/*
 * Finds and reads asset files by their path below the assets folder. Content handed to Provide is
 * held in memory and comes before a file of the same path, until ForgetProvided drops it. Files
 * are looked for under the root first and then in the folder of built assets.
 */
#include "engine/base/Assets.h"

#include <cstdlib>
#include <fstream>
#include <map>
#include <set>
#include <sstream>

#include <fmt/format.h>

#include "engine/base/Errors.h"
#include "engine/base/ProvidedAssets.h"
#include "engine/base/Strings.h"

namespace {

// Created at first use, so it is there even for a call made during static initialisation. The
// transparent comparison allows lookups by string_view.
std::map<std::string, std::string, std::less<>>& ProvidedFiles() {
    static std::map<std::string, std::string, std::less<>> files;
    return files;
}

bool StaysInside(std::string_view path) {
    // An absolute path would replace the folder it is joined to, and a null character would cut
    // the name short. Just a whole ".." part is refused: "a/../b" fails, "a..b" passes.
    return !path.starts_with('/') && path.find('\0') == path.npos && !Strings::Split(path, "/").Contains("..");
}

// Empty when there is no such file.
std::filesystem::path LocateAsset(std::string_view path) {
    if (!StaysInside(path)) return {};
    std::error_code ignored;
    for (const std::filesystem::path& folder : {Assets::root(), std::filesystem::path(GRAVEWILD_BUILT_ASSETS)}) {
        // With the error code, a path that cannot be examined counts as missing and does not
        // throw.
        if (is_regular_file(folder / path, ignored)) return folder / path;
    }
    return {};
}

}  // namespace

const std::filesystem::path& Assets::root() {
    // Read once; a later change to the environment has no effect.
    static const char* const chosen = std::getenv("GRAVEWILD_ASSETS");
    static const std::filesystem::path folder = chosen ? chosen : GRAVEWILD_SOURCE_DIR "/assets";
    return folder;
}

void Assets::Provide(std::string_view path, std::string content) {
    ProvidedFiles()[std::string(path)] = std::move(content);
}

void Assets::ForgetProvided() {
    ProvidedFiles().clear();
}

bool Assets::Exists(std::string_view path) {
    return ProvidedFiles().contains(path) || !LocateAsset(path).empty();
}

std::string Assets::Read(std::string_view path) {
    if (const auto provided = ProvidedFiles().find(path); provided != ProvidedFiles().end()) return provided->second;
    if (!Exists(path)) throw GameError(fmt::format("there is no file assets/{}", path));
    std::ifstream file(LocateAsset(path), std::ios::binary);
    if (!file) throw GameError(fmt::format("assets/{} cannot be read", path));
    std::ostringstream content;
    content << file.rdbuf();
    return std::move(content).str();
}

List<std::string> Assets::Find(std::string_view folder, std::string_view extension) {
    // A set, so that a provided file which is also on disk is listed once, and the result is
    // sorted whatever order the disk gives.
    std::set<std::string> paths;
    std::error_code missingFolder;
    // A missing folder sets the error code and yields no entries.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root() / folder, missingFolder)) {
        if (entry.is_regular_file()) paths.insert(entry.path().lexically_relative(root()).generic_string());
    }
    for (const auto& [path, content] : ProvidedFiles()) {
        // The slash keeps a folder "a" from matching "ab/c".
        if (path.starts_with(std::string(folder) + "/")) paths.insert(path);
    }
    std::erase_if(paths, [&](const std::string& path) { return !path.ends_with(extension); });
    return {paths.begin(), paths.end()};
}
