#pragma once

#include "engine/scene/Component.h"

class Image;
class Label;
class SquadData;

// One badge of a SquadPanel. Either part may be absent.
class SquadUIItem : public Component {
public:
    FIELDS(text, icon)

    Ref<Label> text;
    Ref<Image> icon;
};

// The row of a hero's class and squads, filled by SquadData::FillSquadInfo.
class SquadPanel : public Component {
public:
    FIELDS(items, data)

    List<Ref<SquadUIItem>> items;
    Ref<SquadData> data;
};
