/*
 * Draws a hero's skill tree and spends or takes back his points. The nodes live in the hero's
 * SkillTree; this component keeps just the selected index and the tap-to-upgrade switch. Actions
 * that change the tree do so through HeroData and then call RefreshTree, which redraws points,
 * nodes, arcs and the upgrade panel from the tree. InitHeroInfo has to come first, since the
 * drawing code dereferences the hero.
 */
#include "heroes/screens/page/SkillsTabMenu.h"

#include "battle/driver/LevelManager.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "engine/render/Screen.h"
#include "engine/scene/RectTransform.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Toggle.h"
#include "heroes/roster/HeroData.h"
#include "heroes/screens/page/HeroPreview.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/SkillsManager.h"
#include "missions/model/MissionManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"
#include "ui/sound/SoundManager.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/decor/TextWithAutoScroll.h"

REGISTER_COMPONENT(SkillsTabMenu)
REGISTER_ACTIONS(SkillsTabMenu, TapNode, UpgradeSelected, ToggleTapToUpgrade, ToggleAutoAssign, ResetSkillPoints,
                 ShowTapToUpgradeInfo, OnInfoButtonPressed)

namespace {

// The first level of the ability is given, and a reset leaves it.
bool HasSpentPoints(const SkillTree& tree) {
    int levels = 0;
    for (const SkillTreeNode& node : tree.skills) levels += node.currentLevel;
    // The given level alone makes a sum of 1, so there is nothing to reset. One talent point on
    // top makes 2 and enables the button.
    return levels > 1;
}

}  // namespace

void SkillsTabMenu::OnStart() {
    NotificationCenter::AddObserver({this, &SkillsTabMenu::SkillPointSpentListener}, "SkillPointSpent");
}

void SkillsTabMenu::SkillPointSpentListener(const Notification&) {
    // The observer is registered at start, so a notification may arrive before there is a hero.
    // Just the point labels are redrawn, not the nodes.
    if (heroData) ShowPoints();
}

void SkillsTabMenu::ShowPoints() {
    level->SetText(Locale::GetString("String_max_level_color", heroData->heroMaxLevel()));
    // The hint disappears once the hero's level reaches the most points the tree can take. With a
    // most of 30, level 12 announces level 13, and level 30 announces nothing.
    nextSkillPointText->gameObject().SetActive(heroData->heroMaxLevel() < heroData->skillTree().MostPoints());
    nextSkillPointText->SetText(Locale::GetString("String_receive_skill_point", heroData->heroMaxLevel() + 1));
    skillPointsText->SetText(fmt::format("{} : <color=yellow>{}</color>",
                                         Locale::GetString("String_Skill_Points_Available"),
                                         heroData->skillTree().points()));
}

Color SkillsTabMenu::ClassColor() const {
    return classColors.At(EnumName(heroData->heroClass()));
}

SkillTreeNode& SkillsTabMenu::NodeAt(int index) const {
    // The reference is mutable although the method is const, because the node belongs to the
    // hero's tree. TapNode and UpgradeSelected spend points through it. The index counts from 0.
    return heroData->skillTree().skills.at(index);
}

void SkillsTabMenu::InitHeroInfo(HeroData& hero) {
    heroData = &hero;
    preview->SetCustomHero(hero);
    // Set before RefreshTree, which draws the panel for this index. An index left from the
    // previous hero would select a talent the player did not tap.
    selectedNode = SkillTree::kAbilityIndex;
    const bool learning = MissionManager::instance()->IsFTUEMissionActive();
    tapToUpgradeBttn->gameObject().SetActive(!learning);
    autoAssignBttn->gameObject().SetActive(!learning);
    infoButton->SetActive(!LevelManager::instance()->IsCRUXMissionOngoing());
    RefreshTree();
}

void SkillsTabMenu::RefreshTree() {
    heroData->LoadVisualSkillTree();
    tapToUpgradeBttn->SetOnSilently(tapToUpgrade);
    autoAssignBttn->SetOnSilently(heroData->autoAssign());
    resetButton->SetInteractable(HasSpentPoints(heroData->skillTree()));
    ShowPoints();
    // Views and skills are matched by position, so the list of views must keep the tree's order
    // and may not be longer than it.
    for (int index = 0; index < talentTreeNodes.count(); ++index) DrawNode(*talentTreeNodes[index], NodeAt(index));
    SetArches();
    SetUpgradePanelData();
}

void SkillsTabMenu::DrawNode(const GameObject& view, const SkillTreeNode& node) const {
    const bool unlocked = node.IsUnlocked(*heroData);
    // At most one of the three tags is shown. If the hero's level is 10, a locked node that needs
    // 12 shows the lock with its level. A node that needs 8 but is locked for another reason shows
    // no tag, just the grey icon.
    const auto showTag = [&](std::string_view name, bool shown, const std::string& text) {
        const Ref<GameObject> tag = view.Find(name);
        tag->SetActive(shown);
        tag->GetComponentInChildren<Label>(true)->SetText(text);
    };
    const std::string levels = fmt::format("{}/{}", node.currentLevel, node.maxLevel);
    showTag("active", unlocked && node.currentLevel < node.maxLevel, levels);
    showTag("max", unlocked && node.currentLevel >= node.maxLevel, levels);
    view.Find("max")->GetComponent<Image>()->SetColor(ClassColor());
    showTag("lock", !unlocked && heroData->heroMaxLevel() < node.heroMinLevel,
            Locale::GetString("String_skill_lock_level", node.heroMinLevel));

    const Ref<Image> icon = view.Find("IconBase/Icon")->GetComponent<Image>();
    icon->SetSprite(node.icon);
    icon->SetGreyscale(!unlocked);
    icon->SetColor(unlocked ? Colors::kWhite : Colors::kGray);
}

