#include <atomic>

#include "Hands.h"
#include "Mutator.h"
#include "SavedProgress.h"
#include "Sight.h"
#include "Tour.h"
#include "Trials.h"
#include "engine/base/Strings.h"
#include "engine/codec/Json.h"
#include "engine/codec/MessagePack.h"
#include "engine/platform/Platform.h"
#include "engine/routines/Workers.h"
#include "engine/time/Clock.h"
#include "standin/server/GameServer.h"
#include "state/cache/LocalFilePathAssistant.h"
#include "state/save/GameSaveRoller.h"
#include "state/save/SaveAtOnce.h"

namespace {

constexpr double kSecondsToGoOnline = 3;
constexpr int kMostDamagedReplies = 4;
constexpr std::string_view kHostedUser = "hosted_user";

// How a request begins. Those whose replies hold the most come more than once.
constexpr std::string_view kReplyKinds[] = {
    "POST /v2/auth/login", "GET /v2/content/",      "GET /v2/schedule/",      "GET /v2/missions/",
    "GET /v2/news/inbox",  "GET /hosted/files/",    "GET /v2/utility/time",   "POST /v2/content/latest/hashes",
    "POST /hosted/auth/",  "GET /hosted/metadata/", "POST /v2/news/",         "POST /v2/auth/refresh",
    "POST /v2/players/",   "POST /hosted/files/",   "POST /hosted/metadata/", "POST /v2/auth/login",
    "GET /v2/content/",    "GET /v2/schedule/",     "GET /v2/missions/",      "GET /v2/news/inbox"};

// What a launch of the game does when nothing is damaged.
struct Undamaged {
    int finishedMissions = 0;
    SavedProgress progress;
    // kReplyKinds, and every other call that the tour makes.
    List<std::string> replyKinds;
};

Value NewestSave() {
    return GameSaveRoller("gdata").Load();
}

Value SaveOfThisLaunch() {
    SaveAtOnce();
    return NewestSave();
}

std::string CallOf(const ApiRequest& request) {
    return fmt::format("{} {}", request.method, request.path);
}

// The calls that are none of kReplyKinds.
List<std::string> FurtherKinds(const Value& calls) {
    List<std::string> kinds;
    for (const auto& entry : calls.entries()) {
        const std::string& call = entry.key.AsString();
        if (std::ranges::none_of(kReplyKinds, [&](std::string_view kind) { return call.starts_with(kind); }))
            kinds.push_back(call);
    }
    // They come in no fixed order.
    std::ranges::sort(kinds);
    return kinds;
}

Undamaged PlayUndamaged(const PlayerOptions& original, bool takesTheTour) {
    const Value seen = MessagePack::Parse(Trials::Rehearse(original, [&](const PlayerOptions& options) {
        Platform::SetDataFolder(options.launch.dataFolder);
        Value result = Value::Map({{"save", NewestSave()}});
        Value calls = Value::Map();
        Player player(options);
        player.localServer().Tamper([&](const ApiRequest& request, RawReply&) { calls.Set(CallOf(request), true); });
        Tour::AwaitLoading();
        Hands::RunFor(kSecondsToGoOnline);
        result.Set("relaunched", SaveOfThisLaunch());
        result.Set("missions", Trials::FinishedMissions());
        if (takesTheTour) Tour::Take();
        player.Quit();
        result.Set("calls", calls);
        return MessagePack::Write(result);
    }));
    List<std::string> kinds(std::begin(kReplyKinds), std::end(kReplyKinds));
    kinds.Append(FurtherKinds(seen["calls"]));
    return {seen["missions"].AsInt(), {seen["save"], seen["relaunched"]}, kinds};
}

// The calls that the deal makes.
Undamaged DealUndamaged(const PlayerOptions& original, const List<Command>& steps) {
    const Value seen = Json::Parse(Trials::Rehearse(original, [&](const PlayerOptions& options) {
        Value calls = Value::Map();
        Player player(options);
        player.Perform(Command::Parse("settle"));
        const int missions = Trials::FinishedMissions();
        player.localServer().Tamper([&](const ApiRequest& request, RawReply&) { calls.Set(CallOf(request), true); });
        for (const Command& step : steps) player.Perform(step);
        player.Quit();
        return Json::Write(Value::Map({{"calls", calls}, {"missions", missions}}));
    }));
    return {seen["missions"].AsInt(), {Value::Map(), Value::Map()}, FurtherKinds(seen["calls"])};
}

struct DamageLedger {
    int mutations = 0;
    // The trials in which the damage was met, the game said that it cannot go on, and a battle was fought.
    std::atomic<int> damaged = 0;
    int refused = 0;
    int fought = 0;
    // What the present trial did.
    std::array<char, 2000> changes{};
};

// One launch of a copy of the game, with one thing wrong.
class DamageTrial {
public:
    DamageTrial(const PlayerOptions& options, int number, const Undamaged& undamaged, DamageLedger& ledger)
        : options(options), number(number), undamaged(undamaged), ledger(ledger), mutator(options.seed) {
        Platform::SetDataFolder(options.launch.dataFolder);
    }

