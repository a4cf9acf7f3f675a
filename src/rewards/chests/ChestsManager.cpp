#include "rewards/chests/ChestsManager.h"

#include "core/events/GlobalCallbacks.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "online/session/OnlineManager.h"

REGISTER_COMPONENT(ChestsManager)

namespace {

bool IsDropCounter(const Value& value) {
    return value.IsInteger() && std::in_range<int>(value.AsLong()) && value.AsLong() >= 0;
}

DropItem::History ReadDropHistory(const Value& saved) {
    if (!saved.IsArray() || saved.count() != 2 || !std::ranges::all_of(saved.items(), IsDropCounter)) return {};
    return {.drops = saved[0].AsInt(), .rolls = saved[1].AsInt()};
}

std::shared_ptr<ChestsPayload> CachedChests() {
    return std::dynamic_pointer_cast<ChestsPayload>(
        OnlineManager::instance()->GetContentCache(ContentKeysEnum::Chests));
}

}  // namespace

void ChestsManager::OnCreate() {
    LoomSingleton::OnCreate();
    GlobalCallbacks::OnContentRefreshed.Register({this, &ChestsManager::OnContentRetrieved});
    RefreshChests();
}

void ChestsManager::OnContentRetrieved(ContentKeysEnum contentKey) {
    if (contentKey == ContentKeysEnum::Chests) RefreshChests();
}

void ChestsManager::RefreshChests() {
    StopRoutine(reloadChestRoutine);
    reloadChestRoutine = StartRoutine(ReloadChestsFromServerData());
}

Routine ChestsManager::ReloadChestsFromServerData() {
    co_await Until([this] {
        return dropHistoryDictionary.IsMap() && OnlineManager::exists() &&
               OnlineManager::instance()->IsCurrentTimeValid();
    });
    co_await EndOfFrame();
    while (!CachedChests()) co_await NextFrame();

    // Only now, since the old chests could still be opened during the wait.
    SaveDropHistoryDictionaryFromChances();
    LoadChests(*CachedChests());
    LoadDropHistoryToChances();
}

void ChestsManager::LoadChests(const ChestsPayload& payload) {
    chestItemChances.clear();
    originalChestContent.clear();
    for (ContentChest chest : payload.data) {
        chest.slots.Sort([](const ChestSlot& a, const ChestSlot& b) { return a.slot < b.slot; });
        if (chest.id.empty() || !originalChestContent.Add(chest.id, chest.slots)) continue;
        List<DropItem>& drops = chestItemChances[chest.id];
        for (const ChestSlot& slot : chest.slots) {
            DropItem& drop = drops.emplace_back();
            for (const ChestSlotItem& item : slot.content) {
                const auto reward = CreateRewardFromSlotItem(item);
                drop.AddChance(reward, reward->weight);
            }
        }
    }
    ListHistories();
}

std::shared_ptr<Reward> ChestsManager::CreateRewardFromSlotItem(const ChestSlotItem& chestSlotItem) {
    const RewardType type = TryParseEnum<RewardType>(chestSlotItem.type).value_or(RewardType::Invalid);
    const auto reward = std::make_shared<Reward>(type, "", static_cast<float>(chestSlotItem.value));
    reward->tags = chestSlotItem.tags.Values();
    reward->InitTag();
    reward->weight = chestSlotItem.weight * 100;
    return reward;
}

std::optional<RewardList> ChestsManager::RandomPreviewChestContents(std::string_view chestId) const {
    const List<ChestSlot>* slots = originalChestContent.Find(chestId);
    if (!slots) return std::nullopt;
    RewardList rewards;
    for (const ChestSlot& slot : *slots) {
        const float draw = Random::Value();
        float sum = 0;
        for (const ChestSlotItem& item : slot.content) {
            sum += item.weight;
            if (draw >= sum) continue;
            rewards.push_back(CreateRewardFromSlotItem(item));
            break;
        }
    }
    return rewards;
}

void ChestsManager::LoadDropHistoryDictionaryFromSave(const Value& msgPackDict) {
    dropHistoryDictionary = msgPackDict.IsMap() ? msgPackDict : Value::Map();
}

const Value& ChestsManager::GetDropHistorySave() {
    SaveDropHistoryDictionaryFromChances();
    return dropHistoryDictionary;
}

void ChestsManager::SaveDropHistoryDictionaryFromChances() {
    if (dropHistoryDictionary.IsNull() || !IsAvailable()) return;
    dropHistoryDictionary = Value::Map();
    for (const auto& [key, history] : histories) {
        if (*history == DropItem::History{}) continue;
        dropHistoryDictionary.Set(key, Value::Array({history->drops, history->rolls}));
    }
}

void ChestsManager::LoadDropHistoryToChances() {
    for (const auto& [key, history] : histories) *history = ReadDropHistory(dropHistoryDictionary[key]);
}

void ChestsManager::ListHistories() {
    histories.clear();
    for (auto& [chestId, slots] : chestItemChances) {
        for (int position = 0; position < slots.count(); ++position) {
            for (auto& [reward, chance, history] : slots[position].candidates) {
                const std::string base = fmt::format("{}{}{}{}", position, chestId, EnumName(reward->rewardType),
                                                     Strings::Join(reward->originalTags, ""));
                // Rewards that differ only in their amount are numbered from the second on.
                std::string key = base;
                for (int twin = 2; !histories.Add(key, &history); ++twin) key = fmt::format("{}#{}", base, twin);
            }
        }
    }
}
