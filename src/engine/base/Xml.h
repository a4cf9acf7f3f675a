#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Fields.h"

// One element of an XML file, with the place it came from so that any fault in it can be named.
struct XmlElement {
    struct Attribute {
        std::string name;
        std::string value;
    };

    // The root element of a file under the assets folder.
    static XmlElement Load(std::string_view assetPath);
    static XmlElement Parse(std::string_view text, std::string_view fileName);

    // Null when the element has no such attribute.
    const std::string* Find(std::string_view attribute) const;
    const std::string& Require(std::string_view attribute) const;
    void Set(std::string_view attribute, std::string value);

    template <class T>
    T Get(std::string_view attribute, T fallback = {}) const {
        if (const std::string* value = Find(attribute)) Blame([&] { FieldOf(fallback).Parse(*value); }, attribute);
        return fallback;
    }

    [[noreturn]] void Fail(std::string_view problem) const;

    // Runs the function. An error that does not yet name a place is given this element's.
    template <class Function>
    void Blame(Function&& function, std::string_view attribute = "") const {
        try {
            function();
        } catch (const DataError&) {
            throw;
        } catch (const std::exception& error) {
            Fail(attribute.empty() ? error.what() : std::string(attribute) + ": " + error.what());
        }
    }

    std::string name;
    std::vector<Attribute> attributes;
    std::vector<XmlElement> children;
    std::string text;
    std::shared_ptr<const std::string> file;
    int line = 0;
    // Where `text` begins. Its later lines keep their places, also past a comment.
    int textLine = 0;
};

// Fills values from XML. A record takes its fields from attributes and from child elements named after them; a list
// takes one item from each child element, a map one entry from each child with a `key`; a plain value is the element's
// `value` attribute or its text. An unknown field is an error.
class XmlFieldReader {
public:
    virtual ~XmlFieldReader() = default;

    void Read(const XmlElement& element, FieldRef value);
    void ReadRecord(const XmlElement& element, const FieldList& fields);

protected:
    virtual void ReadText(const XmlElement& element, std::string_view text, FieldRef value) { value.Parse(text); }

private:
    void ReadMap(const XmlElement& element, FieldRef map);
};

template <class T>
void ReadXml(const XmlElement& element, T& value) {
    XmlFieldReader().Read(element, FieldOf(value));
}
