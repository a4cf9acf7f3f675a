/*
 * Declares the plain records that live content is read into. Each record names its members in
 * FIELDS, and the aliases at the end wrap the top-level records in ContentDocument, which adds the
 * hash and the changed flag. ContentRetrieval registers those aliases by key, and GetContentOp
 * uses them both to read server replies and to write and read the cache files. The records hold
 * data without checking it, so limits and conditions are left to the code that reads them.
 */
#pragma once

#include "engine/codec/Value.h"
#include "online/content/ContentPayload.h"
#include "online/content/ServerString.h"

// The records of the content documents, as the server writes them. Features build their own models from them.
namespace GvOnline {

// One task inside an EventModel. The names in FIELDS are the names in the JSON, so renaming a
// member also changes what is read from the server and from cache files already on disk.
struct EventTask {
    FIELDS(index, type, tag1, tag2, locale_tag1, locale_tag2, reward, info, info_string, info_tag, delay_start_hours,
           featured_item_id, featured_string)

    int index = 0;
    std::string type, tag1, tag2, locale_tag1, locale_tag2;
    int reward = 0;
    // A ServerString, while info_string below is a plain string: the two are separate fields and
    // neither replaces the other here.
    ServerString info;
    std::string info_string, info_tag;
    int delay_start_hours = 0;
    std::string featured_item_id;
    ServerString featured_string;
};

// One reward inside an EventModel. The zeros matter: without them a record built in code would
// hold indeterminate numbers.
struct EventReward {
    FIELDS(index, tier, points_needed, reward_type, tag1, tag2, value, restriction)

    int index = 0, tier = 0, points_needed = 0;
    std::string reward_type, tag1, tag2;
    // 64 bits wide, so an amount such as 3,000,000,000 fits; a 32-bit int ends at 2,147,483,647.
    // Keep the width when copying it into a model.
    int64_t value = 0;
    std::string restriction;
};

// A live event.
struct EventModel {
    FIELDS(id, description, title, min_version, active_after_event, active_after_mission, outdated_after_mission,
           preview_after_event, preview_after_mission, layout_theme, progress_caret_icon, card, background,
           tile_pattern, map_icon, task_auto_claim, battlepass_sku, tasks, rewards, ui_priority, test_category,
           border_theme, featured1, featured2)

    std::string id;
    ServerString description, title;
    // Versions are kept as text. Plain string order would put "1.10" before "1.9", so they need a
    // comparison by their numbers.
    std::string min_version, active_after_event, active_after_mission, outdated_after_mission, preview_after_event,
        preview_after_mission, layout_theme, progress_caret_icon;
    ServerSprite card, background, tile_pattern, map_icon;
    bool task_auto_claim = false;
    std::string battlepass_sku;
    // Tasks and rewards are nested in the event and so arrive with it, under the one hash of the
    // whole document.
    List<EventTask> tasks;
    List<EventReward> rewards;
    int ui_priority = 0, test_category = 0;
    std::string border_theme, featured1, featured2;
};

// One item of a bundle's content list. Its value is an int, narrower than the 64-bit value of
// event rewards, wheel slots and market slots.
struct BundleContentItem {
    FIELDS(slot, item_type, item_tag1, item_tag2, item_tag3, value)

    int slot = 0;
    std::string item_type, item_tag1, item_tag2, item_tag3;
    int value = 0;
};

// The addresses of two pictures.
struct BundleGraphics {
    FIELDS(popup, button)

    std::string popup, button;
};

// One set of texts for a bundle. Bundle uses it twice: once for each locale in i18n, and as a
// single set in legacy_i18n.
struct BundleStrings {
    FIELDS(title, short_title, description1, description2, description3)

    std::string title, short_title, description1, description2, description3;
};

using Bundlel18n = PerLocale<BundleStrings>;

// A bundle offer. A lifetime value of 0 is no condition, and a level counts only with its mission.
struct Bundle {
    FIELDS(id, group, type, iap_id, has_legacy_i18n, has_legacy_graphics, i18n, graphics, legacy_i18n, legacy_graphics,
           min_condition_mission, max_condition_mission, min_condition_version, max_condition_version,
           min_condition_ltv, max_condition_ltv, min_condition_level, max_condition_level, test_category, ui_priority,
           purchase_limit, duration_hours, discount, pretty_extra_value, content, featured_items, is_baked, background,
           icon)

    std::string id, group, type, iap_id;
    // These flags travel beside the legacy fields and are not derived from them, so code that
    // fills a Bundle by hand has to set both.
    bool has_legacy_i18n = false, has_legacy_graphics = false;
    Bundlel18n i18n;
    BundleGraphics graphics;
    BundleStrings legacy_i18n;
    // A single string, where graphics holds separate ones for popup and button.
    std::string legacy_graphics, min_condition_mission, max_condition_mission, min_condition_version,
        max_condition_version;
    // Lifetime values are fractional, unlike the levels below. Zero has an exact float form, so
    // testing for "no condition" by equality with 0 works.
    float min_condition_ltv = 0, max_condition_ltv = 0;
    int min_condition_level = 0, max_condition_level = 0, test_category = 0, ui_priority = 0, purchase_limit = 0;
    int64_t duration_hours = 0;
    float discount = 0;
    int pretty_extra_value = 0;
    // The order of this list is the order in the document; slot is a separate number in each item.
    List<BundleContentItem> content;
    int featured_items = 0;
    bool is_baked = false;
    ServerSprite background, icon;
};

// The price of a pull in either of two currencies.
struct SummonChestData {
    FIELDS(value1, currency1, value2, currency2)