void SkillsTabMenu::SetArches() {
    for (SkillArc& arc : arcs) {
        // Sorted before the pointer below is taken, since sorting moves the stops. The arc needs
        // at least one stop.
        std::ranges::stable_sort(arc.stops, {}, &CircleAnimData::fillValue);
        float fill = 0;
        const CircleAnimData* previous = &arc.stops.front();
        for (const CircleAnimData& stop : arc.stops) {
            // A stop counts if its node is unlocked and the node of the stop before it has a
            // level; the first stop is its own predecessor. With stops at 0.2, 0.6 and 1.0, a
            // level in the first node alone and the second unlocked, the arc fills to 0.6.
            if (NodeAt(stop.nodeIndex - 1).IsUnlocked(*heroData) && NodeAt(previous->nodeIndex - 1).currentLevel > 0)
                fill = stop.fillValue;
            previous = &stop;
        }
        arc.image->SetFillAmount(fill);
        arc.image->SetColor(ClassColor());
    }
}

void SkillsTabMenu::SetUpgradePanelData() {
    const SkillTreeNode& node = NodeAt(selectedNode);
    selection->rectTransform().SetAnchoredPosition(talentTreeNodes[selectedNode]->rectTransform().anchoredPosition());
    DrawNode(*selectedTalent, node);
    skillTitle->SetText(Locale::GetString(node.titleID));
    skillDescription->SetText(node.GetDescription(true));

    const bool hasPoints = heroData->skillTree().points() > 0;
    // The button needs a point, an unlocked node and room for a level. The label below looks just
    // at the hero's level and the points, and the level comes first.
    upgradeButton->SetInteractable(hasPoints && node.IsUnlocked(*heroData) && node.currentLevel < node.maxLevel);
    upgradeLabel->SetText(heroData->heroMaxLevel() < node.heroMinLevel
                              ? Locale::GetString("String_unlocks_at_level", node.heroMinLevel)
                              : Locale::GetString(hasPoints ? "String_Upgrade" : "String_not_enough_skill_points"));
}

void SkillsTabMenu::TapNode(int index) {
    selectedNode = index;
    SkillTreeNode& node = NodeAt(index);
    if (tapToUpgrade && node.IsUnlocked(*heroData)) heroData->AddTalentPoint(node, true);
    RefreshTree();
    SoundManager::instance()->PlaySound("ability_generic_tap");
    if (MissionManager::instance()->IsFTUEMissionActive()) FTUEManager::instance()->SkillTapped(node);
}

void SkillsTabMenu::UpgradeSelected() {
    SkillTreeNode& node = NodeAt(selectedNode);
    // Nothing is checked here: SetUpgradePanelData disables the button when the selected node
    // cannot be raised.
    heroData->AddTalentPoint(node, true);
    SoundManager::instance()->PlaySound("hero_skill_upgrade");
    RefreshTree();
    if (MissionManager::instance()->IsFTUEMissionActive()) FTUEManager::instance()->SkillUpgraded(node);
}

void SkillsTabMenu::ToggleTapToUpgrade() {
    // Kept in this component, so it carries over from hero to hero, whereas automatic assignment
    // is stored in each hero's save.
    tapToUpgrade = !tapToUpgrade;
}

void SkillsTabMenu::ToggleAutoAssign() {
    heroData->HeroSave().autoAssign = !heroData->autoAssign();
    heroData->AutoAssignTalents();
    RefreshTree();
}

void SkillsTabMenu::ResetSkillPoints() {
    heroData->ResetVisualSkillTree();
    // Saved after the reset, so that the snapshot holds the emptied tree. The notification further
    // down also reaches this tab's own listener, which writes the point labels once more.
    heroData->SaveSkillTreeSnapshot();
    RefreshTree();
    NotificationCenter::PostNotification("SkillPointSpent", &heroData->skillTree());
    SkillsManager::instance()->ClearBuffs();
    // What the battle has cached still counts the talents that were taken back.
    NotificationCenter::PostNotification("InvalidateCache");
    AnalyticsManager::SendSkillTreeResetEvent(*heroData);
}

void SkillsTabMenu::ShowTapToUpgradeInfo() {
    TooltipManager::gameplayInstance()->ShowTooltip(Locale::GetString("String_tooltip_taptoUpgrade"),
                                                    Locale::GetString("String_Tap_To_Upgrade"),
                                                    Vec3(Screen::width() / 2, Screen::height() / 2, 0));
}

void SkillsTabMenu::OnInfoButtonPressed() {
    // Placed at three quarters of both screen sizes: on a 1920 by 1080 screen that is 1440, 810.
    TooltipManager::gameplayInstance()->ShowTooltip(Locale::GetString("String_skill_max_level_reached_info"), "",
                                                    Vec3(Screen::width() * 3 / 4, Screen::height() * 3 / 4, 0));
}
