/*
 * Keeps one built tree for each template path and finds the objects that references name. Load
 * expands, builds and registers a template, then reads its fields; that reading can come back
 * through Locate and Search to Load for another template.
 */
#include "engine/scene/Templates.h"

#include "engine/base/Assets.h"
#include "engine/base/Strings.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/TemplateBuilder.h"
#include "engine/scene/TemplateExpander.h"

namespace {

OrderedMap<std::string, Ref<GameObject>> loadedTemplates;

// The shallowest of `candidates` and their descendants at which the path begins.
GameObject* SearchAmong(List<GameObject*> candidates, std::string_view path, bool descend) {
    const size_t slash = path.find('/');
    // The list grows while it is walked, which makes the search breadth first. A candidate with
    // the right name but without the rest of the path is passed over.
    for (int i = 0; i < candidates.count(); ++i) {
        GameObject* candidate = candidates[i];
        if (candidate->name() == path.substr(0, slash)) {
            GameObject* match = slash == path.npos ? candidate : candidate->Find(path.substr(slash + 1)).get();
            if (match) return match;
        }
        if (descend) candidates.Append(candidate->children());
    }
    return nullptr;
}

GameObject* SearchOutward(std::string_view path, GameObject& from) {
    if (GameObject* match = SearchAmong(from.children(), path, true)) return match;
    if (from.parent()) return SearchOutward(path, *from.parent());
    // At the top the roots themselves are tried as well. A template searches only its own tree,
    // never the loaded scenes.
    return SearchAmong(from.isTemplate() ? List<GameObject*>{&from} : Scenes::Roots(), path, true);
}

GameObject* Search(std::string_view reference, GameObject* from) {
    if (reference.starts_with('@')) return Templates::Load(reference.substr(1));
    if (reference.starts_with('/')) return SearchAmong(Scenes::Roots(), reference.substr(1), false);
    if (!reference.starts_with('.')) return SearchOutward(reference, *from);
    for (const std::string& step : Strings::Split(reference, "/")) {
        // Once a step leads nowhere, from is null and the remaining steps are skipped.
        if (from && step != ".") from = step == ".." ? from->parent() : from->Find(step);
    }
    return from;
}

}  // namespace

bool Templates::Exists(std::string_view path) {
    return Assets::Exists(TemplateExpander::FileOf(path));
}

Ref<GameObject> Templates::Load(std::string_view path) {
    if (const Ref<GameObject> loaded = loadedTemplates.ValueOr(path)) return loaded;
    // Has to live until ReadFields is done, as the builder keeps pointers to its elements.
    const XmlElement source = TemplateExpander::ExpandTemplate(path);
    TemplateBuilder builder;
    const Ref<GameObject> root = &builder.Build(source, Scenes::templates());
    // Known before its fields are read, so that templates can refer to each other.
    loadedTemplates[path] = root;
    try {
        builder.ReadFields();
    } catch (...) {
        DestroyImmediate(root);
        throw;
    }
    return root;
}

GameObject& Templates::Locate(std::string_view reference, GameObject& from) {
    if (GameObject* found = Search(reference, &from)) return *found;
    throw GameError(fmt::format("there is no object \"{}\" within reach of {}", reference, from.path()));
}
