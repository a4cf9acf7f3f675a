#pragma once

#include <deque>
#include <string>
#include <string_view>

#include "engine/render/Sprite.h"

struct XmlElement;

// Owns every sprite, and knows those under assets/art by name. A broken file is reported, and the others still load.
class SpriteLibrary {
public:
    static SpriteLibrary& instance();

    void LoadFile(std::string_view assetPath);
    const Sprite* Find(std::string_view nameOrPath);
    const List<const Sprite*>& art();
    const Sprite* AddBitmap(std::string name, Bitmap bitmap, Vec2 pivot);

private:
    void SearchArtFolder();
    void LoadSvg(const std::shared_ptr<const XmlElement>& file, const XmlElement& svg, std::string name);
    void LoadBitmap(const std::string& assetPath);
    void Register(Sprite sprite, const std::string& file, int line);

    bool searched = false;
    std::deque<Sprite> sprites;
    List<std::string> files;
    List<const Sprite*> art_;
    OrderedMap<std::string, const Sprite*> byName;
};
