/*
 * Draws the laid-out text centred on the object, by starting it at minus half the box each way.
 */
#include "engine/text/WorldLabel.h"

#include "engine/render/Camera.h"
#include "engine/text/TextPainter.h"

REGISTER_COMPONENT(WorldLabel)

void WorldLabel::Draw(Batcher& batcher) {
    if (facesCamera) batcher.SetTransform(Camera::current()->TurnToFace(transform().localToWorld()));
    TextPainter(batcher, LayoutIn(box), style(), -box / 2.f).Draw(MakePaint(color_));
}
