#pragma once

#include <memory>

#include "missions/map/plates/BaseCityPlate.h"

class MiningMission;

// The marker of a mine: what it pays, who is digging and for how long, or how far it has refilled.
class MiningCityPlate : public BaseCityPlate {
public:
    using Mine = std::shared_ptr<MiningMission>;

    void Set(const std::string& cityName, const Sprite* sprite, bool isLocked) override;
    void SetZoomLevel(float zoomNormalized) override;

    void SetLocked(Mine miss) { ShowView(std::move(miss), View::Locked); }
    void SetStartMiningMission(Mine miss) { ShowView(std::move(miss), View::Open); }
    void SetOngoingMission(Mine miss) { ShowView(std::move(miss), View::Ongoing); }
    void SetWaitinForCollect(Mine miss) { ShowView(std::move(miss), View::Waiting); }
    void SetRecharging(Mine miss) { ShowView(std::move(miss), View::Recharging); }

    DERIVED_FIELDS(BaseCityPlate, count, cooldown, holder, rewardIcon, fade)

private:
    enum class View { Locked, Open, Ongoing, Waiting, Recharging };
    static constexpr float kRefreshSeconds = 1;

    void OnUpdate() override;

    void ShowView(Mine miss, View view);
    void ShowTimes();

    Ref<Label> count;
    Ref<Image> cooldown;
    Ref<Image> holder;
    Ref<Image> rewardIcon;
    Ref<Image> fade;
    Mine mission;
    float refreshTime = kRefreshSeconds;
};
