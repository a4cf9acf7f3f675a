#include "guilds/raids/screens/RaidsMenu.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "guilds/raids/client/RaidManager.h"
#include "guilds/raids/screens/RaidStartRules.h"
#include "guilds/raids/screens/RaidsMenuItem.h"
#include "rewards/popups/RewardRows.h"
#include "shop/screens/MarketShopMenu.h"

REGISTER_COMPONENT(RaidsMenu)
REGISTER_ACTIONS(RaidsMenu, ShowMap, ShowGuild, ShowShop, ShowTutorial)

namespace {

RaidController* Controller() {
    return RaidManager::instance()->raidController.get();
}

bool HasData() {
    return RaidManager::instance()->HasValidData();
}

// Before the first data has come, that remains to be seen.
bool MayHaveRaids() {
    if (!RaidManager::instance()->IsInGuild()) return false;
    return !HasData() || !(Controller()->AvailableRaids().empty() && Controller()->StartedRaids().empty());
}

std::string Capitalised(std::string_view text) {
    const std::string_view first = Utf8::Substring(text, 0, 1);
    return Utf8::ToUpper(first).append(text.substr(first.size()));
}

}  // namespace

void RaidsMenu::ShowContent() {
    if (!MayHaveRaids()) return HideContent();
    RaidScreen::ShowContent();
    shopText->SetText(Capitalised(Locale::GetString("String_shop")));
    StartRoutine(PopulateMenu());
}

void RaidsMenu::OnHide() {
    if (Controller()) Controller()->OnRaidsDataChangedDelegate.Unregister(this, &RaidsMenu::UpdateRaids);
}

Routine RaidsMenu::PopulateMenu() {
    loadingText->SetActive(!HasData());
    if (!HasData()) {
        co_await Until(HasData);
        if (!IsContentActive()) co_return;
        // Only now is it known who is in a team, and goes straight to its graph.
        HideContent();
        co_return Hub().OpenRaidsMenu();
    }
    Controller()->OnRaidsDataChangedDelegate.RegisterOnce(this, &RaidsMenu::UpdateRaids);
    UpdateRaids();
}

void RaidsMenu::UpdateRaids() {
    List<std::shared_ptr<RaidInstance>> started = Controller()->StartedRaids().Values();
    started.Sort([](const auto& a, const auto& b) { return a->raidModel->difficulty < b->raidModel->difficulty; });
    FillSection(*activeRaidsList, started.count(), [&](RaidsMenuItem& row, int i) {
        const std::shared_ptr<RaidInstance> raid = started[i];
        const ItemSprites& sprites = SpritesOf(*raid->raidModel);
        row.SetupItem(*raid, sprites.backgroundSprite, sprites.difficultySprite,
                      {this, [this, raid] { OpenActiveRaidDetail(raid, raid->raidModel); }});
    });

    List<std::shared_ptr<RaidModel>> available = Controller()->AvailableRaids().Values();
    available.Sort([](const auto& a, const auto& b) { return a->difficulty < b->difficulty; });
    FillSection(*allRaidsList, available.count(), [&](RaidsMenuItem& row, int i) {
        const std::shared_ptr<RaidModel> model = available[i];
        const ItemSprites& sprites = SpritesOf(*model);
        row.SetupItem(*model, sprites.backgroundSprite, sprites.difficultySprite, RaidStartRules::UnlockedDifficulty(),
                      {this, [this, model] { OpenRaidDetail(model); }});
    });
}

void RaidsMenu::FillSection(GameObject& list, int count, const std::function<void(RaidsMenuItem&, int)>& fill) {
    list.parent()->SetActive(count > 0);
    FillRewardRows<RaidsMenuItem>(list, *raidMenuItemObject, count, fill);
}

const RaidsMenu::ItemSprites& RaidsMenu::SpritesOf(const RaidModel& raid) const {
    const auto found =
        std::ranges::find(itemsSpritesList, static_cast<RaidDifficulty>(raid.difficulty), &ItemSprites::difficulty);
    return found == itemsSpritesList.end() ? itemsSpritesList.front() : *found;
}

void RaidsMenu::OpenRaidDetail(std::shared_ptr<RaidModel> model) {
    OpenActiveRaidDetail(nullptr, std::move(model));
}

void RaidsMenu::OpenActiveRaidDetail(std::shared_ptr<RaidInstance> raid, std::shared_ptr<RaidModel> model) {
    Hub().SetRaidInstance(std::move(raid));
    Hub().SetRaidModel(std::move(model));
    SwitchTo(GuildsRaidsInterface::RaidDetails);
}

void RaidsMenu::ShowMap() {
    HideContent();
    Hub().SetRaidInstance(nullptr);
}

void RaidsMenu::ShowGuild() {
    ShowMap();
    RaidScreen::ShowGuild();
}

void RaidsMenu::ShowShop() {
    HideContent();
    BottomContentMenu::instance()->ShowShop();
    MarketShopMenu::instance()->ShowSpecificServerShopByType(EnumName(marketType));
}
