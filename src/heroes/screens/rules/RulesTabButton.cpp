/*
 * Dresses one tab with a caption and skins, and switches its upgrade mark through a global
 * callback. The callback is registered only between OnEnable and OnDisable, so news sent outside
 * that span does not reach the tab. SetButtonDetails sets the type that ShowNotification compares
 * against; until it runs, the tab answers to Gear.
 */
#include "heroes/screens/rules/RulesTabButton.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"

REGISTER_COMPONENT(RulesTabButton)

namespace {

std::string RuleTabCaption(RuleTab tab) {
    switch (tab) {
        case RuleTab::Gear: return Locale::GetString("String_gear");
        case RuleTab::Hero: return Utf8::ToUpper(Locale::GetString("String_hero"));
        case RuleTab::Progress: return Locale::GetString("String_progression");
        // Raid lands here and carries the guild's caption.
        default: return Locale::GetString("String_Guild");
    }
}

}  // namespace

void RulesTabButton::OnEnable() {
    GlobalCallbacks::OnRuleTabUpdate.Register(this, &RulesTabButton::ShowNotification);
}

void RulesTabButton::OnDisable() {
    GlobalCallbacks::OnRuleTabUpdate.Unregister(this, &RulesTabButton::ShowNotification);
}

void RulesTabButton::SetButtonDetails(RuleTab tab) {
    ruleTabType = tab;
    label->SetText(RuleTabCaption(tab));
    for (const RulesSkin& skin : skins) skin.Apply(tab == RuleTab::Raid);
}

void RulesTabButton::SetTabState(TabState state) {
    tabState_ = state;
    inactiveOverlay->SetActive(state == TabState::Inactive);
}

void RulesTabButton::ShowNotification(RuleTab tab, bool shown) {
    if (tab == ruleTabType) upgradeIndicator->SetActive(shown);
}
