#pragma once

#include "core/singletons/LoomSingleton.h"

class BlockingPopupWithButton;
class Image;

// Shows the loading screen's pictures, and the popups at which start-up can stop.
class LogoLoader : public LoomSingleton<LogoLoader> {
public:
    Ref<BlockingPopupWithButton> ShowPopup(std::string_view title, std::string_view description,
                                           std::string_view buttonText, Callback onOk);
    void UnloadLogo();

    FIELDS(LogoRef, BkgRef, blockingPopupWithButton)

private:
    void OnStart() override;
    void OnRectChanged() override;
    Routine ShowPictures();

    Ref<Image> LogoRef;
    Ref<Image> BkgRef;
    Ref<BlockingPopupWithButton> blockingPopupWithButton;
};
