/*
 * Decodes the locale resource and keeps one language's text for each key. A cursor walks the bytes
 * strictly forwards, so the fields must be taken in the order in which they are stored. The kept
 * strings are copies, which lets the table outlive the resource.
 */
#include "core/locale/LocaleTable.h"

#include "core/locale/Locale.h"
#include "engine/base/Errors.h"

namespace {

class ResourceCursor {
public:
    explicit ResourceCursor(std::string_view bytes) : rest(bytes) {}

    // Every read ends up here, so this one check keeps the cursor within the resource. The result
    // is a view into those bytes, not a copy.
    std::string_view Take(size_t size) {
        if (size > rest.size()) Fail();
        const std::string_view taken = rest.substr(0, size);
        rest.remove_prefix(size);
        return taken;
    }

    int TakeCount() {
        // The low byte is taken in its own statement because the operands of | have no fixed order
        // of evaluation. The bytes 2C 01 give 300.
        const int low = TakeByte();
        const int count = low | TakeByte() << 8;
        if (count > INT16_MAX) Fail();
        return count;
    }

    std::string_view TakeString() {
        constexpr int kMaxLengthBytes = 5;
        size_t length = 0;
        for (int group = 0; group < kMaxLengthBytes; ++group) {
            const size_t byte = TakeByte();
            // The high bit marks that another byte follows. The bytes AC 02 give 44 + (2 << 7) =
            // 300.
            length |= (byte & 0x7f) << 7 * group;
            if (byte < 0x80) return Take(length);
        }
        Fail();
    }

private:
    [[noreturn]] static void Fail() { throw GameError("the locale resource is damaged"); }
    uint8_t TakeByte() { return static_cast<uint8_t>(Take(1)[0]); }

    std::string_view rest;
};

}  // namespace

LocaleTable LocaleTable::Read(std::string_view resource, std::string_view language) {
    ResourceCursor cursor(resource);
    cursor.Take(sizeof(int16_t));
    const int languageCount = cursor.TakeCount();
    const int keyCount = cursor.TakeCount();

    LocaleTable table;
    // Column 0 stands in for a code that is not found.
    int englishColumn = 0;
    int ownColumn = 0;
    for (int column = 0; column < languageCount; ++column) {
        const std::string& code = table.languages_.emplace_back(cursor.TakeString());
        if (code == Locale::kEnglish) englishColumn = column;
        if (code == language) ownColumn = column;
    }

    table.texts.reserve(keyCount);
    for (int record = 0; record < keyCount; ++record) {
        const std::string_view key = cursor.TakeString();
        std::string_view english;
        std::string_view own;
        for (int column = 0; column < languageCount; ++column) {
            // Texts in other languages are taken too, to move the cursor past them.
            const std::string_view text = cursor.TakeString();
            if (column == englishColumn) english = text;
            if (column == ownColumn) own = text;
        }
        // If a key occurs twice, emplace keeps the first text.
        table.texts.emplace(key, own.empty() ? english : own);
    }
    return table;
}

const std::string* LocaleTable::Find(std::string_view key) const {
    const auto found = texts.find(key);
    return found == texts.end() ? nullptr : &found->second;
}
