#pragma once

#include <string>
#include <string_view>

#include "engine/base/Xml.h"

// Turns the text of a template or scene into plain objects and components: it fills in parameters, constants and
// styles, unrolls <Repeat> and <If>, and replaces each <Use> by the template that it names, with its overrides.
class TemplateExpander {
public:
    static std::string FileOf(std::string_view templatePath);
    static bool IsObject(const XmlElement& element) { return element.name == "Object" || element.name == "Rect"; }

    // Returns the root object.
    static XmlElement ExpandTemplate(std::string_view path);
    // Returns an element whose children are the root objects.
    static XmlElement ExpandScene(std::string_view name);

private:
    using Parameters = OrderedMap<std::string, std::string>;

    XmlElement Instance(std::string_view path, XmlElement* use);
    void ExpandChildren(const XmlElement& source, std::vector<XmlElement>& out);
    void Expand(const XmlElement& source, std::vector<XmlElement>& out);
    std::string Substitute(const XmlElement& element, std::string text) const;

    Parameters parameters;
    // The file that is expanded, after the lines that use it: a fault in it may be theirs.
    std::shared_ptr<const std::string> place;
    int depth = 0;
};
