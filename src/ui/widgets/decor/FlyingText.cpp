/*
 * Fills in a text that is used once, picks its animation and sets the time of its removal.
 */
#include "ui/widgets/decor/FlyingText.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/tween/Animator.h"
#include "engine/ui/Image.h"

REGISTER_COMPONENT(FlyingText)

void FlyingText::SetFlyingText(std::string_view val, Color color, AnimTypes type, bool positive) {
    constexpr float kLifeSeconds = 1.3f;
    // The sign comes from `positive`, so "25" with false reads "-25".
    std::string text = fmt::format("{}{}", positive ? '+' : '-', val);
    if (type != AnimTypes::Up)
        text += "\n" + Utf8::ToUpper(Locale::GetString(type == AnimTypes::ToRight ? "String_dmg" : "String_hp"));
    flyingText->SetText(text);
    flyingText->SetColor(color);
    arrowImage->SetSprite(positive ? positiveArrowSprite : negativeArrowSprite);
    // The animator gets the enum's position, Up 0, ToLeft 1 and ToRight 2, so reordering the enum
    // changes which animation is chosen.
    animator->SetInteger("AnimationType", static_cast<int>(type));
    DestroyAfter(&gameObject(), kLifeSeconds);
}
