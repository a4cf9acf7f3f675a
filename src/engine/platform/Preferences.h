#pragma once

#include <string>
#include <string_view>

// Small named values that outlast the saved game, kept in preferences.json in the data folder. Every change is written
// at once. A key that holds another type reads as missing. Main thread only.
namespace Preferences {

bool HasKey(std::string_view key);
int GetInt(std::string_view key, int fallback = 0);
float GetFloat(std::string_view key, float fallback = 0);
std::string GetString(std::string_view key, std::string_view fallback = "");

void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetString(std::string_view key, std::string_view value);
void DeleteKey(std::string_view key);

}  // namespace Preferences
