#pragma once

#include <filesystem>

#include "core/singletons/LoomSingleton.h"
#include "ui/sprites/SpriteList.h"

class Reward;
class Texture;
enum class ItemRarity;
enum class WeaponEffectType;

// Turns the ids of the game's data into pictures by fixed naming rules, and keeps the pictures that the server names
// on the disk. A lookup gives null for an unknown id, unless it says otherwise.
class SpriteManager : public LoomSingleton<SpriteManager> {
public:
    // These give their family's default for an unknown id.
    const Sprite* GetHeroItemSprite(std::string_view heroId) const { return heroSpriteList.Get(heroId); }
    const Sprite* GetHeroShardSprite(std::string_view heroId) const;
    const Sprite* GetSkillIcon(std::string_view iconName) const { return skillSpriteList.Get(iconName); }
    const Sprite* GetRuleSprite(std::string_view ruleId) const { return rulesSpriteList.Get(ruleId); }
    // By the name of a location, or of the icon itself.
    const Sprite* GetCityIcon(std::string_view city) const;
    const Sprite* GetAvatar(std::string_view avatarName) const;

    const Sprite* GetWeaponSprite(std::string_view weaponId) const { return Sprite::Find(weaponId); }
    const Sprite* GetTrinketSprite(std::string_view trinketId) const { return Sprite::Find(trinketId); }
    const Sprite* GetGeneralItemSprite(std::string_view spriteName) const { return Sprite::Find(spriteName); }
    const Sprite* GetTrinketEffectSprite(std::string_view iconName) const { return Sprite::Find(iconName); }
    const Sprite* GetCruxRuleSprite(std::string_view spriteName) const { return Sprite::Find(spriteName); }
    const Sprite* GetGoalBgSprite(std::string_view spriteId) const { return Sprite::Find(spriteId); }
    const Sprite* GetGoalIconSprite(std::string_view spriteId) const { return Sprite::Find(spriteId); }
    const Sprite* GetBigPopupBgSprite(std::string_view spriteId) const { return Sprite::Find(spriteId); }
    const Sprite* GetRandomHeroSprite() const { return Sprite::Get("random_hero"); }
    const Sprite* GetRandomTrinketSprite() const { return Sprite::Get("random_trinket"); }
    const Sprite* GetRandomWeaponSprite() const { return Sprite::Get("random_weapon"); }
    const Sprite* GetRandomBackground(ItemRarity rarity) const;
    const Sprite* GetStoreItemBgSprite(ItemRarity rarity) const;
    const Sprite* GetRewardSpriteFromRewardName(std::string_view rewardName) const;
    const Sprite* GetRewardSprite(const Reward& reward) const;
    const Sprite* GetWeaponEffectSprite(WeaponEffectType effect, bool forHero = false) const;
    const Sprite* GetLeagueLogoSprite(int leagueNumber) const;

    static std::filesystem::path LocalImagePath();
    // A downloaded picture is known by the last segment of its address, without the extension, for good. Empty for an
    // address that is not http or https, or that gives no plain file name.
    static std::string GetFileNameFromURL(std::string_view url);
    bool IsCachedImageDownloaded(std::string_view fileURL) { return GetLocalCachedImage(fileURL) != nullptr; }
    // From memory or the disk. The picture lasts as long as the manager.
    const Sprite* GetLocalCachedImage(std::string_view fileURL);
    // Tells, never before it returns, whether GetLocalCachedImage now has the picture.
    void StartDownloadImage(std::string imageURL, Delegate<void(bool)> downloadFinished);
    static void SaveLocalImage(std::string_view spriteName, std::string_view imageData);

    FIELDS(skillSpriteList, rulesSpriteList, citiesSpriteList, avatarSpriteList, heroSpriteList)

private:
    Routine FetchImage(std::string url, Delegate<void(bool)> downloadFinished);
    const Sprite* DecodeAndKeep(const std::string& name, std::string_view bytes);

    SpriteList skillSpriteList;
    SpriteList rulesSpriteList;
    SpriteList citiesSpriteList;
    SpriteList avatarSpriteList;
    SpriteList heroSpriteList;
    OrderedSet<std::string> ongoingDownloadsDict;
    OrderedMap<std::string, std::shared_ptr<const Texture>> cachedDownloadedSprites;
};
