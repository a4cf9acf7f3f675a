/*
 * Measures what a frame costs when a long list on the canvas doesn't change: one benchmark steps
 * the engine, the other only makes the canvas's triangles. Both build the same list first and
 * reset the engine afterwards, so no run inherits objects from the one before.
 */
#include "Allocations.h"
#include "engine/base/Assets.h"
#include "engine/render/Batcher.h"
#include "engine/render/Screen.h"
#include "engine/scene/Templates.h"
#include "engine/ui/CanvasContents.h"
#include "engine/ui/layout/Layout.h"

namespace {

// A scrolling list of 100 rows, each of six objects.
void ShowLongList() {
    // The delimiter x is needed because the text contains a parenthesis followed by a quote, after
    // $(i), which would end a plain raw string.
    Assets::Provide("templates/LongList.xml", R"x(<Template><Rect><Canvas/><Rect><ScrollView/>
        <Rect anchor="top-edge"><VerticalLayout childWidth="Stretch" spacing="10"/><SizeFitter/>
          <Repeat count="100"><Rect size="0 120"><Image/><HorizontalLayout childHeight="Stretch" padding="10"/>
            <Rect size="100"><Image/></Rect>
            <Rect><LayoutElement flex="1"/><Label text="Survivor number $(i)"/></Rect>
            <Rect size="240"><Button/><Rect name="Face"><Image/><Rect><Label text="Level up"/></Rect></Rect></Rect>
          </Rect></Repeat>
        </Rect></Rect></Rect></Template>)x");
    Instantiate(Templates::Load("LongList"));
    Engine::Step();
}

void UnchangedCanvas(benchmark::State& state) {
    ShowLongList();
    // Read before the warm-up, so the counter includes rebuilds during those steps too.
    const int rebuilds = Layout::rebuildCount();
    MeasureWarm(state, [] { Engine::Step(); });
    state.counters["rebuilds"] = Layout::rebuildCount() - rebuilds;
    Engine::Reset();
}
BENCHMARK(UnchangedCanvas)->Unit(benchmark::kMicrosecond);

// Clipped to nothing, so that the time is that of making the triangles and not that of filling them.
void UnchangedCanvasDrawn(benchmark::State& state) {
    ShowLongList();
    // Draws everything once beforehand, which keeps the work of a first picture out of the
    // measurement.
    Screen::Capture();
    Batcher batcher;
    MeasureWarm(state, [&] {
        batcher.BeginPixels(Screen::size());
        batcher.PushClip({});
        CanvasContents::Draw(batcher);
        batcher.PopClip();
        batcher.Flush();
    });
    Engine::Reset();
}
BENCHMARK(UnchangedCanvasDrawn)->Unit(benchmark::kMillisecond);

}  // namespace
