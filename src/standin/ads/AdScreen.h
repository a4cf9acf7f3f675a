#pragma once

#include "engine/scene/Component.h"

// A screen of the stand-in ad network. It covers the game until its close button or the back key ends it.
class AdScreen : public Component {
public:
    void Close();

protected:
    void OnCreate() override;
    virtual void OnClosed() = 0;

private:
    bool closed = false;
};
