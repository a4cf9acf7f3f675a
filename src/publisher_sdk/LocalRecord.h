#pragma once

#include <filesystem>
#include <string_view>

#include "engine/codec/Value.h"

// Stands in for the outside services: what would be sent to them is written to services.log in the data folder, one
// JSON object to a line. When the file is full it replaces services.old.log, so the two never outgrow a fixed size.
namespace LocalRecord {

inline constexpr size_t kLargestFileBytes = 512 * 1024;

std::filesystem::path file();
// A record that cannot be written is dropped: it must never get in the way of the game.
void Write(std::string_view service, std::string_view name, const Value& details = {});
// The details of every entry of that name in the current file, oldest first.
List<Value> Read(std::string_view service, std::string_view name);

}  // namespace LocalRecord
