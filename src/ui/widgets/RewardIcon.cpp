/*
 * Draws a reward as an icon with its amount, background and tag, and lets its button open a
 * tooltip. SetupRewardGraphics does this at once, while SetupRewardGraphicsOnEnable stores the
 * same call for OnEnable to run. Draw sets the tag, then the sprites, and places the icon last.
 * The event text found while the tag is set up stays in additionalTooltip, where the button's
 * listeners read it when pressed. RewardIconClaimStatus marks a claimed reward by a tint and, if
 * asked, an image.
 */
#include "ui/widgets/RewardIcon.h"

#include "battle/combat/weapons/Weapon.h"
#include "battle/powerups/PowerupsManager.h"
#include "core/locale/Locale.h"
#include "core/numbers/NumberFormatter.h"
#include "core/util/CommonUtils.h"
#include "engine/base/Strings.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "liveops/events/EventsManager.h"
#include "rewards/model/Reward.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/tooltips/TooltipManager.h"

REGISTER_COMPONENT(RewardIconTag)
REGISTER_COMPONENT(RewardIcon)
REGISTER_COMPONENT(RewardIconClaimStatus)

namespace {

constexpr Vec3 kWeaponTilt{0, 0, 30};
// Pixels by which a tooltip with an x of its own sits lower.
constexpr float kCentredTooltipDrop = 50;

bool IsGear(const Reward& reward) {
    return reward.rewardType == RewardType::Weapon || reward.rewardType == RewardType::Trinket;
}

// Null unless the reward is a hero or gear that has yet to be drawn.
const Sprite* MysterySprite(const Reward& reward) {
    if (!reward.IsRewardRandom()) return nullptr;
    switch (reward.rewardType) {
        case RewardType::Hero: return SpriteManager::instance()->GetRandomHeroSprite();
        case RewardType::Weapon: return SpriteManager::instance()->GetRandomWeaponSprite();
        case RewardType::Trinket: return SpriteManager::instance()->GetRandomTrinketSprite();
        default: return nullptr;
    }
}

// Trinkets are tried first, then weapons. An id that neither knows is taken for a rarity itself,
// as with gear that has yet to be drawn.
std::string GearRarity(const std::string& id) {
    if (const TrinketModel* trinket = TrinketsManager::GetTrinketModel(id)) return trinket->rarity;
    const Ref<Weapon> weapon = WeaponsManager::instance()->GetWeapon(id);
    return weapon ? weapon->rarity : id;
}

// For parts that a layout may leave out; a null one is passed over.
void ShowIfSet(Component* part, bool shown) {
    if (part) part->gameObject().SetActive(shown);
}

std::string RewardTooltipTitle() {
    return Locale::GetString("String_Reward") + ":";
}

}  // namespace

std::string RewardIcon::GetRewardString(const Reward& reward) {
    switch (reward.rewardType) {
        case RewardType::Powerup:
            return Locale::GetString("String_minutes_short",
                                     PowerupsManager::GetDurationForPowerupType(reward.GetPrimaryTag()));
        case RewardType::RuleSlotUnlock: return Locale::GetString("String_rule_slot");
        case RewardType::Gold: return reward.GetGoldValue().ToString();
        // A single item shows no number. The test comes before the fraction is cut off: 1 gives an
        // empty text, 1.5 gives 1 and 2.9 gives 2.
        default: return reward.value <= 1 ? "" : NumberFormatter::FormatLong(Math::TruncateToLong(reward.value));
    }
}

void RewardIcon::SetupRewardGraphics(std::shared_ptr<Reward> reward, bool i_allowBackgroundNull,
                                     TooltipManager* tooltipManager, bool showValue) {
    // Cancels a setup that still waits for OnEnable, so that it cannot draw over this one later.
    // This happens for a null reward too, which otherwise leaves the icon as it is.
    setRewardOnEnable = nullptr;
    if (!reward) return;
    Guard([&] {
        Draw(*reward, i_allowBackgroundNull, showValue);
        tooltipManagerInstance = tooltipManager;
        SetupRewardTooltip(reward, Screen::width() / 2);
    });
}

void RewardIcon::SetupRewardGraphicsOnEnable(std::shared_ptr<Reward> reward, bool i_allowBackgroundNull,
                                             TooltipManager* tooltipManager, bool showValue) {
    // The captured pointer shares the reward, and so keeps it alive until the icon is enabled.
    setRewardOnEnable = [=, this, manager = Ref(tooltipManager)] {
        SetupRewardGraphics(reward, i_allowBackgroundNull, manager, showValue);
    };
}

