/*
 * Keeps one table from class names to component types, filled by registration and read by Find.
 */
#include "engine/scene/ComponentType.h"

namespace {

std::unordered_map<std::string_view, const ComponentType*>& RegisteredTypes() {
    // A local static exists by the first registration, whichever source file that comes from.
    static std::unordered_map<std::string_view, const ComponentType*> types;
    return types;
}

}  // namespace

bool ComponentType::Register(const ComponentType& type) {
    // Templates name a class without its namespace.
    RegisteredTypes()[type.name.substr(type.name.rfind(':') + 1)] = &type;
    // For a name without a colon, rfind gives npos and npos + 1 is 0, so both keys are the same.
    RegisteredTypes()[type.name] = &type;
    return true;
}

const ComponentType* ComponentType::Find(std::string_view name) {
    const auto found = RegisteredTypes().find(name);
    return found == RegisteredTypes().end() ? nullptr : found->second;
}
