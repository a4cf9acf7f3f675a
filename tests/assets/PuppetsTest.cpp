#include "core/enums/WeaponEnums.h"
#include "engine/skeleton/Skeleton.h"
#include "support/EngineTest.h"

namespace {

class PuppetsTest : public EngineTest {
protected:
    // Damage is dealt by the fire event, and a hand that cannot reach its grip leaves the weapon floating.
    static void ExpectASoundAttack(const std::string& name) {
        constexpr int kSamples = 40;
        constexpr float kFistRadius = 0.6f;
        SCOPED_TRACE(name);
        const SkeletonData& data = *SkeletonData::Get("hero");
        const Animation* attack = data.GetAnimation(name);
        EXPECT_EQ(std::ranges::count(attack->events(), "FIRE", &AnimationEvent::name), 1);

        Skeleton skeleton(data);
        const auto place = [&](std::string_view bone) { return skeleton.PlaceOf(data.GetBone(bone)).origin; };
        for (int i = 0; i <= kSamples; ++i) {
            const float time = attack->duration() * static_cast<float>(i) / kSamples;
            skeleton.SetLayers(std::array{PoseLayer{attack, 0, time}});
            EXPECT_LT(glm::distance(place("hand13"), place("grip")), kFistRadius) << "at " << time;
        }
    }
};

}  // namespace

TEST_F(PuppetsTest, EveryGripFiresOnceAndStaysInTheHand) {
    const SkeletonData& hero = *SkeletonData::Get("hero");
    for (const auto grip : EnumValues<WeaponGripTypeRanged>()) {
        ExpectASoundAttack("ranged_attack_" + ToText(grip));
        EXPECT_TRUE(hero.FindAnimation("ranged_idle_" + ToText(grip))) << ToText(grip);
        EXPECT_TRUE(hero.FindAnimation("ranged_reload_" + ToText(grip))) << ToText(grip);
    }
    for (const auto grip : EnumValues<WeaponGripTypeMelee>()) {
        ExpectASoundAttack("melee_attack_" + ToText(grip));
        EXPECT_TRUE(hero.FindAnimation("melee_idle_" + ToText(grip))) << ToText(grip);
    }
}
