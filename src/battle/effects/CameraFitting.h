#pragma once

#include "engine/scene/Component.h"

class Camera;

// These components fit the battle to the shape of the screen in every frame. Each has one value for a tall screen
// (9:21) and one for a wide screen (3:4).

// 0 for a tall screen and 1 for a wide one, or anything beyond them.
float ScreenWideness(float aspect);

// Keeps the width of the battlefield that its camera sees, and lets the height follow the screen.
class HorizontalFOV : public Component {
public:
    void UpdateFOV();

    FIELDS(horizontalFOVTallDisplay, horizontalFOVWideDisplay)

private:
    void OnUpdate() override { UpdateFOV(); }

    // Degrees.
    float horizontalFOVTallDisplay = 10;
    float horizontalFOVWideDisplay = 11;
};

// Slides its camera along the camera's own up direction.
class CameraYAdjust : public Component {
public:
    FIELDS(tallYOffset, wideYOffset)

private:
    void OnStart() override { startPosition = transform().position(); }
    void OnUpdate() override;

    float tallYOffset = -1;
    float wideYOffset = 3;
    Vec3 startPosition;
};

// Scales its rectangle, which must be centred, so that it covers the screen and is a chosen number of units wide.
class CanvasResolutionAdjust : public Component {
public:
    FIELDS(tallReferenceResolutionX, wideReferenceResolutionX)

private:
    void OnUpdate() override;

    float tallReferenceResolutionX = 800;
    float wideReferenceResolutionX = 1100;
};

// Gives its camera the framing of another.
class CopyCameraParams : public Component {
public:
    FIELDS(cameraToCopy)

private:
    void OnUpdate() override;

    Ref<Camera> cameraToCopy;
};
