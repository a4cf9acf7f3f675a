#pragma once

#include "engine/base/Color.h"
#include "liveops/offers/wheel/WheelSave.h"
#include "online/content/ContentModel.h"

class Reward;
namespace GvOnline {
struct Wheel;
struct WheelSlot;
}  // namespace GvOnline

namespace Gravewild::Wheel {

// One of the prizes that a position offers in turn.
struct WheelSlot {
    explicit WheelSlot(const GvOnline::WheelSlot& record);

    // Its share of the whole turn.
    float fraction() const { return static_cast<float>(segmentSize) / 1000; }

    int slotIdx;
    int slotPrio;
    // How many wins of the position it lasts; 0 for ever.
    int pullLimit;
    Color color;
    // Never paid itself: a win pays a copy.
    std::shared_ptr<const Reward> reward;
    // It cannot be drawn before the wheel has been spun this often.
    int minPulls;
    float dropChance;
    int dailyLimit;
    int segmentSize;
    bool watchAd;
};

// One prize wheel: what its positions offer now, what a spin costs, and the free and video spins that are left today.
class WheelModel : public ContentModel<WheelSave> {
public:
    explicit WheelModel(const GvOnline::Wheel& record);

    int slotCount() const { return wheelSlots.count(); }
    // Whether they are numbered from 0 without a gap. Any other wheel never becomes active.
    bool HasSoundPositions() const;
    const WheelSlot& GetActiveSlot(int slotId) const;
    // Its weight in the next draw.
    float GetSlotChance(int slotId) const;
    // A line for each position: the prize, a tab and its share.
    std::string GetChancesTooltip() const;

    int GetAvailableFreeSpins() const { return Available(&WheelSave::freeSpins, maxFreeSpins); }
    int GetAvailableAdSpins() const { return Available(&WheelSave::adSpins, maxAdSpins); }
    // These answer nothing without the server's time.
    std::optional<DateTime> GetNextFreeRefresh() const { return NextRefresh(&WheelSave::freeSpins); }
    std::optional<DateTime> GetNextAdRefresh() const { return NextRefresh(&WheelSave::adSpins); }
    // These say whether a spin was taken. Only the free one needs the server's time.
    bool ConsumeFree();
    bool ConsumeAdSpin() { return Consume(&WheelSave::adSpins, maxAdSpins); }

    void LoadScheduleData(const List<ScheduleInstance>& instances) override;
    void OnSaveLoaded(std::shared_ptr<WheelSave> save) override;
    Routine PreloadAndCacheResources() override { co_return; }

    int price;
    std::string currency;
    int maxFreeSpins;
    int maxAdSpins;

private:
    using Allowance = DailyAllowance WheelSave::*;

    int Available(Allowance kind, int most) const;
    std::optional<DateTime> NextRefresh(Allowance kind) const;
    bool Consume(Allowance kind, int most);

    // By position, each in the order of the content.
    OrderedMap<int, List<WheelSlot>> wheelSlots;
};

}  // namespace Gravewild::Wheel
