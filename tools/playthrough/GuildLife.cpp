/*
 * Plays a guild member by tapping controls that are found by pieces of their paths. Both entry
 * points go to the map, wait until the guild's state is known, and hand over to an Outing, whose
 * deeds are mostly chains of taps. A tap that finds nothing returns at once and the chain goes on,
 * so a deed can fizzle out without an error. The choices made here draw on the caller's generator.
 */
#include "GuildLife.h"

#include "Autoplayer.h"
#include "Errands.h"
#include "Hands.h"
#include "Sight.h"
#include "Wayfinding.h"
#include "engine/base/Strings.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "guilds/client/GuildManager.h"
#include "guilds/raids/screens/graph/RaidEntry.h"
#include "online/session/OnlineManager.h"

namespace {

constexpr double kSecondsAfterATap = 0.6;
// A call whose answers are lost is given up after three tries.
constexpr int kMostSecondsOfACall = 60;
constexpr double kSecondsToEnterABattle = 2;
constexpr int kRoundsOfABattle = 10;
constexpr int kSquadSize = 3;
constexpr float kShareOfRunsPaidOff = 0.6f;
constexpr int kPokes = 6;

// Running out of time is no error, so a caller that needs the answer must test again, as IsInGuild
// does.
void AwaitAnswer(const std::function<bool()>& hasCome) {
    for (int seconds = 0; !hasCome() && seconds < kMostSecondsOfACall; ++seconds) Hands::RunFor(1);
}

// Taps one of the controls whose path the test accepts. False when there is none.
bool TapOneOf(RandomGenerator& random, const std::function<bool(const std::string& path)>& accepts) {
    const std::optional<Tappable> control = Sight::AnyControl(random, accepts);
    if (!control) return false;
    Hands::Press(control->position);
    Hands::RunFor(kSecondsAfterATap);
    // The tap may have started a call. The next tap has to wait until the waiting panel is hidden;
    // without such a panel there is no delay.
    const Ref<GameObject> wait = Scenes::Find("BlockingGuildPopup/Panels/Waiting");
    AwaitAnswer([&] { return !wait || !wait->activeInHierarchy(); });
    return true;
}

// The pieces are alternatives, so "Guild|Raid" accepts a path that holds either.
bool HoldsAny(const std::string& path, std::string_view pieces) {
    return std::ranges::any_of(Strings::Split(pieces, "|"),
                               [&](const std::string& piece) { return Strings::Contains(path, piece); });
}

class Outing {
public:
    // Keeps a reference, so the generator must outlive the outing.
    explicit Outing(RandomGenerator& random) : random(random) {}

    void Join(const std::string& guildName) {
        Walk({"Tabs/Guild", "Ways/Find"});
        if (!Tap("Search/Query")) return;
        Enter(guildName);
        Tap("Guild_0/Join");
    }

    void Raid() {
        Walk({"Left/Raids"});
        // A raid under Active is preferred, and an easy one is tapped only when there is none. If
        // neither can be tapped, the steps for starting a raid are skipped and the rest is still
        // tried.
        if (Tap("Active/Rows/Raid_") || Tap("Rows/Raid_Easy")) Walk({"Footer/Start", "Buttons/Confirm", "/View"});
        Tap("Body/Join");
        if (const List<std::string> free = NodesWith("StartHere"); !free.empty()) {
            // The free nodes become one step, such as "Nodes/A/Icon|Nodes/B/Icon", of which a
            // single tap picks one. The joined string lives until Walk returns, so its pointer
            // stays valid.
            Walk({Strings::Join(free, "|").c_str(), "Buttons/Action"});
            for (int i = 0; i < kSquadSize; ++i) Tap("Eligible/HeroCard");
            Tap("Picker/Screen/Content/Start");
            Fight();
            // A draw above 0.6 leaves the run as it is. Otherwise the player goes on to finish it
            // below.
            if (random.Value() > kShareOfRunsPaidOff) return;
        }
        // Only the player's own node has a button, which collects or leads back to the battle.
        for (const std::string& engaged : NodesWith("Strip/Bar")) {
            Walk({engaged.c_str(), "Buttons/FinishNow"});
            // An action ends the search among the nodes. Without one the panel is closed, so that
            // the next node can be tapped.
            if (Tap("Buttons/Action")) return Fight();
            Tap("Panel/CloseButton");
        }
    }

