#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Curve.h"

class Material;
class RawImage;
class RenderTexture;

namespace Gravewild::Wheel {

class WheelGenerator;
class WheelModel;

// Turns the wheel under its pointer, which stands at the top. While it turns, blurred pictures of the face stand in for
// the face itself: the faster, the more blurred.
class WheelAnimator : public Component {
public:
    // Where a spin comes to rest, in fractions of a turn from the start of the first section.
    static float PickStoppingPoint(const List<float>& fractions, int section);

    // Rebuilds the face and its pictures.
    void Refresh(const WheelModel& model);
    void SpinToSection(int section);
    // Ends a running spin where it would have ended.
    void Skip();

    bool IsSpinning() const { return spinTimer > 0; }
    // Anticlockwise, from 0 to 360.
    float angle() const { return angle_; }
    int SectionUnderPointer() const { return Locate(true).section; }

    FIELDS(realWheel, rawImg, blurLevels, thresholds, pin, pinCurve, pinRotationScale, pinMinSlice, pinMaxSlice,
           animationDuration, spinCurve, totalCompleteSpins)

    // Runs once for each spin.
    Callback onSpinComplete;

private:
    struct Place {
        int section = 0;
        // Degrees.
        float pastEdge = 0;
    };

    void OnCreate() override;
    void OnUpdate() override;
    void UpdateTextures();
    // False when every picture is there.
    bool BlurOnceMore();
    void TurnTo(float degrees);
    void ShowBlurred(bool blurred);
    void ChoosePictures(float speed);
    void MovePin(float speed, bool forward);
    Place Locate(bool forward) const;

    Ref<WheelGenerator> realWheel;
    Ref<RawImage> rawImg;
    // For each picture: the degrees between the samples of its pass, and the speed, from 0 to 1, at which it shows
    // alone.
    List<float> blurLevels, thresholds;
    Ref<Transform> pin;
    Curve pinCurve;
    float pinRotationScale = 30;
    // The degrees for which an edge holds the pointer aside, at rest and at full speed.
    float pinMinSlice = 5, pinMaxSlice = 45;
    float animationDuration = 4;
    Curve spinCurve{Ease::OutCubic};
    int totalCompleteSpins = 10;

    std::shared_ptr<RenderTexture> sharpTexture;
    List<std::shared_ptr<RenderTexture>> textures;
    int passesDone = 0;
    std::shared_ptr<Material> mat;
    List<float> fractions;
    float angle_ = 0;
    float offsetAngle = 0;
    float totalAngle = 0;
    float spinTimer = 0;
};

}  // namespace Gravewild::Wheel
