#include "Player.h"

#include "Autoplayer.h"
#include "Belongings.h"
#include "Bout.h"
#include "Brawl.h"
#include "Errands.h"
#include "Explorer.h"
#include "GuildLife.h"
#include "Hands.h"
#include "LostReplies.h"
#include "Road.h"
#include "Sight.h"
#include "SlowReplies.h"
#include "Sortie.h"
#include "Tour.h"
#include "TournamentTrial.h"
#include "Wayfinding.h"
#include "battle/abilities/SkillUtils.h"
#include "core/locale/Locale.h"
#include "devtools/CheatsMenu.h"
#include "engine/base/Strings.h"
#include "engine/input/Input.h"
#include "engine/platform/Device.h"
#include "engine/platform/Platform.h"
#include "engine/render/Screen.h"
#include "engine/time/Clock.h"
#include "engine/ui/events/EventSystem.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/towers/TowersManager.h"
#include "standin/server/GameServer.h"
#include "state/startup/GameLoadingManager.h"
#include "tutorial/TutorialCanvas.h"

using namespace Hands;

namespace {

constexpr double kDefaultPatience = 10;
constexpr double kSecondsBetweenLooks = 0.1;
constexpr double kSecondsBetweenShots = 2;
constexpr double kSecondsToReadACue = 0.5;
const TimeSpan kAutoplayLimit = TimeSpan::FromHours(100);

double SecondsIn(const Command::Word& word) {
    return ParseAs<TimeSpan>(word.text).totalSeconds();
}

// Scripts count pixels as a screenshot does, from the top left.
Vec2 PointAt(const Command& command, int first) {
    const auto x = Strings::Parse<float>(command.arguments[first].text);
    const auto y = Strings::Parse<float>(command.arguments[first + 1].text);
    return {x, Screen::size().y - y};
}

void FailOnMissingTexts() {
    const List<std::string> labels = Sight::UntranslatedLabels();
    if (!labels.empty()) throw GameError("there is no text for " + Strings::Join(labels, ", "));
}

double PatienceOf(const Command& command) {
    return command.arguments.count() == 2 ? SecondsIn(command.arguments[1]) : kDefaultPatience;
}

}  // namespace

Player::Player(const PlayerOptions& options) : monkey(options.seed + options.launches) {
    // Start-up seeds the game's generator from the clock, so that is where the seed has to go.
    Clock::Fix(options.now.AddTicks(static_cast<int64_t>(options.seed % TimeSpan::kTicksPerSecond)));
    Device::current() = {};
    Random::Seed(options.seed);
    SetFrameRate(options.framesPerSecond);
    Screen::FitInto(options.size.width, options.size.height);
    Platform::InterceptUrls([](const std::string& url) { fmt::print("opened {}\n", url); });
    application.emplace(options.launch);
    if (options.serverState == "lossy") localServer().Tamper(LostReplies::LoseSome);
    SlowReplies::SlowAll(options.serverState == "slow");
}

void Player::Perform(const Command& command) {
    struct Verb {
        std::string_view name;
        void (Player::*perform)(const Command&);
        int fewestArguments, mostArguments;
    };
    static constexpr Verb kVerbs[] = {{"see", &Player::See, 0, 0},
                                      {"shot", &Player::Shot, 1, 1},
                                      {"mark", &Player::Mark, 1, 1},
                                      {"tap", &Player::Tap, 1, 2},
                                      {"hold", &Player::Hold, 2, 2},
                                      {"drag", &Player::Drag, 4, 4},
                                      {"wheel", &Player::Wheel, 1, 1},
                                      {"type", &Player::Type, 1, 1},
                                      {"back", &Player::Back, 0, 0},
                                      {"wait", &Player::Wait, 1, 1},
                                      {"await", &Player::Await, 1, 2},
                                      {"crowd", &Player::Crowd, 1, 2},
                                      {"follow", &Player::Follow, 1, 2},
                                      {"fight", &Player::Fight, 1, 2},
                                      {"wipe", &Player::Wipe, 0, 0},
                                      {"hunt", &Player::Hunt, 3, 3},
                                      {"tutorials", &Player::Tutorials, 1, 1},
                                      {"expect", &Player::Expect, 1, 1},
                                      {"expect-no", &Player::ExpectNo, 1, 1},
                                      {"expect-fit", &Player::ExpectFit, 0, 0},
                                      {"expect-owned", &Player::ExpectOwned, 2, INT_MAX},
                                      {"expect-apart", &Player::ExpectApart, 1, 1},
                                      {"expect-heroes-back", &Player::ExpectHeroesBack, 0, 0},
                                      {"resize", &Player::Resize, 1, 1},
                                      {"background", &Player::Background, 1, 1},
                                      {"server", &Player::Server, 1, 1},
                                      {"lag", &Player::Slow, 2, 3},
                                      {"give", &Player::Give, 1, 2},
                                      {"finish", &Player::Finish, 1, 1},
                                      {"promotions", &Player::Promotions, 0, 0},
                                      {"climb", &Player::Climb, 1, 2},
                                      {"announcements", &Player::Announcements, 1, 1},
                                      {"settle", &Player::Settle, 0, 0},
                                      {"tournament", &Player::PlayTournament, 3, 4},
                                      {"bout", &Player::PlayBout, 4, 4},
                                      {"squads", &Player::CompareSquads, 1, 100},
                                      {"sortie", &Player::PlaySortie, 1, 2},
                                      {"explore", &Player::Explore, 1, 2},
                                      {"mingle", &Player::Mingle, 2, 2},
                                      {"claim-letters", &Player::ClaimLetters, 0, 0},
                                      {"monkey", &Player::Monkey, 1, 1},
                                      {"brawl", &Player::PlayBrawls, 1, 1},
                                      {"autoplay", &Player::Autoplay, 1, 2}};

    const auto verb = std::ranges::find(kVerbs, command.name, &Verb::name);
    if (verb == std::end(kVerbs)) throw GameError(fmt::format("there is no command \"{}\"", command.name));
    command.ExpectArguments(verb->fewestArguments, verb->mostArguments);
    (this->*verb->perform)(command);
    FailOnCaughtErrors();
    FailOnMissingTexts();
}

