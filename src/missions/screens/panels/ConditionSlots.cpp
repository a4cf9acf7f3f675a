#include "missions/screens/panels/ConditionSlots.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "missions/screens/MissionConditionItem.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/tooltips/TooltipManager.h"

int ConditionSlots::Show(std::string_view spritePrefix, Label& minPowerText) const {
    for (const Ref<Image>& slot : slots) slot->gameObject().SetActive(false);
    int end = 0;
    const auto fill = [&](int slot, std::string_view name) {
        const Sprite* sprite = SpriteManager::instance()->GetGeneralItemSprite(fmt::format("{}{}", spritePrefix, name));
        if (!sprite || slot >= slots.count()) return false;
        slots[slot]->SetSprite(sprite);
        slots[slot]->gameObject().SetActive(true);
        end = slot + 1;
        return true;
    };

    fill(0, fmt::format("number_{}", conditions.numberOfHeroes));
    const bool showsPower = conditions.minPower != 0 && fill(1, "power");
    minPowerText.gameObject().SetActive(showsPower);
    minPowerText.SetText(std::to_string(conditions.minPower));
    int next = showsPower ? 2 : 1;
    if (conditions.minStars != 0 && fill(next, fmt::format("stars_{}", conditions.minStars))) ++next;
    for (const std::string& requirement : conditions.requirements) fill(next++, requirement);
    return end;
}

std::string ConditionSlots::Explain(int slot) const {
    if (slot-- == 0) return Locale::GetString("String_Req_Number", conditions.numberOfHeroes);
    if (conditions.minPower != 0 && slot-- == 0) return Locale::GetString("String_Req_Power", conditions.minPower);
    if (conditions.minStars != 0 && slot-- == 0) return Locale::GetString("String_Req_Stars", conditions.minStars);
    if (slot >= conditions.requirements.count()) return "";
    return MissionConditionItem::TagRule(conditions.requirements[slot]);
}

void ConditionSlots::ShowTooltip(int slot, std::string_view text) const {
    const GameObject& icon = slots[slot]->gameObject();
    if (!icon.activeSelf() || text.empty()) return;
    TooltipManager::gameplayInstance()->ShowTooltip(text, Locale::GetString("String_Mission_Conditions"),
                                                    TooltipManager::Above(icon.parent()->rectTransform()));
}
