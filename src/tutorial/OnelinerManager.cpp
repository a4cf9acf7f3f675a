#include "tutorial/OnelinerManager.h"

#include "battle/combat/heroes/Hero.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/tables/TutorialTables.h"
#include "engine/render/Camera.h"
#include "engine/scene/RectTransform.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "missions/model/MissionManager.h"
#include "tutorial/StoryMenu.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(OnelinerManager)

namespace {

constexpr float kFirstRemarkSeconds = 12;
constexpr float kSecondsBetweenRemarks = 35;
constexpr float kRemarkSeconds = 3.5f;
constexpr float kBubblePopSeconds = 0.25f;

}  // namespace

void OnelinerManager::OnCreate() {
    LoomSingleton::OnCreate();
    for (const OnelinerEntry& row : OnelinersData::Get().list) oneLiners[row.Hero_ID].push_back({row.String_ID});
    NotificationCenter::AddObserver({this, &OnelinerManager::LevelStarted}, "LevelStarted");
    NotificationCenter::AddObserver({this, &OnelinerManager::MissionEnded}, "MissionFinishedAnimation");
}

void OnelinerManager::LevelStarted(const Notification&) {
    Hush();
    // The first mission has enough to read.
    talking = !MissionManager::instance()->IsFTUEMissionActive();
    timer = kFirstRemarkSeconds;
}

void OnelinerManager::DisableAll() {
    Hush();
    talking = false;
}

void OnelinerManager::OnLateUpdate() {
    if (!talking || StoryMenu::instance()->IsContentActive()) return;
    timer -= Time::unscaledDelta();
    if (!bubble->gameObject().activeSelf()) {
        if (timer <= 0) Speak();
    } else if (timer <= 0 || !speaker || speaker->IsDead()) {
        Hush();
    }
}

void OnelinerManager::Speak() {
    if (Party().empty()) return Hush();
    speaker = Party()[turn++ % Party().count()];
    const List<Oneliner>* lines = oneLiners.Find(speaker->data->id());
    if (!lines || speaker->IsDead() || !speaker->gameObject().activeSelf()) return Hush();

    text->SetText(Locale::GetString((*lines)[linesSpoken[speaker->data->id()]++ % lines->count()].id));
    portrait->SetSprite(SpriteManager::instance()->GetHeroItemSprite(speaker->data->id()));
    timer = kRemarkSeconds;
    bubble->gameObject().SetActive(true);
    bubble->SetPosition(Vec3(Vec2(Camera::main()->WorldToScreenPoint(place)), 0));
    bubble->SetLocalScale(Vec3(0));
    Tween::Scale(*bubble, 1, kBubblePopSeconds).SetEase(Ease::OutBack).Unscaled();
}

void OnelinerManager::Hush() {
    speaker = nullptr;
    timer = kSecondsBetweenRemarks;
    bubble->gameObject().SetActive(false);
}
