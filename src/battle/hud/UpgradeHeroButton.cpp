#include "battle/hud/UpgradeHeroButton.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/hud/HeroHolderMenu.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/roster/HeroData.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/model/MissionManager.h"
#include "ui/sound/SoundManager.h"
#include "ui/theme/ThemeManager.h"

REGISTER_COMPONENT(UpgradeHeroButton)
REGISTER_ACTIONS(UpgradeHeroButton, PointerDown, PointerUp)

namespace {

constexpr int kLastStepOfLevel = 9;
constexpr Color kLevelTitleColor{149 / 255.f, 65 / 255.f, 0, 1};
constexpr Color kStepTitleColor{70 / 255.f, 62 / 255.f, 2 / 255.f, 1};

// In seconds. Once the wait is at its shortest, purchases come in batches that grow with the square of the hold.
constexpr float holdPressDetectionThreshold = 0.5f;
constexpr float waitTimeStep = 0.01f;
constexpr float minWaitTime = 0.001f;
constexpr float sumOfSeries = 0.49995f;
constexpr float timeToMinWaitTime = holdPressDetectionThreshold + sumOfSeries;
constexpr int kLargestBatch = 20;
// A held button would otherwise run its sounds together into a buzz.
constexpr float kSecondsBetweenSounds = 0.13f;

constexpr Vec3 kTitlePlace{0, 25.6f, 0};
constexpr Vec3 kCostPlace{27.01f, -19.1f, 0};
constexpr Vec3 kGoldIconPlace{-53.4f, -19.1f, 0};
constexpr Vec3 kPressedOffset{0, -4.1f, 0};

}  // namespace

void UpgradeHeroButton::OnCreate() {
    upgradeButton = GetComponent<Button>();
    NotificationCenter::AddObserver({this, &UpgradeHeroButton::HeroRevived}, "HeroRevived");
    NotificationCenter::AddObserver({this, &UpgradeHeroButton::InvalidateCache}, "InvalidateCache");
    SetPressedLayout(false);
}

void UpgradeHeroButton::OnUpdate() {
    if (!HasHero()) return;
    ShowAffordable(IsAffordable());
    if (upgradeButton->interactable() && startTime != 0) RepeatWhileHeld();

    const UITheme::BaseColors& theme = ThemeManager::Instance().currentTheme.baseColors;
    const Color affordable = CompletesLevel() ? theme.heroGameplayCostLevelup : theme.heroGameplayCostNormal;
    background->SetColor(upgradeButton->interactable() ? affordable : theme.heroGameplayCostDisabled);
}

void UpgradeHeroButton::InitButton() {
    if (!HasHero()) return;
    // The card may be set up before it has ever been on the screen.
    upgradeButton = GetComponent<Button>();
    SetUpgradeButtonTextAndIcon();
    upgradeButton->RemoveAllListeners();
    upgradeButton->AddListener(this, &UpgradeHeroButton::UpgradeHero);
    ShowAffordable(IsAffordable());
}

void UpgradeHeroButton::SetUpgradeButtonTextAndIcon() {
    if (!HasHero()) return;
    upgradeCost = heroHolderMenu->hero->GetUpgradeCost();
    if (upgradeCost == GVNumber::Zero) {
        buttonCostText->SetText(Locale::GetString("String_free") + "!");
    } else {
        MetagameTMPExtensions::SetGVNumber(*buttonCostText, upgradeCost);
    }

    const std::string title =
        CompletesLevel() ? Locale::GetString("String_grit_up") + "!" : Locale::GetString("String_Upgrade");
    enabledButtonTitle->SetText(title);
    enabledButtonTitle->SetColor(CompletesLevel() ? kLevelTitleColor : kStepTitleColor);

    const bool locked = MissionManager::CurrentMission()->gameMode() == GameMode::Crux;
    desabledButtonTitle->SetText(locked ? Locale::GetString("String_locked") : title);
    buttonCostText->gameObject().SetActive(!locked);
    goldIcon->gameObject().SetActive(!locked);
}

void UpgradeHeroButton::UpgradeHero() {
    if (!HasHero()) return;
    heroHolderMenu->hero->Upgrade();
    heroHolderMenu->UpdateData();
    if (Time::unscaledNow() - soundTime < kSecondsBetweenSounds) return;
    soundTime = Time::unscaledNow();
    SoundManager::instance()->PlaySound("ui_updgrade");
}

void UpgradeHeroButton::PointerDown() {
    if (upgradeButton->interactable() && upgradeButton->enabled()) SetPressedLayout(true);
    startTime = Time::now();
}

void UpgradeHeroButton::PointerUp() {
    SetPressedLayout(false);
    startTime = 0;
    waitTime = waitTimeStart;
}

void UpgradeHeroButton::HeroRevived(const Notification& note) {
    if (HasHero() && note.sender.As<Hero>() == heroHolderMenu->hero.get()) upgradeButton->SetInteractable(true);
}

void UpgradeHeroButton::InvalidateCache(const Notification&) {
    SetUpgradeButtonTextAndIcon();
}

bool UpgradeHeroButton::HasHero() const {
    return heroHolderMenu->hero && heroHolderMenu->hero->data && MissionManager::CurrentMission();
}

bool UpgradeHeroButton::IsAffordable() const {
    return InventoryManager::instance()->GetCurrentGold() >= upgradeCost;
}

bool UpgradeHeroButton::CompletesLevel() const {
    return heroHolderMenu->hero->data->heroLevelIncrement() == kLastStepOfLevel;
}

void UpgradeHeroButton::ShowAffordable(bool affordable) {
    if (!affordable && upgradeButton->interactable()) SetPressedLayout(false);
    upgradeButton->SetInteractable(affordable);
    enabledButtonTitle->gameObject().SetActive(affordable);
    desabledButtonTitle->gameObject().SetActive(!affordable);
}

void UpgradeHeroButton::SetPressedLayout(bool pressed) {
    const Vec3 offset = pressed ? kPressedOffset : Vec3(0);
    enabledButtonTitle->transform().SetLocalPosition(kTitlePlace + offset);
    buttonCostText->transform().SetLocalPosition(kCostPlace + offset);
    goldIcon->transform().SetLocalPosition(kGoldIconPlace + offset);
}

void UpgradeHeroButton::RepeatWhileHeld() {
    const double now = Time::now();
    const auto held = static_cast<float>(now - startTime);
    if (held <= holdPressDetectionThreshold || now - repeatTime <= waitTime) return;
    waitTime = std::max(waitTime - waitTimeStep, minWaitTime);
    repeatTime = now;

    const float ramp = held - timeToMinWaitTime + 1;
    const int batch = waitTime == minWaitTime ? std::clamp(Math::TruncateToInt(ramp * ramp), 1, kLargestBatch) : 1;
    for (int bought = 0; bought < batch && IsAffordable(); ++bought) UpgradeHero();
    ShowAffordable(IsAffordable());
}
