/*
 * Fills a hero's card, decides what a tap on it does, and shows why he is unavailable. SetData
 * comes first: it stores the hero and the raid and battle flags that the other methods read, and
 * clears old tap actions and the old countdown. A SetButton method and a lock or Unlock then
 * complete the card. The raid countdown runs as a routine driven by restsUntil, which outlives the
 * routine when the card is hidden.
 */
#include "heroes/screens/picker/HeroChooseItem.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/GuildsRaidsManager.h"
#include "heroes/gear/TrinketInstance.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/roster/HeroData.h"
#include "heroes/screens/equip/EquipOnHero.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/screens/picker/HeroPicker.h"
#include "liveops/tournament/screens/CRUXMenu.h"
#include "liveops/tournament/screens/team/CRUXHeroSelectionScreen.h"
#include "liveops/towers/TowersManager.h"
#include "missions/mines/MiningManager.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/MissionManager.h"
#include "ui/menus/MenuController.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/buttons/OnButtonHoldWrapper.h"

REGISTER_COMPONENT(HeroChooseItem)
REGISTER_ACTIONS(HeroChooseItem, ShowHeroInventory)

namespace {

constexpr Color colorLockedReason = Color::FromRgb(0xFAEB27);

// Gives nothing for an ordinary mission or mine, and GetLockedReason then falls back on its own
// name for the place.
std::optional<std::string> TowerOrRaidTitle(const BaseMission& mission) {
    if (mission.IsInTower()) return Locale::GetString(TowersManager::instance()->GetTowerTitle(mission.gameMode()));
    if (mission.gameMode() == GameMode::Raid) return Locale::GetString("String_GuildRaid");
    return std::nullopt;
}

}  // namespace

void HeroChooseItem::SetData(HeroData& hero, bool forRaid, bool inBattle) {
    data = &hero;
    isRaid = forRaid;
    inGame = inBattle;
    content->gameObject().SetActive(true);
    power->SetText(std::to_string(hero.GetHeroPower()));
    heroClass->SetSprite(
        SpriteManager::instance()->GetGeneralItemSprite(fmt::format("class_{}", EnumName(hero.heroClass()))));
    heroImage->SetSprite(SpriteManager::instance()->GetHeroItemSprite(hero.id()));
    heroName->SetText(Locale::GetString(hero.id()));
    ShowStars();
    const int style =
        colorData.FindIndex([&](const GeneralItemData& each) { return each.buttonSprite->name() == hero.rarity(); });
    // A rarity without a matching style leaves the previous background in place.
    if (style >= 0) content->SetSprite(colorData[style].backgroundSprite);
    // Without this a reused card would go on counting down the former hero's rest. The ordinary
    // lock is not touched here, so Lock or Unlock has to settle it.
    StopCountdown();
    lockedRaid->SetActive(false);
    button->RemoveAllListeners();
}

void HeroChooseItem::ShowStars() {
    const bool owned = data->IsHeroUnlocked(true);
    // An unowned hero shows the stars needed to unlock him, with the locked sprite: if he needs 3
    // and the card has 5, three appear and two are hidden.
    const int count = owned ? data->stars() : data->unlockRequiredStars();
    const Sprite* star = SpriteManager::instance()->GetGeneralItemSprite(owned ? "Star" : "Star_locked");
    for (int index = 0; index < stars.count(); ++index) {
        stars[index]->gameObject().SetActive(index < count);
        stars[index]->SetSprite(star);
    }
}

void HeroChooseItem::SetEmpty() {
    content->gameObject().SetActive(false);
}

void HeroChooseItem::SetButton(HeroData& hero, bool equipOnHeroScreen) {
    // An empty callback means that no screen wants the tap, so no listener is added.
    if (Callback action = TapActionFor(hero, equipOnHeroScreen)) button->AddListener(std::move(action));
}

Callback HeroChooseItem::TapActionFor(HeroData& tapped, bool equipOnHeroScreen) const {
    const Ref<HeroData> hero = &tapped;
    const auto selectOn = [hero](auto screen) { return Callback(screen, [=] { screen->SelectedHero(*hero); }); };
    // The order sets the priority: the equip screen, then the popup for a hero resting after a
    // raid, then an open picker, then the tournament's selection. The choice is made when the
    // button is set up, not on the tap, so a rest that ends later does not change an action
    // already attached.
    if (equipOnHeroScreen) return selectOn(MenuController::instance()->GetEquipOnHeroMenu(inGame));

    const Ref<CRUXHeroSelectionScreen> tournament =
        CRUXMenu::exists() ? CRUXMenu::instance()->chooseHeroesMenu : nullptr;
    const bool inTournament = tournament && tournament->IsContentActive();
    if (isRaid && !inTournament && GuildsRaidsManager::instance()->IsHeroInCooldown(hero->id()))
        return [hero] { GuildsRaidsManager::instance()->ShowHeroCooldownPopup(*hero); };
    if (HeroPicker* picker = HeroPicker::OnScreen()) return selectOn(picker);
    return inTournament ? selectOn(tournament) : Callback();
}

