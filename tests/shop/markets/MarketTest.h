/*
 * Gives market tests a launched game with a loaded shop, and helpers to reach it. A test first
 * changes the server's files, then calls LaunchShop(), and after that reads and sets balances,
 * clicks buttons and collects the text of labels and popups. The helpers advance the game
 * themselves, so their effects can be checked at once.
 */
#pragma once

#include "engine/text/Label.h"
#include "engine/ui/widgets/Button.h"
#include "shop/markets/MarketManager.h"
#include "shop/screens/MarketShopMenu.h"
#include "support/TelemetryTest.h"
#include "ui/popups/PopupReferences.h"

// The real game with its shop ready, and a server whose files a test may change first.
class MarketTest : public TelemetryTest {
protected:
    // Adds the entries to the array that the server's file holds.
    static void Serve(const std::string& file, std::string_view entries) {
        Value array = Json::Parse(Assets::Read("server/" + file));
        // The brackets turn the entries into an array, so several can be passed at once, separated
        // by commas.
        const Value added = Json::Parse(fmt::format("[{}]", entries));
        for (const Value& entry : added.items()) array.Add(entry);
        Replace(file, Json::Write(array));
    }
    static void Replace(const std::string& file, std::string text) {
        Assets::Provide("server/" + file, std::move(text));
    }

    void LaunchShop() {
        Launch();
        profile().ftueProgess[FtueType::ShowMap] = FTUE_Step::endShowMapTutorial;
        AwaitShop();
    }
    static void AwaitShop() {
        // The menu is tested first, so the manager is not asked for its models until the menu
        // exists.
        RunUntil([] { return MarketShopMenu::IsValid() && !MarketManager::instance()->GetActiveModels().empty(); });
        RunFor(0.5);
    }

    static MarketShopMenu& shop() { return *MarketShopMenu::instance(); }
    static int64_t Balance(std::string_view item) { return InventoryManager::generalInventory().Item(item); }
    static void SetBalance(const std::string& item, int64_t amount) {
        InventoryManager::generalInventory().SetItem(item, amount);
    }

    static void Click(const GameObject& control) {
        // Click() on the component skips the pointer, so visibility is checked here. The ASSERT
        // leaves only this helper, not the calling test, and needs it to return void.
        ASSERT_TRUE(control.activeInHierarchy()) << control.name();
        control.GetComponent<Button>()->Click();
        RunFrame();
    }
    // The visible labels, without their tags, between bars.
    static std::string Words(const GameObject& root) {
        // Starting with a bar puts one on both sides of each text, so a search for "|30|" matches
        // a whole label and not part of 130.
        std::string words = "|";
        for (const Ref<Label>& label : root.GetComponentsInChildren<Label>()) {
            if (label->gameObject().activeInHierarchy()) words += label->plainText() + "|";
        }
        return words;
    }
    static List<Ref<BasePopup>> Popups() {
        List<Ref<BasePopup>> open = PopupReferences::instance()->GetComponentsInChildren<BasePopup>();
        open.RemoveIf([](const Ref<BasePopup>& popup) { return popup->isClosed(); });
        return open;
    }
    // Closes the popups, and gives what they said.
    static std::string Dismiss() {
        RunFor(0.5);
        std::string words;
        for (const Ref<BasePopup>& popup : Popups()) words += Words(popup->gameObject());
        // The number of popups is taken once, before the first press, so each gets one press even
        // if a closing popup lingers in the list.
        for (int open = Popups().count(); open > 0; --open) PressBack();
        RunFor(0.5);
        return words;
    }
    static void FinishVideo() {
        RunFor(5.1);
        PressBack();
    }
};
