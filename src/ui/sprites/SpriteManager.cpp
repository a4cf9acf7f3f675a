#include "ui/sprites/SpriteManager.h"

#include "core/enums/WeaponEnums.h"
#include "core/tables/MissionTables.h"
#include "engine/base/Strings.h"
#include "engine/net/Http.h"
#include "engine/platform/Files.h"
#include "engine/render/Texture.h"
#include "engine/text/Utf8.h"
#include "online/transport/InternalApi.h"
#include "rewards/model/Reward.h"
#include "state/cache/LocalFilePathAssistant.h"

REGISTER_COMPONENT(SpriteManager)

namespace {

constexpr char kDefaultAvatarSprite[] = "A_H_018_Billings";

// The game's own server names its pictures by path alone, as its address can change from one launch to the next.
std::string WholePictureUrl(std::string_view url) {
    return (url.starts_with('/') ? InternalApi::ServerUrl() : "").append(url);
}

// Until it is first drawn only its file is kept, which is a small part of the size of its pixels.
class PackedPicture : public Texture {
public:
    PackedPicture(const Texture& decoded, std::string_view file)
        : Texture(WithoutPixels(), decoded.width(), decoded.height()), file(file) {}

    void Bind() const override {
        if (!unpacked) unpacked.emplace(Bitmap::Decode(file));
        unpacked->Bind();
    }

private:
    std::string file;
    mutable std::optional<Texture> unpacked;
};

}  // namespace

const Sprite* SpriteManager::GetCityIcon(std::string_view city) const {
    for (const LocationEntry& location : LocationsData::Get().list) {
        if (location.Name == city) return citiesSpriteList.Get(location.Icon);
    }
    return citiesSpriteList.Get(city);
}

const Sprite* SpriteManager::GetHeroShardSprite(std::string_view heroId) const {
    return heroSpriteList.Get(fmt::format("S_{}", heroId));
}

const Sprite* SpriteManager::GetAvatar(std::string_view avatarName) const {
    // The prefix first, since a hero's bare id is the name of their portrait, in the same file.
    if (const Sprite* prefixed = avatarSpriteList.Get(fmt::format("A_{}", avatarName), false)) return prefixed;
    if (const Sprite* exact = avatarSpriteList.Get(avatarName, false)) return exact;
    return avatarSpriteList.Get(kDefaultAvatarSprite);
}

const Sprite* SpriteManager::GetRandomBackground(ItemRarity rarity) const {
    return Sprite::Get("random_" + Utf8::ToLower(EnumName(rarity)));
}

const Sprite* SpriteManager::GetStoreItemBgSprite(ItemRarity rarity) const {
    switch (rarity) {
        case ItemRarity::None:
        case ItemRarity::Common: return Sprite::Find("1Common-Background");
        case ItemRarity::Rare: return Sprite::Find("2Rare-Background");
        case ItemRarity::Epic: return Sprite::Find("3Epic-Background");
    }
    return nullptr;
}

const Sprite* SpriteManager::GetRewardSpriteFromRewardName(std::string_view rewardName) const {
    return Sprite::Find(fmt::format("reward_{}", rewardName));
}

const Sprite* SpriteManager::GetRewardSprite(const Reward& reward) const {
    if (reward.rewardType == RewardType::Trinket) return GetTrinketSprite(reward.GetPrimaryTag());
    if (reward.rewardType == RewardType::Weapon) return GetWeaponSprite(reward.GetPrimaryTag());
    if (reward.rewardType == RewardType::Hero) return GetHeroShardSprite(reward.GetPrimaryTag());
    const Sprite* ofType = GetRewardSpriteFromRewardName(EnumName(reward.rewardType));
    const Sprite* ofItem = GetRewardSpriteFromRewardName(reward.GetPrimaryTag());
    // A few chests have a look of their own.
    const bool itemFirst = reward.rewardType == RewardType::Chest && ofItem;
    return ofType && !itemFirst ? ofType : ofItem;
}

