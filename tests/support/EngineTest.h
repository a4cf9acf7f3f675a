#pragma once

#include <gmock/gmock.h>

#include "engine/base/Assets.h"
#include "engine/scene/Templates.h"

// The base of tests that make objects or run frames. It leaves the engine as it found it.
class EngineTest : public testing::Test {
protected:
    void TearDown() override { Engine::Reset(); }

    // Makes an object from the XML of a template's root.
    static Ref<GameObject> Build(std::string_view xml, GameObject* parent = nullptr) {
        static int built = 0;
        const std::string name = fmt::format("Test{}", ++built);
        Assets::Provide(fmt::format("templates/{}.xml", name), fmt::format("<Template>{}</Template>", xml));
        return Instantiate(Templates::Load(name), parent);
    }

    template <class T>
    static Ref<T> Spawn(GameObject* parent = nullptr) {
        return GameObject::Create(std::string(TypeName<T>()), parent)->template AddComponent<T>();
    }
};
