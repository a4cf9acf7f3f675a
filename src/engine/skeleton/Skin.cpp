/*
 * Stores a skin's attachments by slot index and finds them by name, and layers one skin over
 * another. Layering shares the attachments instead of copying them, and the last one added wins.
 */
#include "engine/skeleton/Skin.h"

const Skin::Attachments& Skin::AttachmentsOf(int slot) const {
    // Gives slots beyond the list a lasting empty result to refer to.
    static const Attachments none;
    return slots.HasIndex(slot) ? slots[slot] : none;
}

const Attachment* Skin::Find(int slot, std::string_view name) const {
    for (const auto& attachment : AttachmentsOf(slot)) {
        if (attachment->name == name) return attachment.get();
    }
    return nullptr;
}

const Sprite* Skin::Recolor(const Sprite* sprite) const {
    return sprite && !colors.empty() ? sprite->Recolored(colors) : sprite;
}

void Skin::Add(int slot, std::shared_ptr<const Attachment> attachment) {
    if (slot >= slots.count()) slots.resize(slot + 1);
    // Keeps names unique within a slot, so Find can stop at the first match.
    slots[slot].RemoveIf([&](const auto& each) { return each->name == attachment->name; });
    slots[slot].push_back(std::move(attachment));
}

void Skin::AddColors(const Sprite::ColorMap& added) {
    for (const auto& [from, to] : added) colors[from] = to;
}

void Skin::AddAll(const Skin& other) {
    for (int slot = 0; slot < other.slots.count(); ++slot) {
        for (const auto& attachment : other.slots[slot]) Add(slot, attachment);
    }
    AddColors(other.colors);
}
