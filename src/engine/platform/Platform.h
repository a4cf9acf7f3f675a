#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

// What the game is called on this machine, where it keeps its files, and its way out to the browser.
namespace Platform {

inline constexpr char kAppName[] = "Gravewild";
inline constexpr char kAppVersion[] = "3.6.0";
inline constexpr char kAppIdentifier[] = "org.gravewild.game";

// By the XDG convention unless chosen otherwise. Files::Write makes them when they are first needed.
std::filesystem::path dataFolder();
std::filesystem::path cacheFolder();
// Keeps everything, the cache too, under this folder. Call it before any thread uses the folders.
void SetDataFolder(const std::filesystem::path& folder);

// Limits the allocator's pools, and keeps whole atlases out of them. Call it before any thread starts.
void KeepHeapSmall();
// The allocator holds on to freed blocks, such as the pixels of every picture that was uploaded. This hands them back
// to the system, and with them the code of the shaders' compiler. Not for every frame.
void ReturnFreedMemory();

// A terminal that closes ends its programs with SIGHUP, unless they were started to outlive it, as `nohup` does.
bool OutlivesTerminal();

// Shows a web page in the player's browser. Returns false for anything but an http or https address, and when no
// browser can be started.
bool OpenUrl(std::string_view url);
// Receives the addresses in place of the browser. An empty function restores it.
void InterceptUrls(std::function<void(const std::string&)> receiver);

// Shows a message on the desktop, where notify-send is installed. Safe on any thread.
void ShowNotification(const std::string& title, const std::string& message);

}  // namespace Platform
