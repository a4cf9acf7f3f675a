#pragma once

#include "core/util/CommonUtils.h"
#include "engine/scene/GameObject.h"

// Leaves exactly `count` children of the parent showing, copying the template for those it lacks, and fills each
// through its Row component: fill(row, index).
template <class Row, class Fill>
void FillRewardRows(GameObject& parent, const GameObject& rowTemplate, int count, Fill fill) {
    parent.SetActive(true);
    CommonUtils::EnsureEnoughChildren(parent, rowTemplate, count);
    for (int i = 0; i < parent.childCount(); ++i) {
        parent.child(i).SetActive(i < count);
        if (i < count) fill(*parent.child(i).GetComponent<Row>(), i);
    }
}
