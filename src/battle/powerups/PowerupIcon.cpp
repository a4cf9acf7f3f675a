#include "battle/powerups/PowerupIcon.h"

#include "battle/powerups/PowerupsManager.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "missions/model/MissionManager.h"
#include "ui/tooltips/TooltipManager.h"

REGISTER_COMPONENT(PowerupIcon)
REGISTER_ACTIONS(PowerupIcon, ShowTooltip)
REGISTER_COMPONENT(PowerupIconForSpeedRule)
REGISTER_COMPONENT(PowerupIconGroup)

void PowerupIcon::UpdateStatus() {
    const Powerup* powerup = PowerupsManager::GetActivePowerupOfType(powerupType);
    gameObject().SetActive(powerup != nullptr);
    if (!powerup) return;

    const int seconds = Math::TruncateToInt(powerup->GetTimeLeft().totalSeconds());
    timer->SetText(fmt::format("{:02}:{:02}", seconds / 60, seconds % 60));
    progress->SetFillAmount(powerup->GetNormalizedProgress());
}

void PowerupIcon::ShowTooltip() {
    const float value = PowerupsManager::GetValueForPowerupType(powerupType);
    const float minutes = PowerupsManager::GetDurationForPowerupType(powerupType);
    ShowTooltipWith(Locale::GetString(powerupType),
                    Locale::GetString(fmt::format("String_{}_desc", powerupType), value, minutes));
}

void PowerupIcon::ShowTooltipWith(const std::string& title, const std::string& content) const {
    TooltipManager::gameplayInstance()->ShowTooltip(content, title + ":", tooltipPos->position());
}

void PowerupIconForSpeedRule::UpdateStatus() {
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission) return;
    rule = SpeedRule::Of(*mission);
    raidMode = mission->gameMode() == GameMode::Raid;
    gameObject().SetActive(rule.isActive);
    if (rule.isActive) progress->SetFillAmount(static_cast<float>(mission->currentLevel()) / rule.lastStage);
}

void PowerupIconForSpeedRule::ShowTooltip() {
    ShowTooltipWith(
        Locale::GetString(raidMode ? "String_speed_rule_54_tooltip_title" : "String_speed_rule_tooltip_title"),
        Locale::GetString("String_speed_rule_tooltip_descr", rule.lastStage));
}

void PowerupIconGroup::OnCreate() {
    int index = 0;
    for (const std::string_view type : {PowerupType::Speed, PowerupType::Gold, PowerupType::AbilityCooldown}) {
        powerupIcons[index++]->powerupType = type;
    }
}

Routine PowerupIconGroup::Refresh() {
    while (true) {
        for (PowerupIcon* icon : powerupIcons) icon->UpdateStatus();
        co_await Seconds(1);
    }
}
