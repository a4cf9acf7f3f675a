#pragma once

#include <string_view>

#include "engine/scene/Component.h"

// Object trees read from assets/templates/PATH.xml. Each is built once, stays inactive, and is copied with Instantiate.
// docs/engine/objects.md describes the format.
namespace Templates {

bool Exists(std::string_view path);
// Throws, naming file and line, when the template is missing or broken.
Ref<GameObject> Load(std::string_view path);

template <class T>
Ref<T> Load(std::string_view path) {
    if (const Ref<T> component = Load(path)->GetComponent<T>()) return component;
    throw GameError(fmt::format("the template {} has no {}", path, TypeName<T>()));
}

// The object that a reference in a template names, seen from `from`. Throws when there is none.
//   "Body/Title"  the nearest such path: below `from` if there is one, else below its parent, and so on outward
//   "." "../X"    from the object itself
//   "/Canvas/X"   from the roots of the loaded scenes
//   "@Kit/Button" another template
GameObject& Locate(std::string_view reference, GameObject& from);

}  // namespace Templates