GameServer& Player::localServer() const {
    if (!application->localServer()) throw GameError("only the server inside the game can be switched");
    return *application->localServer();
}

void Player::See(const Command&) {
    fmt::print("{}", Sight::Describe());
}

void Player::Shot(const Command& command) {
    Screen::Capture().SavePng(command.arguments[0].text);
}

void Player::Mark(const Command& command) {
    Files::Write(command.arguments[0].text, "");
}

void Player::Tap(const Command& command) {
    Press(command.arguments.count() == 2 ? PointAt(command, 0) : Sight::PointOf(command.arguments[0]));
}

void Player::Hold(const Command& command) {
    Press(Sight::PointOf(command.arguments[0]), SecondsIn(command.arguments[1]));
}

void Player::Drag(const Command& command) {
    Swipe(PointAt(command, 0), PointAt(command, 2));
}

void Player::Wheel(const Command& command) {
    TurnWheel(Strings::Parse<float>(command.arguments[0].text));
}

void Player::Type(const Command& command) {
    // "\b" is a backspace and "\n" the enter key.
    const auto pieces = Strings::Split(command.arguments[0].text, "\\");
    for (int i = 0; i < pieces.count(); ++i) {
        std::string_view text = pieces[i];
        if (i > 0 && (text.starts_with('b') || text.starts_with('n'))) {
            InputFeed::PressKey(text[0] == 'b' ? EditKey::Backspace : EditKey::Enter);
            text.remove_prefix(1);
        }
        if (!text.empty()) InputFeed::Type(text);
    }
    RunFrame();
}

void Player::Back(const Command&) {
    PressBack();
}

void Player::Wait(const Command& command) {
    RunFor(SecondsIn(command.arguments[0]));
}

void Player::Await(const Command& command) {
    const double end = Time::unscaledNow() + PatienceOf(command);
    while (!Sight::IsVisible(command.arguments[0])) {
        if (Time::unscaledNow() >= end) throw GameError("it did not appear");
        RunFor(kSecondsBetweenLooks);
    }
}

void Player::Crowd(const Command& command) {
    const int zombies = Strings::Parse<int>(command.arguments[0].text);
    const double end = Time::unscaledNow() + PatienceOf(command);
    while (SkillUtils::ZombiesInPlay().count() < zombies) {
        if (Time::unscaledNow() >= end) throw GameError("that many zombies were never in play");
        RunFor(kSecondsBetweenLooks);
    }
}

void Player::Follow(const Command& command) {
    const double end = Time::unscaledNow() + PatienceOf(command);
    while (!Sight::IsVisible(command.arguments[0])) {
        if (Time::unscaledNow() >= end) throw GameError("the tutorial did not lead to it");
        if (const std::optional<Vec2> point = TutorialCanvas::RequestedTap()) Press(*point);
        Wayfinding::TapIfThere("Promotion/Panel/CloseButton");
        RunFor(kSecondsToReadACue);
    }
}

void Player::Fight(const Command& command) {
    const double end = Time::unscaledNow() + PatienceOf(command);
    while (!Sight::IsVisible(command.arguments[0])) {
        if (Time::unscaledNow() >= end) throw GameError("the battle did not lead to it");
        Autoplayer::PressOn();
        RunFor(kSecondsToReadACue);
    }
}

