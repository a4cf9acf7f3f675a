/*
 * Declares a panel whose look comes from serialized layouts, while its button text depends on
 * mission progress at the moment it is shown.
 */
#pragma once

#include "core/singletons/LoomSingleton.h"

class Image;
class Label;
class Sprite;

struct GameModeInfoLayout {
    FIELDS(icon, subtitleId, descriptionId)

    const Sprite* icon = nullptr;
    // Both strings are Locale keys, not display text; ShowContent translates them each time it
    // fills the panel.
    std::string subtitleId;
    std::string descriptionId;
};

// Presents a game mode that is still locked, and names the mission that opens it.
class PreviewGameModeInfo : public LoomSingleton<PreviewGameModeInfo> {
public:
    NESTED_ENUM(ModeType, eTob, eTowerOfDoom, eCrux);

    void ShowContent(ModeType type);
    void HideContent() { content->SetActive(false); }

    FIELDS(content, imageRef, subtitleRef, descriptionRef, buttonTextRef, cruxLayout, tobLayout)

private:
    // Returns the id of the mission whose lock decides the button text.
    static std::string EntryMissionOf(ModeType type);

    Ref<GameObject> content;
    Ref<Image> imageRef;
    Ref<Label> subtitleRef;
    Ref<Label> descriptionRef;
    Ref<Label> buttonTextRef;
    GameModeInfoLayout cruxLayout;
    GameModeInfoLayout tobLayout;
};
