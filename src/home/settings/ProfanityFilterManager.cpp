#include "home/settings/ProfanityFilterManager.h"

#include "engine/base/Assets.h"
#include "engine/base/Strings.h"
#include "engine/text/Utf8.h"

REGISTER_COMPONENT(ProfanityFilterManager)

void ProfanityFilterManager::OnCreate() {
    LoomSingleton::OnCreate();
    const std::string list = Assets::Read(languageFilter);
    for (const std::string_view word : Strings::Words(list)) words.emplace_back(word);
}

std::string ProfanityFilterManager::FilterText(std::string_view i_text) const {
    const auto isLetter = [](char32_t character) { return Utf8::CategoryOf(character) == Utf8::Category::Letter; };
    std::u32string text = Utf8::Decode(i_text);
    for (auto start = text.begin(); (start = std::find_if(start, text.end(), isLetter)) != text.end();) {
        const auto end = std::find_if_not(start, text.end(), isLetter);
        if (IsListed(Utf8::ToLower(Utf8::Encode({start, end})))) std::fill(start, end, U'*');
        start = end;
    }
    return Utf8::Encode(text);
}

bool ProfanityFilterManager::IsListed(std::string_view word) const {
    return std::ranges::any_of(words, [&](std::string_view listed) {
        return listed.ends_with('*') ? word.starts_with(listed.substr(0, listed.size() - 1)) : word == listed;
    });
}
