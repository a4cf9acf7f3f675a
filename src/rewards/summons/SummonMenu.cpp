/*
 * Runs the summon screen, from the list of offers to the pull view of a chosen one. ShowContent
 * activates the screen and fills it through Refresh, which takes the manager's offers, filters
 * them and sets up one row for each. A row updates its own badge and status text every second, and
 * a tap passes the offer's id to ShowDailySummon. That looks the offer up again and opens the hero
 * view or the crate view. The ids a preview draws from are chosen once per offer and shared by the
 * list and the hero view.
 */
#include "rewards/summons/SummonMenu.h"

#include "battle/combat/weapons/Weapon.h"
#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "core/util/RandomLists.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/render/Sprite.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "missions/map/MapManager.h"
#include "missions/model/Mission.h"
#include "online/session/OnlineManager.h"
#include "rewards/popups/RewardRows.h"
#include "rewards/summons/DailyCrate.h"
#include "rewards/summons/DailySummon.h"
#include "rewards/summons/SummonManager.h"
#include "rewards/summons/SummonPreview.h"
#include "tutorial/FTUEManager.h"
#include "ui/currency/CurrencyHolder.h"
#include "ui/popups/EventListeners.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(SummonMenuItem)
REGISTER_COMPONENT(SummonMenu)
REGISTER_ACTIONS(SummonMenu, ShowContent, HideContent)

namespace {

constexpr int kMaxNumberOfCollection = 30;

FTUE_Step StepOf(std::string_view tutorial) {
    return FTUEManager::instance()->ftueProgess().ValueOr(tutorial);
}

// A featured hero offer shows exactly its two heroes, in order. Other offers draw a random sample
// from the roster.
List<std::string> PreviewHeroes(const SummonData& offer) {
    if (offer.summonType == SummonType::Feature_Hero) return {offer.featuredHero1, offer.featuredHero2};
    List<std::string> ids;
    for (const auto& [id, hero] : HeroesManager::heroRoster()) {
        // For a squad offer featuredHero1 is matched against the heroes' tags, so it holds a tag
        // and not a hero id.
        const bool inSquad =
            hero->canDrop2() && hero->Tags().Contains(offer.featuredHero1) && hero->rarity() != "1Common";
        if (offer.summonType == SummonType::Feature_Squad ? inSquad : hero->canDrop()) ids.push_back(id);
    }
    // Shuffled before the cut, so that 30 out of 80 heroes are a random sample and not the first
    // 30 of the roster.
    ShuffleList(ids);
    if (ids.count() > kMaxNumberOfCollection) ids.resize(kMaxNumberOfCollection);
    return ids;
}

bool IsMixed(const SummonData& offer) {
    return offer.summonType == SummonType::Standard_Equipment || offer.IsTrinketAndWeapon();
}

// Draws at random, so an id can come up twice, and a draw that finds nothing is skipped. A mixed
// offer makes 30 / 2 = 15 trinket draws and then 15 weapon draws; an offer of one kind makes 30 of
// that kind.
List<std::string> PreviewGear(const SummonData& offer) {
    const bool mixed = IsMixed(offer);
    // An offer of one kind uses featuredHero1 as the tag its gear must carry. A mixed one picks a
    // rarity anew for each draw.
    const List<std::string> tags =
        mixed ? List<std::string>{"1Common", "2Rare", "3Epic"} : List<std::string>{offer.featuredHero1};
    const int picks = kMaxNumberOfCollection / (mixed ? 2 : 1);
    List<std::string> ids;
    for (int i = 0; i < picks && (mixed || offer.IsTrinket()); ++i) {
        if (const auto* trinket = TrinketsManager::GetRandomTrinketWithTags({Random::Pick(tags)}))
            ids.push_back(trinket->id);
    }
    for (int i = 0; i < picks && (mixed || offer.IsWeapon()); ++i) {
        if (const auto weapon = WeaponsManager::instance()->GetRandomWeaponWithTags({Random::Pick(tags)}))
            ids.push_back(weapon->id);
    }
    return ids;
}

}  // namespace

