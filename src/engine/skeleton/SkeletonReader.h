#pragma once

#include <string>
#include <string_view>
#include <unordered_set>

#include "engine/base/Xml.h"
#include "engine/skeleton/SkeletonData.h"

// Builds a SkeletonData from its file, the skeleton that it extends and the libraries that it includes. The format is
// described in docs/engine/skeletons.md.
class SkeletonReader {
public:
    static std::string PathOf(std::string_view name);
    static SkeletonData Read(std::string_view name);

private:
    void ReadRoot(std::string_view name);
    void Gather(const XmlElement& parent);
    void Include(const XmlElement& element);
    void ReadElement(const XmlElement& element);
    void ReadBone(const XmlElement& element, int parent);
    void ReadSlot(const XmlElement& element);
    void PlaceSlot(const XmlElement& element, int slot);
    void ReadConstraint(const XmlElement& element);
    void ReadSkin(const XmlElement& element);
    void ReadPiece(const XmlElement& element, Skin& skin) const;
    void ReadAnimation(const XmlElement& element);

    SkeletonData data;
    List<XmlElement> elements;
    List<std::string> included;
    // A file may redefine what another gave it, but not what it has said itself.
    std::unordered_set<std::string> defined;
};
