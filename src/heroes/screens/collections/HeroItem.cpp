/*
 * Draws a hero's card and redraws it when the hero's cached values go stale. SetData fills the
 * whole card and clears the invalid flag; an InvalidateCache notification only sets that flag, and
 * the next OnUpdate draws, so several notifications between two updates cost one redraw. The badge
 * for offline work and the jump to the map both look for a mine first and for a mission after
 * that.
 */
#include "heroes/screens/collections/HeroItem.h"

#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/screens/page/HeroMenu.h"
#include "missions/idle/OfflineProgressionManager.h"
#include "missions/map/Locations.h"
#include "missions/map/MapManager.h"
#include "missions/mines/MiningManager.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/MissionManager.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(HeroItem)
REGISTER_ACTIONS(HeroItem, ShowHeroTab, GoToHeroLocation)

namespace {

constexpr Color kLockedPortraitColor = Color::FromRgb(0x646464);

// Null when the hero's attached mission is not among the mines, so the result also answers whether
// the hero is mining. The caller does not own the pointer.
const BaseMission* MineOf(const HeroData& hero) {
    return MiningManager::instance()->miningMissions.ValueOr(hero.attachedToMission(), nullptr).get();
}

}  // namespace

void HeroItem::OnCreate() {
    goToHeroLocationButton->gameObject().SetActive(false);
    NotificationCenter::AddObserver({this, &HeroItem::HandleCacheInvalidationEvent}, "InvalidateCache");
}

void HeroItem::OnUpdate() {
    // The flag starts out true, so the test of heroData keeps a card that was never filled, or was
    // emptied, from drawing.
    if (invalid && heroData) SetData(*heroData);
}

void HeroItem::HandleCacheInvalidationEvent(const Notification& notification) {
    const Object* sender = notification.sender.As<Object>();
    // A notification without a usable sender concerns every card. With one, only the card showing
    // that very hero is marked.
    if (!sender || sender == heroData.get()) invalid = true;
}

void HeroItem::SetData(HeroData& hero) {
    const bool owned = hero.IsHeroUnlocked(true);
    const SpriteManager& sprites = *SpriteManager::instance();
    // Set before the helpers at the end, which read heroData and not the parameter.
    heroData = &hero;
    invalid = false;
    content->gameObject().SetActive(true);
    arrow->SetActive(hero.CanEvolve());
    heroName->SetText(Locale::GetString(hero.id()));
    power->SetText(std::to_string(hero.GetHeroPower()));
    power->gameObject().parent()->SetActive(owned);
    lockObject->SetActive(!owned);
    heroImage->SetSprite(sprites.GetHeroItemSprite(hero.id()));
    heroImage->SetColor(owned ? Colors::kWhite : kLockedPortraitColor);
    heroImage->SetGreyscale(!owned);
    classImage->SetSprite(sprites.GetGeneralItemSprite(fmt::format("class_{}", EnumName(hero.heroClass()))));
    // An entry of colorData belongs to a rarity when its button sprite bears the rarity's name.
    // Without a match the index is negative and the background sprite stays as it is.
    const int style =
        colorData.FindIndex([&](const GeneralItemData& each) { return each.buttonSprite->name() == hero.rarity(); });
    if (style >= 0) content->SetSprite(colorData[style].backgroundSprite);
    ShowStars(owned);
    DisplayShardsProgress();
    UpdateOfflineIndicator();
}

// Clearing heroData also turns off OnUpdate and both tap actions, which test it before they do
// anything.
void HeroItem::SetEmpty() {
    heroData = nullptr;
    content->gameObject().SetActive(false);
}

// An owned hero shows the stars it has, a locked one the stars needed to unlock it, in the locked
// sprite. With a count of 3 and five slots, slots 0 to 2 are active and 3 and 4 are hidden.
void HeroItem::ShowStars(bool owned) {
    const int count = owned ? heroData->stars() : heroData->unlockRequiredStars();
    const Sprite* star = SpriteManager::instance()->GetGeneralItemSprite(owned ? "Star" : "Star_locked");
    for (int slot = 0; slot < stars.count(); ++slot) {
        stars[slot]->gameObject().SetActive(slot < count);
        stars[slot]->SetSprite(star);
    }
}

void HeroItem::DisplayShardsProgress() {
    const HeroShardProgres progress = HeroesManager::instance()->GetHeroShardProgress(*heroData);
    const char* fill = heroData->IsHeroUnlocked() ? "progressBar" : "progressbar_yellow";
    progressFiller->SetSprite(SpriteManager::instance()->GetGeneralItemSprite(fill));
    progressFiller->SetFillAmount(progress.progressAmount());
    // A maxed-out hero has no next goal to count towards, so a single word replaces the numbers.
    // Otherwise 30 shards of 50 end the label in "30/50".
    if (progress.isHeroMaxedOut) return shards->SetText(Utf8::ToUpper(Locale::GetString("String_Max")));
    shards->SetText(fmt::format("{} {}/{}", Locale::GetString("String_Shards"), progress.cumulatedShards,
                                progress.unlockRequiredShards));
}

void HeroItem::UpdateOfflineIndicator() {
    // A card that is inactive in the hierarchy gets no sprite and skips the mission lookups. The
    // button follows the sprite, so it can be tapped only while there is a badge.
    const Sprite* sprite = gameObject().activeInHierarchy() ? OfflineSprite() : nullptr;
    goToHeroLocationButton->gameObject().SetActive(sprite != nullptr);
    offlineIndicator->SetSprite(sprite);
}

const Sprite* HeroItem::OfflineSprite() const {
    if (MineOf(*heroData)) return offlineMining;
    Mission* mission = MissionManager::FindMission(heroData->attachedToMission());
    if (!mission || !mission->started() || mission->finished()) return nullptr;
    const auto progress = mission->GetOfflineProgression(Mission::GetOfflineProgressionOptions::CurrentProgress);
    const int most = MissionManager::instance()->GetMaxLevelCountOffline(*mission);
    // Tested before the speedup: with a limit of 10 levels, a count of 10 shows the blocked sprite
    // even while a speedup is active.
    if (progress.levelCount >= most) return offlineBlockedSprite;
    const bool spedUp = OfflineProgressionManager::instance()->speedupStatus == ZeppelinSpeedupStatus::SpeedupActive;
    return spedUp ? offlineSpeedupSprite : offlineAdvanceSprite;
}

void HeroItem::ShowHeroTab() {
    // The index is the one HeroesMenu::cellSetup gave the card, so it refers to the list as
    // filtered and sorted there.
    if (heroData) HeroMenu::mapInstance()->ShowHeroMenu(*heroData, index, true);
}

// Does nothing when there is no map or the hero is attached to neither a mine nor a mission. The
// callback comes after the map has been focused; HeroesMenu listens to it and closes itself.
void HeroItem::GoToHeroLocation() {
    if (!heroData || !MapManager::exists()) return;
    const BaseMission* place = MineOf(*heroData);
    if (!place) place = MissionManager::FindMission(heroData->attachedToMission());
    if (!place) return;
    MapManager::instance()->locationScript->FocusMission(*place, true, true);
    GlobalCallbacks::OnGoToHeroLocation.NotifyAction();
}
