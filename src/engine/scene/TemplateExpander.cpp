/*
 * Copies elements out of cached files into a new tree, leaving the cached ones untouched. Expand
 * handles one element: it adds styles, substitutes values, and then either drops, repeats,
 * replaces or keeps it. A Use goes to Instance, which runs a second expander with its own
 * parameters over the template and then lays what is left of the Use over the result. All
 * expanders share one set of sources, read on first need and forgotten when the engine resets.
 */
#include "engine/scene/TemplateExpander.h"

#include "engine/base/Assets.h"
#include "engine/base/Strings.h"
#include "engine/scene/Engine.h"

namespace {

// Up to 32 templates can nest in one another and the next one fails, which is what ends a template
// that uses itself.
constexpr int kDeepestNesting = 32;
constexpr std::string_view kStylesFile = "templates/styles.xml";

// The files read so far, and the constants and styles that all of them share.
struct TemplateSources {
    TemplateSources() {
        if (!Assets::Exists(kStylesFile)) return;
        for (const XmlElement& entry : XmlElement::Load(kStylesFile).children) {
            if (entry.name != "Constant" && entry.name != "Style") entry.Fail("expected <Constant> or <Style>");
            const std::string& name = entry.Require("name");
            const bool added =
                entry.name == "Style" ? styles.Add(name, entry) : constants.Add(name, entry.Require("value"));
            if (!added) entry.Fail(fmt::format("\"{}\" is defined twice", name));
        }
    }

    // Loads a file on first use. Callers hold the reference while nested uses load more files, so
    // entries must stay where they are.
    const XmlElement& File(const std::string& path, std::string_view rootName) {
        if (!files.Contains(path)) files.Add(path, XmlElement::Load(path));
        const XmlElement& root = files.At(path);
        if (root.name != rootName) root.Fail(fmt::format("the file must begin with <{}>", rootName));
        return root;
    }

    OrderedMap<std::string, XmlElement> files;
    OrderedMap<std::string, XmlElement> styles;
    OrderedMap<std::string, std::string> constants;
};

std::optional<TemplateSources> templateSources;

TemplateSources& Sources() {
    return templateSources ? *templateSources : templateSources.emplace();
}

void ForgetSources() {
    templateSources.reset();
}

std::optional<std::string> TakeAttribute(XmlElement& element, std::string_view name) {
    const auto found = std::ranges::find(element.attributes, name, &XmlElement::Attribute::name);
    if (found == element.attributes.end()) return std::nullopt;
    std::string value = std::move(found->value);
    element.attributes.erase(found);
    return value;
}

// The element's own attributes win over a style's, and a later style over an earlier one.
void ApplyStyles(XmlElement& element, const std::string& names) {
    // Walks from the last style to the first and adds only what is still absent. With "a b", an
    // attribute set by both comes from b. A style's base follows the style itself and so yields to
    // it.
    const auto words = Strings::Words(names);
    for (auto name = words.rbegin(); name != words.rend(); ++name) {
        const XmlElement* style = Sources().styles.Find(*name);
        if (!style) element.Fail(fmt::format("there is no style \"{}\"", *name));
        for (const auto& attribute : style->attributes) {
            const bool ownWord = attribute.name == "name" || attribute.name == "style";
            if (!ownWord && !element.Find(attribute.name)) element.attributes.push_back(attribute);
        }
        if (const std::string* base = style->Find("style")) ApplyStyles(element, *base);
    }
}

// Searches breadth first, so the shallowest match wins, then the first in document order. The
// starting object itself is not tested.
XmlElement* FindNamed(XmlElement& object, std::string_view name) {
    List<XmlElement*> queue{&object};
    for (int i = 0; i < queue.count(); ++i) {
        for (XmlElement& child : queue[i]->children) {
            if (!TemplateExpander::IsObject(child)) continue;
            if (child.Get<std::string>("name") == name) return &child;
            queue.push_back(&child);
        }
    }
    return nullptr;
}

// From here on, a fault in the merged element is most likely the overriding one's.
void MergeAttributes(XmlElement& target, XmlElement& changes) {
    // Without attributes the target keeps its place, so a fault still points into the template.
    if (changes.attributes.empty()) return;
    for (auto& [name, value] : changes.attributes) target.Set(name, std::move(value));
    target.file = changes.file;
    target.line = changes.line;
}

void Override(XmlElement& object, XmlElement& changes) {
    MergeAttributes(object, changes);
    for (XmlElement& change : changes.children) {
        if (change.name == "At") {
            XmlElement* target = &object;
            // Each step may skip levels: "Body/Title" takes the nearest Body below the object,
            // then the nearest Title below that.
            for (const std::string& name : Strings::Split(change.Require("path"), "/")) {
                if (!(target = FindNamed(*target, name))) change.Fail(fmt::format("the template has no \"{}\"", name));
            }
            TakeAttribute(change, "path");
            Override(*target, change);
            continue;
        }
        const std::optional<std::string> replaced = TakeAttribute(change, "replaces");
        const auto same = std::ranges::find(object.children, replaced.value_or(change.name), &XmlElement::name);
        if (replaced && same == object.children.end()) change.Fail(fmt::format("the template has no {}", *replaced));
        // An object is added even beside others of the same element name, since that name does not
        // tell which is meant; At is the way to change an existing one. A component is added only
        // when the template lacks it.
        if (TemplateExpander::IsObject(change) || same == object.children.end()) {
            object.children.push_back(std::move(change));
            continue;
        }
        // With "replaces" the old element takes the new name but keeps its children and those
        // attributes that the change does not set.
        same->name = change.name;
        MergeAttributes(*same, change);
        for (XmlElement& field : change.children) same->children.push_back(std::move(field));
    }
}

}  // namespace