// What an earlier reward left behind is cleared before the stored setup runs. The other way round,
// the tag and event text that the setup has just made would be lost.
void RewardIcon::OnEnable() {
    ShowIfSet(rewardTagRef, false);
    ShowIfSet(descriptionText, false);
    additionalTooltip.clear();
    setRewardOnEnable();
}

void RewardIcon::OnDisable() {
    if (rewardButton) rewardButton->RemoveListener(this, &RewardIcon::OnToolTipPressed);
}

void RewardIcon::Draw(const Reward& reward, bool allowBackgroundNull, bool showValue) {
    const SpriteManager& sprites = *SpriteManager::instance();
    SetupSpecialTag(reward);
    if (const Sprite* mystery = MysterySprite(reward)) {
        SetupRewardIconAndValueInternal(mystery, GetRewardString(reward), showValue);
        if (background) background->SetSprite(sprites.GetRandomBackground(reward.GetRewardRarity()));
    } else {
        // Must come before SetupRewardBackground, which then finds no background to work on.
        // Weapons and trinkets keep theirs, since it shows their rarity.
        if (allowBackgroundNull && !IsGear(reward)) DropBackground();
        SetupRewardIconAndValueInternal(sprites.GetRewardSprite(reward), GetRewardString(reward), showValue);
        SetupRewardBackground(reward);
    }
    // Comes after the sprite is set, because a pair of handguns copies it from the icon.
    PlaceIcon(reward);
}

void RewardIcon::SetupRewardIconAndValueInternal(const Sprite* rewardSprite, std::string_view rewardText,
                                                 bool showValue) {
    // Hidden at each drawing; PlaceIcon shows it again for a pair of handguns.
    ShowIfSet(iconDual, false);
    icon->gameObject().SetActive(rewardSprite);
    rewardNumber->gameObject().SetActive(rewardSprite);
    if (!rewardSprite) return;
    icon->SetSprite(rewardSprite);
    rewardNumber->SetText(rewardText);
    // Switches the label itself and not its object, which follows the sprite. The text is set even
    // when it is not shown.
    rewardNumber->SetEnabled(showValue);
}

void RewardIcon::SetupRewardBackground(const Reward& reward) {
    ShowIfSet(background, IsGear(reward));
    if (!background || !IsGear(reward)) return;
    // Trinkets share the tiles of the weapons, so the name starts with "weapon_" for both. If
    // there is no such tile, the background keeps the sprite it has.
    const Sprite* tile =
        SpriteManager::instance()->GetGeneralItemSprite("weapon_" + GearRarity(reward.GetPrimaryTag()));
    if (tile) background->SetSprite(tile);
}

void RewardIcon::DisableBackgroundIfEmpty() {
    if (background && !background->sprite()) DropBackground();
}

// Forgets the background as well as hiding it, so later drawings on this icon skip their
// background steps.
void RewardIcon::DropBackground() {
    ShowIfSet(std::exchange(background, nullptr), false);
}

void RewardIcon::PlaceIcon(const Reward& reward) {
    // A trinket takes its own place only if it is already drawn and the layout has such a place.
    // Otherwise it goes on to the original position, like the rest.
    if (reward.rewardType == RewardType::Trinket && !reward.IsRewardRandom() && trinketIconPosition) {
        return CommonUtils::CopyRectTransform(icon->rectTransform(), *trinketIconPosition);
    }
    if (!originalIconPos) return;
    CommonUtils::CopyRectTransform(icon->rectTransform(), *originalIconPos);
    const bool isWeapon = reward.rewardType == RewardType::Weapon;
    // Others get zero angles, so that the tilt of a weapon shown earlier does not stay.
    icon->transform().SetLocalEulerAngles(isWeapon ? kWeaponTilt : Vec3());

    const Ref<Weapon> weapon = isWeapon ? WeaponsManager::instance()->GetWeapon(reward.GetPrimaryTag()) : nullptr;
    // The second image is for a pair of handguns only. It shows the same sprite at the same tilt.
    if (!weapon || weapon->weaponType != "Dual Handgun" || !iconDual) return;
    iconDual->SetSprite(icon->sprite());
    iconDual->gameObject().SetActive(true);
    iconDual->transform().SetLocalEulerAngles(kWeaponTilt);
}

void RewardIcon::SetupSpecialTag(const Reward& reward) {
    additionalTooltip = EventsManager::GetEventSpecialItemTooltip(reward.GetPrimaryTag());
    const bool isEventItem = !additionalTooltip.empty();
    if (isEventItem && rewardTagTitle) rewardTagTitle->SetText(Locale::GetString("String_event_item_tag"));
    // An event item wins over a ribbon: SetupRibbon is then not called at all, and cannot replace
    // the title set above.
    ShowIfSet(rewardTagRef, isEventItem || SetupRibbon(reward));
}

