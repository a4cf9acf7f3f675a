/*
 * Shows, hides and moves a marker that carries a value. The overload with an icon sets the sprite
 * and leaves the text and the move to the plain one.
 */
#include "ui/widgets/bars/ProgressCaret.h"

#include "engine/text/Label.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "ui/widgets/bars/ProgressBar.h"

REGISTER_COMPONENT(ProgressCaret)

Ref<ProgressBar> ProgressCaret::progressBarRef() const {
    return GetComponent<ProgressBar>();
}

void ProgressCaret::SetCaretActive(bool i_active) {
    caretBackground->gameObject().SetActive(i_active);
    progressValue->gameObject().SetActive(i_active);
    // The icon is optional; the background and the value are not.
    if (caretIcon) caretIcon->gameObject().SetActive(i_active);
    for (const Ref<Graphic> graphic : additionalGraphics) graphic->gameObject().SetActive(i_active);
    isActive = i_active;
}

void ProgressCaret::UpdateCaret(float i_fillAmount, int displayValue) {
    // The height read below depends on the layout, so that is brought up to date first.
    Canvas::UpdateAll();
    progressValue->SetText(std::to_string(displayValue));
    // With a height of 200, a fill of 0.25 lowers y by 50 from its present value.
    progressRect->SetAnchoredPosition(progressRect->anchoredPosition() -
                                      Vec2(0, positionControlRect->size().y * i_fillAmount));
}

void ProgressCaret::UpdateCaret(float i_fillAmount, int i_displayValue, const Sprite* i_icon) {
    if (caretIcon) caretIcon->SetSprite(i_icon);
    UpdateCaret(i_fillAmount, i_displayValue);
}