const Sprite* SpriteManager::GetWeaponEffectSprite(WeaponEffectType effect, bool forHero) const {
    return Sprite::Find(fmt::format("weapfx_{}{}", EnumName(effect), forHero ? "_hero" : ""));
}

const Sprite* SpriteManager::GetLeagueLogoSprite(int leagueNumber) const {
    return Sprite::Find(fmt::format("League{}", leagueNumber));
}

std::filesystem::path SpriteManager::LocalImagePath() {
    return LocalFilePathAssistant::GetFilePath(LocalFilePathAssistant::FilePath::ContentFolder) / "imageCache";
}

std::string SpriteManager::GetFileNameFromURL(std::string_view url) {
    const std::string_view scheme = url.substr(0, url.find("://"));
    const bool isWeb = Strings::EqualsIgnoringCase(scheme, "http") || Strings::EqualsIgnoringCase(scheme, "https");
    if (!isWeb || scheme == url) return {};
    url.remove_prefix(scheme.size() + std::string_view("://").size());
    url = url.substr(0, url.find_first_of("?#"));
    if (url.starts_with('/') || !Strings::Contains(url, "/")) return {};

    const std::string file = Http::Unescape(url.substr(url.rfind('/') + 1));
    const std::string name = file.substr(0, file.rfind('.'));
    return Files::IsPlainName(file) && Files::IsPlainName(name) ? name : "";
}

const Sprite* SpriteManager::GetLocalCachedImage(std::string_view fileURL) {
    const std::string name = GetFileNameFromURL(WholePictureUrl(fileURL));
    if (name.empty()) return nullptr;
    if (const auto* texture = cachedDownloadedSprites.Find(name)) return (*texture)->sprite();
    try {
        const std::optional<std::string> bytes = Files::ReadIfExists(LocalImagePath() / name);
        return bytes ? DecodeAndKeep(name, *bytes) : nullptr;
    } catch (const FileError&) {
        return nullptr;
    }
}

void SpriteManager::StartDownloadImage(std::string imageURL, Delegate<void(bool)> downloadFinished) {
    StartRoutine(FetchImage(WholePictureUrl(imageURL), std::move(downloadFinished)));
}

void SpriteManager::SaveLocalImage(std::string_view spriteName, std::string_view imageData) {
    if (imageData.empty() || !Files::IsPlainName(spriteName)) return;
    try {
        Files::Write(LocalImagePath() / spriteName, imageData);
    } catch (const FileError&) {
        // The picture is still in memory for this run.
    }
}

Routine SpriteManager::FetchImage(std::string url, Delegate<void(bool)> downloadFinished) {
    co_await Until([&] { return !ongoingDownloadsDict.Contains(url); });
    const std::string name = GetFileNameFromURL(url);
    if (name.empty() || GetLocalCachedImage(url)) {
        co_await EndOfFrame();
        downloadFinished(!name.empty());
        co_return;
    }

    ongoingDownloadsDict.Add(url);
    const Future<HttpResponse> transfer = Http::Get(url);
    co_await NextFrame();
    HttpResponse reply;
    try {
        reply = co_await transfer;
    } catch (const TaskCancelled&) {
        // It counts as a failed download.
    }
    ongoingDownloadsDict.Remove(url);
    const bool arrived = reply.ok() && DecodeAndKeep(name, reply.body);
    if (arrived) SaveLocalImage(name, reply.body);
    downloadFinished(arrived);
}

const Sprite* SpriteManager::DecodeAndKeep(const std::string& name, std::string_view bytes) {
    std::shared_ptr<const Texture> texture = Texture::TryDecode(bytes);
    if (!texture) return nullptr;
    // Upright posters are fetched long ahead and shown one at a time, if ever. Banners come several to a screen, too
    // many to unpack in a frame.
    if (texture->height() > texture->width()) texture = std::make_shared<PackedPicture>(*texture, bytes);
    // Never replaced: images may be showing the one that another address brought under this name.
    cachedDownloadedSprites.Add(name, texture);
    return cachedDownloadedSprites.At(name)->sprite();
}
