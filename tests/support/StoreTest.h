/*
 * Builds the shop's offers as JSON text, provides them to the server as assets and buys them
 * through a pretend checkout. A test first adds its deals and bundles, which only collects
 * strings, and then calls OpenStore, where the documents are put together and the game is
 * launched. After that, Buy completes a purchase, PassHours moves the schedule on, and Tokens and
 * Texts show the outcome.
 */
#pragma once

#include "engine/base/Assets.h"
#include "engine/base/Strings.h"
#include "engine/codec/Json.h"
#include "engine/text/Label.h"
#include "engine/time/Clock.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "shop/bundles/BundlesManager.h"
#include "shop/deals/DealsManager.h"
#include "shop/purchases/IAPManager.h"
#include "standin/store/PretendCheckout.h"
#include "standin/store/StandInStore.h"
#include "support/OnlineTest.h"
#include "ui/popups/PopupReferences.h"

// The real game at noon, with only the offers that a test lists. They pay tokens, and the SKUs a to d have a price.
class StoreTest : public OnlineTest {
protected:
    // Schedules, as the fields of a rule.
    static constexpr char kAlways[] = R"("everyHours": 0)";
    // Opens at 10 and lasts until 10 the next day, so at noon it is two hours old and has 22 left.
    static constexpr char kEveryDay[] = R"("everyHours": 24, "hours": 24, "offsetHours": 10)";
    // Runs from 12 to 13: open when the test starts, over an hour later.
    static constexpr char kNoonHour[] = R"("everyHours": 24, "hours": 1, "offsetHours": 12)";

    // The schedule is spliced in as bare JSON fields, so it has to come without braces, as the
    // constants above do.
    void Schedule(std::string_view id, std::string_view type, std::string_view when, bool featured = true) {
        rules.push_back(fmt::format(R"({{"item_id": "{}", "type": "{}", {}, "options": {{"featured": {}}}}})", id, type,
                                    when, featured));
    }
    // A deal has three parts under one id: its description, a chest with its goods and a schedule
    // rule. The fields are bare JSON members and may not be empty, as a comma stands before them.
    void AddDeal(std::string_view id, int tokens, std::string_view fields, std::string_view when = kEveryDay) {
        deals.push_back(fmt::format(R"({{"id": "{0}", "title": {{"strings": {{"en_US": "{0}"}}}}, {1}}})", id, fields));
        // One slot with a single choice leaves nothing to chance, so the chest pays exactly the
        // tokens asked for.
        chests.push_back(fmt::format(
            R"({{"id": "{}", "slots": [{{"content": [{{"type": "Token", "tags": {{"tag1": "{}"}}, "value": {}, "weight": 1}}]}}]}})",
            id, ItemIds::kToken, tokens));
        Schedule(id, "Deal", when);
    }
    void AddBundle(std::string_view id, int tokens, std::string_view fields, std::string_view when,
                   bool featured = true) {
        // Unlike a deal, a bundle lists its content itself and needs no chest.
        bundles.push_back(fmt::format(
            R"({{"id": "{0}", "i18n": {{"en_US": {{"title": "{0}"}}}}, {1},
                 "content": [{{"slot": 1, "item_type": "Token", "item_tag1": "{2}", "value": {3}}}]}})",
            id, fields, ItemIds::kToken, tokens));
        Schedule(id, "Bundle", when, featured);
    }

    void OpenStore() {
        const auto document = [](const List<std::string>& data) {
            return "{\"data\": [" + Strings::Join(data, ",") + "]}";
        };
        Assets::Provide("server/content/deals.json", document(deals));
        Assets::Provide("server/content/bundles.json", document(bundles));
        // Without deals there are no chests to provide, and the existing ones stay in use.
        if (!chests.empty()) Assets::Provide("server/content/chests.json", document(chests));
        Assets::Provide("server/schedule.json", "[" + Strings::Join(rules, ",") + "]");
        // The four SKUs are added to the prices already there, so the others keep theirs.
        Value prices = Json::Parse(Assets::Read("server/store.json"));
        for (const char* sku : {"a", "b", "c", "d"})
            prices.Set(sku, Value::Map({{"text", "$7.50"}, {"price", 7.5}, {"currency", "USD"}}));
        Assets::Provide("server/store.json", Json::Write(prices));
        // Comes after the assets are provided, since the launch brings up the server that uses
        // them.
        LaunchOnline();
        AwaitStore();
    }
    static void AwaitStore() {
        RunUntil([] { return store().HasProducts(); });
        AwaitDelivery();
    }
    // As a kill: nothing more is saved.
    static void Crash() {
        // Restart does not save, whereas Quit would.
        Restart();
        AwaitStore();
    }
    static void PassHours(double hours) {
        // The clock jumps with no frames in between, so the bundles are asked to refresh and then
        // get 1.5 seconds to do it.
        Clock::Advance(TimeSpan::FromHours(hours));
        BundlesManager::instance()->RequestRefresh();
        RunFor(1.5);
    }

    static Ref<PretendCheckout> checkout() { return Scenes::FindFirst<PretendCheckout>(); }
    // The extra 0.2 seconds let the purchase arrive once its processing time is over.
    static void AwaitDelivery() { RunFor(StandInStore::kProcessingSeconds + 0.2); }
    static void Pay() {
        // Needs a checkout on screen, as a successful PurchaseProduct leaves behind.
        checkout()->Confirm();
        AwaitDelivery();
    }
    static void Buy(const IAPManager::Product& product) {
        // If the store refuses, this returns before paying, but the calling test goes on.
        ASSERT_TRUE(store().PurchaseProduct(product));
        Pay();
    }
    static void ClosePopups() {
        for (const Ref<BasePopup>& popup : Scenes::FindAll<BasePopup>()) popup->DisableObject();
        RunFrame();
    }

    // The texts that are shown on or below the object, joined by '|'.
    static std::string Texts(const GameObject& object) {
        List<std::string> texts;
        for (const Ref<Label>& label : object.GetComponentsInChildren<Label>()) {
            // Also leaves out labels that are active themselves but lie under a hidden parent.
            if (label->gameObject().activeInHierarchy()) texts.push_back(label->VisibleText());
        }
        return Strings::Join(texts, "|");
    }
    static std::string PopupTexts() { return Texts(PopupReferences::instance()->gameObject()); }
    static GameObject& Part(const GameObject& object, std::string_view name) {
        return *Ref(object.FindDescendant(name));
    }

    static IAPManager& store() { return *IAPManager::instance(); }
    static std::shared_ptr<BundleModel> bundle(std::string_view id) {
        return BundlesManager::instance()->GetKnownBundle(id);
    }
    static int64_t Tokens() { return InventoryManager::generalInventory().Item(ItemIds::kToken); }
    static int64_t Sugarloafs() { return InventoryManager::generalInventory().Item(ItemIds::kSugarloaf); }

private:
    List<std::string> deals, bundles, chests;
    // Every schedule begins with this rule, and the test's own offers follow it.
    List<std::string> rules{R"({"item_id": "Summon_Hero_Regular", "type": "Summon"})"};
};
