#pragma once

#include "engine/base/Color.h"
#include "engine/scene/Component.h"

class Image;

// A row of page marks, of which one is lit.
class PiratesIndex : public Component {
public:
    int MaxSkullNumber() const { return enemySkullTally.count(); }
    // Shows that many marks, or all that there are, unlit.
    void SetMeEnemyNumber(int count);
    // Ignores a mark that is not shown.
    void LightMeEnemySkull(int index);

    FIELDS(enemySkullTally, enemySkullColor, lightEnemySkullColor)

private:
    List<Ref<Image>> enemySkullTally;
    Color enemySkullColor = Colors::kGray;
    Color lightEnemySkullColor = Colors::kWhite;
    int meEnemyNumber = 0;
    int meEnemyIndex = 0;
};
