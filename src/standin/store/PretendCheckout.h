#pragma once

#include "engine/scene/Component.h"

class Label;

// Stands in for a store's payment sheet. It covers the game, and answers exactly once.
class PretendCheckout : public Component {
public:
    using Answer = Delegate<void(bool confirmed)>;

    void Show(std::string_view priceText, Answer onAnswer);
    void Confirm() { Close(true); }
    void Cancel() { Close(false); }

    FIELDS(price)

private:
    void Close(bool confirmed);

    Ref<Label> price;
    Answer answer;
};
