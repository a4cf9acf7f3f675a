#pragma once

#include "engine/scene/Component.h"

class Mission;

// The root of a background scene. Objects beneath it with "EM_" in their name show in ordinary missions only, and
// those with "HM_" in hard ones.
class Background : public Component {
public:
    static constexpr char kEasyLayer[] = "EasyMode";
    static constexpr char kHardLayer[] = "HardMode";

    // The scene for a name of the missions table.
    static std::string SceneOf(std::string_view backgroundName);

    // Shows the variant for that mission.
    void Init(const Mission* mission);
    void SetLayers();

private:
    void OnCreate() override;
};
