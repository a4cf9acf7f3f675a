#include "ui/theme/AutoColor.h"

#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "ui/theme/ThemeManager.h"

REGISTER_COMPONENT(AutoColorImage)
REGISTER_COMPONENT(AutoColorText)

void AutoColor::Paint(Graphic* target) const {
    if (target && !category.empty() && !color.empty()) target->SetColor(ThemeManager::GetColor(category, color));
}

void AutoColorImage::ApplyColor() {
    if (!target) target = GetComponent<Image>();
    Paint(target);
}

void AutoColorText::ApplyColor() {
    if (!target && !targetTMP) target = GetComponent<Label>();
    Paint(target);
    Paint(targetTMP);
}
