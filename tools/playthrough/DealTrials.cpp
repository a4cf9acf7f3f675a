#include <signal.h>
#include <sys/wait.h>

#include <atomic>

#include "Belongings.h"
#include "Hands.h"
#include "LostReplies.h"
#include "Trials.h"
#include "core/util/RandomLists.h"
#include "engine/base/Enum.h"
#include "engine/codec/Json.h"
#include "engine/time/Clock.h"
#include "standin/server/GameServer.h"
#include "state/save/SaveAtOnce.h"

namespace {

ENUM(CutKind, Frame, SavedFrame, Call, LostCall, LostCallAndQuit);

// How a deal is cut off: by a kill after that frame, with a save before it or not, or in that call, when the server has
// served it and the game has no answer yet. Or else every reply to the call is lost until the steps are done, and then
// the game is killed or quits.
struct Cut {
    std::string Describe() const { return fmt::format("{} {}", ToText(kind), number); }
    bool LosesReplies() const { return kind == CutKind::LostCall || kind == CutKind::LostCallAndQuit; }
    bool IsAtFrame(int frame) const {
        return frame == number && (kind == CutKind::Frame || kind == CutKind::SavedFrame);
    }

    CutKind kind = CutKind::Frame;
    int number = 0;
};

// A deal as it goes when nothing cuts it off.
struct Rehearsal {
    FIELDS(before, after, changingFrames, calls)

    List<Cut> Cuts() const {
        using enum CutKind;
        List<Cut> cuts;
        for (int call = 1; call <= calls; ++call)
            cuts.Append(List<Cut>{{Call, call}, {LostCall, call}, {LostCallAndQuit, call}});
        for (const int frame : changingFrames)
            cuts.Append(List<Cut>{{SavedFrame, frame - 1}, {Frame, frame}, {SavedFrame, frame}});
        return cuts;
    }

    Value before, after;
    List<int> changingFrames;
    int calls = 0;
};

bool ChangesTheServer(const ApiRequest& request) {
    return request.method == "POST" && request.path.starts_with("/v2/") && !request.path.starts_with("/v2/players/");
}

Value BelongingsAtRest(Player& player) {
    player.Perform(Command::Parse("settle"));
    return Belongings::Count();
}

// Returns only if the deal comes to its end, or the game is to quit.
Rehearsal PlayDeal(const PlayerOptions& options, const List<Command>& steps, Cut cut, DateTime& now) {
    std::atomic<int> calls = 0;
    std::string lostPath;
    Player player(options);
    Rehearsal seen{.before = BelongingsAtRest(player)};
    player.localServer().Tamper([&](const ApiRequest& request, RawReply& reply) {
        if (!ChangesTheServer(request)) return;
        const bool isCut = ++calls == cut.number;
        if (isCut && cut.kind == CutKind::Call) raise(SIGKILL);
        if (isCut && cut.LosesReplies()) lostPath = request.path;
        if (request.path == lostPath) LostReplies::Lose(reply);
    });
    Hands::AfterEachFrame([&, frame = 0, latest = seen.before]() mutable {
        now = Clock::UtcNow();
        if (cut.IsAtFrame(++frame)) {
            if (cut.kind == CutKind::SavedFrame) SaveAtOnce();
            raise(SIGKILL);
        }
        if (std::exchange(latest, Belongings::Count()) != latest) seen.changingFrames.push_back(frame);
    });
    if (cut.LosesReplies()) {
        Trials::PlayAsFarAsItGoes(player, steps);
        if (cut.kind == CutKind::LostCall) raise(SIGKILL);
    } else {
        for (const Command& step : steps) player.Perform(step);
        seen.after = BelongingsAtRest(player);
        seen.calls = calls;
    }
    Hands::AfterEachFrame({});
    player.Quit();
    return seen;
}

void CheckWhatIsLeft(const PlayerOptions& options, const Deal& deal, const Rehearsal& whole) {
    Player player(options);
    const Value found = BelongingsAtRest(player);
    if (found != whole.before && found != whole.after) {
        throw GameError(fmt::format("the deal is {}, but the launch found {}",
                                    Belongings::Difference(whole.before, whole.after),
                                    Belongings::Difference(whole.before, found)));
    }
    if (!deal.isOnceOnly) return;
    Trials::PlayAsFarAsItGoes(player, deal.steps);
    const Value retried = BelongingsAtRest(player);
    if (found == whole.before && retried == found) throw GameError("the deal was not made, and cannot be made again");
    if (found == whole.after && retried != found)
        throw GameError("the deal was made twice: " + Belongings::Difference(found, retried));
}

bool EndedAsMeant(const Cut& cut, int status) {
    if (cut.kind == CutKind::LostCallAndQuit) return status == 0;
    return WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL;
}

}  // namespace

void Trials::CutOff(const PlayerOptions& original, const Deal& deal, int mostTrials) {
    DateTime& now = Shared<DateTime>();
    const auto whole = FromJson<Rehearsal>(Rehearse(
        original, [&](const PlayerOptions& options) { return ToJson(PlayDeal(options, deal.steps, {}, now)); }));
    if (whole.before == whole.after) throw GameError("the deal changes nothing");

    List<Cut> cuts = whole.Cuts();
    const int all = cuts.count();
    Random::Seed(original.seed);
    ShuffleList(cuts);
    if (all > mostTrials) cuts.resize(mostTrials);
    for (const Cut& cut : cuts) {
        const TemporaryFolder folder;
        PlayerOptions options = CopyGame(original, folder.path());
        int status = RunApart([&] { PlayDeal(options, deal.steps, cut, now); });
        if (EndedAsMeant(cut, status)) {
            options.now = now;
            status = RunApart([&] { CheckWhatIsLeft(options, deal, whole); });
            if (status == 0) continue;
        }
        throw GameError(fmt::format("the cut {} ended with {}", cut.Describe(), Ending(status)));
    }
    fmt::print("{} of {} cuts in a deal of {}\n", cuts.count(), all, Belongings::Difference(whole.before, whole.after));
}
