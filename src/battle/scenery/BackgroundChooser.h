#pragma once

class GameObject;

// Pending(battle)
class BackgroundChooser {
public:
    static void TempAttach(GameObject* t) {}
};
