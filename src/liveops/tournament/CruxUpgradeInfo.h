#pragma once

#include "engine/scene/Component.h"
#include "liveops/tournament/CruxInfo.h"

class Sprite;

// How one of the tournament's upgrades is put into words and pictures. The three that raise scores take their subject
// from the week's rule. Each is a template of its own, under Tournament/Info.
class CruxUpgradeInfo : public Component {
public:
    Crux::UpgradeType ItemType() const { return itemType; }
    // These are empty where there is none.
    std::string Tag() const;
    std::string TagStringId() const;
    std::string RuleSpriteId() const;
    std::string TagText() const;
    const Sprite* RuleSprite() const;

    std::string ParseValue(float value) const;
    std::string Value() const;
    // Only for a player who has joined.
    std::string NextValue() const;

    virtual std::string Title() const { return WithTagAndValue(titleId); }
    std::string UpgradeDescription() const;
    std::string ItemDescription() const;
    std::string Tooltip() const { return tooltipId.empty() ? "" : WithTagAndValue(tooltipId); }

    FIELDS(itemType, titleId, upgradeDescriptionId, generalDescriptionId, tooltipId)

private:
    std::string WithTagAndValue(std::string_view key) const;
    bool RaisesScore() const { return itemType >= Crux::UpgradeType::eHeroScore; }

    Crux::UpgradeType itemType = Crux::UpgradeType::eGameDuration;
    std::string titleId, upgradeDescriptionId, generalDescriptionId, tooltipId;
};
