#include "heroes/screens/page/BestWithContainer.h"

#include "battle/combat/weapons/Weapon.h"
#include "core/enums/RewardType.h"
#include "core/locale/Locale.h"
#include "engine/base/Strings.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "rewards/popups/RewardRows.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(BestWithObject)
REGISTER_COMPONENT(BestWithContainer)

namespace {

struct Partner {
    const Sprite* sprite;
    std::string name;
    BestWithType type;
};

List<Partner> GearFor(const HeroData* hero) {
    if (!hero) return {};
    const SpriteManager& sprites = *SpriteManager::instance();
    List<Partner> gear;
    for (const std::string& id : hero->GetBestWithWeapons())
        gear.push_back({sprites.GetWeaponSprite(id), Locale::GetString(id), BestWithType::Weapon});
    for (const std::string& id : hero->GetBestWithTrinkets())
        gear.push_back({sprites.GetTrinketSprite(id), Locale::GetString(id), BestWithType::Trinket});
    return gear;
}

// For a weapon's design or a trinket's.
List<Partner> HeroFor(const auto& design) {
    const HeroData* hero = design ? HeroesManager::FindHero(design->bestWith) : nullptr;
    if (!hero) return {};
    return {Partner{SpriteManager::instance()->GetHeroItemSprite(hero->id()), Locale::GetString(hero->id()),
                    BestWithType::Hero}};
}

List<Partner> PartnersOf(RewardType type, const std::string& id) {
    if (type == RewardType::Hero) return GearFor(HeroesManager::FindHero(id));
    if (type == RewardType::Weapon) return HeroFor(WeaponsManager::instance()->GetWeapon(id));
    if (type == RewardType::Trinket) return HeroFor(TrinketsManager::GetTrinketModel(id));
    return {};
}

}  // namespace

void BestWithObject::Setup(const Sprite* sprite, std::string_view message, BestWithType bestWithType) {
    const bool isHero = bestWithType == BestWithType::Hero;
    heroImage->gameObject().SetActive(isHero);
    weaponTrinketImage->gameObject().SetActive(!isHero);
    (isHero ? heroImage : weaponTrinketImage)->SetSprite(sprite);
    title->SetText(message);
}

void BestWithContainer::SetupBestWith(RewardType rewardType, const std::string& itemId) {
    const List<Partner> partners = PartnersOf(rewardType, itemId);
    FillRewardRows<BestWithObject>(
        *bestWithContent, *bestWithObject, partners.count(), [&](BestWithObject& entry, int i) {
            const auto& [sprite, name, type] = partners[i];
            entry.Setup(sprite, Strings::Replace(Locale::GetString("String_Works_Best"), "{X}", name), type);
        });
    bestWithContent->SetActive(!partners.empty());
    lastStop = std::max(0, partners.count() - 1);
    nextStop = 1;
    value = 0;
    autoScroll = true;
    cachedWaitTime = waitTimeBeforeAutoScroll;
    scrollRect->SetAxes(lastStop > 0 ? Axes::Horizontal : Axes::None);
    scrollRect->SetHorizontalPosition(0);
}

void BestWithContainer::OnUpdate() {
    if (!autoScroll || lastStop == 0) return;
    if (cachedWaitTime > 0) {
        cachedWaitTime -= Time::delta();
        return;
    }
    value = Math::MoveTowards(value, scrollTarget(), Time::delta() / (autoScrollSpeed * static_cast<float>(lastStop)));
    scrollRect->SetHorizontalPosition(value);
    if (value != scrollTarget()) return;
    cachedWaitTime = waitTimeBeforeAutoScroll;
    if (nextStop++ < lastStop) return;
    nextStop = 0;
    value = 0;
}

// It slides to the nearest stop on the side of the one that it was heading for.
void BestWithContainer::Resume() {
    if (lastStop == 0) return;
    autoScroll = true;
    cachedWaitTime = 0;
    value = std::clamp(scrollRect->horizontalPosition(), 0.f, 1.f);
    const float stops = value * static_cast<float>(lastStop);
    nextStop = Math::TruncateToInt(value >= scrollTarget() ? std::floor(stops) : std::ceil(stops));
}