ON_ENGINE_RESET(ForgetSources)

std::string TemplateExpander::FileOf(std::string_view templatePath) {
    return fmt::format("templates/{}.xml", templatePath);
}

XmlElement TemplateExpander::ExpandTemplate(std::string_view path) {
    return TemplateExpander().Instance(path, nullptr);
}

XmlElement TemplateExpander::ExpandScene(std::string_view name) {
    const XmlElement& file = Sources().File(fmt::format("scenes/{}.xml", name), "Scene");
    TemplateExpander expander;
    expander.place = file.file;
    XmlElement scene;
    expander.ExpandChildren(file, scene.children);
    return scene;
}

XmlElement TemplateExpander::Instance(std::string_view path, XmlElement* use) {
    const XmlElement& file = Sources().File(FileOf(path), "Template");
    if (depth == kDeepestNesting) file.Fail("the template uses itself");

    TemplateExpander inner;
    inner.depth = depth + 1;
    inner.place =
        use ? std::make_shared<std::string>(fmt::format("{}:{}: {}", *use->file, use->line, *file.file)) : file.file;
    for (const auto& [name, fallback] : file.attributes) {
        // An attribute of the Use that names a parameter is taken out here; the rest become
        // overrides of the root. Given values were already substituted by the user's expander,
        // while a default may refer to parameters listed before it.
        const auto given = use ? TakeAttribute(*use, name) : std::nullopt;
        inner.parameters.Add(name, given ? *given : inner.Substitute(file, fallback));
    }
    std::vector<XmlElement> roots;
    inner.ExpandChildren(file, roots);
    if (roots.size() != 1 || !IsObject(roots[0])) file.Fail("a template holds exactly one object");

    XmlElement& root = roots[0];
    // "Kit/Button" is named "Button". A path without a slash is kept whole, as npos + 1 is 0. Set
    // before the overrides, so that a name on the Use wins.
    if (!root.Find("name")) root.Set("name", std::string(path.substr(path.rfind('/') + 1)));
    if (use) Override(root, *use);
    return std::move(root);
}

void TemplateExpander::ExpandChildren(const XmlElement& source, std::vector<XmlElement>& out) {
    for (const XmlElement& child : source.children) Expand(child, out);
}

void TemplateExpander::Expand(const XmlElement& source, std::vector<XmlElement>& out) {
    XmlElement element{source.name, source.attributes, {}, "", place, source.line};
    element.text = Substitute(element, source.text);
    // Styles come before the substitution below, so their values may hold parameters too.
    if (const auto styles = TakeAttribute(element, "style")) ApplyStyles(element, Substitute(element, *styles));
    for (auto& attribute : element.attributes) attribute.value = Substitute(element, std::move(attribute.value));

    if (element.name == "If") {
        const std::string& value = element.Require("value");
        const std::string* wanted = element.Find("is");
        // Without "is", any text but an empty one or "false" counts as true, even "0".
        if (wanted ? value == *wanted : !value.empty() && value != "false") ExpandChildren(source, out);
    } else if (element.name == "Repeat") {
        auto values = element.Get<List<std::string>>("each");
        // Counted values follow the listed ones: a count of 3 from 1 adds 1, 2 and 3.
        for (int i = 0; i < element.Get("count", 0); ++i) values.push_back(std::to_string(element.Get("from", 0) + i));
        // Works on a copy, so the loop's parameter ends with it and an outer one of the same name
        // survives.
        TemplateExpander inner = *this;
        for (const std::string& value : values) {
            inner.parameters[element.Get<std::string>("as", "i")] = value;
            inner.ExpandChildren(source, out);
        }
    } else if (element.name == "Use") {
        // The overrides are expanded with the parameters of the user, not those of the template.
        ExpandChildren(source, element.children);
        const std::string path = element.Require("template");
        TakeAttribute(element, "template");
        element.Blame([&] { out.push_back(Instance(path, &element)); });
    } else {
        ExpandChildren(source, element.children);
        out.push_back(std::move(element));
    }
}

std::string TemplateExpander::Substitute(const XmlElement& element, std::string text) const {
    for (size_t start = 0; (start = text.find("$(", start)) != text.npos;) {
        const size_t end = text.find(')', start);
        const std::string name = text.substr(start + 2, end - start - 2);
        const std::string* value = parameters.Contains(name) ? parameters.Find(name) : Sources().constants.Find(name);
        // An unclosed "$(" fails as well, even if the rest of the text is a known name.
        if (!value || end == text.npos) element.Fail(fmt::format("there is no parameter or constant \"{}\"", name));
        text.replace(start, end + 1 - start, *value);
        // Skips the inserted value, so it is not expanded again. In "w$(i)x" with i as 12, the
        // text becomes "w12x" and the search goes on at index 3.
        start += value->size();
    }
    return text;
}
