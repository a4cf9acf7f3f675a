#include "liveops/offers/pigeon/Drone.h"

#include "battle/driver/ActionPhaseCallbacks.h"
#include "battle/driver/GameTimeManager.h"
#include "battle/driver/LevelManager.h"
#include "battle/modes/RuleSet.h"
#include "battle/taps/TapIndicator.h"
#include "engine/base/Random.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/skeleton/SkeletonData.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "engine/tween/Animator.h"
#include "engine/tween/Tween.h"
#include "heroes/stats/SkillsManager.h"
#include "liveops/offers/pigeon/PigeonContentManager.h"
#include "liveops/offers/pigeon/PigeonDailyShinesSave.h"
#include "liveops/offers/pigeon/PigeonRewards.h"
#include "liveops/offers/pigeon/screens/AdPopup.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/ads/AdsManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(Drone)

namespace {

constexpr int kLastStageWithoutPigeons = 4;
constexpr char kStandardSkin[] = "standard";
constexpr float kLandingHeight = 5;
constexpr float kSecondsToFall = 1;

// Null unless its battle is on the screen and not over.
const Mission* MissionBeingFought() {
    const Mission* mission = MissionManager::CurrentMission();
    return mission && !mission->finished() && LevelManager::instance()->IsMissionOngoing() ? mission : nullptr;
}

float SecondsBetweenPigeons() {
    const float percentSooner = SkillsManager::GetTotalSkillValue(AbilityId::IncreasePigeonSpawnRate).ToFloat_Unsafe();
    return GameVars::droneFreq.Value() * (1 - percentSooner / 100);
}

}  // namespace

bool Drone::IsDroneUnlocked() {
    const Mission* gate = MissionManager::FindMission(MissionId::Burlington);
    return gate && (gate->finished() || gate->maxLevelReached() > kLastStageWithoutPigeons);
}

bool Drone::IsDroneActive() const {
    return skeleton->gameObject().activeSelf();
}

Vec3 Drone::GetDronePosition() const {
    return skeleton->transform().position();
}

void Drone::OnCreate() {
    if (instance) Destroy(instance->gameObject());
    instance = this;
    animator->SetEnabled(false);
    skeleton->gameObject().SetActive(false);
    auto& saved = GameLoadingManager::instance()->pigeonDailyShinese;
    if (!saved) saved = std::make_shared<PigeonDailyShinesSave>();
    pigeonDailyShinesSave = saved;
}

void Drone::OnUpdate() {
    if (!LevelManager::exists()) return skeleton->gameObject().SetActive(false);
    if (!MayAppear()) return;
    droneTimer += Time::unscaledDelta();
    // It flaps at its own pace in a battle of any speed.
    if (const float scale = GameTimeManager::realTimeScale(); scale > 0) skeleton->state().timeScale = 1 / scale;
    if (droneTimer <= SecondsBetweenPigeons()) return;
    pigeonDailyShinesSave->ResetIfDue();
    if (GameTimeManager::speedMultiplier() != 0) Show();
    droneTimer = 0;
}

bool Drone::MayAppear() const {
    const Ref<RuleSet> rules = LevelManager::instance()->currentGameRules;
    return MissionBeingFought() && (!rules || rules->HasDrone()) && !IsDroneActive() && IsDroneUnlocked();
}

void Drone::Show() {
    const std::string skin = PigeonContentManager::instance()->ActiveSkin();
    skeleton->SetSkin(!skin.empty() && skeleton->data()->FindSkin(skin) ? skin : kStandardSkin);
    animator->SetEnabled(true);
    animator->Play("drone_fly", 0);
    skeleton->SetToSetupPose();
    skeleton->state().ClearTracks();
    skeleton->state().SetAnimation(0, "fly", true);
    falling = false;
    SoundManager::instance()->PlaySoundEffect("pigeon_coo");
}

void Drone::PlayTapAnimation() {
    if (std::exchange(falling, true)) return;
    pigeonParticle->Play();
    skeleton->state().SetAnimation(0, "box_fall", true);
    animator->SetEnabled(false);
    Tween::MoveY(skeletonParent, kLandingHeight, kSecondsToFall).SetEase(Ease::Linear).OnComplete({this, &Drone::Land});
    SoundManager::instance()->PlaySoundEffect("pigeon_hit");
    ActionPhaseCallbacks::OnPidgeonDroneKilled.NotifyAction();
}

void Drone::Land() {
    boxParticle->Play();
    skeleton->gameObject().SetActive(false);
    const Mission* mission = MissionBeingFought();
    if (!mission) return;
    SoundManager::instance()->PlaySoundEffect("prop_smash");
    PigeonRewards::PayGold(*mission, GetDronePosition());
    PigeonRewards::PayCargo(*mission, *pigeonDailyShinesSave, GetDronePosition());
    if (!CheckForAdOffer(*mission)) AnnounceCap();
    GameStateManager::Instance()->RequestSave();
}

bool Drone::CheckForAdOffer(const Mission& mission) {
    const AdsManager& ads = *AdsManager::instance();
    if (!ads.AreAdsUnlocked()) return false;
    if (ads.IsAdPlaying() || Random::Value() > droneChance / 100) {
        droneChance += Random::Range(GameVars::droneAdsFreqMin.Value(), GameVars::droneAdsFreqMax.Value());
        return false;
    }
    if (!ads.IsAdAvailable()) {
        AnalyticsManager::SendAdFillEvent(false, AdPopup::kPlacement);
        return false;
    }
    const std::shared_ptr<Reward> reward = PigeonRewards::DrawAdReward(mission);
    if (!reward) return false;
    PopupReferences::instance()->CreateAdPopup(reward);
    droneChance = 0;
    AnalyticsManager::SendAdFillEvent(true, AdPopup::kPlacement);
    return true;
}

void Drone::AnnounceCap() {
    if (!PigeonRewards::IsCapReached(*pigeonDailyShinesSave) || pigeonDailyShinesSave->popupWasSeenNumber > 0) return;
    ++pigeonDailyShinesSave->popupWasSeenNumber;
    if (shiniesLimitPopupInstance) return;
    shiniesLimitPopupInstance = Instantiate(shiniesLimitPopup, TapIndicator::instance->gameObject().parent());
}
