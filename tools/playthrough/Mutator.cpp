#include "Mutator.h"

#include "engine/codec/Encoding.h"
#include "engine/codec/Json.h"
#include "engine/codec/MessagePack.h"
#include "state/save/GameSaveRoller.h"

namespace {

constexpr int kMostValuesChanged = 4;
constexpr int kLongestDamagedRun = 24;
constexpr int kAbsurdDepth = 100'000;
constexpr size_t kLongestId = 48;

constexpr int64_t kOddIntegers[] = {0,       -1,        1,         2,       7,         99,        -1000,
                                    100'000, INT32_MAX, INT32_MIN, 1 << 30, 1LL << 40, INT64_MAX, INT64_MIN};
constexpr double kOddReals[] = {0, -1, 0.5, 1e-300, 3e9, 3e38, 1e308, -1e308, NAN, INFINITY, -INFINITY};
constexpr const char* kOddTexts[] = {"",
                                     "Nobody_Knows",
                                     "-1",
                                     "NaN",
                                     "1e999",
                                     "99999999999999999999",
                                     "{0}{9}{",
                                     "<color=<sprite index=-9>",
                                     "../../escape",
                                     "\xff\xfe\xc0",
                                     "null",
                                     "[]",
                                     "0001-01-01T00:00:00Z",
                                     "9999-12-31T23:59:59Z"};

std::optional<Value> Unscramble(std::string bytes) {
    GameSaveRoller::EncodeData(bytes);
    try {
        return MessagePack::Parse(bytes);
    } catch (const CodecError&) {
        return std::nullopt;
    }
}

bool HasParts(const Value& value) {
    return (value.IsMap() || value.IsArray()) && !value.empty();
}

int CountValues(const Value& value) {
    if (const auto inner = Mutator::JsonInside(value)) return CountValues(*inner);
    int count = 1;
    if (value.IsArray())
        for (const Value& item : value.items()) count += CountValues(item);
    if (value.IsMap())
        for (const auto& entry : value.entries()) count += CountValues(entry.value);
    return count;
}

}  // namespace

std::optional<Value> Mutator::JsonInside(const Value& value) {
    const auto inner = value.IsString() ? Json::TryParse(value.AsString()) : std::nullopt;
    return inner && HasParts(*inner) ? inner : std::nullopt;
}

std::string Mutator::Damage(std::string bytes) {
    if (OneIn(8)) return DamageBytes(std::move(bytes));
    if (Gzip::HasHeader(bytes)) return Gzip::Compress(Damage(Gzip::Decompress(bytes)));
    if (std::optional<Value> json = Json::TryParse(bytes)) {
        if (OneIn(60)) return Nested("[", "]");
        DamageSomewhere(*json);
        return Json::Write(*json);
    }
    std::optional<Value> save = Unscramble(bytes);
    if (!save) return DamageBytes(std::move(bytes));
    DamageSomewhere(*save);
    bytes = OneIn(60) ? Nested("\x91", "") : MessagePack::Write(*save);
    GameSaveRoller::EncodeData(bytes);
    return bytes;
}

std::string Mutator::DamageBytes(std::string bytes) {
    const size_t at = random.Range(0, static_cast<int>(bytes.size()));
    const size_t length = std::min<size_t>(random.Range(1, kLongestDamagedRun), bytes.size() - at);
    const std::string_view how = Pick(std::array{"flip", "flip", "flip", "noise", "cut", "erase", "repeat", "empty"});
    ++mutations_;
    Note(fmt::format("{} at byte {}", how, at));
    if (how == "empty" || bytes.empty()) return "";
    if (how == "flip") bytes[at] ^= static_cast<char>(1 << random.Range(0, 8));
    if (how == "noise") std::generate_n(&bytes[at], length, [&] { return static_cast<char>(random.NextBits()); });
    if (how == "cut") bytes.resize(at);
    if (how == "erase") bytes.erase(at, length);
    if (how == "repeat") bytes.insert(at, bytes.substr(at, length));
    return bytes;
}

void Mutator::DamageSomewhere(Value& root) {
    CollectTexts(root);
    for (int left = random.Range(0, kMostValuesChanged); left >= 0; --left, ++mutations_) DamageWithin(root, "");
}

void Mutator::DamageWithin(Value& value, const std::string& path) {
    if (std::optional<Value> inner = JsonInside(value); inner && !OneIn(12)) {
        DamageWithin(*inner, path);
        value = Json::Write(*inner);
    } else if (HasParts(value) && !OneIn(path.empty() ? 40 : 8)) {
        // Large parts are chosen more often, but do not crowd out the small ones.
        List<Value> keys;
        for (int i = 0; i < value.count(); ++i) {
            const Value key = value.IsMap() ? value.entries()[i].key : Value(i);
            for (int share = static_cast<int>(std::sqrt(CountValues(value[key]))); share > 0; --share)
                keys.push_back(key);
        }
        const Value key = Pick(keys);
        const std::string inside = fmt::format("{}/{}", path, key.ToString());
        if (!value.IsMap() || !OneIn(14)) return DamageWithin(value.At(key), inside);
        value.Remove(key);
        Note(inside + " is missing");
    } else {
        value = Replacement(value);
        Note(fmt::format("{} = {:.70}", path, Json::Write(value)));
    }
}

// A wrong type is refused at the door, so most replacements keep it.
Value Mutator::Replacement(const Value& value) {
    if (OneIn(8) || value.IsNull()) {
        return Pick(std::array<Value, 9>{nullptr, true, -1, 0.5, "text", Value::Array(), Value::Map(),
                                         Value::Array({Value(), Value::Array({Value::Map()})}), Value::Bytes("\1")});
    }
    if (value.IsBool()) return !value.AsBool();
    if (value.IsNumber()) return OddNumber(value);
    return value.IsString() ? OddText(value.AsString()) : OddContainer(value);
}

Value Mutator::OddNumber(const Value& value) {
    if (!value.IsInteger() || OneIn(10)) return Pick(kOddReals);
    return OneIn(4) ? value.AsLong() ^ (int64_t{1} << random.Range(0, 6)) : Pick(kOddIntegers);
}

Value Mutator::OddText(const std::string& text) {
    if (OneIn(25)) return OneIn(2) ? Nested("{\"a\":", "}") : std::string(kAbsurdDepth, 'W');
    if (OneIn(3) && !textsSeen.empty()) return Pick(textsSeen);
    return OneIn(5) ? DamageBytes(text) : Pick(kOddTexts);
}

Value Mutator::OddContainer(Value container) {
    if (!container.IsMap() && !container.IsArray()) return {};
    if (OneIn(4)) return container.IsMap() ? Value::Map() : Value::Array();
    if (container.IsMap()) {
        const Value twin = container.empty() ? Value(1) : Pick(container.entries()).value;
        container.Set(OddText("key"), twin);
    } else if (container.empty() || OneIn(3)) {
        container.Add(OneIn(3) ? Value() : OneIn(2) ? OddText("item") : Value(Pick(kOddIntegers)));
    } else if (OneIn(2)) {
        container.Add(Pick(container.items()));
    } else {
        container.items().pop_back();
    }
    return container;
}

std::string Mutator::Nested(std::string opening, std::string closing) {
    Note("nested too deep");
    std::string text;
    for (const std::string& piece : {opening, closing})
        for (int level = 0; level < kAbsurdDepth; ++level) text += piece;
    return text;
}

void Mutator::CollectTexts(const Value& value) {
    if (const auto inner = JsonInside(value)) return CollectTexts(*inner);
    if (value.IsString() && value.AsString().size() < kLongestId) textsSeen.push_back(value.AsString());
    if (value.IsArray())
        for (const Value& item : value.items()) CollectTexts(item);
    if (value.IsMap())
        for (const auto& entry : value.entries()) CollectTexts(entry.value);
}
