#pragma once

#include "engine/scene/RectTransform.h"
#include "engine/ui/widgets/Dropdown.h"

// A dropdown that tells its owner when its list opens and closes.
class CustomDropdown : public Dropdown {
public:
    void Initialize(Delegate<void(CustomDropdown&)> created, Callback destroyed);

private:
    void OnListBuilt(GameObject& list) override;
    void OnListClosing() override;

    Delegate<void(CustomDropdown&)> onCreate;
    Callback onDestroy;
};

// Widens the picture of an option that has no text, so that a row of stars can be read.
class ScaleImage : public Component {
public:
    void SetImage();

    FIELDS(imageRect)

private:
    Ref<RectTransform> imageRect;
};
