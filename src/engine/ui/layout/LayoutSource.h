#pragma once

// A component that tells layouts how large its object would like to be, in local units. A negative answer leaves the
// matter to the object's other components. Call CanvasElement::MarkLayoutDirty whenever an answer may have changed.
class LayoutSource {
public:
    static constexpr float kNoPreference = -1;

    virtual float PreferredWidth() { return kNoPreference; }
    // Asked once the object has its width.
    virtual float PreferredHeight() { return kNoPreference; }

protected:
    ~LayoutSource() = default;
};