    void DamageSave() {
        GameSaveRoller roller("gdata");
        Value save = roller.Load();
        // Falling back on an older slot is then no excuse for a loss.
        for (int slot = 0; slot < GameSaveRoller::maxSaves; ++slot) roller.Save(roller.PackAsNewest(save));
        const Files::Path newest = roller.LastSavePath();
        if (mutator.OneIn(4)) {
            for (int slot = 0; slot < GameSaveRoller::maxSaves; ++slot) {
                if (roller.GetSavePath(slot) != newest) Files::Delete(roller.GetSavePath(slot));
            }
        }
        const std::string damaged = mutator.Damage(Files::Read(newest));
        Files::Write(newest, damaged);
        const Value read = NewestSave();
        const bool isReadable = !read.IsNull();
        Publish();

        Player player(options);
        const bool loaded = Play([&] {
            if (isReadable) undamaged.progress.ExpectKept(read, SaveOfThisLaunch());
        });
        player.Quit();
        const auto holdsIt = [&](const Files::Path& file) { return Files::Read(file) == damaged; };
        if (!(loaded && isReadable) && std::ranges::none_of(Files::InFolder(Platform::dataFolder()), holdsIt))
            throw GameError("a save that was not loaded has been written over");
    }

    void DamageCache() {
        using namespace LocalFilePathAssistant;
        const List<Files::Path> files = FilesWhere([](const std::string& name) { return name.ends_with(".dat"); });
        if (files.empty()) throw GameError("nothing has been cached yet");
        // Most files are nearly empty, so every other trial takes the larger of several.
        Files::Path file = files[number / 2 % files.count()];
        for (int draw = 0; number % 2 == 1 && draw < files.count() / 2; ++draw) {
            if (const Files::Path other = mutator.Pick(files); file_size(other) > file_size(file)) file = other;
        }
        const std::string name = file.stem();
        mutator.Note(name);
        if (mutator.OneIn(6)) {
            Files::Write(file, mutator.DamageBytes(Files::Read(file)));
        } else {
            const std::string passPhrase = ContentPassPhrase() + (name == kHostedUser ? "" : name);
            const std::string text = LoadFile(name, FilePath::SaveFolder, passPhrase).value();
            SaveFile(name, mutator.Damage(text), FilePath::SaveFolder, passPhrase);
            Workers::Settle();
        }
        Publish();
        options.launch.localServerDown = mutator.OneIn(5);
        Player player(options);
        if (!Play()) throw GameError("the game does not start");
        ExpectTheProgress();
    }

    void DamageReplies() {
        ChooseReplies();
        isDownloadWanted = kind == "GET /hosted/files/" || kind == "POST /hosted/metadata/";
        if (kind == "GET /v2/content/") ForgetContent();
        {
            Player player(options);
            player.localServer().Tamper(std::bind_front(&DamageTrial::Tamper, this));
            // A download restarts the game.
            if (Tour::AwaitLoading()) Hands::RunFor(kSecondsToGoOnline);
            Play();
            options.now = Clock::UtcNow();
        }
        LaunchAgain();
    }

    void DamageDeal(const List<Command>& steps) {
        ChooseReplies();
        {
            Player player(options);
            Play([&] {
                player.Perform(Command::Parse("settle"));
                player.localServer().Tamper(std::bind_front(&DamageTrial::Tamper, this));
                Trials::PlayAsFarAsItGoes(player, steps);
            });
            options.now = Clock::UtcNow();
        }
        LaunchAgain();
    }

private:
    template <class Test>
    static List<Files::Path> FilesWhere(Test test) {
        List<Files::Path> files = Files::InFolder(Platform::dataFolder());
        files.RemoveIf([&](const Files::Path& file) { return !test(file.filename().string()); });
        return files;
    }

    static void ForgetContent() {
        const auto isContent = [](const std::string& name) {
            return name.ends_with(".dat") && !name.starts_with(kHostedUser);
        };
        for (const Files::Path& file : FilesWhere(isContent)) Files::Delete(file);
    }

    void ChooseReplies() {
        kind = undamaged.replyKinds[number % undamaged.replyKinds.count()];
        repliesLeft = mutator.Pick(std::array{1, 1, 2, kMostDamagedReplies});
    }

    // What the replies left in the save and the cache must not spoil the next launch. A save from the cloud may well
    // hold less progress.
    void LaunchAgain() {
        const Player player(options);
        if (Tour::AwaitLoading() && kind != "GET /hosted/files/") ExpectTheProgress();
    }

