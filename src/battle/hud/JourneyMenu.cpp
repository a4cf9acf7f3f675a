#include "battle/hud/JourneyMenu.h"

#include "battle/driver/LevelManager.h"
#include "core/locale/Locale.h"
#include "engine/scene/RectTransform.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"

REGISTER_COMPONENT(JourneyMenu)

namespace {

// The rage also grows while nobody is on the field, on the map for example, and starts anew with the next wave.
bool HasOpenWave(const LevelManager& battle) {
    return !battle.activeZombies.empty();
}

std::string_view WaveTitleKey(const LevelManager& battle) {
    const bool enraged = HasOpenWave(battle) && battle.enrageMultiplier > GVNumber(1);
    if (battle.IsHordeWave()) return enraged ? "String_Horde_Enraged" : "String_Horde";
    if (battle.IsBossWave(battle.GetCurrentWave())) return enraged ? "String_Boss_Enraged" : "String_Boss";
    return enraged ? "String_Wave_Enraged" : "String_Wave";
}

void SetAnchoredX(const Label& label, float x) {
    label.rectTransform().SetAnchoredPosition({x, label.rectTransform().anchoredPosition().y});
}

}  // namespace

void JourneyMenu::OnUpdate() {
    SetJourneyTitle();
    const LevelManager& battle = *LevelManager::instance();
    const GVNumber health = std::max(battle.currentHpInWave, GVNumber::Zero);
    const bool hasWave = battle.totalHpInWave > GVNumber::Zero;
    journeyImage->SetFillAmount(hasWave ? (health / battle.totalHpInWave).ToFloat_Unsafe() : 0);
    enrageProgress->SetFillAmount(HasOpenWave(battle) ? 1 - battle.GetEnrageTimerNormalized() : 0);
    if (health == shownHealth) return;
    shownHealth = health;
    waveHpText->SetText(health.ToString());
}

void JourneyMenu::SetJourneyTitle() {
    const LevelManager& battle = *LevelManager::instance();
    const std::string_view key = WaveTitleKey(battle);
    if (key == shownTitleKey && battle.enrageMultiplier == shownMultiplier) return;
    shownTitleKey = key;
    shownMultiplier = battle.enrageMultiplier;
    waveType->SetText(Locale::GetString(key, shownMultiplier.ToString()));
}

void JourneyMenu::SetMenuAspect(bool hardMode) {
    skullLeft->SetActive(hardMode);
    skullRight->SetActive(hardMode);
    journeyBarBg->SetSprite(hardMode ? journeyBarHardSprite : journeyBarNormalSprite);
    enrageBarBg->SetSprite(hardMode ? enrageBarHardSprite : enrageBarNormalSprite);
    journeyImage->SetSprite(hardMode ? journeyProgressBarHardSprite : journeyProgressBarNormalSprite);
    rectTransform().SetWidth(hardMode ? objectHardWidth : objectNormalWidth);
    SetTextPosition(hardMode);
}

void JourneyMenu::SetTextPosition(bool hardMode) {
    const float inset = hardMode ? textAlignamentHardValue : textAlignamentNormalValue;
    SetAnchoredX(*waveType, inset);
    SetAnchoredX(*waveHpText, -inset);
}
