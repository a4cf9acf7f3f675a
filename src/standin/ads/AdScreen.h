#pragma once

#include "engine/scene/Component.h"

// A screen of the stand-in ad network. It covers the game until its close button or the back key ends it.
class AdScreen : public Component {
public:
    void Close();

protected:
    void OnCreate() override { TakeBackKey(); }
    // Anew in each frame, since the game may open a popup beneath.
    void OnUpdate() override { TakeBackKey(); }
    virtual void OnClosed() = 0;

private:
    void TakeBackKey();

    bool closed = false;
};
