#pragma once

#include "engine/scene/Component.h"

// The path between two nodes of a tower or a raid. It shows one of its four looks.
class GraphLink : public Component {
public:
    // Lays it from one point of its parent to another.
    void Connect(Vec2 from, Vec2 to);

    void SetFinished() { Show(finished); }
    void SetUnlocked() { Show(unlocked); }
    void SetLocked() { Show(locked); }
    void SetFinishedByOthers() { Show(finishedByOthers); }

    FIELDS(finished, unlocked, locked, finishedByOthers)

private:
    void Show(const GameObject* look);

    Ref<GameObject> finished, unlocked, locked, finishedByOthers;
};
