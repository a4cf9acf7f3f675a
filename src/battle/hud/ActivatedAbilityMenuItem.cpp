#include "battle/hud/ActivatedAbilityMenuItem.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/hud/HeroHolderMenu.h"
#include "core/locale/Locale.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/roster/HeroData.h"
#include "heroes/skills/SkillTree.h"
#include "ui/tooltips/TooltipManager.h"

REGISTER_COMPONENT(ActivatedAbilityMenuItem)
REGISTER_ACTIONS(ActivatedAbilityMenuItem, PointerDown, PointerUp)

namespace {

constexpr float kRaisedY = 116;
constexpr float kSunkY = 42.4f;
constexpr float kSlideSeconds = 0.3f;

}  // namespace

void ActivatedAbilityMenuItem::InitButton() {
    hero = heroHolderMenu->hero;
    gameObject().SetActive(hero->ability);
    switch (hero->GetHeroClass()) {
        case HeroClass::DPS: holderImage->SetSprite(backgroundDPS); break;
        case HeroClass::Support: holderImage->SetSprite(backgroundSupport); break;
        case HeroClass::Tank: holderImage->SetSprite(backgroundTank); break;
        case HeroClass::Other: break;
    }
    const Sprite* icon = hero->data->skillTree().skills[SkillTree::kAbilityIndex].icon;
    abilityImage->SetSprite(icon);
    durationImage->SetSprite(icon);
    activatedButton->RemoveAllListeners();
    status = AbilityStatus::NONE;
    showButton = true;
}

void ActivatedAbilityMenuItem::OnUpdate() {
    if (!hero || !hero->ability) return;
    const bool showButtonOld = std::exchange(showButton, !hero->IsDead());
    if (!showButton) {
        if (showButtonOld) HideForDeath();
        return;
    }
    if (hero->ability->status != status) {
        status = hero->ability->status;
        DrawStatus();
    }
    DrawTimers(*hero->ability);
    if (startTime && Time::unscaledNow() - *startTime > waitTime) ShowTooltip();
}

void ActivatedAbilityMenuItem::HideForDeath() {
    status = AbilityStatus::NONE;
    DrawStatus();
    SetRaised(false);
    fade.Kill();
    abilityImage->SetAlpha(0);
}

void ActivatedAbilityMenuItem::DrawStatus() {
    using enum AbilityStatus;
    if (status != READY) DropPress();
    activatedButton->gameObject().SetActive(status == READY);
    cooldownText->gameObject().SetActive(status == COOLDOWN);
    durationText->gameObject().SetActive(status == ACTIVE);
    durationImage->gameObject().SetActive(status == ACTIVE);
    secondsShown = -1;
    if (status != NONE && status != DISABLED) SetRaised(status != COOLDOWN);
}

void ActivatedAbilityMenuItem::SetRaised(bool raised) {
    activatedButton->SetInteractable(raised);
    move.Kill();
    fade.Kill();
    move = Tween::AnchoredMoveY(rectTransform(), raised ? kRaisedY : kSunkY, kSlideSeconds);
    fade = Tween::Fade(abilityImage, raised ? 1 : 0, kSlideSeconds);
}

void ActivatedAbilityMenuItem::DrawTimers(const ActivatedAbility& ability) {
    if (status == AbilityStatus::COOLDOWN) {
        ShowSeconds(*cooldownText, ability.GetCooldownLeft());
    } else if (status == AbilityStatus::ACTIVE) {
        ShowSeconds(*durationText, ability.GetActiveTimeLeft());
        durationImage->SetFillAmount(1 - ability.GetActiveNormalisedCooldownLeft());
    }
}

void ActivatedAbilityMenuItem::ShowSeconds(Label& label, float seconds) {
    const int whole = std::max(0, Math::RoundToInt(seconds));
    if (whole != std::exchange(secondsShown, whole)) label.SetText(std::to_string(whole));
}

void ActivatedAbilityMenuItem::ShowTooltip() {
    const SkillTreeNode& node = hero->data->skillTree().skills[SkillTree::kAbilityIndex];
    const Vec3 position = activatedButton->transform().position() + Vec3(0, Screen::size().y * 0.1f, 0);
    TooltipManager::gameplayInstance()->ShowTooltip(
        node.GetDescription(false), Utf8::ToUpper(Locale::GetString(node.titleID)), position, Screen::size().x * 0.9f);
    startTime.reset();
    isTooltipShown = true;
}

void ActivatedAbilityMenuItem::PointerDown() {
    hasPressedButton = true;
    startTime = Time::unscaledNow();
}

void ActivatedAbilityMenuItem::PointerUp() {
    const bool isTap = hasPressedButton && !isTooltipShown;
    DropPress();
    if (isTap) OnClick();
}

void ActivatedAbilityMenuItem::DropPress() {
    hasPressedButton = false;
    startTime.reset();
    if (std::exchange(isTooltipShown, false) && TooltipManager::exists())
        TooltipManager::gameplayInstance()->HideContent();
}

void ActivatedAbilityMenuItem::OnClick() {
    if (hero && hero->ability && hero->CanUseAbility()) hero->ability->Use();
}
