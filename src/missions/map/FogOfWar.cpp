#include "missions/map/FogOfWar.h"

#include "core/util/Draw2D.h"
#include "engine/render/renderers/MeshRenderer.h"
#include "missions/map/Locations.h"

REGISTER_COMPONENT(FogOfWar)

namespace {

constexpr int kMaskWidth = 384;
constexpr int kMaskHeight = 256;
// In fractions of the map, on which it is round.
constexpr float kSpotWidth = 0.13f;
constexpr float kSpotHeight = 0.195f;

}  // namespace

void FogOfWar::OnCreate() {
    fowTex = std::make_shared<RenderTexture>(kMaskWidth, kMaskHeight);
    fog->texture = fowTex;
    const auto corner = [](float x, float y) { return Vertex{Locations::MapCoords({x, y}), {x, y}}; };
    fog->mesh.AddQuad({corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)});
}

void FogOfWar::UpdateFowTexture(const List<std::string>& cities) {
    Draw2D::BeginDrawToTexture(*fowTex, true);
    for (const Location& location : GetComponent<Locations>()->locations) {
        if (!cities.Contains(location.name)) continue;
        const Vec2 at = location.coordinates;
        Draw2D::DrawQuad({at.x - kSpotWidth / 2, 1 - at.y - kSpotHeight / 2, kSpotWidth, kSpotHeight}, rangeMaterial);
    }
    Draw2D::EndDrawToTexture();
}
