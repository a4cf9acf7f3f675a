#include "publisher_sdk/LocalRecord.h"

#include <fstream>

#include "engine/codec/Json.h"
#include "engine/platform/Platform.h"
#include "engine/time/Clock.h"

std::filesystem::path LocalRecord::file() {
    return Platform::dataFolder() / "services.log";
}

void LocalRecord::Write(std::string_view service, std::string_view name, const Value& details) {
    const std::string line = Json::Write(
        Value::Map({{"time", ToText(Clock::UtcNow())}, {"service", service}, {"name", name}, {"details", details}}));
    if (line.size() >= kLargestFileBytes) return;
    const std::filesystem::path path = file();
    std::error_code failure;
    const uintmax_t size = file_size(path, failure);
    if (!failure && size + line.size() >= kLargestFileBytes)
        rename(path, path.parent_path() / "services.old.log", failure);
    std::ofstream(path, std::ios::app) << line << '\n';
}

List<Value> LocalRecord::Read(std::string_view service, std::string_view name) {
    List<Value> found;
    std::ifstream input(file());
    for (std::string line; std::getline(input, line);) {
        const Value entry = Json::Parse(line);
        if (entry["service"] == service && entry["name"] == name) found.push_back(entry["details"]);
    }
    return found;
}
