#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/scene/RectTransform.h"

class Label;
class Reward;
class Weapon;
struct ShardsReceivedHistory;
struct TrinketModel;

// The floating box that explains what was pressed. It keeps itself on the screen, and closes with the back key or a
// tap. Positions are in pixels, and the box is centred on them. The first one made serves the whole game.
class TooltipManager : public LoomSingleton<TooltipManager> {
public:
    static Ref<TooltipManager> gameplayInstance() { return instance(); }
    // The usual position: the element's own, raised by its height.
    static Vec3 Above(const RectTransform& element);

    void ShowTooltip(std::string_view textString, std::string_view titleString, Vec3 position,
                     std::string_view additionalInfo = "");
    void ShowTooltip(const Reward& reward, std::string_view titleString, Vec3 position,
                     std::string_view additionalInfo = "");
    // Shows it in this very frame, for a button that is being held. The box keeps its own width.
    void ShowTooltip(std::string_view textString, std::string_view titleString, Vec3 position, float width);
    void ShowHeroTooltipFromShardHistory(const ShardsReceivedHistory& shardHistory, Vec3 offsetPos,
                                         std::string_view additionalInfo = "");
    void ShowWeaponTooltip(const Weapon* weapon, Vec3 position, std::string_view additionalInfo = "");
    void ShowTrinketTooltip(const TrinketModel& trinket, Vec3 position, std::string_view additionalInfo = "");
    void ShowShopTooltip(const GameObject& sourceObject);

    void HideContent();
    void OnBackButtonPressed() { HideContent(); }

    FIELDS(content, tooltip, title, text, figures)

private:
    void OnCreate() override;
    void OnDisable() override { HideContent(); }

    void Open(std::string_view body, std::string_view titleString, Vec3 position);
    void ShowBody(std::string_view body);
    Routine RefreshTooltipPosition();
    void EnsureTooltipInScreen();

    // The layer over the whole screen, and the box on it.
    Ref<GameObject> content;
    Ref<GameObject> tooltip;
    Ref<Label> title;
    Ref<Label> text;
    // Lies over the text, and shows what follows the tab of each line.
    Ref<Label> figures;
};
