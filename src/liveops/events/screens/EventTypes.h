#pragma once

#include "engine/scene/GameObject.h"
#include "liveops/events/EventsManager.h"

// Templates know a component by its bare name, so the screens stand outside the events' namespace and borrow from it.
using Gravewild::Events::EventModel;
using Gravewild::Events::EventSave;
using Gravewild::Events::LayoutThemeType;
using Gravewild::Events::RewardModel;
using Gravewild::Events::RewardRestriction;
using Gravewild::Events::TaskModel;
namespace TaskRules = Gravewild::Events::TaskRules;

using SharedEvent = std::shared_ptr<EventModel>;
using SharedEventSave = std::shared_ptr<EventSave>;
using EventTiers = List<std::shared_ptr<RewardModel>>;

inline std::string XpText(int points) {
    return Format("{0} XP", points);
}

// Hides the children now, so that their list is laid out without them, and destroys them at the end of the frame.
inline void DiscardChildren(GameObject& parent) {
    for (GameObject* child : parent.children()) child->SetActive(false);
    DestroyChildren(parent);
}
