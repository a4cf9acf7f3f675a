#pragma once

#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "support/EngineTest.h"

// The base of tests of the interface. The screen has the reference size, so that a canvas unit is a pixel.
class CanvasTest : public EngineTest {
protected:
    CanvasTest() { Screen::SetSize(1080, 1920); }
    ~CanvasTest() override { Screen::SetSize(static_cast<int>(sizeBefore.x), static_cast<int>(sizeBefore.y)); }

    // Puts the objects into a new canvas and runs a frame.
    void Show(std::string_view xml) {
        canvas = Build(fmt::format("<Rect><Canvas/>{}</Rect>", xml));
        Engine::Step();
    }

    GameObject& Named(std::string_view name) const { return *canvas->FindDescendant(name); }
    template <class T>
    T& Get(std::string_view name) const {
        return *Named(name).GetComponent<T>();
    }
    Rect BoundsOf(std::string_view name) const { return Named(name).rectTransform().WorldBounds(); }

    static void Press(Vec2 point) {
        InputFeed::PressPointer(point);
        Engine::Step();
    }
    static void MoveTo(Vec2 point, int frames = 1) {
        const Vec2 from = Input::pointerPosition();
        for (int frame = 1; frame <= frames; ++frame) {
            InputFeed::MovePointer(Math::Lerp(from, point, static_cast<float>(frame) / static_cast<float>(frames)));
            Engine::Step();
        }
    }
    static void Release() {
        InputFeed::ReleasePointer(Input::pointerPosition());
        Engine::Step();
    }
    static void Tap(Vec2 point) {
        Press(point);
        Release();
    }
    void Tap(std::string_view name) const { Tap(BoundsOf(name).center()); }

    Ref<GameObject> canvas;

private:
    Vec2 sizeBefore = Screen::size();
};

inline void PrintTo(const Rect& rect, std::ostream* out) {
    *out << ToText(rect);
}
