// A hero's saves, levels and skill tree. Gear and power, stars, and missions each have a file of their own.
#include "heroes/roster/HeroData.h"

#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "engine/base/Random.h"
#include "engine/codec/Records.h"
#include "heroes/gear/GearItem.h"
#include "heroes/skills/SkillTree.h"
#include "state/save/GameStateManager.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace {

// Far beyond what any gold can buy. The growth formulas loop over the levels, so a damaged one must not get through.
constexpr int kHighestSavedLevel = 10000;

// Logs before it clamps, so the report holds the damaged value: 9 stars are reported as 9 and
// become 7. The bounds themselves are valid.
void ClampSavedProgress(const HeroData& hero, std::string_view what, int& value, int min, int max) {
    if (value >= min && value <= max) return;
    CrashlyticsManager::LogCustom(fmt::format("Saved hero {} has the impossible {} {}", hero.id(), what, value));
    value = std::clamp(value, min, max);
}

}  // namespace

std::string HeroData::heroName() const {
    return Locale::StringExists(id()) ? Locale::GetString(id()) : heroModel.heroName;
}

void HeroData::LoadHeroModel(const HeroEntry& row) {
    heroModel = HeroModel::Load(row);
    NotificationCenter::AddObserver({this, &HeroData::SkillPointSpent}, "SkillPointSpent");
}

void HeroData::DeserializeMetaSave(std::string_view text) {
    // A new game starts with the stars of the design, so LoadHeroModel has to run before this.
    heroMetaSave = text.empty() ? HeroMetaSave{.stars = originalStars()} : FromJson<HeroMetaSave>(text);
    ClampSavedProgress(*this, "stars", heroMetaSave.stars, 0, kMaxStars);
}

void HeroData::DeserializeGameMode(HeroGameModeEnum mode, std::string_view text) {
    if (text.empty()) return CreateEmptySave(mode);
    auto save = FromJson<HeroGameModeSave>(text);
    ClampSavedProgress(*this, "level", save.heroLevel, 1, kHighestSavedLevel);
    // The ceiling is one below the largest int, which leaves room to add one more step without
    // overflow.
    ClampSavedProgress(*this, "step", save.heroLevelIncrement, 0, std::numeric_limits<int>::max() - 1);
    save.OnAfterDeserialize();
    // The stored save is replaced last, when the values have been clamped and OnAfterDeserialize
    // has run on them.
    GetSave(mode) = std::move(save);
}

void HeroData::DeserializeGameMode(HeroGameModeEnum mode, const HeroGameModeSave* save) {
    // Null leaves the mode's save as it is, whereas an empty text in the other overload resets it.
    if (save) GetSave(mode) = *save;
}

std::string HeroData::SerializeMetaSave() const {
    return ToJson(heroMetaSave);
}

OrderedMap<HeroGameModeEnum, std::string> HeroData::SerializeGameModes() {
    OrderedMap<HeroGameModeEnum, std::string> texts;
    for (const HeroGameModeEnum mode : EnumValues<HeroGameModeEnum>()) {
        // This runs on the stored save and not on a copy, which is why the method is not const.
        GetSave(mode).OnBeforeSerialize();
        texts.Add(mode, ToJson(GetSave(mode)));
    }
    return texts;
}

int HeroData::GetRarityInteger(std::string_view rarity) {
    return GearItem::GetRarityInteger(rarity);
}

void HeroData::SetHeroLevel(int level) {
    HeroSave().heroLevel = level;
    // The highest level is raised but not lowered here: with a highest level of 8, setting 5 keeps
    // 8 and setting 9 makes it 9.
    if (level > heroMaxLevel()) SetHeroMaxLevel(level);
}

void HeroData::SetHeroMaxLevel(int level) {
    HeroSave().heroMaxLevel = level;
    // The tree is handed this hero to work from, so the new highest level must be stored first.
    skillTree().RefreshAvailableSkillPoints(*this);
}

void HeroData::ResetHealthAndAbilitiesStatus() {
    HeroGameModeSave& save = HeroSave();
    save.healthPercent = 1;
    save.shieldPercent = 0;
    save.chargeStartTime = save.dieTime = DateTime::Min();
}

void HeroData::ResetHeroMissionData() {
    // Going back to level 1 leaves a higher heroMaxLevel in place.
    SetHeroLevel(1);
    HeroSave().heroLevelIncrement = 0;
    ResetHealthAndAbilitiesStatus();
}

int HeroData::skillTreePoints() const {
    return skillTree().points();
}

void HeroData::ResetVisualSkillTree() {
    skillTree().ResetSkillTree(*this);
}

void HeroData::LoadVisualSkillTree() {
    // Each point that is replayed takes a snapshot, which overwrites the saved levels.
    List<int> levels = HeroSave().skillPoints;
    ResetVisualSkillTree();
    skillTree().AddPoints(*this, std::move(levels));
}

void HeroData::AddTalentPoint(SkillTreeNode& node, bool userAction) {
    skillTree().AddPoint(*this, node, userAction);
}

void HeroData::SaveSkillTreeSnapshot() {
    List<int>& levels = HeroSave().skillPoints;
    levels.clear();
    // The levels are saved by position, without node ids, so a change in the order of skills would
    // give old saves' levels to other nodes.
    for (const SkillTreeNode& node : skillTree().skills) levels.push_back(node.currentLevel);
    GameStateManager::Instance()->RequestSave();
}

void HeroData::SkillPointSpent(const Notification& notification) {
    // Each loaded hero observes this notification, so the sender is compared by address and only
    // the hero who owns that tree saves.
    if (notification.sender.As<SkillTree>() == &skillTree()) SaveSkillTreeSnapshot();
}

void HeroData::EnsureAbilityUnlocked() {
    skillTree().EnsureAbilityUnlocked();
}

void HeroData::AutoAssignTalents() {
    if (!autoAssign() || skillTreePoints() < 1) return;
    // The number of rounds is fixed before any point is spent. With 3 points there are at most 4
    // rounds, so the loop ends even if AddTalentPoint leaves the count unchanged.
    const int rounds = skillTreePoints() + 1;
    for (int round = 0; round < rounds && skillTreePoints() > 0; ++round) {
        // The list is built anew in each round, because the last point may have filled one node or
        // opened another.
        List<SkillTreeNode*> open;
        for (SkillTreeNode& node : skillTree().skills) {
            if (node.IsUnlocked(*this) && node.currentLevel < node.maxLevel) open.push_back(&node);
        }
        if (open.empty()) return;
        AddTalentPoint(*Random::Pick(open), false);
    }
}
