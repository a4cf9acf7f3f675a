#pragma once

#include "engine/scene/Component.h"

class Button;
class HeroData;
class HeroPreview;
class Image;
class Label;
class SkillTreeNode;
class TextWithAutoScroll;
class Toggle;
struct Notification;

// How far a line of the tree is lit once it reaches that node, counted from 1.
struct CircleAnimData {
    int nodeIndex = 0;
    float fillValue = 0;

    FIELDS(nodeIndex, fillValue)
};

// A line that joins talents, and fills up to the last of its stops that is reached.
struct SkillArc {
    Ref<Image> image;
    List<CircleAnimData> stops;

    FIELDS(image, stops)
};

// The hero page's tab on which skill points are spent, by hand or automatically, and taken back.
class SkillsTabMenu : public Component {
public:
    void InitHeroInfo(HeroData& hero);
    void RefreshTree();

    void TapNode(int index);
    void UpgradeSelected();
    void ToggleTapToUpgrade();
    void ToggleAutoAssign();
    void ResetSkillPoints();
    void ShowTapToUpgradeInfo();
    void OnInfoButtonPressed();

    FIELDS(preview, talentTreeNodes, arcs, classColors, selection, selectedTalent, skillTitle, skillDescription,
           upgradeButton, resetButton, upgradeLabel, skillPointsText, level, nextSkillPointText, tapToUpgradeBttn,
           autoAssignBttn, infoButton)

    List<Ref<GameObject>> talentTreeNodes;
    Ref<Button> upgradeButton;
    Ref<Button> resetButton;

private:
    void OnStart() override;
    void SkillPointSpentListener(const Notification&);
    void ShowPoints();
    Color ClassColor() const;
    SkillTreeNode& NodeAt(int index) const;
    void DrawNode(const GameObject& view, const SkillTreeNode& node) const;
    void SetArches();
    void SetUpgradePanelData();

    Ref<HeroPreview> preview;
    List<SkillArc> arcs;
    // Of the arcs and of the tags of finished talents, by the name of the hero's class.
    OrderedMap<std::string, Color> classColors;
    Ref<GameObject> selection, selectedTalent;
    Ref<Label> skillTitle;
    Ref<TextWithAutoScroll> skillDescription;
    Ref<Label> upgradeLabel, skillPointsText, level, nextSkillPointText;
    Ref<Toggle> tapToUpgradeBttn, autoAssignBttn;
    Ref<GameObject> infoButton;

    Ref<HeroData> heroData;
    int selectedNode = 0;
    bool tapToUpgrade = false;
};