void HeroChooseItem::SetButtonForWeapon(const WeaponData& weapon) {
    // Only the slot is captured, not the weapon. What the hero wears there is looked up on the
    // tap, so a change of gear in between is respected.
    button->AddListener(this, [this, slot = weapon.slot()] {
        MenuController::instance()->GetEquipOnHeroMenu(inGame)->SelectedWeapon(*data, data->GetEquippedWeapon(slot));
    });
}

void HeroChooseItem::SetButtonForTrinket(const TrinketInstance& trinket) {
    button->AddListener(this, [this, slot = trinket.GetTrinketType()] {
        TrinketInstance* worn = slot == TrinketType::Invalid ? nullptr : data->GetEquippedTrinketOnSlot(slot);
        MenuController::instance()->GetEquipOnHeroMenu(inGame)->SelectedTrinket(*data, worn);
    });
}

std::string HeroChooseItem::GetLockedReason(std::string_view missionId) {
    // Missions are tried before mines, and an id known to neither is returned unchanged.
    if (const Mission* mission = MissionManager::FindMission(missionId)) {
        const std::optional<std::string> title = TowerOrRaidTitle(*mission);
        return title ? *title : mission->LocalizedLocation();
    }
    if (const auto mine = MiningManager::instance()->miningMissions.ValueOr(missionId, nullptr)) {
        const std::optional<std::string> title = TowerOrRaidTitle(*mine);
        return title ? *title : Locale::GetString(missionId);
    }
    return std::string(missionId);
}

void HeroChooseItem::Lock(std::string_view missionId) {
    const bool owned = data->IsHeroUnlocked(true);
    // Not being owned outweighs the mission: the id is then ignored, the reason turns white and
    // the power is hidden.
    ShowLock(owned ? GetLockedReason(missionId) : Locale::GetString("String_Not_Owned"), owned);
}

void HeroChooseItem::LockBecauseOfStars(int starNumber) {
    ShowLock(Locale::GetString("String_x_star_needed", starNumber), true);
}

void HeroChooseItem::ShowLock(std::string_view reason, bool owned) {
    lockedReason->SetText(reason);
    lockedReason->SetColor(owned ? colorLockedReason : Colors::kWhite);
    powerHolder->SetActive(owned);
    locked->SetActive(true);
}

void HeroChooseItem::Unlock() {
    locked->SetActive(false);
    lockedRaid->SetActive(false);
    powerHolder->SetActive(true);
}

void HeroChooseItem::LockRaidCooldown(int64_t time) {
    // Ends a countdown that is still running, so two routines never write to the same label.
    StopCountdown();
    restsUntil = DateTime::FromBinary(time);
    lockedReasonRaidText->SetColor(colorLockedReason);
    powerHolder->SetActive(true);
    lockedRaid->SetActive(true);
    // A hidden card starts no routine here; since restsUntil is already set, OnEnable starts it
    // later.
    if (gameObject().activeInHierarchy()) countdown = StartRoutine(CountDown());
}

// The squad filter hides cards, which stops their routines.
void HeroChooseItem::OnEnable() {
    // The end date is kept rather than the seconds left, so the time spent hidden is accounted
    // for.
    if (restsUntil) countdown = StartRoutine(CountDown());
}

void HeroChooseItem::StopCountdown() {
    countdown.Stop();
    restsUntil.reset();
}

Routine HeroChooseItem::CountDown() {
    // Even a rest that is already over ends a frame later, so the manager is not called from
    // within LockRaidCooldown or OnEnable.
    co_await NextFrame();
    while (true) {
        // The cast drops fractions: 1.5 seconds show as 1, and a second later 0.5 becomes 0 and
        // ends the loop.
        const auto secondsLeft = static_cast<int64_t>((*restsUntil - TimerUtility::CurrentTime()).totalSeconds());
        lockedReasonRaidText->SetText(TimerUtility::FormatSeconds(secondsLeft, false));
        if (secondsLeft < 1) break;
        co_await Seconds(1);
    }
    // Cleared before the manager is told, so that enabling the card again does not restart a
    // finished countdown.
    restsUntil.reset();
    GuildsRaidsManager::instance()->RemoveHeroCooldown(data->id());
    GuildsRaidsManager::instance()->OnHeroCooldownDone();
}

void HeroChooseItem::ShowHeroInventory() {
    // The card can be held before SetData has given it a hero.
    if (data) HeroMenu::mapInstance()->ShowHeroMenu(*data, 0, false);
}

void HeroChooseItem::DisableShowInventory() {
    button->gameObject().GetComponent<OnButtonHoldWrapper>()->DisableAction();
}
