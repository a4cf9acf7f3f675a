/*
 * Builds the row of conditions for a squad, sizes it to its content and scrolls through it once if
 * it is wider than the view. ShowConditions replaces the items and has FitRow measure them; FitRow
 * resets the scroll state that OnUpdate then advances frame by frame. Outlining an item stops that
 * movement, so the two don't compete for the scroll position. ShowConditions has to run first,
 * since it finds the scroll view and sets the width that the others rely on.
 */
#include "missions/screens/MissionConditions.h"

#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LinearLayout.h"
#include "engine/ui/widgets/ScrollView.h"

REGISTER_COMPONENT(MissionConditions)
REGISTER_ACTIONS(MissionConditions, StopAnimation)

namespace {
constexpr float kConditionPassesPerSecond = 0.5f;
}

void MissionConditions::ShowConditions(const List<std::string>& entryRequirments, int minStars, int minPower,
                                       int numberOfHeroes) {
    // The exchange empties the list before the new items are added, so FitRow counts only those.
    // Old items are also hidden at once, which keeps them out of sight even if their destruction
    // comes later.
    for (const Ref<MissionConditionItem>& item : std::exchange(conditionList, {})) {
        item->gameObject().SetActive(false);
        Destroy(item->gameObject());
    }
    scrollRect = conditionHolder->gameObject().parent()->GetComponent<ScrollView>();

    // The hero count is added unconditionally, so the row has at least one item and the spacing
    // term in FitRow can't become negative. A zero power or star value means no such condition.
    AddItem().SetHeroesNumberCondition(numberOfHeroes);
    if (minPower != 0) AddItem().SetMinPowerCondition(minPower);
    if (minStars != 0) AddItem().SetMinStarCondition(minStars);
    for (const std::string& tag : entryRequirments) {
        AddItem().SetHeroTagCondition(tag, tag.find("H_") != std::string::npos);
    }
    FitRow();
}

MissionConditionItem& MissionConditions::AddItem() {
    conditionList.push_back(Instantiate(conditionElement, &conditionHolder->gameObject()));
    conditionList.back()->gameObject().SetActive(true);
    return *conditionList.back();
}

void MissionConditions::FitRow() {
    const HorizontalLayout& layout = *conditionHolder->gameObject().GetComponent<HorizontalLayout>();
    const auto count = static_cast<float>(conditionList.count());
    // Three items 100 wide, with a left padding of 10 and a spacing of 5, need 300 + 20 + 10 =
    // 330. In a view 300 wide that starts the animation. The left padding is counted for both
    // sides.
    const float needed = conditionElement->gameObject().rectTransform().size().x * count + 2 * layout.padding().left +
                         layout.spacing() * (count - 1);
    // The row itself may still be wide from a longer list.
    const float room = scrollRect->viewport().size().x;
    animated = needed > room;
    val = 0;
    conditionHolderDimmension = std::max(needed, room);
    conditionHolder->SetWidth(conditionHolderDimmension);
    scrollRect->SetHorizontalPosition(0);
    Layout::RebuildNow(conditionHolder->gameObject());
}

void MissionConditions::OnUpdate() {
    if (!animated) return;
    // Half a pass per second takes the row from 0 to 1 in two seconds. The cap makes the last step
    // land exactly on 1, which ends the animation.
    val = std::min(1.0f, val + kConditionPassesPerSecond * Time::delta());
    scrollRect->SetHorizontalPosition(val);
    animated = val < 1;
}

void MissionConditions::StartPlayingRedOutline(MissionConditionType type, std::string_view requierementName) {
    for (const Ref<MissionConditionItem>& item : conditionList) {
        if (item->ConditionType() != type || (!requierementName.empty() && item->HeroTag() != requierementName))
            continue;
        StopAnimation();
        item->PlayRedOutline(true);
        const float x = item->gameObject().rectTransform().anchoredPosition().x;
        // The item's x becomes a share of the row's width: 150 in a row of 600 scrolls to 0.25.
        // Returning here leaves further matches without an outline.
        return scrollRect->SetHorizontalPosition(x / conditionHolderDimmension);
    }
}

void MissionConditions::StopPlayingRedOutline() {
    for (const Ref<MissionConditionItem>& item : conditionList) item->PlayRedOutline(false);
}
