#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Sprite.h"

// A picture placed on a slot's bone, with the picture's pivot at `offset`.
struct Attachment {
    std::string name;
    // Null shows nothing.
    const Sprite* sprite = nullptr;
    Vec2 offset;
    Vec2 scale{1, 1};
    float rotation = 0;
};

// One look of a skeleton: attachments by slot and name, and the colours that every piece takes while it is worn.
class Skin {
public:
    using Attachments = List<std::shared_ptr<const Attachment>>;

    explicit Skin(std::string name) : name_(std::move(name)) {}

    const std::string& name() const { return name_; }
    const Attachments& AttachmentsOf(int slot) const;
    // Null when there is none.
    const Attachment* Find(int slot, std::string_view name) const;
    const Sprite* Recolor(const Sprite* sprite) const;

    // What is added takes the place of an attachment of the same slot and name, or of a colour.
    void Add(int slot, std::shared_ptr<const Attachment> attachment);
    void AddColors(const Sprite::ColorMap& added);
    void AddAll(const Skin& other);

private:
    std::string name_;
    List<Attachments> slots;
    Sprite::ColorMap colors;
};