bool RewardIcon::SetupRibbon(const Reward& reward) {
    const RibbonType ribbon = GetRibbonTypeByRewardType(reward);
    if (ribbon == RibbonType::Raid && rewardTagTitle) rewardTagTitle->SetText(Locale::GetString("String_Raids"));
    return ribbon != RibbonType::None;
}

RibbonType RewardIcon::GetRibbonTypeByRewardType(const Reward& reward) {
    switch (reward.rewardType) {
        case RewardType::Hero: return HeroesManager::instance()->GetRibbonType(reward.GetPrimaryTag());
        case RewardType::Weapon: return WeaponsManager::instance()->GetRibbonType(reward.GetPrimaryTag());
        case RewardType::Trinket: return TrinketsManager::GetRibbonType(reward.GetPrimaryTag());
        default: return RibbonType::None;
    }
}

// The second part is the text, and "~yellow" anywhere in the whole value colours it. For example,
// "a|Bonus|~yellow" shows "Bonus" in yellow, and "a|Bonus" shows it in white. With fewer than two
// parts the label is not touched.
void RewardIcon::SetupDescriptionBelow(std::string_view val) {
    const List<std::string> parts = Strings::Split(val, "|");
    if (parts.count() < 2) return;
    descriptionText->gameObject().SetActive(true);
    descriptionText->SetText(parts[1]);
    descriptionText->SetColor(Strings::Contains(val, "~yellow") ? Colors::kYellow : Colors::kWhite);
}

void RewardIcon::SetupRewardTooltip(std::shared_ptr<Reward> reward, std::optional<float> horizontalPosition) {
    if (!reward || !rewardButton) return;
    // Clears every listener, so that repeated setups do not open several tooltips. Other code that
    // listens to this button has to add itself afterwards.
    rewardButton->RemoveAllListeners();
    rewardButton->AddListener(this, [this, reward, horizontalPosition] {
        Vec3 position = TooltipManager::Above(rewardButton->rectTransform());
        // The x is replaced and the height lowered. On a screen 1080 wide, a button whose usual
        // position is (200, 900) gets its tooltip at (540, 850). The button's place is read at the
        // press, so it may move after the setup.
        if (horizontalPosition) position = {*horizontalPosition, position.y - kCentredTooltipDrop, position.z};
        // Without a manager from the caller, the shared one is looked up at the first press and
        // then kept.
        if (!tooltipManagerInstance) tooltipManagerInstance = TooltipManager::gameplayInstance();
        tooltipManagerInstance->ShowTooltip(*reward, RewardTooltipTitle(), position, additionalTooltip);
    });
}

void RewardIcon::SetupRewardTooltip(std::string i_rewardString) {
    if (i_rewardString.empty() || !rewardButton) return;
    tooltipString = std::move(i_rewardString);
    // Removing it first keeps the handler from being added twice, and leaves the button's other
    // listeners alone. An empty string returns earlier and keeps the previous text.
    rewardButton->RemoveListener(this, &RewardIcon::OnToolTipPressed);
    rewardButton->AddListener(this, &RewardIcon::OnToolTipPressed);
}

// Serves the tooltips made from a plain string. The box stays over the button here, and is not
// moved to the middle of the screen.
void RewardIcon::OnToolTipPressed() {
    TooltipManager::gameplayInstance()->ShowTooltip(
        tooltipString, RewardTooltipTitle(), TooltipManager::Above(rewardButton->rectTransform()), additionalTooltip);
}

// `withGraphics` matters only for a claimed reward. The other case hides the claim image
// regardless.
void RewardIconClaimStatus::UpdateClaimStatus(const Reward& reward, bool withGraphics) {
    reward.rewardClaimed ? SetIconClaimed(withGraphics) : ResetIconClaimed();
}

void RewardIconClaimStatus::SetIconClaimed(bool i_withGraphics) {
    if (i_withGraphics) claimImageRef->gameObject().SetActive(true);
    Tint(claimedColor);
}

void RewardIconClaimStatus::ResetIconClaimed() {
    ShowIfSet(claimImageRef, false);
    Tint(Colors::kWhite);
}

void RewardIconClaimStatus::Tint(Color color) {
    // The list type is spelled out because the parts have different classes, and a braced list
    // needs a single one.
    for (Graphic* graphic : std::initializer_list<Graphic*>{icon, background, rewardNumber}) {
        if (graphic) graphic->SetColor(color);
    }
}
