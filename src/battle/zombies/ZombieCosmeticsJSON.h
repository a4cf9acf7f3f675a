#pragma once

#include "core/enums/ZombieTypes.h"
#include "engine/scene/Component.h"
#include "engine/skeleton/BoneRef.h"

class Value;
class WorldSkeleton;

// One way to dress a zombie: it wears one of the skins, and one option in each slot.
struct ZombieCosmeticPreset {
    struct SlotOptions {
        SlotRef slot;
        // The names of pieces, looked up in whichever skin is worn. An empty one shows nothing.
        List<std::string> options;
    };

    List<const Skin*> possibleSkins;
    List<SlotOptions> slotOptions;
};

// Dresses the skeleton on its object anew for each life, from the presets of a file (see docs/zombies.md). What
// depends on a running event is settled when the object is made.
class ZombieCosmeticsJSON : public Component {
public:
    void ApplyRandomPreset();

    // These go by the file itself, and know nothing of events or special presets.
    void ApplyRandomCosmetic();
    void ApplyAttachment(std::string_view slot, std::string_view option);
    void ApplySet(const Value& setNode);

    static bool IsActiveEvent(std::string_view eventName);

    FIELDS(text)

private:
    void OnCreate() override;
    void InitVariables();
    void ProcessPresets();
    List<const Skin*> ReadSkins(const Value& node) const;
    bool WearsSpecialPreset() const;
    void Wear(const Skin* skin);

    // A file under assets/cosmetics, without ".json".
    std::string text;
    const Value* cosmetics = nullptr;
    Ref<WorldSkeleton> skeleton;
    ZombieTypes zombieType{};
    List<ZombieCosmeticPreset> presets;
    List<ZombieCosmeticPreset> specialPresets;
};
