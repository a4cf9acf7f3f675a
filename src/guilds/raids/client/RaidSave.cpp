#include "guilds/raids/client/RaidSave.h"

#include "core/time/TimerUtility.h"
#include "guilds/raids/model/RaidGraphModel.h"

std::shared_ptr<RaidSave> RaidSave::CreateEmptySave(SaveOwner& saveOwner, std::string raidId, std::string gridId) {
    const auto save = std::make_shared<RaidSave>();
    saveOwner.diskSavesCache.Remove(raidId);
    save->saveDictionaryRef = saveOwner.diskSavesCache[raidId] = std::make_shared<Value>(Value::Map());
    save->raidData = {std::move(gridId), std::move(raidId)};
    return save;
}

std::shared_ptr<RaidSave> RaidSave::Deserialize(const ContentSaveMap& unserializedSaveObject) {
    const auto save = std::make_shared<RaidSave>();
    const auto parse = [&](std::string_view json) { FromJson(json, *save); };
    if (!unserializedSaveObject || !ContentSave::ReadStored(*unserializedSaveObject, parse)) return nullptr;
    save->saveDictionaryRef = unserializedSaveObject;
    return save;
}

void RaidSave::RefreshSaveDictionary() {
    if (saveDictionaryRef) *saveDictionaryRef = Value::Map({{"save", ToJson(*this)}});
}

void RaidSave::SetActiveInNode(const NodeModelBase& node) {
    activeInNode = node.index;
    startedAtTs = TimerUtility::CurrentTs();
}

void RaidSave::ResetNodeData() {
    activeInNode = kNoNode;
    startedAtTs = 0;
}

void RaidSave::AddHeroAdsCooldown(std::string_view heroId, int hoursNumber) {
    if (const int index = IndexOf(heroId); index >= 0)
        heroCooldownList[index].heroCooldownAdsExpire = TimerUtility::CurrentTime().AddHours(hoursNumber).ToBinary();
}

void RaidSave::UpdateHeroCooldown(std::string_view heroId, bool removeObj, int64_t remainingTime) {
    const int index = IndexOf(heroId);
    if (index < 0) return;
    if (removeObj) return heroCooldownList.RemoveAt(index);
    heroCooldownList[index].heroCooldownExpire = remainingTime;
}

int64_t RaidSave::GetHeroCooldownExpireTime(std::string_view heroId) const {
    const int index = IndexOf(heroId);
    return index < 0 ? kNoDate : heroCooldownList[index].heroCooldownExpire;
}

int64_t RaidSave::GetHeroAdsCooldownTime(std::string_view heroId) const {
    const int index = IndexOf(heroId);
    return index < 0 ? kNoDate : heroCooldownList[index].heroCooldownAdsExpire;
}

int RaidSave::IndexOf(std::string_view heroId) const {
    return heroCooldownList.FindIndex([&](const HeroCooldown& entry) { return entry.heroId == heroId; });
}