void SummonMenuItem::SetupItem(std::shared_ptr<SummonData> offer, const List<std::string>& animationList) {
    data = std::move(offer);
    const bool locked = data->IsInPreview();
    titleText->SetText(data->title);
    descriptionText->SetText(Strings::Replace(data->description, "<newline>", "\n"));
    ShowBalance(data->currency, *currencyImage, *currencyValueText);
    bgImage->SetSprite(Sprite::Find(data->backgroundArt));
    // The title plate is found by name, the background's plus "_Text". Without such a sprite the
    // purple ribbon is used.
    const Sprite* plate = Sprite::Find(data->backgroundArt + "_Text");
    bgText->SetSprite(plate ? plate : Sprite::Get("ribbon_purple"));
    squadSymbol->SetSprite(data->SquadIcon());
    squadSymbol->gameObject().SetActive(data->SquadIcon() != nullptr);
    featuredObject->SetActive(data->IsFeatured() && !locked);
    nextFreeObject->SetActive(locked || data->IsFeatured() || data->HasFreeField());
    nextFreeImage->SetSprite(Sprite::Get(locked ? "icon_lock" : "icon_clock"));
    art->SetGreyscale(locked);
    summonButton->SetInteractable(!locked);
    // Setting up the same row again would otherwise add a second listener, and one tap would open
    // the offer twice.
    summonButton->RemoveAllListeners();
    summonButton->AddListener(this, &SummonMenuItem::Open);
    preview->Show(animationList, IsMixed(*data), !locked);
    // Ends the update loop of an earlier setup before a new one starts, so that only one runs per
    // row.
    StopAllRoutines();
    StartRoutine(UpdateRemainingTime());
}

// Polls, because countdowns, free pulls and previews change as time or missions move on, while the
// row itself gets no event.
Routine SummonMenuItem::UpdateRemainingTime() {
    while (true) {
        freeObject->SetActive(!data->IsInPreview() && (data->IsDailyFree() || data->HasTenPullBalance()));
        nextFreeText->SetText(StatusText());
        co_await Seconds(1);
    }
}

// The order of the cases matters: a locked offer names its mission, a featured one shows its end
// even if it also has a free pull, and only then comes the free countdown.
std::string SummonMenuItem::StatusText() const {
    if (data->IsInPreview()) {
        const Mission* mission = data->ActiveRestraint();
        return mission
                   ? Locale::GetString("String_Finish", "<color=yellow>" + mission->LocalizedLocation() + "</color>")
                   : "";
    }
    if (data->IsFeatured()) {
        return Locale::GetString("String_Ends_in") + ": " +
               TimerUtility::FormatSeconds(data->scheduleModel.RemainingSecondsUntilExpire());
    }
    if (!data->HasFreeField()) return "";
    return fmt::format("{}: <color=yellow>{}</color>", Locale::GetString("String_Next_FREE"),
                       data->IsDailyFree() ? Locale::GetString("String_summon_now") : data->FormatRemainingFree());
}

// In these tutorial steps a tap on an offer that is not for heroes does nothing.
void SummonMenuItem::Open() {
    const FTUE_Step step = StepOf(FtueType::HeroSummonTutorial);
    const bool heroesOnly = step == FTUE_Step::summonHero || step == FTUE_Step::startMission ||
                            StepOf(FtueType::BigSummonTutorial) == FTUE_Step::bigSummonHero;
    if (data->IsHero() || !heroesOnly) SummonMenu::instance()->ShowDailySummon(data->summonID);
}

bool SummonMenu::IsTutorial() const {
    // Compares steps by their order, so the tutorial counts as running until its end step is
    // reached.
    return StepOf(FtueType::BigSummonTutorial) < FTUE_Step::endBigSummonTutorial;
}

bool SummonMenu::IsSummonMenuAllowed() const {
    const SummonManager& summons = *SummonManager::instance();
    // The tutorial needs only offers that are already built. After it, a valid clock and cached
    // content are required as well.
    return summons.HasSummons() &&
           (IsTutorial() || (OnlineManager::instance()->IsCurrentTimeValid() && summons.HasSummonContent()));
}