    // On a thread of the server.
    void Tamper(const ApiRequest& request, RawReply& reply) {
        const std::string call = CallOf(request);
        if (call.starts_with("GET /hosted/metadata/") && std::exchange(isDownloadWanted, false)) PreferTheCloud(reply);
        if (kind == "POST /v2/auth/refresh" && call.starts_with("GET /v2/schedule/") && repliesLeft > 0)
            reply = {401, Json::Write(Value::Map(
                              {{"code", 401}, {"status", "Error"}, {"errorCode", ApiRefusal::kTokenExpired}}))};
        if (!call.starts_with(kind) || repliesLeft == 0) return;
        // Most content is empty.
        if (kind == "GET /v2/content/" && reply.body.size() < 200 && !mutator.OneIn(12)) return;
        --repliesLeft;
        mutator.Note(call);
        if (mutator.OneIn(15)) reply.status = mutator.Pick(std::array{204, 302, 400, 401, 404, 429, 500});
        reply.body = mutator.Damage(reply.body);
        Publish();
    }

    static void PreferTheCloud(RawReply& reply) {
        Value envelope = Json::Parse(reply.body);
        if (Value* data = envelope.Find("data")) data->At("custom").Set("priority", "2");
        reply.body = Json::Write(envelope);
    }

    void Publish() {
        if (!std::exchange(isCounted, true)) ++ledger.damaged;
        ledger.mutations += mutator.mutations() - std::exchange(mutationsCounted, mutator.mutations());
        ledger.changes.fill('\0');
        Strings::Join(mutator.changes(), "; ").copy(ledger.changes.data(), ledger.changes.size() - 1);
    }

    bool Play(const std::function<void()>& beforeTheTour = [] {}) {
        try {
            const bool loaded = Tour::AwaitLoading();
            if (loaded) {
                Hands::RunFor(kSecondsToGoOnline);
                beforeTheTour();
            }
            ledger.refused += !loaded;
            ledger.fought += loaded && Tour::Take();
            return loaded;
        } catch (const GameError& error) {
            throw GameError(fmt::format("{}\nOn the screen:\n{}", error.what(), Sight::Describe()));
        }
    }

    void ExpectTheProgress() const {
        if (Trials::FinishedMissions() < undamaged.finishedMissions) throw GameError("finished missions were lost");
    }

    PlayerOptions options;
    const int number;
    const Undamaged& undamaged;
    DamageLedger& ledger;
    Mutator mutator;
    bool isCounted = false;
    int mutationsCounted = 0;
    std::string_view kind;
    int repliesLeft = 0;
    bool isDownloadWanted = false;
};

void RunTrials(const PlayerOptions& original, std::string_view what, TrialRange range, const Undamaged& undamaged,
               const std::function<void(DamageTrial&)>& damage) {
    DamageLedger& ledger = Trials::Shared<DamageLedger>();
    int failed = 0;
    for (int trial = range.first; trial < range.first + range.count; ++trial) {
        ledger.changes.fill('\0');
        const TemporaryFolder folder;
        const int status = Trials::RunApart([&] {
            PlayerOptions options = Trials::CopyGame(original, folder.path());
            options.seed = Trials::SeedOf(original, trial);
            DamageTrial damageTrial(options, trial, undamaged, ledger);
            damage(damageTrial);
        });
        if (status == 0) continue;
        ++failed;
        fmt::print(stderr, "{} trial {} ended with {}: {}\n", what, trial, Trials::Ending(status),
                   ledger.changes.data());
    }
    fmt::print(
        "{} {} trials: {} met the damage ({} mutations), {} stopped at a message, {} reached a battle, {} failed\n",
        range.count, what, ledger.damaged.load(), ledger.mutations, ledger.refused, ledger.fought, failed);
    if (failed > 0) throw GameError("not every trial was survived");
}

}  // namespace

void Trials::Damage(const PlayerOptions& original, std::string_view what, TrialRange range) {
    if (what != "save" && what != "cache" && what != "reply")
        throw GameError("damage a save, a cache, a reply or a deal");
    const auto damage = what == "save"    ? &DamageTrial::DamageSave
                        : what == "cache" ? &DamageTrial::DamageCache
                                          : &DamageTrial::DamageReplies;
    RunTrials(original, what, range, PlayUndamaged(original, what == "reply"), damage);
}

void Trials::DamageDeal(const PlayerOptions& original, const List<Command>& steps, TrialRange range) {
    const Undamaged undamaged = DealUndamaged(original, steps);
    if (undamaged.replyKinds.empty()) throw GameError("the deal calls no server");
    RunTrials(original, "deal", range, undamaged, [&](DamageTrial& trial) { trial.DamageDeal(steps); });
}
