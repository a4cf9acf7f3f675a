#include "online/content/ServerString.h"

#include "core/locale/Locale.h"
#include "ui/sprites/SpriteManager.h"

namespace {

// The placeholder with its braces, filled in; nothing when it cannot be.
std::optional<std::string> FillPlaceholder(std::string_view placeholder, std::span<const FormatArgument> values) {
    try {
        return FormatList(placeholder, values);
    } catch (const FormatError&) {
        return std::nullopt;
    }
}

}  // namespace

std::string ServerString::Fill(std::span<const FormatArgument> values) const {
    const std::string pattern =
        bundled_id.empty() ? strings.In(Locale::GetCurrentLocale()) : Locale::GetString(bundled_id);
    std::string text;
    for (std::string_view rest = pattern; !rest.empty();) {
        const bool escaped = rest.starts_with("{{") || rest.starts_with("}}");
        const size_t end = !escaped && rest[0] == '{' ? rest.find('}') : rest.npos;
        const auto filled = end == rest.npos ? std::nullopt : FillPlaceholder(rest.substr(0, end + 1), values);
        text += filled.value_or(std::string(1, rest[0]));
        rest.remove_prefix(filled ? end + 1 : escaped ? 2 : 1);
    }
    return text;
}

void ServerSprite::GetSprite(Delegate<void(const Sprite*)> setSpriteCallback,
                             const GetLocalSpriteDelegate& spriteLoaderFunc) const {
    if (!IsValid() || !SpriteManager::exists()) return setSpriteCallback(nullptr);
    const Sprite* known = bundled_id.empty() ? nullptr : spriteLoaderFunc(bundled_id);
    if (!known && !url.empty()) known = SpriteManager::instance()->GetLocalCachedImage(url);
    if (known || url.empty()) return setSpriteCallback(known);
    SpriteManager::instance()->StartDownloadImage(url, [setSpriteCallback, address = url](bool downloaded) {
        setSpriteCallback(downloaded ? SpriteManager::instance()->GetLocalCachedImage(address) : nullptr);
    });
}
