#pragma once

#include <string>

#include "engine/scene/Component.h"

class Image;
class Label;

// The badge that counts what is waiting to be claimed. It starts hidden each time it is enabled.
class SomethingToClaimBehavior : public Component {
public:
    // Hidden below 1; true counts as 1.
    void ShowSomethingToClaim(int i_value) { ShowText(i_value >= 1 ? std::to_string(i_value) : ""); }
    void ShowSomethingToClaimExlamaitionFormat(bool i_show) { ShowText(i_show ? "!" : ""); }

    FIELDS(ToClaimBackground, ToClaimNumber)

private:
    void OnEnable() override { ShowText(""); }

    void ShowText(std::string_view i_text);

    Ref<Image> ToClaimBackground;
    Ref<Label> ToClaimNumber;
};

// The tag that marks something as new.
class NewLabelBehavior : public Component {
public:
    void ShowNewLabel(bool show);

    FIELDS(newLabel, newText)

private:
    void OnCreate() override { ShowNewLabel(false); }

    Ref<Image> newLabel;
    Ref<Label> newText;
};
