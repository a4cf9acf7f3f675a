#pragma once

#include "engine/scene/Component.h"

class BundleModel;
class Image;
class Label;

// A map button that counts its bundle down, and has the manager take it away once that has ended or is bought out.
class BundleButtonBase : public Component {
public:
    void SetBundle(std::shared_ptr<BundleModel> model);
    void ShowBundlePopup();

    FIELDS(nameTextRef, timerTextRef)

protected:
    // Every second, as a picture may arrive from the server at any time.
    virtual void RefreshBundleGraphics() = 0;

    std::shared_ptr<BundleModel> bundleModel;

private:
    void OnEnable() override { StartRoutine(UpdateBundle()); }
    Routine UpdateBundle();
    void Draw();

    Ref<Label> nameTextRef, timerTextRef;
};

// The button that wears the bundle's own art. The manager makes NewBundleButtons in its place.
class BundleButton : public BundleButtonBase {
public:
    DERIVED_FIELDS(BundleButtonBase, buttonImage)

private:
    void RefreshBundleGraphics() override;

    Ref<Image> buttonImage;
};
