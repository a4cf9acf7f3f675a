#include "Wayfinding.h"

#include "Hands.h"
#include "battle/driver/LevelManager.h"
#include "battle/hud/TopMenu.h"
#include "engine/render/Screen.h"
#include "engine/scene/RectTransform.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/screens/picker/HeroChooseItem.h"
#include "heroes/screens/picker/HeroSelectionHeroesList.h"
#include "heroes/screens/picker/HeroSelectionScreen.h"
#include "heroes/screens/picker/SelectedHeroIcons.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "tutorial/MapIsClear.h"
#include "tutorial/TutorialCanvas.h"

namespace {

constexpr double kSecondsToOpen = 0.7;
constexpr int kMostTriesToSettle = 200;
constexpr int kTriesToACloseButton = 10;
constexpr int kQuietSeconds = 4;
constexpr int kMostDrags = 40;
constexpr float kNotchesToTheTop = 1000;
// In fractions of the screen.
constexpr float kLongestDrag = 0.25f;

// The ways on from screens that the back key does not close, or closes with a loss.
constexpr const char* kWaysOn[] = {"MissionFinished/Content/Column/Claim",
                                   "Buttons/Collect",
                                   "WantedPoster/Panel/Ok",
                                   "TournamentResult/Content/Column/Claim",
                                   "BlockingPopupWithButton/Panel/Buttons/Action",
                                   "BlockingGuildPopup/Panels/Message/Ok",
                                   "GenericPopup/Panel/Buttons/Cancel"};

Vec2 CentreOf(const GameObject& object) {
    return object.rectTransformOrNull()->WorldBounds().center();
}

bool IsFree(const GameObject* button) {
    if (!button || !button->activeInHierarchy()) return false;
    const GameObject* handler = EventSystem::PressTargetAt(CentreOf(*button));
    return handler && (handler->IsWithin(*button) || button->IsWithin(*handler));
}

// Searching the scene takes longer than a frame of battle, so a landmark is looked up again only when it is gone.
bool IsLandmarkFree(Ref<GameObject>& landmark, std::string_view path) {
    if (!landmark) landmark = Scenes::Find(path);
    return IsFree(landmark.get()) && !TutorialCanvas::RequestedTap();
}

// For a screen that ignores the back key, as a hero's page does during a lesson.
bool TapACloseButton() {
    for (const Tappable& control : EventSystem::Tappables()) {
        if (control.object->name() == "CloseButton") return Wayfinding::TapIfFree(*control.object);
    }
    return false;
}

void TakeAStepOut(int tries) {
    // Of two saves, one has to be chosen.
    if (Wayfinding::TapIfThere("Content/Online/Choose")) {
        Hands::RunFor(kSecondsToOpen);
        return Wayfinding::TapInTurn({"GenericPopup/Panel/Buttons/Ok"});
    }
    if (const std::optional<Vec2> point = TutorialCanvas::RequestedTap()) return Hands::Press(*point);
    if (std::ranges::any_of(kWaysOn, Wayfinding::TapIfThere)) return;
    if (tries % kTriesToACloseButton == kTriesToACloseButton - 1 && TapACloseButton()) return;
    Hands::PressBack();
    // The summon tutorial leaves the picker no way out but to fight.
    if (const auto picker = HeroSelectionScreen::instance(); picker && picker->IsContentActive())
        Wayfinding::StartWithAnySquad(*picker);
}

}  // namespace

bool Wayfinding::IsInBattle() {
    static Ref<GameObject> namePlate;
    const Mission* mission = MissionManager::CurrentMission();
    return mission && !mission->finished() && IsLandmarkFree(namePlate, "Hud/TopMenu/NamePlate");
}

bool Wayfinding::IsOnMap() {
    static Ref<GameObject> settings;
    return IsLandmarkFree(settings, "MapBars/TopBar/Settings") && MapManager::instance()->mapControls && MapIsClear();
}

void Wayfinding::Settle() {
    for (int tries = 0; tries < kMostTriesToSettle; ++tries) {
        Hands::RunFor(kSecondsToOpen);
        if (IsInBattle() || IsOnMap()) return;
        TakeAStepOut(tries);
    }
    throw GameError("autoplay finds no way out of this screen");
}

void Wayfinding::GoToMap() {
    for (int tries = 0; tries < kMostTriesToSettle; ++tries) {
        Settle();
        if (IsOnMap()) return;
        TapIfThere("TopMenu/MapButton");
        if (LevelManager::instance()->IsCRUXMissionOngoing()) {
            Hands::RunFor(kSecondsToOpen);
            TapIfThere("GenericPopup/Panel/Buttons/Ok");
        }
    }
    throw GameError("autoplay finds no way to the map");
}

void Wayfinding::AwaitQuietMap() {
    for (int quiet = 0, tries = 0; quiet < kQuietSeconds; ++tries) {
        if (tries == kMostTriesToSettle) throw GameError("the map never comes to rest");
        Hands::RunFor(1);
        quiet = IsOnMap() ? quiet + 1 : 0;
        if (quiet == 0) GoToMap();
    }
}

bool Wayfinding::ReturnTo(const Ref<GameObject>& control) {
    for (int tries = 0; control && control->activeInHierarchy(); ++tries) {
        if (IsFree(control.get()) && !TutorialCanvas::RequestedTap()) return true;
        if (tries == kMostTriesToSettle) throw GameError(fmt::format("{} stays covered", control->path()));
        TakeAStepOut(tries);
        Hands::RunFor(kSecondsToOpen);
    }
    return false;
}

bool Wayfinding::TapIfFree(const GameObject& button, double heldSeconds) {
    if (!IsFree(&button)) return false;
    Hands::Press(CentreOf(button), heldSeconds);
    return true;
}

bool Wayfinding::TapIfThere(const std::string& path) {
    const Ref<GameObject> button = Scenes::Find(path);
    return button && TapIfFree(*button);
}

void Wayfinding::TapInTurn(std::initializer_list<const char*> paths) {
    for (const char* path : paths) {
        if (!TapIfThere(path)) return;
        Hands::RunFor(kSecondsToOpen);
    }
}

void Wayfinding::DragToAndTap(const GameObject& button) {
    const Vec2 middle = Screen::size() / 2.f, reach = Screen::size() * kLongestDrag;
    for (int drags = 0; !TapIfFree(button); ++drags) {
        if (drags == kMostDrags) throw GameError(fmt::format("{} cannot be reached", button.path()));
        Hands::Swipe(middle, middle + glm::clamp(middle - CentreOf(button), -reach, reach) / 2.f);
        Hands::RunFor(kSecondsToOpen);
    }
    Hands::RunFor(kSecondsToOpen);
}

void Wayfinding::StartWithAnySquad(HeroSelectionScreen& picker) {
    // The list may have been left among those who cannot go.
    Hands::TurnWheel(kNotchesToTheTop);
    for (const Ref<HeroChooseItem>& card : List(picker.heroesList->heroItems)) {
        if (picker.CanMissionStart() || TutorialCanvas::RequestedTap()) break;
        if (!picker.selectedHeroIcons->heroesInMission.Contains(card->data->id()))
            TapIfFree(card->button->gameObject());
    }
    TapIfFree(picker.startButton->gameObject());
}
