/*
 * Turns XML text into a tree of XmlElement and fills described values from such a tree. Parse lets
 * pugixml read the text, then ConvertNode copies names, attributes, text and line numbers out, so
 * the tree doesn't depend on the pugixml document. XmlFieldReader walks the tree along with the
 * field descriptions, choosing by the kind of each value how the element is read. Errors are
 * raised through Fail or Blame so that they carry the file and line of the element at fault.
 */
#include "engine/base/Xml.h"

#include <fmt/format.h>
#include <pugixml.hpp>

#include "engine/base/Assets.h"
#include "engine/base/Strings.h"

namespace {

// Turns offsets into line numbers. The offsets must come in rising order.
class LineCounter {
public:
    explicit LineCounter(std::string_view text) : text(text) {}

    // Counts on from where the last call stopped, so converting a whole file scans its text just
    // once. An offset behind that point gets the current line, not its own.
    int LineAt(size_t offset) {
        for (; position < std::min(offset, text.size()); ++position) line += text[position] == '\n';
        return line;
    }

private:
    std::string_view text;
    size_t position = 0;
    int line = 1;
};

void AppendText(XmlElement& element, std::string_view text, int line) {
    if (element.text.empty()) element.textLine = line;
    const auto skippedLines = line - element.textLine - std::ranges::count(element.text, '\n');
    if (skippedLines > 0) element.text.append(skippedLines, '\n');
    element.text += text;
}

// Visits nodes in document order, the element before its content, as LineCounter needs.
XmlElement ConvertNode(pugi::xml_node node, const std::shared_ptr<const std::string>& file, LineCounter& lines) {
    XmlElement element{.name = node.name(), .file = file};
    element.line = lines.LineAt(node.offset_debug());
    // The drawings stay in memory as they are read.
    element.attributes.reserve(std::distance(node.attributes_begin(), node.attributes_end()));
    // Counts only child elements, since text nodes go into `text` instead.
    element.children.reserve(std::count_if(node.begin(), node.end(),
                                           [](pugi::xml_node child) { return child.type() == pugi::node_element; }));
    for (const pugi::xml_attribute attribute : node.attributes()) {
        // The line is already set here, so the error can name it.
        if (element.Find(attribute.name())) element.Fail(fmt::format("\"{}\" is given twice", attribute.name()));
        element.attributes.push_back({attribute.name(), attribute.value()});
    }
    for (const pugi::xml_node child : node.children()) {
        if (child.type() == pugi::node_element) element.children.push_back(ConvertNode(child, file, lines));
        if (child.type() == pugi::node_pcdata || child.type() == pugi::node_cdata) {
            AppendText(element, child.value(), lines.LineAt(child.offset_debug()));
        }
    }
    return element;
}

// Failing on the element passed in decides which line the error names: the record's own for an
// attribute, the child's for a child element. The message lists the known fields.
FieldRef RequireField(const XmlElement& element, const FieldList& fields, std::string_view name) {
    if (const FieldRef field = fields.Find(name)) return field;
    std::vector<std::string> known;
    for (const auto& field : fields) known.emplace_back(field.name);
    element.Fail(fmt::format("there is no field \"{}\" among: {}", name, Strings::Join(known, ", ")));
}

}  // namespace

XmlElement XmlElement::Load(std::string_view assetPath) {
    return Parse(Assets::Read(assetPath), fmt::format("assets/{}", assetPath));
}

XmlElement XmlElement::Parse(std::string_view text, std::string_view fileName) {
    pugi::xml_document document;
    LineCounter lines(text);
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result) throw DataError(fileName, lines.LineAt(result.offset), result.description());
    // All elements of the tree share this one copy of the file name.
    return ConvertNode(document.document_element(), std::make_shared<const std::string>(fileName), lines);
}

const std::string* XmlElement::Find(std::string_view attribute) const {
    for (const Attribute& each : attributes) {
        if (each.name == attribute) return &each.value;
    }
    return nullptr;
}

const std::string& XmlElement::Require(std::string_view attribute) const {
    if (const std::string* value = Find(attribute)) return *value;
    Fail(fmt::format("\"{}\" is missing", attribute));
}

void XmlElement::Set(std::string_view attribute, std::string value) {
    // Any old value is removed first, so the name stays unique; the attribute moves to the end of
    // the list.
    std::erase_if(attributes, [&](const Attribute& each) { return each.name == attribute; });
    attributes.push_back({std::string(attribute), std::move(value)});
}

void XmlElement::Fail(std::string_view problem) const {
    // An element built by hand may have no file, and its name is then left empty.
    throw DataError(file ? *file : "", line, fmt::format("<{}>: {}", name, problem));
}

void XmlFieldReader::Read(const XmlElement& element, FieldRef value) {
    const FieldType& type = *value.type;
    if (type.kind == FieldKind::Record) return ReadRecord(element, FieldList(value));
    if (type.kind == FieldKind::Map) return ReadMap(element, value);
    if (type.kind == FieldKind::Optional) {
        // The element's presence alone gives the optional a value, which is then read as if it
        // stood there directly.
        type.resize(value.address, 1);
        return Read(element, type.element(value.address, 0));
    }
    // Children become items in order, whatever their names. A sequence without children falls
    // through and is read from text.
    if (type.kind == FieldKind::Sequence && !element.children.empty()) {
        // The resize is wrapped so that an error from it gets this element's place. The items name
        // their own places.
        element.Blame([&] { type.resize(value.address, element.children.size()); });
        for (size_t i = 0; i < element.children.size(); ++i) Read(element.children[i], type.element(value.address, i));
        return;
    }
    const std::string* text = element.Find("value");
    // The `value` attribute wins over the text, even when it is empty.
    element.Blame([&] { ReadText(element, text ? *text : Strings::Trim(element.text), value); });
}

void XmlFieldReader::ReadRecord(const XmlElement& element, const FieldList& fields) {
    for (const XmlElement::Attribute& attribute : element.attributes) {
        // ReadMap has already used the `key` of a map entry, so it is no error when the record has
        // no such field.
        if (attribute.name == "key" && !fields.Find("key")) continue;
        const FieldRef field = RequireField(element, fields, attribute.name);
        element.Blame([&] { ReadText(element, attribute.value, field); }, attribute.name);
    }
    // Children are read after the attributes, so a field given both ways is read from the child
    // last.
    for (const XmlElement& child : element.children) Read(child, RequireField(child, fields, child.name));
}

void XmlFieldReader::ReadMap(const XmlElement& element, FieldRef map) {
    for (const XmlElement& child : element.children) {
        // A DataError from deeper inside passes through with its own place; other errors, such as
        // one from the insertion, get the child's.
        child.Blame([&] { Read(child, map.type->insert(map.address, child.Require("key"))); });
    }
}
