#pragma once

#include <vector>

#include "engine/base/Xml.h"
#include "engine/scene/Component.h"

// Makes objects from expanded XML without running hooks. All objects are made first and their fields read afterwards,
// so that a reference may point forward. The XML must outlive the builder.
class TemplateBuilder : private XmlFieldReader {
public:
    GameObject& Build(const XmlElement& source, Scene& scene, GameObject* parent = nullptr);
    void ReadFields();

private:
    void AddComponent(const XmlElement& source, GameObject& object);
    void ReadText(const XmlElement& element, std::string_view text, FieldRef value) override;
    ObjectId Resolve(std::string_view reference, std::string_view className) const;

    std::vector<std::pair<Component*, const XmlElement*>> unread;
    GameObject* reading = nullptr;
};
