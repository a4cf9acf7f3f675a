#include <signal.h>
#include <sys/wait.h>

#include <atomic>

#include "Belongings.h"
#include "Hands.h"
#include "Trials.h"
#include "engine/codec/Json.h"
#include "engine/time/Clock.h"
#include "standin/server/GameServer.h"
#include "state/save/SaveAtOnce.h"

namespace {

// When a deal is cut off: after that frame, or when the server has served that call and the game has no answer yet.
struct Cut {
    std::string Describe() const {
        return call > 0 ? fmt::format("in call {}", call)
                        : fmt::format("after frame {}{}", frame, saves ? " and a save" : "");
    }

    int frame = 0, call = 0;
    // The poll can come round in any frame.
    bool saves = false;
};

// A deal as it goes when nothing cuts it off.
struct Rehearsal {
    FIELDS(before, after, changingFrames, calls)

    List<Cut> Cuts() const {
        List<Cut> cuts;
        for (int call = 1; call <= calls; ++call) cuts.push_back({.call = call});
        for (const int frame : changingFrames)
            cuts.Append(List<Cut>{{frame - 1, 0, true}, {frame, 0, false}, {frame, 0, true}});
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

// Does not return when it comes to the cut.
Rehearsal PlayDeal(const PlayerOptions& options, const List<Command>& steps, Cut cut, DateTime& now) {
    std::atomic<int> calls = 0;
    Player player(options);
    Rehearsal seen{.before = BelongingsAtRest(player)};
    player.localServer().Tamper([&](const ApiRequest& request, RawReply&) {
        if (ChangesTheServer(request) && ++calls == cut.call) raise(SIGKILL);
    });
    Hands::AfterEachFrame([&, frame = 0, latest = seen.before]() mutable {
        now = Clock::UtcNow();
        if (++frame == cut.frame) {
            if (cut.saves) SaveAtOnce();
            raise(SIGKILL);
        }
        if (std::exchange(latest, Belongings::Count()) != latest) seen.changingFrames.push_back(frame);
    });
    for (const Command& step : steps) player.Perform(step);
    seen.after = BelongingsAtRest(player);
    seen.calls = calls;
    Hands::AfterEachFrame({});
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

}  // namespace

void Trials::CutOff(const PlayerOptions& original, const Deal& deal) {
    DateTime& now = Shared<DateTime>();
    const auto whole = FromJson<Rehearsal>(Rehearse(
        original, [&](const PlayerOptions& options) { return ToJson(PlayDeal(options, deal.steps, {}, now)); }));
    if (whole.before == whole.after) throw GameError("the deal changes nothing");

    const List<Cut> cuts = whole.Cuts();
    for (const Cut& cut : cuts) {
        const TemporaryFolder folder;
        PlayerOptions options = CopyGame(original, folder.path());
        int status = RunApart([&] { PlayDeal(options, deal.steps, cut, now); });
        if (WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) {
            options.now = now;
            status = RunApart([&] { CheckWhatIsLeft(options, deal, whole); });
            if (status == 0) continue;
        }
        throw GameError(fmt::format("the kill {} ended with {}", cut.Describe(), Ending(status)));
    }
    fmt::print("{} kills in a deal of {}\n", cuts.count(), Belongings::Difference(whole.before, whole.after));
}
