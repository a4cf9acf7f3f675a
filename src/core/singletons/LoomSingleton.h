#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"

// A component that takes part in the teardown of a restart.
class ResetableBehaviour : public Component {
public:
    // Returns false when it survives, and stays registered.
    virtual bool ResetBehaviour() = 0;
};

// The managers that a restart resets, in the order in which they were created.
namespace LoomSingletonHolder {

void AddSingleton(ResetableBehaviour* i_singletonInstance);
void PurgeSingletons();

}  // namespace LoomSingletonHolder

// The base of every manager: a component that exists once and is reached from anywhere. An override of OnCreate calls
// this one first.
template <class T>
class LoomSingleton : public ResetableBehaviour {
public:
    // Searches the scenes while there is none, so code that may run without the manager asks exists() first.
    static Ref<T> instance() {
        if (!_instance) [[unlikely]]
            _instance = Scenes::FindFirst<T>();
        return _instance;
    }
    static bool exists() { return static_cast<bool>(_instance); }

    bool ResetBehaviour() override {
        Destroy(gameObject());
        _instance = nullptr;
        return true;
    }

protected:
    void OnCreate() override {
        if (_instance) return;
        _instance = static_cast<T*>(this);
        LoomSingletonHolder::AddSingleton(this);
    }

private:
    static inline Ref<T> _instance;
};
