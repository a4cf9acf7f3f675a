/*
 * Converts a rarity key to its dog tag rate from the tuning variables, and sets or locates the
 * shard picture.
 */
#include "heroes/screens/shards/HeroProgressBar.h"

#include "engine/ui/Image.h"
#include "state/tuning/GameVars.h"

REGISTER_COMPONENT(HeroProgressBar)

int HeroProgressBar::DogTagsPerShard(std::string_view rarity) {
    // Keys match in full, digit included: a plain "Rare" falls through to 0.
    if (rarity == "1Common") return GameVars::convertCommonToDogTags;
    if (rarity == "2Rare") return GameVars::convertRareToDogTags;
    return rarity == "3Epic" ? GameVars::convertEpicToDogTags.Value() : 0;
}

void HeroProgressBar::SetHeroShardImage(const Sprite* heroSprite) {
    heroShardImageRef->SetSprite(heroSprite);
}

Vec3 HeroProgressBar::GetShardImagePosition() const {
    return heroShardImageRef->transform().position();
}
