#pragma once

#include <string>
#include <string_view>

// What differs from one edition or installation of the game to another: addresses, keys, pass phrases. A setting is a
// text with a name in snake_case, and its default stands where it is used:
//
//     Settings::Get("server_url", "https://server.example")
//
// The first of these wins: Set (which the command line calls), the variable GRAVEWILD_SERVER_URL, a line
// `server_url = ...` in settings.ini in the data folder, the default. Safe on any thread.
namespace Settings {

// Throws a DataError when the settings file has a line that is no setting.
std::string Get(std::string_view name, std::string_view fallback = "");

void Set(std::string_view name, std::string_view value);
// Takes "name=value", and throws for anything else.
void SetFromArgument(std::string_view assignment);
// Forgets what was set, and reads the file anew.
void Reset();

}  // namespace Settings
