#include "engine/text/WorldLabel.h"

#include "engine/text/TextPainter.h"

REGISTER_COMPONENT(WorldLabel)

void WorldLabel::Draw(Batcher& batcher) {
    TextPainter(batcher, LayoutIn(box), style(), -box / 2.f).Draw(MakePaint(color_));
}
