#pragma once

#include "core/singletons/LoomSingleton.h"

class Label;
struct Notification;

// A strip of what the running mission pays, stage by stage. It fills as many rows as its template has.
class BlockedMissionMenu : public LoomSingleton<BlockedMissionMenu> {
public:
    FIELDS(content, title, rewardContent)

    Ref<GameObject> content;

private:
    void OnCreate() override;
    void OnDisable() override { content->SetActive(false); }
    void LevelStarted(const Notification& note);

    Ref<Label> title;
    Ref<GameObject> rewardContent;
};
