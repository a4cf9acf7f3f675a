#include "liveops/offers/wheel/WheelModel.h"

#include "core/locale/Locale.h"
#include "core/numbers/NumberFormatter.h"
#include "online/content/ContentRecords.h"
#include "online/session/OnlineManager.h"
#include "rewards/model/Reward.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace Gravewild::Wheel {
namespace {

constexpr Color kUnreadableColor{0, 1, 1, 1};

bool HasServerTime() {
    return OnlineManager::exists() && OnlineManager::instance()->IsCurrentTimeValid();
}

std::shared_ptr<Reward> PrizeOf(const GvOnline::WheelSlot& record) {
    const auto prize =
        Reward::CreateRewardFromServerInfo(record.reward_type, record.reward_tag1, record.reward_tag2, record.value);
    prize->InitTag();
    return prize;
}

std::string PrizeName(const Reward& prize) {
    const std::string name = Locale::GetString(prize.GetPrimaryTag());
    if (prize.rewardType == RewardType::Weapon || prize.rewardType == RewardType::Trinket) return name;
    return name + " x" + NumberFormatter::FormatLong(Math::TruncateToLong(prize.value));
}

}  // namespace

WheelSlot::WheelSlot(const GvOnline::WheelSlot& record)
    : slotIdx(record.slot),
      slotPrio(record.priority),
      pullLimit(record.drop_limit),
      color(Color::TryParse(record.color).value_or(kUnreadableColor)),
      reward(PrizeOf(record)),
      minPulls(record.min_pulls),
      dropChance(record.drop_chance),
      dailyLimit(record.double_up_daily_limit),
      segmentSize(record.segment_size),
      watchAd(record.watch_ad) {}

WheelModel::WheelModel(const GvOnline::Wheel& record)
    : price(record.pull_price),
      currency(record.pull_currency),
      maxFreeSpins(record.has_free),
      maxAdSpins(record.ad_number) {
    Id = record.id;
    for (const GvOnline::WheelSlot& option : record.slots) wheelSlots[option.slot].emplace_back(option);
}

bool WheelModel::HasSoundPositions() const {
    return !wheelSlots.empty() && std::ranges::all_of(wheelSlots.Keys(), [&](int position) {
        return position >= 0 && position < slotCount();
    });
}

void WheelModel::LoadScheduleData(const List<ScheduleInstance>& instances) {
    if (HasSoundPositions()) return ContentModel::LoadScheduleData(instances);
    CrashlyticsManager::LogCustom(fmt::format("the wheel {} is ignored: its positions are not 0 to n-1", Id));
}

void WheelModel::OnSaveLoaded(std::shared_ptr<WheelSave> save) {
    save->FitToPositions(slotCount());
    ContentModel::OnSaveLoaded(std::move(save));
}

const WheelSlot& WheelModel::GetActiveSlot(int slotId) const {
    const List<WheelSlot>* options = wheelSlots.Find(slotId);
    if (!options) return wheelSlots.At(wheelSlots.Keys().front()).front();
    const int wins = contentSave ? contentSave->GetSlotAwardedCount(slotId) : 0;
    int64_t winsCovered = 0;
    for (const WheelSlot& option : *options) {
        winsCovered += option.pullLimit;
        if (wins < winsCovered || option.pullLimit == 0) return option;
    }
    return options->back();
}

float WheelModel::GetSlotChance(int slotId) const {
    const WheelSlot& option = GetActiveSlot(slotId);
    return (contentSave ? contentSave->noSpins() : 0) < option.minPulls ? 0 : option.dropChance;
}

std::string WheelModel::GetChancesTooltip() const {
    float total = 0;
    for (int position = 0; position < slotCount(); ++position) total += GetActiveSlot(position).dropChance;
    std::string lines;
    for (int position = 0; position < slotCount(); ++position) {
        const WheelSlot& option = GetActiveSlot(position);
        lines +=
            Format("{0,-23}\t{1:F2}%\n", PrizeName(*option.reward), total > 0 ? option.dropChance / total * 100 : 0);
    }
    return lines;
}

bool WheelModel::ConsumeFree() {
    return HasServerTime() && Consume(&WheelSave::freeSpins, maxFreeSpins);
}

int WheelModel::Available(Allowance kind, int most) const {
    if (!contentSave) return 0;
    DailyAllowance& today = (*contentSave).*kind;
    // The device's own clock gives no spins back.
    if (today.used != 0 && HasServerTime() && ResetMoment::HasPassed(today.refreshTs)) today.used = 0;
    return most - today.used;
}

std::optional<DateTime> WheelModel::NextRefresh(Allowance kind) const {
    if (!contentSave || !HasServerTime()) return std::nullopt;
    return ResetMoment::DateOf(((*contentSave).*kind).refreshTs);
}

bool WheelModel::Consume(Allowance kind, int most) {
    if (Available(kind, most) < 1) return false;
    DailyAllowance& today = (*contentSave).*kind;
    if (today.used++ == 0) today.refreshTs = ResetMoment::Next();
    return true;
}

}  // namespace Gravewild::Wheel
