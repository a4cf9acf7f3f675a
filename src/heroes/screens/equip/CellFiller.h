#pragma once

#include "engine/scene/Component.h"

// One refill of a list whose children are all copies of one template: it hides them, then hands them out in order and
// makes those that are missing.
class CellFiller {
public:
    CellFiller(GameObject& container, const GameObject& cellTemplate)
        : container(container), cellTemplate(cellTemplate) {
        for (GameObject* cell : container.children()) cell->SetActive(false);
    }

    int count() const { return used; }

    GameObject& Next() {
        if (used == container.childCount()) Instantiate(cellTemplate, &container);
        GameObject& cell = container.child(used++);
        cell.SetActive(true);
        return cell;
    }

    // Adds empty cards up to the least size of a grid, and to the end of the row.
    template <class Card>
    void Pad(int columns) {
        while (used < kMinCells || used % columns != 0) Next().GetComponent<Card>()->SetEmpty();
    }

private:
    static constexpr int kMinCells = 16;

    GameObject& container;
    const GameObject& cellTemplate;
    int used = 0;
};