void Player::Wipe(const Command& command) {
    if (!Wayfinding::IsInBattle()) throw GameError("there is no battle");
    Brawl::FellParty();
}

void Player::Hunt(const Command& command) {
    const Command::Word &prey = command.arguments[0], &goal = command.arguments[1];
    const double end = Time::unscaledNow() + SecondsIn(command.arguments[2]);
    while (!Sight::IsVisible(goal)) {
        if (Time::unscaledNow() >= end) throw GameError("the hunt did not lead to it");
        if (Sight::IsVisible(prey)) Press(Sight::PointOf(prey));
        RunFor(kSecondsBetweenShots);
    }
}

void Player::Tutorials(const Command& command) {
    if (command.arguments[0].text != "off") throw GameError("the tutorials can only be switched off");
    CheatsMenu::tutorialsActive = false;
}

void Player::Expect(const Command& command) {
    if (!Sight::IsVisible(command.arguments[0])) throw GameError("it is not visible");
}

void Player::ExpectNo(const Command& command) {
    if (Sight::IsVisible(command.arguments[0])) throw GameError("it is visible");
}

void Player::ExpectFit(const Command&) {
    const List<std::string> clipped = Sight::ClippedLabels();
    if (!clipped.empty()) throw GameError("these texts do not fit:\n" + Strings::Join(clipped, "\n"));
}

void Player::ExpectOwned(const Command& command) {
    const int64_t owned = InventoryManager::generalInventory().Item(command.arguments[0].text);
    const auto isOwned = [&](const Command::Word& amount) { return Strings::Parse<int64_t>(amount.text) == owned; };
    if (std::none_of(command.arguments.begin() + 1, command.arguments.end(), isOwned))
        throw GameError(fmt::format("the wallet holds {}", owned));
}

void Player::ExpectApart(const Command& command) {
    const List<std::string> crowded = Sight::CrowdedButtons(command.arguments[0].text);
    if (!crowded.empty()) throw GameError("these buttons lack room:\n" + Strings::Join(crowded, "\n"));
}

void Player::ExpectHeroesBack(const Command&) {
    Belongings::ExpectHeroesBack();
}

void Player::Resize(const Command& command) {
    const ScreenSize size = ScreenSize::Parse(command.arguments[0].text);
    Screen::FitInto(size.width, size.height);
    RunFrame();
    RunFrame();
}

void Player::Background(const Command& command) {
    PutAway(ParseAs<TimeSpan>(command.arguments[0].text));
}

void Player::Server(const Command& command) {
    const std::string& state = command.arguments[0].text;
    if (!List<std::string>{"up", "down", "lossy", "slow"}.Contains(state))
        throw GameError("the server is up, down, lossy or slow");
    localServer().SetDown(state == "down");
    localServer().Tamper(state == "lossy" ? LostReplies::LoseSome : nullptr);
    SlowReplies::SlowAll(state == "slow");
}

void Player::Slow(const Command& command) {
    const int count = command.arguments.count() == 3 ? Strings::Parse<int>(command.arguments[2].text) : INT_MAX;
    SlowReplies::Slow(command.arguments[0].text, SecondsIn(command.arguments[1]), count);
}

void Player::Give(const Command& command) {
    const std::string& id = command.arguments[0].text;
    const int count = command.arguments.count() == 2 ? Strings::Parse<int>(command.arguments[1].text) : 1;
    InventoryManager& inventory = *InventoryManager::instance();
    if (WeaponsManager::instance()->weaponDictionary.Contains(id)) {
        for (int given = 0; given < count; ++given) inventory.CreateNewWeapon(id);
    } else if (TrinketsManager::trinketModels.Contains(id)) {
        for (int given = 0; given < count; ++given) TrinketsManager::CreateNewTrinket(id);
    } else if (HeroesManager::FindHero(id)) {
        inventory.AddHeroShards(id, count);
    } else if (id.starts_with("Item_") && Locale::StringExists(id)) {
        inventory.AddInventoryItem(id, count);
    } else {
        throw GameError(fmt::format("there is no item \"{}\"", id));
    }
    RunFrame();
}

void Player::Finish(const Command& command) {
    if (!Tour::AwaitLoading()) throw GameError("the game does not load");
    Road::SkipTo(command.arguments[0].text);
    // Which promotion comes up depends on the date, and no script about something else should have to know.
    GameLoadingManager::instance()->lastInterstitialShowTime = DateTime::Max();
    Hands::HoldAnnouncements(true);
}

void Player::Announcements(const Command& command) {
    Hands::HoldAnnouncements(command.arguments[0].text == "off");
}

