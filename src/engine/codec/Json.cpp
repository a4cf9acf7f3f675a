#include "engine/codec/Json.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include "engine/codec/Encoding.h"

namespace {

// Builds a value from the parser's events.
class JsonBuilder : public nlohmann::json_sax<nlohmann::json> {
public:
    Value TakeResult() { return std::move(root); }

    bool null() override { return Place(nullptr); }
    bool boolean(bool truth) override { return Place(truth); }
    bool number_integer(int64_t number) override { return Place(number); }
    bool number_unsigned(uint64_t number) override {
        return Place(std::in_range<int64_t>(number) ? Value(number) : Value(static_cast<double>(number)));
    }
    bool number_float(double number, const std::string&) override { return Place(number); }
    bool string(std::string& text) override { return Place(text); }
    bool binary(binary_t&) override { return false; }
    bool key(std::string& text) override {
        nextKey = text;
        return true;
    }
    bool start_object(size_t) override { return Open(Value::Map()); }
    bool end_object() override { return Close(); }
    bool start_array(size_t) override { return Open(Value::Array()); }
    bool end_array() override { return Close(); }
    bool parse_error(size_t, const std::string&, const nlohmann::json::exception& error) override {
        // The library's message starts with its own error code and ends with a quotation that might hold a secret.
        std::string_view message = error.what();
        message.remove_prefix(message.find(' ') + 1);
        throw CodecError(fmt::format("not JSON: {}", message.substr(0, message.find("; last read"))));
    }

private:
    Value* Place(Value value) {
        if (open.empty()) return &(root = std::move(value));
        Value& parent = *open.back();
        return parent.IsArray() ? &parent.Add(std::move(value)) : &parent.Set(nextKey, std::move(value));
    }

    bool Open(Value container) {
        if (open.size() == Json::kMaxDepth) throw CodecError("the JSON is nested too deeply");
        open.push_back(Place(std::move(container)));
        return true;
    }

    bool Close() {
        open.pop_back();
        return true;
    }

    Value root;
    std::vector<Value*> open;
    std::string nextKey;
};

// Writes straight to text: going through the library's tree would widen every float and copy the whole value.
class JsonWriter {
public:
    enum class Style { Compact, Indented, Ascii };

    explicit JsonWriter(Style style) : style(style) {}

    std::string TextOf(const Value& value) && {
        Write(value);
        return std::move(text);
    }

private:
    void Write(const Value& value) {
        switch (value.type()) {
            case ValueType::Null: text += "null"; return;
            case ValueType::Bool: text += value.AsBool() ? "true" : "false"; return;
            case ValueType::Integer: text += fmt::format_int(value.AsLong()).c_str(); return;
            case ValueType::Float: return WriteNumber(value.AsFloat());
            case ValueType::Double: return WriteNumber(value.AsDouble());
            case ValueType::String: return WriteString(value.AsString());
            case ValueType::Bytes: return WriteString(Base64::Encode(value.AsBytes()));
            case ValueType::Array: return WriteAll('[', value.items(), ']');
            case ValueType::Map: return WriteAll('{', value.entries(), '}');
        }
    }

    void Write(const Value::Entry& entry) {
        WriteString(entry.key.ToString());
        text += style == Style::Indented ? ": " : ":";
        Write(entry.value);
    }

    template <class Items>
    void WriteAll(char opener, const Items& items, char closer) {
        text += opener;
        ++depth;
        for (const auto& item : items) {
            if (&item != items.data()) text += ',';
            BreakLine();
            Write(item);
        }
        --depth;
        if (!items.empty()) BreakLine();
        text += closer;
    }

    template <class Number>
    void WriteNumber(Number number) {
        if (std::isnan(number)) return WriteString("NaN");
        if (std::isinf(number)) return WriteString(number > 0 ? "Infinity" : "-Infinity");
        const std::string digits = fmt::to_string(number);
        text += digits;
        if (digits.find_first_of(".e") == digits.npos) text += ".0";
    }

    void WriteString(const std::string& string) {
        const auto isPlain = [](char c) { return c >= ' ' && c <= '~' && c != '"' && c != '\\'; };
        if (std::all_of(string.begin(), string.end(), isPlain)) {
            text.append(1, '"').append(string).append(1, '"');
        } else {
            text +=
                nlohmann::json(string).dump(-1, ' ', style == Style::Ascii, nlohmann::json::error_handler_t::replace);
        }
    }

    void BreakLine() {
        if (style == Style::Indented) text.append(1, '\n').append(2 * depth, ' ');
    }

    std::string text;
    size_t depth = 0;
    Style style;
};

}  // namespace

Value Json::Parse(std::string_view text) {
    JsonBuilder builder;
    nlohmann::json::sax_parse(text, &builder);
    return builder.TakeResult();
}

std::optional<Value> Json::TryParse(std::string_view text) {
    try {
        return Parse(text);
    } catch (const CodecError&) {
        return std::nullopt;
    }
}

std::string Json::Write(const Value& value) {
    return JsonWriter(JsonWriter::Style::Compact).TextOf(value);
}

std::string Json::WriteIndented(const Value& value) {
    return JsonWriter(JsonWriter::Style::Indented).TextOf(value);
}

std::string Json::WriteAscii(const Value& value) {
    return JsonWriter(JsonWriter::Style::Ascii).TextOf(value);
}
