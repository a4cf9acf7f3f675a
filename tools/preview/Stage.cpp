/*
 * Runs a template or a scene in the engine and captures the screen. Both entry points set the
 * screen size first, then see to the content and a camera, and leave the clock to Film. One frame
 * comes back as it is, several as a captioned contact sheet.
 */
#include <deque>

#include "Preview.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Canvas.h"

namespace {

// As in battle.
constexpr float kCameraPitch = 21.239f;
constexpr float kCameraDistance = 262;

void AddCameraIfNone(const PreviewOptions& options) {
    if (Scenes::FindFirst<Camera>()) return;
    Camera& camera = *GameObject::Create("Camera")->AddComponent<Camera>();
    camera.isMain = true;
    camera.backgroundColor = options.background;
    // options.view is a width, so dividing by the aspect gives the height that the vertical angle
    // needs. 48 units at 540 by 960 are 85.3 high, which makes about 18.5 degrees.
    camera.fieldOfView = 2 * std::atan(options.view / camera.aspect() / 2 / kCameraDistance) * Math::kRadToDeg;
    camera.transform().SetEulerAngles({kCameraPitch, 0, 0});
    // Needs the rotation set above: stepping back along forward puts the focus in the middle of
    // the picture.
    camera.transform().SetPosition(options.focus - camera.transform().forward() * kCameraDistance);
}

GameObject* MakeCanvas() {
    GameObject& canvas = *GameObject::CreateRect("Canvas");
    canvas.AddComponent<Canvas>();
    return &canvas;
}

Bitmap Film(const PreviewOptions& options) {
    Engine::RunFor(options.time);
    if (options.frames == 1) return Screen::Capture();

    // A deque leaves its elements where they are as it grows at the end, so no texture is moved or
    // copied.
    std::deque<Texture> frames;
    for (int frame = 0; frame < options.frames; ++frame) {
        frames.emplace_back(Screen::Capture());
        Engine::RunFor(options.interval);
    }
    const auto drawCell = [&](Batcher& batcher, int index, const Rect& room) {
        batcher.Draw(frames[index].sprite(), room);
        return fmt::format("{:.2f} s", options.time + index * options.interval);
    };
    return DrawContactSheet(options.frames, Screen::size(), Colors::kBlack, drawCell);
}

}  // namespace

Bitmap PreviewTemplate(const std::string& path, const PreviewOptions& options) {
    Screen::SetSize(options.width, options.height);
    const Ref<GameObject> original = Templates::Load(path);
    // Looks into the template itself, as its copy is not in the scene yet.
    if (!original->GetComponentInChildren<Camera>()) AddCameraIfNone(options);
    Instantiate(original, original->transform().isRect() ? MakeCanvas() : nullptr)->SetActive(true);
    return Film(options);
}

Bitmap PreviewScene(const std::string& name, const PreviewOptions& options) {
    Screen::SetSize(options.width, options.height);
    Scenes::LoadNow(name);
    AddCameraIfNone(options);
    return Film(options);
}
