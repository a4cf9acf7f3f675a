/*
 * Steps the engine under a stopwatch and keeps, for each pressed control, the costliest frame that
 * followed it. NotePress sets the name that Step charges its frames to until the next press, and
 * Print sorts the results. Frames during loading are drawn but not charged.
 */
#include "FrameTimes.h"

#include <sys/resource.h>

#include "engine/platform/Platform.h"
#include "engine/render/Screen.h"
#include "engine/render/ShaderWarmUp.h"
#include "engine/scene/Engine.h"
#include "engine/scene/GameObject.h"
#include "engine/time/ThreadStopwatch.h"
#include "engine/ui/events/EventSystem.h"
#include "state/startup/GameLoadingManager.h"

namespace {

constexpr int kSlowestFramesPrinted = 10;
// As in the game's window.
constexpr int kFramesBetweenTrims = 120;

struct FrameCost {
    // The whole frame, drawing included.
    double milliseconds = 0;
    double ofThemDrawing = 0;
    std::string after;
};

bool timesFrames = false;
int64_t framesDrawn = 0;
std::string lastPressed = "the launch";
OrderedMap<std::string, FrameCost> longestFrames;

}  // namespace

void FrameTimes::TurnOn() {
    timesFrames = true;
}

void FrameTimes::Step(float seconds) {
    if (!timesFrames) return Engine::Step(seconds);
    // Read before the step, so the frame in which the loading ends still counts as loading.
    const bool isLoading = !GameLoadingManager::exists() || !GameLoadingManager::instance()->finished();
    // A static, so that the warm-up runs once, at the first timed frame, and before the stopwatch
    // starts.
    [[maybe_unused]] static const bool isWarm = (ShaderWarmUp().Finish(), true);
    const ThreadStopwatch whole;
    Engine::Step(seconds);
    const ThreadStopwatch drawing;
    Screen::Refresh();
    // Taken before the trim and the read below, which therefore cost the frame nothing.
    const FrameCost cost{whole.seconds() * 1000, drawing.seconds() * 1000, lastPressed};
    if (++framesDrawn % kFramesBetweenTrims == 0) Platform::ReturnFreedMemory();
    // As showing it would, this waits until the picture is done.
    Screen::Read();
    // A control seen for the first time starts at zero milliseconds, so its first frame is taken.
    if (!isLoading && cost.milliseconds > longestFrames[lastPressed].milliseconds) longestFrames[lastPressed] = cost;
}

void FrameTimes::NotePress(Vec2 point) {
    if (!timesFrames) return;
    // Looked up before the press is handled, and kept as text, since the control may be gone
    // afterwards.
    const GameObject* control = EventSystem::PressTargetAt(point);
    lastPressed = control ? control->path() : "a tap beside the controls";
}

void FrameTimes::Print() {
    if (!timesFrames) return;
    rusage used{};
    getrusage(RUSAGE_SELF, &used);
    fmt::print("at most {} kB resident in {} frames\n", used.ru_maxrss, framesDrawn);
    List<FrameCost> costs = longestFrames.Values();
    costs.Sort([](const FrameCost& a, const FrameCost& b) { return a.milliseconds > b.milliseconds; });
    fmt::print("the longest frames after {} controls:\n", costs.count());
    for (int i = 0; i < std::min(costs.count(), kSlowestFramesPrinted); ++i)
        fmt::print("{:6.1f} ms ({:.1f} drawing) after {}\n", costs[i].milliseconds, costs[i].ofThemDrawing,
                   costs[i].after);
}
