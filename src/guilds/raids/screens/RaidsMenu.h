#pragma once

#include "guilds/raids/model/RaidContentRecords.h"
#include "guilds/raids/screens/RaidScreen.h"
#include "shop/markets/MarketType.h"

class Label;
class RaidsMenuItem;
class Sprite;

// The guild's running raids, and those that it could start.
class RaidsMenu : public RaidScreen<RaidsMenu> {
public:
    struct ItemSprites {
        FIELDS(difficulty, backgroundSprite, difficultySprite)

        RaidDifficulty difficulty = RaidDifficulty::Easy;
        const Sprite* backgroundSprite = nullptr;
        const Sprite* difficultySprite = nullptr;
    };

    void ShowContent() override;
    void ShowMap();
    void ShowGuild() override;
    void ShowShop();

    DERIVED_FIELDS(RaidScreen, shopText, loadingText, raidMenuItemObject, itemsSpritesList, activeRaidsList,
                   allRaidsList, marketType)

private:
    void OnHide() override;
    Routine PopulateMenu();
    void UpdateRaids();
    void FillSection(GameObject& list, int count, const std::function<void(RaidsMenuItem&, int)>& fill);
    // Those of the easiest raid for a difficulty that has none.
    const ItemSprites& SpritesOf(const RaidModel& raid) const;
    void OpenRaidDetail(std::shared_ptr<RaidModel> model);
    void OpenActiveRaidDetail(std::shared_ptr<RaidInstance> raid, std::shared_ptr<RaidModel> model);

    Ref<Label> shopText;
    Ref<GameObject> loadingText, raidMenuItemObject;
    List<ItemSprites> itemsSpritesList;
    // The parent of each is its section.
    Ref<GameObject> activeRaidsList, allRaidsList;
    MarketType marketType = MarketType::Raid;
};
