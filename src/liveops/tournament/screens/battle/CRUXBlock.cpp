/*
 * Puts up the board with the rule texts and blows it up on request. Enabling restores texts and
 * pose, so the same board can serve again. StartGame stores the action and plays the explosion;
 * the animation's event, not its end, runs the action, and the end hides the board.
 */
#include "liveops/tournament/screens/battle/CRUXBlock.h"

#include "battle/effects/EffectsManager.h"
#include "core/locale/Locale.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "engine/text/WorldLabel.h"
#include "liveops/tournament/CruxUpgradeInfo.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(CRUXBlock)

void CRUXBlock::OnEnable() {
    title->SetText(Locale::GetString("String_cx_board_title"));
    description->SetText(fmt::format("- {}\n- {}\n- {}", rule1->TagText(), rule2->TagText(), rule3->TagText()));
    start->SetText(Locale::GetString("String_cx_board_start"));
    ShowTexts(true);
    // Drops the explosion left from the last start, so the board stands whole again.
    skeleton->state().ClearTracks();
    skeleton->SetToSetupPose();
}

void CRUXBlock::ShowTexts(bool shown) {
    for (WorldLabel* text : {title.get(), description.get(), start.get()}) text->gameObject().SetActive(shown);
}

void CRUXBlock::StartGame(Callback onExplosion) {
    constexpr Vec3 kBlastOffset{0, 4, 11};
    constexpr float kBlastScale = 15;
    onStartGame = std::move(onExplosion);
    const auto blast = EffectsManager::instance()->PlayEffect(particles, transform().position() + kBlastOffset);
    blast->transform().SetLocalScale(Vec3(kBlastScale));
    ShowTexts(false);
    const TrackRef track = skeleton->state().SetAnimation(0, "start_explosion", false);
    track->onEvent.Add(this, &CRUXBlock::ProcessEvent);
    track->onComplete.Add(this, &CRUXBlock::OnAnimationEnd);
}

void CRUXBlock::ProcessEvent(TrackRef, const AnimationEvent& event) {
    if (event.name != "EXPLOSION") return;
    SoundManager::instance()->PlaySoundEffect("prop_explode");
    // The member is emptied before the action runs, so the action may itself set a new one.
    std::exchange(onStartGame, {})();
}
