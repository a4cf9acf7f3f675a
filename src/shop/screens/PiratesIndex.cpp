#include "shop/screens/PiratesIndex.h"

#include "engine/ui/Image.h"

REGISTER_COMPONENT(PiratesIndex)

void PiratesIndex::SetMeEnemyNumber(int count) {
    meEnemyNumber = std::clamp(count, 0, MaxSkullNumber());
    for (int i = 0; i < MaxSkullNumber(); ++i) {
        enemySkullTally[i]->gameObject().SetActive(i < meEnemyNumber);
        enemySkullTally[i]->SetColor(enemySkullColor);
    }
}

void PiratesIndex::LightMeEnemySkull(int index) {
    if (index < 0 || index >= meEnemyNumber) return;
    enemySkullTally[std::exchange(meEnemyIndex, index)]->SetColor(enemySkullColor);
    enemySkullTally[index]->SetColor(lightEnemySkullColor);
}
