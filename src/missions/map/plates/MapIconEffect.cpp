#include "missions/map/plates/MapIconEffect.h"

#include "engine/tween/Animator.h"
#include "engine/ui/Image.h"

REGISTER_COMPONENT(MapIconEffect)

void MapIconEffect::SetColor(Color color) {
    for (const Ref<Image>& image : imageList) image->SetColor({color.r, color.g, color.b, image->color().a});
}

void MapIconEffect::SetAnimationInReverse() {
    GetComponent<Animator>()->SetTrigger("Reverse");
}
