#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/events/PointerHandlers.h"

class Button;
class Image;
class Label;
class Sprite;

// A marker on the world map. Locations keeps it over its place; a kind of plate uses the parts that it needs.
class BaseCityPlate : public Component, public DragHandler {
public:
    // Called once, with the plate's row of the table.
    virtual void Set(const std::string& cityName, const Sprite* sprite, bool isLocked) {}
    // Called in every frame: 0 fully in, 1 fully out.
    virtual void SetZoomLevel(float zoomNormalized) {}
    // Takes the place of the one before.
    void SetTapAction(Callback action);

    // Dragging the map by a plate does not press it.
    void OnBeginDrag(const PointerEvent& eventData) override;
    void OnEndDrag(const PointerEvent& eventData) override;

    FIELDS(nameText, checkMark, locked, button, progressImg, timerParent, timerText, heroContent)

    Ref<Label> nameText;
    Ref<Image> checkMark;
    Ref<Image> locked;
    Ref<Button> button;
    Ref<Image> progressImg;
    Ref<GameObject> timerParent;
    Ref<Label> timerText;
    // Its children are the portraits.
    Ref<GameObject> heroContent;

protected:
    static void Show(Component& part, bool shown) { part.gameObject().SetActive(shown); }

    // Shrinks the icon towards `farFactor` as the map zooms out. Returns whether the zoom is a new one.
    bool ScaleForZoom(Component& icon, float zoomNormalized, float farFactor);
    void ShowHeroes(const List<std::string>& heroIds, int limit);

private:
    float oldZoom = std::numeric_limits<float>::lowest();
};
