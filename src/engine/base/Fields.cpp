/*
 * Reads and writes values through a FieldRef, whose type description supplies the operations.
 * Parse and Text use the type's own text functions where it has them and otherwise choose by kind;
 * sequences and optionals come back to them for their elements. ParseFieldNames turns the source
 * text of a FIELDS list into names, which Append pairs with the addresses by position.
 */
#include "engine/base/Fields.h"

#include <cstring>

#include <fmt/format.h>

#include "engine/base/Errors.h"
#include "engine/base/Strings.h"

namespace {

bool ParseBool(std::string_view text) {
    text = Strings::Trim(text);
    if (text == "1" || Strings::EqualsIgnoringCase(text, "true")) return true;
    if (text == "0" || Strings::EqualsIgnoringCase(text, "false")) return false;
    Strings::ThrowNotA("truth value (true or false)", text);
}

void ParseSequence(FieldRef sequence, std::string_view text) {
    const auto items = Strings::Trim(text).empty() ? List<std::string>() : Strings::Split(text, ",");
    // Resizing comes before any element is addressed, since it may move them. An array throws here
    // when there are too many items; with too few, its remaining elements keep their values.
    sequence.type->resize(sequence.address, items.size());
    for (int i = 0; i < items.count(); ++i) sequence.type->element(sequence.address, i).Parse(Strings::Trim(items[i]));
}

// Also serves optionals, as sequences of at most one, so an empty optional gives an empty text.
std::string SequenceText(FieldRef sequence) {
    std::vector<std::string> items(sequence.type->size(sequence.address));
    for (size_t i = 0; i < items.size(); ++i) items[i] = sequence.type->element(sequence.address, i).Text();
    return Strings::Join(items, ",");
}

}  // namespace

std::vector<std::string> ParseFieldNames(std::string_view list) {
    std::vector<std::string> names;
    // Takes one name off the front each time round: `speed, color_, Keyed("Max Lvl", maxLevel)`
    // yields "speed", "color" and "Max Lvl".
    while (!(list = Strings::Trim(list)).empty()) {
        size_t end = 0;
        if (list.starts_with("Keyed(")) {
            const size_t first = list.find('"') + 1;
            const size_t last = list.find('"', first);
            names.emplace_back(list.substr(first, last - first));
            // Keyed has a comma between its own arguments, so the separator is sought after its
            // closing parenthesis.
            end = list.find(',', list.find(')', last));
        } else {
            end = list.find(',');
            const std::string_view name = Strings::Trim(list.substr(0, end));
            names.emplace_back(name.substr(0, name.size() - name.ends_with('_')));
        }
        // The last name has no comma after it. There npos + 1 would wrap to 0, remove nothing and
        // loop for ever.
        list.remove_prefix(end == list.npos ? list.size() : end + 1);
    }
    return names;
}

void FieldRef::Parse(std::string_view text) const {
    // This must precede the switch: a record with a text form still has the kind Record, which the
    // switch refuses.
    if (type->parse) return type->parse(address, text);
    switch (type->kind) {
        case FieldKind::Bool: As<bool>() = ParseBool(text); return;
        case FieldKind::Int: As<int>() = Strings::Parse<int>(text); return;
        case FieldKind::Long: As<int64_t>() = Strings::Parse<int64_t>(text); return;
        case FieldKind::Float: As<float>() = Strings::Parse<float>(text); return;
        case FieldKind::Double: As<double>() = Strings::Parse<double>(text); return;
        case FieldKind::String: As<std::string>() = text; return;
        case FieldKind::Enum: {
            const int number = type->names().Parse(text);
            // ENUM types are stored as an int, so the bytes fit, while writing through an int&
            // would break the aliasing rules.
            std::memcpy(address, &number, sizeof number);
            return;
        }
        case FieldKind::Sequence: return ParseSequence(*this, text);
        case FieldKind::Optional:
            // A value already held is overwritten in place, so other owners of a shared_ptr see
            // the change.
            type->resize(address, text.empty() ? 0 : 1);
            if (!text.empty()) type->element(address, 0).Parse(text);
            return;
        default: throw GameError("this field cannot be given as a text");
    }
}

std::string FieldRef::Text() const {
    if (type->text) return type->text(address);
    switch (type->kind) {
        case FieldKind::Bool: return As<bool>() ? "true" : "false";
        case FieldKind::Int: return fmt::to_string(As<int>());
        case FieldKind::Long: return fmt::to_string(As<int64_t>());
        case FieldKind::Float: return fmt::to_string(As<float>());
        case FieldKind::Double: return fmt::to_string(As<double>());
        case FieldKind::String: return As<std::string>();
        case FieldKind::Enum: {
            int number = 0;
            std::memcpy(&number, address, sizeof number);
            const std::string& name = type->names().NameOf(number);
            return name.empty() ? fmt::to_string(number) : name;
        }
        case FieldKind::Sequence:
        case FieldKind::Optional: return SequenceText(*this);
        default: throw GameError("this field has no text form");
    }
}

FieldRef FieldList::Find(std::string_view name) const {
    const auto found = std::ranges::find(fields, name, &Field::name);
    return found == fields.end() ? FieldRef() : found->value;
}

// Each Field only views its name, so `names` must outlive the list; the FIELDS macro passes a
// static vector. `values` needs at least as many entries as `names`.
void FieldList::Append(const std::vector<std::string>& names, const FieldRef* values) {
    fields.reserve(fields.size() + names.size());
    for (size_t i = 0; i < names.size(); ++i) fields.push_back({names[i], values[i]});
}