void SummonMenu::ShowContent() {
    // A second call would announce the opening and register the back button again.
    if (IsContentActive()) return;
    if (!IsSummonMenuAllowed()) {
        PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
        return;
    }
    GlobalCallbacks::OnInterfaceOpen.NotifyAction(this);
    MapManager::instance()->DisableControls(false);
    // Has to come before Refresh, which returns at once while the content is inactive.
    content->SetActive(true);
    Refresh();
    FTUEManager::instance()->SummonScreenShown();
    EventListeners::instance()->RegisterBackButtonListener({this, &SummonMenu::OnBackPressed});
    list->SetVerticalPosition(1);
    // Later rebuilds by the manager refill the open list. The registration outlives closing, when
    // Refresh ignores the call.
    GlobalCallbacks::OnSummonManagerRefrshed.RegisterOnce(this, &SummonMenu::Refresh);
}

void SummonMenu::HideContent() {
    if (!IsContentActive()) return;
    GlobalCallbacks::OnInterfaceClosed.NotifyAction(this);
    MapManager& map = *MapManager::instance();
    // Started on the map, so it does not depend on this screen, which is switched off below.
    map.StartRoutine(map.RefreshSummonButton());
    map.EnableControls();
    map.requestCityPlatesUpdate = true;
    EventListeners::instance()->RemoveBackButtonListener({this, &SummonMenu::OnBackPressed});
    dailyCrate->HideContent();
    dailySummon->HideContent();
    content->SetActive(false);
    FTUEManager::instance()->MapEntered();
}

void SummonMenu::Refresh() {
    if (!IsContentActive()) return;
    SummonManager& summons = *SummonManager::instance();
    // An offer may have left its preview since the last rebuild, so the lists are sorted anew
    // first.
    summons.RefreshActiveAndPreviewSummons();
    // A copy, so that adding the previews and filtering leave the manager's own list alone. Active
    // offers come first, previews after them.
    List<std::shared_ptr<SummonData>> offers = summons.activeSummons;
    for (const auto& offer : summons.previewSummons) offers.push_back(offer);
    // Drops offers outside their run, those neither active nor in preview, and featured ones
    // during the tutorial.
    offers.RemoveIf([&](const auto& offer) {
        return !offer->scheduleModel.IsActive() || !(offer->IsActive() || offer->IsInPreview()) ||
               (offer->IsFeatured() && IsTutorial());
    });
    FillRewardRows<SummonMenuItem>(*listContent, *summonItemTemplate, offers.count(), [&](SummonMenuItem& item, int i) {
        item.SetupItem(offers[i], PreviewIds(*offers[i]));
    });
}

const List<std::string>& SummonMenu::PreviewIds(const SummonData& offer) {
    List<std::string>& ids = spriteListForAnimation[offer.summonID];
    // Drawn once and then kept, so a refresh does not reshuffle the previews. An empty result is
    // not kept as final: the next call tries again.
    if (ids.empty()) ids = offer.IsHero() ? PreviewHeroes(offer) : PreviewGear(offer);
    return ids;
}

void SummonMenu::ShowDailySummon(const std::string& id) {
    // Looked up again by id, because the offer behind a row may have ended or been replaced since
    // the row was set up.
    const auto offer = SummonManager::instance()->GetRunningSummon(id);
    if (!offer) return;
    const auto row = std::ranges::find(dailyBackgroundSprites, offer->summonType, &SummonBackround::type);
    // A kind without an entry opens with a null background.
    const Sprite* background = row == dailyBackgroundSprites.end() ? nullptr : row->sprite;
    if (!offer->IsHero()) return dailyCrate->ShowContent(id, background);
    dailySummon->ShowContent(id, background);
    dailySummon->PrepareAnimations(PreviewIds(*offer));
}

void SummonMenu::OnBackPressed() {
    // An open pull view gets the back button first. The whole screen closes only when neither view
    // used it.
    if (!dailySummon->BackPressed() && !dailyCrate->BackPressed()) HideContent();
}
