/*
 * Turns server records into markets and slots, ties the slots to stored purchase counts, and
 * decides whether a market is offered or has something free. A new slot starts on a blank count of
 * its own. OnSaveLoaded then swaps in the entry held by the save, so a later purchase is written
 * straight into the saved data.
 */
#include "shop/markets/MarketModel.h"

#include "guilds/GuildsRaidsManager.h"
#include "missions/model/MissionManager.h"
#include "online/content/ContentRecords.h"
#include "rewards/model/Reward.h"
#include "shop/markets/MarketType.h"
#include "state/tuning/GameVars.h"
#include "ui/sprites/SpriteManager.h"

namespace Markets {
namespace {
constexpr char kDefaultIcon[] = "Item_005_BluePrint_1";
}

SlotModel::SlotModel(const GvOnline::MarketSlotModel& record)
    : slot(record.slot),
      slotReward(Reward::CreateRewardFromServerInfo(record.reward_type, record.tag1, record.tag2, record.value)),
      cost{record.cost_currency, record.cost_value},
      maxPurchases(record.purchase_limit) {}

MarketModel::MarketModel(const GvOnline::MarketModel& record)
    : uiPriority(record.ui_priority),
      type(record.type),
      currency1(record.currency1),
      currency2(record.currency2),
      title(record.title),
      header(record.header),
      iconStr(record.icon),
      testCategory(record.test_category),
      required_mission_to_unlock(record.required_mission_to_unlock) {
    Id = record.id;
    for (const GvOnline::MarketSlotModel& slot : record.slots) slotModels.push_back(std::make_shared<SlotModel>(slot));
}

void MarketModel::OnSaveLoaded(std::shared_ptr<MarketSave> save) {
    List<int> numbers;
    for (const auto& slot : slotModels) numbers.push_back(slot->slot);
    // Must precede the loop below: it makes sure that each slot number has an entry, and
    // RemainingPurchases dereferences that entry without a null check.
    save->FitSlots(numbers);
    for (const auto& slot : slotModels) slot->OnSaveLoaded(save->GetSlotSave(slot->slot));
    ContentModel::OnSaveLoaded(std::move(save));
}

Routine MarketModel::PreloadAndCacheResources() {
    while (!SpriteManager::exists()) co_await NextFrame();
    const SpriteManager& sprites = *SpriteManager::instance();
    Icon = sprites.GetGeneralItemSprite(iconStr);
    if (!Icon) Icon = sprites.GetGeneralItemSprite(kDefaultIcon);
}

bool MarketModel::HasFreeItem() const {
    // A slot paid for by watching an ad does not count, since IsFree matches only kFreePrice.
    return std::ranges::any_of(slotModels, [](const auto& slot) { return slot->IsFree() && !slot->IsSoldOut(); });
}

bool MarketModel::IsOffered() const {
    if (type == EnumName(MarketType::Raid) && GuildsRaidsManager::instance()->BlockGuildsAndRaids()) return false;
    // Category 0 is open to every player, while a market of category 2 needs a marketTestCategory
    // of 2.
    if (testCategory != 0 && testCategory != GameVars::marketTestCategory.Value()) return false;
    return required_mission_to_unlock.empty() ||
           MissionManager::instance()->IsMissionFinished(required_mission_to_unlock);
}

}  // namespace Markets
