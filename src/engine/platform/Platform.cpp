#include "engine/platform/Platform.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <thread>

#include "engine/base/Errors.h"

namespace {

std::filesystem::path chosenDataFolder;
std::function<void(const std::string&)> urlReceiver;

std::filesystem::path XdgFolder(const char* variable, const char* underHome) {
    const char* base = std::getenv(variable);
    if (base && base[0] == '/') return std::filesystem::path(base) / "gravewild";
    const char* home = std::getenv("HOME");
    if (!home || !home[0]) throw GameError("HOME is not set, so there is no place for the game's files");
    return std::filesystem::path(home) / underHome / "gravewild";
}

bool IsWebAddress(std::string_view url) {
    const bool isWeb = url.starts_with("http://") || url.starts_with("https://");
    return isWeb && std::ranges::none_of(url, [](unsigned char c) { return c < ' '; });
}

bool StartBrowser(std::string url) {
    std::string program = "xdg-open";
    char* const arguments[] = {program.data(), url.data(), nullptr};
    pid_t child = 0;
    if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0) return false;
    // The opener may live as long as the browser does.
    std::thread([child] { waitpid(child, nullptr, 0); }).detach();
    return true;
}

}  // namespace

std::filesystem::path Platform::dataFolder() {
    return chosenDataFolder.empty() ? XdgFolder("XDG_DATA_HOME", ".local/share") : chosenDataFolder;
}

std::filesystem::path Platform::cacheFolder() {
    return chosenDataFolder.empty() ? XdgFolder("XDG_CACHE_HOME", ".cache") : chosenDataFolder / "cache";
}

void Platform::SetDataFolder(const std::filesystem::path& folder) {
    chosenDataFolder = folder.empty() ? folder : absolute(folder);
}

bool Platform::OpenUrl(std::string_view url) {
    if (!IsWebAddress(url)) return false;
    if (!urlReceiver) return StartBrowser(std::string(url));
    urlReceiver(std::string(url));
    return true;
}

void Platform::InterceptUrls(std::function<void(const std::string&)> receiver) {
    urlReceiver = std::move(receiver);
}
