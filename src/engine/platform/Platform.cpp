#include "engine/platform/Platform.h"

#include <link.h>
#include <malloc.h>
#include <spawn.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <span>
#include <thread>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Strings.h"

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

bool StartProgram(std::vector<std::string> command) {
    std::vector<char*> arguments;
    for (std::string& word : command) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    pid_t child = 0;
    if (posix_spawnp(&child, arguments.front(), nullptr, nullptr, arguments.data(), environ) != 0) return false;
    // An opener may live as long as the browser does.
    std::thread([child] { waitpid(child, nullptr, 0); }).detach();
    return true;
}

// The compiler of a software renderer keeps 50 MB of code in memory, and has little to do once the shaders are warm.
// Whatever it needs again comes back from the system's file cache.
int ReleaseCompilerCode(dl_phdr_info* library, size_t, void*) {
    if (!Strings::Contains(library->dlpi_name, "libLLVM")) return 0;
    for (const ElfW(Phdr) & segment : std::span(library->dlpi_phdr, library->dlpi_phnum)) {
        if (segment.p_type != PT_LOAD || (segment.p_flags & PF_W) != 0) continue;
        madvise(reinterpret_cast<void*>(library->dlpi_addr + segment.p_vaddr), segment.p_memsz, MADV_DONTNEED);
    }
    return 0;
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

bool Platform::OutlivesTerminal() {
    struct sigaction present {};
    sigaction(SIGHUP, nullptr, &present);
    return present.sa_handler == SIG_IGN;
}

bool Platform::OpenUrl(std::string_view url) {
    if (!IsWebAddress(url)) return false;
    if (!urlReceiver) return StartProgram({"xdg-open", std::string(url)});
    urlReceiver(std::string(url));
    return true;
}

void Platform::InterceptUrls(std::function<void(const std::string&)> receiver) {
    urlReceiver = std::move(receiver);
}

void Platform::ShowNotification(const std::string& title, const std::string& message) {
    StartProgram({"notify-send", "--app-name", kAppName, "--", title, message});
}

void Platform::KeepHeapSmall() {
    constexpr int kMegabyte = 1024 * 1024;
    mallopt(M_ARENA_MAX, 2);
    // Lower limits catch what the software renderer allocates in every frame, and double its time.
    mallopt(M_MMAP_THRESHOLD, 2 * kMegabyte);
    mallopt(M_TRIM_THRESHOLD, 16 * kMegabyte);
}

void Platform::ReturnFreedMemory() {
    malloc_trim(0);
    dl_iterate_phdr(&ReleaseCompilerCode, nullptr);
}
