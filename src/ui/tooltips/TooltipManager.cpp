#include "ui/tooltips/TooltipManager.h"

#include "core/events/GlobalCallbacks.h"
#include "engine/base/Strings.h"
#include "engine/text/Label.h"
#include "engine/ui/layout/Layout.h"
#include "ui/popups/EventListeners.h"
#include "ui/tooltips/TooltipTexts.h"

REGISTER_COMPONENT(TooltipManager)
REGISTER_ACTIONS(TooltipManager, OnBackButtonPressed)

Vec3 TooltipManager::Above(const RectTransform& element) {
    return element.position() + Vec3(0, element.size().y * element.worldScale().y, 0);
}

void TooltipManager::OnCreate() {
    LoomSingleton::OnCreate();
    content->SetActive(false);
    // What it explains may have closed by itself.
    GlobalCallbacks::OnInterfaceClosed.Register({this, [this](QueueInterface*) { HideContent(); }});
}

void TooltipManager::ShowTooltip(std::string_view textString, std::string_view titleString, Vec3 position,
                                 std::string_view additionalInfo) {
    Open(additionalInfo.empty() ? std::string(textString) : fmt::format("{}\n{}", textString, additionalInfo),
         titleString, position);
    StartRoutine(RefreshTooltipPosition());
}

void TooltipManager::ShowTooltip(const Reward& reward, std::string_view titleString, Vec3 position,
                                 std::string_view additionalInfo) {
    const TooltipText words = TooltipTexts::ForReward(reward, std::string(titleString));
    ShowTooltip(words.body, words.title, position, additionalInfo);
}

void TooltipManager::ShowTooltip(std::string_view textString, std::string_view titleString, Vec3 position,
                                 float width) {
    Open(textString, titleString, position);
    EnsureTooltipInScreen();
}

void TooltipManager::ShowHeroTooltipFromShardHistory(const ShardsReceivedHistory& shardHistory, Vec3 offsetPos,
                                                     std::string_view additionalInfo) {
    if (const auto words = TooltipTexts::ForShards(shardHistory))
        ShowTooltip(words->body, words->title, offsetPos, additionalInfo);
}

void TooltipManager::ShowWeaponTooltip(const Weapon* weapon, Vec3 position, std::string_view additionalInfo) {
    if (!weapon) return;
    const TooltipText words = TooltipTexts::ForWeapon(*weapon);
    ShowTooltip(words.body, words.title, position, additionalInfo);
}

void TooltipManager::ShowTrinketTooltip(const TrinketModel& trinket, Vec3 position, std::string_view additionalInfo) {
    const TooltipText words = TooltipTexts::ForTrinket(trinket);
    ShowTooltip(words.body, words.title, position, additionalInfo);
}

void TooltipManager::ShowShopTooltip(const GameObject& sourceObject) {
    ShowTooltip("The shop is coming soon to Gravewild!", "COMING SOON", Above(sourceObject.rectTransform()));
}

void TooltipManager::Open(std::string_view body, std::string_view titleString, Vec3 position) {
    title->gameObject().SetActive(!titleString.empty());
    title->SetText(titleString);
    ShowBody(Strings::Trim(body));
    content->SetActive(true);
    tooltip->SetActive(true);
    tooltip->transform().SetPosition(position);
    gameObject().SetAsLastSibling();
    Layout::RebuildNow(*tooltip);
    EventListeners::instance()->RegisterBackButtonListener({this, &TooltipManager::OnBackButtonPressed});
}

// Lines with tabs are a table of two columns.
void TooltipManager::ShowBody(std::string_view body) {
    const bool isTable = Strings::Contains(body, "\t");
    figures->gameObject().SetActive(isTable);
    text->SetAlign(isTable ? TextAlign::Left : TextAlign::Center);
    text->SetWrap(!isTable);
    if (!isTable) return text->SetText(body);
    List<std::string> names, values;
    for (const std::string& line : Strings::Split(body, "\n")) {
        const List<std::string> cells = Strings::Split(line, "\t");
        names.emplace_back(cells.empty() ? "" : Strings::Trim(cells[0]));
        values.push_back(cells.count() > 1 ? cells[1] : "");
    }
    text->SetText(Strings::Join(names, "\n"));
    figures->SetText(Strings::Join(values, "\n"));
}

// The box stays out of sight until it has its size and its place.
Routine TooltipManager::RefreshTooltipPosition() {
    tooltip->SetActive(false);
    co_await EndOfFrame();
    tooltip->SetActive(true);
    Layout::RebuildNow(*tooltip);
    EnsureTooltipInScreen();
}

void TooltipManager::EnsureTooltipInScreen() {
    const Rect box = tooltip->rectTransform().WorldBounds();
    const Rect screen = content->rectTransform().WorldBounds();
    Vec3 shift;
    for (const int axis : {0, 1}) {
        const float beyond = box.max()[axis] - screen.max()[axis];
        shift[axis] = beyond > 0 ? -beyond : std::max(screen.min()[axis] - box.min()[axis], 0.f);
    }
    tooltip->transform().Translate(shift);
}

void TooltipManager::HideContent() {
    content->SetActive(false);
    if (EventListeners::exists())
        EventListeners::instance()->RemoveBackButtonListener({this, &TooltipManager::OnBackButtonPressed});
}