    void Donate() { Walk({"Tabs/Guild", "GuildTabs/Donations", "/Donate", "/Donate", "/Claim"}); }
    void ChangeARank() { Walk({"Tabs/Guild", "GuildTabs/Home", "Members/Member_", "Choices/", "Buttons/Yes"}); }
    void Leave() { Walk({"Tabs/Guild", "Actions/Leave", "Buttons/Yes"}); }
    void ClaimLetters() { Errands::EmptyTheInbox(); }

    void Chat() {
        Walk({"Tabs/Guild", "GuildTabs/Chat"});
        if (Tap("Line/Input")) Enter("Anybody there?");
    }

    // Stays out of the shop and the rules, so that prizes are still in the wallet to be counted.
    void PokeAround() {
        Walk({"Tabs/Guild|Left/Raids"});
        for (int i = 0; i < kPokes; ++i) {
            // The second list outweighs the first: "GuildTabs/Shop" holds "Guild" but is refused
            // for "Shop".
            TapOneOf(random, [](const std::string& path) {
                return HoldsAny(path, "Guild|Raid") && !HoldsAny(path, "TabBar|Market|Shop|Rule|Edit|Create");
            });
        }
    }

private:
    bool Tap(std::string_view pieces) {
        return TapOneOf(random, [&](const std::string& path) { return HoldsAny(path, pieces); });
    }

    // Turns the raid entries whose mark is showing into path pieces for Tap. It returns text and
    // not objects, so the list stays usable while taps change the screen.
    static List<std::string> NodesWith(std::string_view mark) {
        List<std::string> icons;
        for (const Ref<RaidEntry>& entry : Scenes::FindAll<RaidEntry>()) {
            const GameObject& node = entry->gameObject();
            if (node.Find(mark)->activeInHierarchy()) icons.push_back(fmt::format("Nodes/{}/Icon", node.name()));
        }
        return icons;
    }

    // For a few seconds, if a battle begins. It then goes on by itself.
    static void Fight() {
        // Time for the battle to come up. If none does, the loop ends before its first round.
        Hands::RunFor(kSecondsToEnterABattle);
        for (int i = 0; i < kRoundsOfABattle && Wayfinding::IsInBattle(); ++i) {
            Autoplayer::PressOn();
            Hands::RunFor(kSecondsAfterATap);
        }
    }

    void Walk(std::initializer_list<const char*> steps) {
        for (const char* step : steps) Tap(step);
    }

    static void Enter(std::string_view text) {
        for (size_t i = 0; i < text.size(); ++i) InputFeed::PressKey(EditKey::Backspace);
        InputFeed::Type(text);
        InputFeed::PressKey(EditKey::Enter);
        Hands::RunFor(kSecondsAfterATap);
    }

    RandomGenerator& random;
};

bool IsInGuild() {
    // Asked for anew each time, since there may be no guild service yet. If it never comes, the
    // player counts as having no guild.
    const auto guild = [] { return OnlineManager::GuildApi(); };
    AwaitAnswer([&] { return guild() && guild()->IsInitialized(); });
    return guild() && guild()->IsMember();
}

}  // namespace

void GuildLife::GoRaiding(RandomGenerator& random) {
    Wayfinding::GoToMap();
    if (IsInGuild()) Outing(random).Raid();
}

void GuildLife::GoOut(const std::string& guildName, RandomGenerator& random) {
    Wayfinding::GoToMap();
    Outing outing(random);
    if (!IsInGuild()) return outing.Join(guildName);

    // The shares must add up to 100, or some rolls would end in no deed.
    static constexpr std::pair<int, void (Outing::*)()> kPercents[] = {
        {48, &Outing::Raid},      {14, &Outing::Donate}, {12, &Outing::ChangeARank}, {10, &Outing::ClaimLetters},
        {8, &Outing::PokeAround}, {4, &Outing::Chat},    {4, &Outing::Leave}};
    int roll = random.Range(0, 100);
    for (const auto& [percent, deed] : kPercents) {
        // Each share is taken off the roll until it drops below zero. A roll of 65 becomes 17
        // after Raid, 3 after Donate and -9 at ChangeARank, which is then done.
        if ((roll -= percent) < 0) return (outing.*deed)();
    }
}
