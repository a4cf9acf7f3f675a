#include "ui/popups/Spinners.h"

#include "ui/popups/PopupReferences.h"

namespace {

class ShownSpinner {
public:
    explicit ShownSpinner(BasePopup* popup) : popup(popup) {}
    ShownSpinner(const ShownSpinner&) = delete;
    ~ShownSpinner() {
        if (popup && PopupReferences::exists()) popup->DisableObject();
    }

private:
    Ref<BasePopup> popup;
};

}  // namespace

Task<bool> Spinners::WaitOrCancel(std::function<bool()> isOver) {
    if (isOver()) co_return true;
    const auto cancelled = std::make_shared<bool>(false);
    const ShownSpinner spinner(PopupReferences::instance()->ShowSpinnerWithCancel([cancelled] { *cancelled = true; }));
    co_await Until([&] { return *cancelled || isOver(); });
    co_return !*cancelled;
}
