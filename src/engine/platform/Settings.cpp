#include "engine/platform/Settings.h"

#include <cstdlib>
#include <mutex>

#include "engine/base/OrderedMap.h"
#include "engine/base/Strings.h"
#include "engine/platform/Files.h"
#include "engine/platform/Platform.h"

namespace {

using SettingTable = OrderedMap<std::string, std::string>;

constexpr char kSettingForm[] = "a setting is written as name=value";
// Some editors begin a file with it.
constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";

struct SettingSources {
    std::mutex mutex;
    SettingTable chosen;
    SettingTable fromFile;
    Files::Path filePath;
};

SettingSources& settingSources() {
    static SettingSources sources;
    return sources;
}

bool AssignSetting(SettingTable& table, std::string_view assignment) {
    const size_t equals = assignment.find('=');
    const std::string_view name = Strings::Trim(assignment.substr(0, equals));
    if (equals == assignment.npos || name.empty()) return false;
    table[name] = Strings::Trim(assignment.substr(equals + 1));
    return true;
}

SettingTable ReadSettingsFile(const Files::Path& path) {
    SettingTable table;
    std::string text = Files::ReadIfExists(path).value_or("");
    if (text.starts_with(kByteOrderMark)) text.erase(0, kByteOrderMark.size());
    const List<std::string> lines = Strings::Split(text, "\n");
    for (int i = 0; i < lines.count(); ++i) {
        const std::string_view line = Strings::Trim(lines[i]);
        if (line.empty() || line.starts_with('#')) continue;
        if (!AssignSetting(table, line)) throw DataError(path.string(), i + 1, kSettingForm);
    }
    return table;
}

std::string VariableOfSetting(std::string_view name) {
    std::string variable = "GRAVEWILD_";
    for (const unsigned char c : name) variable += std::isalnum(c) ? static_cast<char>(std::toupper(c)) : '_';
    return variable;
}

}  // namespace

std::string Settings::Get(std::string_view name, std::string_view fallback) {
    SettingSources& sources = settingSources();
    const std::lock_guard lock(sources.mutex);
    if (const std::string* value = sources.chosen.Find(name)) return *value;
    if (const char* value = std::getenv(VariableOfSetting(name).c_str())) return value;
    if (const Files::Path path = Platform::dataFolder() / "settings.ini"; path != sources.filePath) {
        sources.fromFile = ReadSettingsFile(path);
        sources.filePath = path;
    }
    return sources.fromFile.ValueOr(name, std::string(fallback));
}

void Settings::Set(std::string_view name, std::string_view value) {
    const std::lock_guard lock(settingSources().mutex);
    settingSources().chosen[name] = value;
}

void Settings::SetFromArgument(std::string_view assignment) {
    const std::lock_guard lock(settingSources().mutex);
    if (!AssignSetting(settingSources().chosen, assignment)) throw GameError(kSettingForm);
}

void Settings::Reset() {
    const std::lock_guard lock(settingSources().mutex);
    settingSources().chosen.clear();
    settingSources().filePath.clear();
}