void Player::Climb(const Command& command) {
    const auto& graph =
        TowersManager::instance()->GetTowerManager(ParseEnum<GameMode>(command.arguments[0].text))->ActiveGraph();
    if (!graph) throw GameError("that tower is not running");
    const int goal =
        command.arguments.count() > 1 ? Strings::Parse<int>(command.arguments[1].text) : graph->Count() - 1;
    const TowerEvent::Node* target = graph->GetNode(goal);
    if (!target) throw GameError("the tower has no such node");
    for (TowerEvent::Node* node : graph->Nodes()) {
        if (node == target || node->Floor() > target->Floor()) continue;
        node->UnlockAdjacentNodes();
        node->FinishNode(true);
    }
}

void Player::Promotions(const Command&) {
    if (!Tour::AwaitLoading()) throw GameError("the game does not load");
    GameLoadingManager::instance()->lastInterstitialShowTime = DateTime::Min();
}

void Player::Settle(const Command&) {
    if (!Tour::AwaitLoading()) throw GameError("the game does not load");
    Wayfinding::AwaitQuietMap();
}

void Player::PlayTournament(const Command& command) {
    const std::string& team = command.arguments[1].text;
    using enum TournamentTrial::Team;
    static const OrderedMap<std::string, TournamentTrial::Team> kTeams{
        {"unfit", Unfit}, {"strongest", Strongest}, {"fitting", Fitting}};
    if (!kTeams.Contains(team)) throw GameError("a team is `unfit`, `strongest` or `fitting`");
    fmt::print("{}\n",
               TournamentTrial::Play({.league = Strings::Parse<int>(command.arguments[0].text),
                                      .team = kTeams.At(team),
                                      .upgrades = Strings::Parse<int>(command.arguments[2].text),
                                      .guestId = command.arguments.count() == 4 ? command.arguments[3].text : ""}));
}

void Player::PlayBout(const Command& command) {
    fmt::print("{}\n", Bout::Play({.heroId = command.arguments[0].text,
                                   .missionId = command.arguments[1].text,
                                   .stage = Strings::Parse<int>(command.arguments[2].text),
                                   .level = Strings::Parse<int>(command.arguments[3].text)}));
}

void Player::CompareSquads(const Command& command) {
    List<std::string> wishes;
    for (const Command::Word& word : command.arguments) wishes.push_back(word.text);
    wishes.RemoveAt(0);
    Bout::Compare(command.arguments[0].text, wishes);
}

void Player::PlaySortie(const Command& command) {
    const std::string& missionId = command.arguments[0].text;
    const int team = command.arguments.count() == 2 ? Strings::Parse<int>(command.arguments[1].text) : 1;
    fmt::print("{} by team {}: {}\n", missionId, team, Sortie::Play({.missionId = missionId, .team = team}));
}

void Player::Explore(const Command& command) {
    Explorer explorer(command.arguments.count() == 2 ? Strings::Split(command.arguments[1].text, "|")
                                                     : List<std::string>());
    const List<std::string> faults = explorer.Explore(Strings::Parse<int>(command.arguments[0].text));
    if (!faults.empty()) throw GameError(Strings::Join(faults, "\n"));
}

void Player::Mingle(const Command& command) {
    for (int left = Strings::Parse<int>(command.arguments[1].text); left > 0; --left)
        GuildLife::GoOut(command.arguments[0].text, monkey);
}

void Player::ClaimLetters(const Command&) {
    Errands::EmptyTheInbox();
}

void Player::Monkey(const Command& command) {
    const auto anywhere = [&] { return Vec2{monkey.Value(), monkey.Value()} * Screen::size(); };
    for (int left = Strings::Parse<int>(command.arguments[0].text); left > 0; --left) {
        const int percent = monkey.Range(0, 100);
        if (percent < 55) {
            const List<Tappable> tappables = EventSystem::Tappables();
            Press(tappables.empty() ? anywhere() : tappables[monkey.Range(0, tappables.count())].position);
        } else if (percent < 72) {
            Press(anywhere());
        } else if (percent < 80) {
            const Vec2 from = anywhere();
            Swipe(from, anywhere());
        } else if (percent < 86) {
            PressBack();
        } else {
            RunFor(monkey.Range(0.1f, 1.f));
        }
    }
}

void Player::PlayBrawls(const Command& command) {
    for (int left = Strings::Parse<int>(command.arguments[0].text); left > 0; --left) Brawl::Fight(monkey);
}

void Player::Autoplay(const Command& command) {
    const TimeSpan limit =
        command.arguments.count() == 2 ? ParseAs<TimeSpan>(command.arguments[1].text) : kAutoplayLimit;
    Autoplayer(limit).PlayThrough(command.arguments[0].text);
}