    int value1 = 0;
    std::string currency1;
    int value2 = 0;
    std::string currency2;
};

// A summon offer.
struct SummonModel {
    FIELDS(id, type, subtype, featured, order, currency, content, title, description, tenx_description, info,
           art_background, active_after_mission, outdated_after_mission, preview_after_mission, limited_purchases,
           free_refresh_days, summon_1, summon_1_cost, summon_2, summon_2_cost, featured_hero_1, featured_hero_2)

    std::string id, type, subtype;
    bool featured = false;
    int order = 0;
    // Here content is a single string, while a Bundle's content is a list of items.
    std::string currency, content;
    ServerString title, description, tenx_description, info;
    std::string art_background, active_after_mission, outdated_after_mission, preview_after_mission;
    int limited_purchases = 0, free_refresh_days = 0;
    std::string summon_1;
    // Each of the two summons has its own cost, and each cost has two value and currency pairs, so
    // one offer can hold four prices.
    SummonChestData summon_1_cost;
    std::string summon_2;
    SummonChestData summon_2_cost;
    std::string featured_hero_1, featured_hero_2;
};

// One segment of a Wheel. Its drop_chance, segment_size and priority are independent numbers:
// nothing here ties the size to the chance, or makes the chances of all slots add up to a fixed
// total.
struct WheelSlot {
    FIELDS(slot, priority, drop_limit, color, reward_type, reward_tag1, reward_tag2, value, min_pulls, drop_chance,
           double_up_daily_limit, segment_size, watch_ad)

    int slot = 0, priority = 0, drop_limit = 0;
    std::string color, reward_type, reward_tag1, reward_tag2;
    int64_t value = 0;
    int min_pulls = 0;
    float drop_chance = 0;
    int double_up_daily_limit = 0, segment_size = 0;
    bool watch_ad = false;
};

// A prize wheel.
struct Wheel {
    FIELDS(id, pull_price, pull_currency, slots, has_free, ad_number)

    std::string id;
    int pull_price = 0;
    std::string pull_currency;
    List<WheelSlot> slots;
    // Both are numbers; has_free is no bool, unlike watch_ad in a slot, and its JSON type differs
    // accordingly.
    int has_free = 0, ad_number = 0;
};

// A promotional popup, whose button leads to `target`.
struct Interstitial {
    FIELDS(id, title, description, event_name, text_cta, text_item1, text_item2, text_item3, popup, nb_shows,
           min_condition_mission, ui_priority, target)

    std::string id;
    ServerString title, description, event_name, text_cta, text_item1, text_item2, text_item3;
    // A ServerSprite, while the popup of BundleGraphics is a plain address; the two cannot be
    // handed to the same code unchanged.
    ServerSprite popup;
    int nb_shows = 0;
    std::string min_condition_mission;
    int ui_priority = 0;
    std::string target;
};

// What the pigeon drops.
struct PigeonContentModel {
    FIELDS(id, type, currency, currency_drop_value, ad_currency, ad_drop_value, ad_drop_weight)

    std::string id, type, currency;
    int currency_drop_value = 0;
    std::string ad_currency;
    // The ad drop has its own currency and value, apart from the regular drop above, and a weight
    // that the regular drop lacks.
    int ad_drop_value = 0, ad_drop_weight = 0;
};

// One slot of a MarketModel. What is given (reward_type, tags, value) is kept apart from what is
// paid (cost_currency, cost_value); the amount given has 64 bits and the cost is an int.
struct MarketSlotModel {
    FIELDS(slot, reward_type, tag1, tag2, value, purchase_limit, cost_currency, cost_value)

    int slot = 0;
    std::string reward_type, tag1, tag2;
    int64_t value = 0;
    int purchase_limit = 0;
    std::string cost_currency;
    int cost_value = 0;
};

struct MarketModel {
    FIELDS(id, ui_priority, type, title, header, currency1, currency2, icon, slots, test_category,
           required_mission_to_unlock)

    std::string id;
    int ui_priority = 0;
    std::string type;
    ServerString title, header;
    // Set for the market as a whole. Each slot still names its own cost_currency, and nothing here
    // makes it one of these two.
    std::string currency1, currency2, icon;
    List<MarketSlotModel> slots;
    int test_category = 0;
    std::string required_mission_to_unlock;
};

struct DealOnlineModel {
    FIELDS(id, tag, iap_id, title, price, purchase_limit, pretty_extra_value, ui_priority, test_category)

    std::string id, tag, iap_id;
    ServerString title;
    // Text rather than a number, so it cannot be added up or compared by size as it stands.
    std::string price;
    int purchase_limit = 0, pretty_extra_value = 0, ui_priority = 0, test_category = 0;
};

using EventsPayload = ContentDocument<EventModel>;
using BundlePayload = ContentDocument<Bundle>;
using SummonsPayload = ContentDocument<SummonModel>;
using WheelPayload = ContentDocument<Wheel>;
using InterstitialPayload = ContentDocument<Interstitial>;
using PigeonPayload = ContentDocument<PigeonContentModel>;
using MarketPayload = ContentDocument<MarketModel>;
using DealsPayload = ContentDocument<DealOnlineModel>;

}  // namespace GvOnline
