#include "engine/platform/Preferences.h"

#include "engine/codec/Json.h"
#include "engine/platform/Files.h"
#include "engine/platform/Platform.h"

namespace {

// The preferences of one data folder. Trouble with the file is reported, and the values live on in memory.
class PreferenceFile {
public:
    static PreferenceFile& current() {
        static PreferenceFile file;
        const Files::Path path = Platform::dataFolder() / "preferences.json";
        if (file.path != path) file.Open(path);
        return file;
    }

    const Value& values() const { return values_; }

    void Set(std::string_view key, Value value) {
        if (values_[key].type() == value.type() && values_[key] == value) return;
        values_.Set(key, std::move(value));
        Save();
    }

    void Remove(std::string_view key) {
        if (values_.Remove(key)) Save();
    }

private:
    void Open(const Files::Path& newPath) {
        path = newPath;
        values_ = Value::Map();
        Errors::Guard("preferences", [&] {
            const auto stored = Json::TryParse(Files::ReadIfExists(path).value_or("{}"));
            if (!stored || !stored->IsMap()) SetAside();
            values_ = *stored;
        });
    }

    [[noreturn]] void SetAside() const {
        const std::string kept = path.string() + ".damaged";
        Files::Move(path, kept);
        throw CodecError("the file is damaged, and was kept as " + kept);
    }

    void Save() const {
        Errors::Guard("preferences", [&] { Files::Write(path, Json::WriteIndented(values_)); });
    }

    Files::Path path;
    Value values_;
};

}  // namespace

bool Preferences::HasKey(std::string_view key) {
    return PreferenceFile::current().values().Contains(key);
}

int Preferences::GetInt(std::string_view key, int fallback) {
    const Value& value = PreferenceFile::current().values()[key];
    return value.IsInteger() && std::in_range<int>(value.AsLong()) ? value.AsInt() : fallback;
}

float Preferences::GetFloat(std::string_view key, float fallback) {
    const Value& value = PreferenceFile::current().values()[key];
    return value.IsNumber() ? value.AsFloat() : fallback;
}

std::string Preferences::GetString(std::string_view key, std::string_view fallback) {
    const Value& value = PreferenceFile::current().values()[key];
    return value.IsString() ? value.AsString() : std::string(fallback);
}

void Preferences::SetInt(std::string_view key, int value) {
    PreferenceFile::current().Set(key, value);
}

void Preferences::SetFloat(std::string_view key, float value) {
    PreferenceFile::current().Set(key, value);
}

void Preferences::SetString(std::string_view key, std::string_view value) {
    PreferenceFile::current().Set(key, value);
}

void Preferences::DeleteKey(std::string_view key) {
    PreferenceFile::current().Remove(key);
}
