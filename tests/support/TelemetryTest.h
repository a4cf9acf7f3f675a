#pragma once

#include "engine/codec/Json.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "publisher_sdk/LocalRecord.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "support/BattleTest.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/popups/EventListeners.h"

// The real game, watched through the record of what it tells the outside services.
class TelemetryTest : public BattleTest {
protected:
    static List<Value> Sent(std::string_view event) { return LocalRecord::Read("analytics", event); }
    // Of the newest such event, as JSON with single quotes, so that the order of the keys counts.
    static std::string Keys(std::string_view event) { return Text(Last(event)["properties"]); }
    static Value Last(std::string_view event) {
        const List<Value> all = Sent(event);
        return all.empty() ? Value() : all.back();
    }
    // "type name amount" for each item of its economy change.
    static List<std::string> Economy(std::string_view event) {
        List<std::string> items;
        const Value last = Last(event);
        for (const Value& item : last["economy"].items()) {
            items.push_back(item["type"].AsString() + " " + item["name"].AsString() + " " + item["amount"].AsString());
        }
        return items;
    }
    static List<Value> Milestones() { return LocalRecord::Read("attribution", "milestone"); }
    static void ForgetRecord() { std::filesystem::remove(LocalRecord::file()); }

    static std::string Text(const Value& value) {
        std::string json = Json::Write(value);
        std::ranges::replace(json, '"', '\'');
        return json;
    }
    static void PressBack() {
        EventListeners::instance()->PopMenu();
        RunFrame();
    }
    static AnalyticsManager& analytics() { return *AnalyticsManager::instance(); }
    static int64_t Sugarloafs() { return InventoryManager::generalInventory().Item(ItemIds::kSugarloaf); }
    static void Finish(std::string_view missionId) { MissionManager::FindMission(missionId)->save->finished = true; }
};
