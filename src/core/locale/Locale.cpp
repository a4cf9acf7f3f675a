/*
 * Holds the current language code and its table of texts, and looks texts up by key. SetLocale
 * loads the table, settles the code and then tells the listeners; SetNextLocale goes through it to
 * cycle the languages. The state is shared by the whole program and is emptied by Reset.
 */
#include "core/locale/Locale.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/LocaleTable.h"
#include "engine/base/Assets.h"
#include "engine/platform/Device.h"
#include "engine/scene/Engine.h"
#include "engine/text/Utf8.h"

namespace {

constexpr char kLocaleResource[] = "Locale/Locale";
constexpr char kLanguageSeparator[] = "Separator";

std::string currentLocale;
LocaleTable currentTable;
OrderedSet<std::string> keysWithoutText;

void LoadLocale(std::string_view language) {
    currentTable = LocaleTable::Read(Assets::Read(kLocaleResource), language);
}

}  // namespace

ON_ENGINE_RESET(Locale::Reset)

std::string Locale::GetString(std::string_view key) {
    if (key.empty()) return {};
    if (const std::string* text = currentTable.Find(key)) return *text;
    // Before a language is set, a miss says nothing about the table, so it is not recorded.
    if (!currentLocale.empty()) keysWithoutText.Add(std::string(key));
    return std::string(key);
}

bool Locale::StringExists(std::string_view key) {
    return currentTable.Find(key) != nullptr;
}

const OrderedSet<std::string>& Locale::missingKeys() {
    return keysWithoutText;
}

void Locale::SetLocale(std::string_view newLocale) {
    // The copy must come before loading: SetNextLocale passes a code that lives in the table which
    // LoadLocale replaces.
    std::string language = newLocale.empty() ? DetectLocale() : std::string(newLocale);
    if (language == currentLocale) return;
    LoadLocale(language);
    // One that the game lacks is shown in the first, and counts as it for guilds, rivals and the next language.
    if (!languages().empty() && !languages().Contains(language)) language = languages().front();
    // The code is stored before listeners are told, so they can already read it. If the fallback
    // ends at the language that was current, nothing is raised.
    if (std::exchange(currentLocale, language) != language) GlobalCallbacks::OnLanguageChanged.NotifyAction(language);
}

void Locale::SetNextLocale() {
    // Before the first load there are no codes to step through.
    if (languages().empty()) Reload();
    const List<std::string>& codes = languages();
    if (codes.empty()) return;
    // The remainder wraps around: after index 11 of 12 comes 0.
    int next = (codes.IndexOf(currentLocale) + 1) % codes.count();
    if (codes[next] == kLanguageSeparator) next = (next + 1) % codes.count();
    SetLocale(codes[next]);
}

std::string Locale::DetectLocale() {
    const Device& device = Device::current();
    // Chinese is the one language here that needs the country to choose between two codes.
    if (device.language == "zh") return device.country == "TW" ? "zh_TW" : "zh_CN";
    for (const std::string_view code : {"fr_FR", "de_DE", "it_IT", "ja_JP", "ko_KR", "pt_BR", "ru_RU", "es_ES"}) {
        if (code.substr(0, 2) == device.language) return std::string(code);
    }
    return kEnglish;
}

const std::string& Locale::GetCurrentLocale() {
    return currentLocale;
}

// Languages outside this list, Japanese for one, give "EN" as well.
std::string Locale::Get2LetterISOCodeForCurrentLocale() {
    for (const std::string_view code : {"fr_FR", "de_DE", "es_ES", "it_IT", "pt_BR", "ru_RU"}) {
        if (code == currentLocale) return Utf8::ToUpper(code.substr(0, 2));
    }
    return "EN";
}

const List<std::string>& Locale::languages() {
    return currentTable.languages();
}

void Locale::Reload() {
    LoadLocale(currentLocale);
}

// Listeners are not told.
void Locale::Reset() {
    currentLocale.clear();
    currentTable = {};
    keysWithoutText.clear();
}
