#pragma once

#include "engine/render/Sprite.h"
#include "engine/ui/widgets/Button.h"

class Image;
class Label;

struct DropdownOption {
    std::string text;
    const Sprite* image = nullptr;

    FIELDS(text, image)
};

// A button that opens a list of options over everything else and shows the one that was picked.
class Dropdown : public Button {
public:
    Event<int> valueChanged;

    const List<DropdownOption>& options() const { return options_; }
    // Selects the first of them, silently.
    void SetOptions(List<DropdownOption> options);

    // The index of the selected option. The setters clamp it.
    int value() const { return value_; }
    void SetValue(int value);
    void SetValueSilently(int value);

    bool isOpen() const { return static_cast<bool>(openList); }
    void Open();
    void Close();

    void OnStart() override { ShowValue(); }
    void OnDisable() override;

    DERIVED_FIELDS(Button, options_, value_, caption, captionImage, list, onChange)

protected:
    virtual void OnListBuilt(GameObject& list) {}
    // After a pick has been announced.
    virtual void OnListClosing() {}
    void OnClicked() override { Open(); }

private:
    void ShowValue();
    void AddBlocker();
    void AddItem(const GameObject& model, int index);
    void FitListToItems(GameObject& holder);
    void Pick(int index);

    List<DropdownOption> options_;
    int value_ = 0;
    Ref<Label> caption;
    Ref<Image> captionImage;
    // An inactive object that is copied for the open list. Somewhere in it is one "Item", copied for each option, with
    // any of "Text" (a label), "Icon" (an image) and "Selected" below it.
    Ref<GameObject> list;
    ActionList onChange;

    Ref<GameObject> openList;
    Ref<GameObject> blocker;
};
