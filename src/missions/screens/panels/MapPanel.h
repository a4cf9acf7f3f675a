#pragma once

#include "core/singletons/LoomSingleton.h"

// The base of a panel over the map that exists once, and is hidden until it is asked for.
template <class T>
class MapPanel : public LoomSingleton<T> {
public:
    bool IsContentActive() const { return content->activeSelf(); }

    FIELDS(content)

protected:
    void OnCreate() override {
        LoomSingleton<T>::OnCreate();
        content->SetActive(false);
        if (LoomSingleton<T>::instance().get() != this) Destroy(this->gameObject());
    }

    Ref<GameObject> content;
};
