#include <atomic>

#include "Hands.h"
#include "Mutator.h"
#include "Sight.h"
#include "Tour.h"
#include "Trials.h"
#include "engine/base/Strings.h"
#include "engine/codec/Json.h"
#include "engine/platform/Platform.h"
#include "engine/routines/Workers.h"
#include "engine/time/Clock.h"
#include "standin/server/GameServer.h"
#include "state/cache/LocalFilePathAssistant.h"
#include "state/save/GameSaveRoller.h"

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

struct DamageLedger {
    // Of the undamaged game.
    int finishedMissions = 0;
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
    DamageTrial(const PlayerOptions& options, int number, DamageLedger& ledger)
        : options(options), number(number), ledger(ledger), mutator(options.seed) {
        Platform::SetDataFolder(options.launch.dataFolder);
    }

    void DamageSave() {
        const List<Files::Path> slots = FilesWhere(
            [](const std::string& name) { return name.starts_with("gdata") && name.find('.') == name.npos; });
        const Files::Path newest = *std::ranges::max_element(slots, std::less(), Files::WriteTime);
        const bool isOnlySlot = mutator.OneIn(4);
        for (const Files::Path& slot : slots) {
            if (isOnlySlot && slot != newest) Files::Delete(slot);
        }
        const std::string damaged = mutator.Damage(Files::Read(newest));
        Files::Write(newest, damaged, Files::WriteTime(newest));
        const bool isReadable = !GameSaveRoller("gdata").Load().IsNull();
        Publish();

        Player player(options);
        const bool loaded = Play();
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
        kind = kReplyKinds[number % std::size(kReplyKinds)];
        repliesLeft = mutator.Pick(std::array{1, 1, 2, kMostDamagedReplies});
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
        // What the replies left in the save and the cache must not spoil the next launch. A save from the cloud may
        // well hold less progress.
        Player player(options);
        if (Tour::AwaitLoading() && kind != "GET /hosted/files/") ExpectTheProgress();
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

    // On a thread of the server.
    void Tamper(const ApiRequest& request, RawReply& reply) {
        const std::string call = fmt::format("{} {}", request.method, request.path);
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
        ledger.changes.fill('\0');
        Strings::Join(mutator.changes(), "; ").copy(ledger.changes.data(), ledger.changes.size() - 1);
    }

    bool Play() {
        try {
            const bool loaded = Tour::AwaitLoading();
            if (loaded) Hands::RunFor(kSecondsToGoOnline);
            ledger.refused += !loaded;
            ledger.fought += loaded && Tour::Take();
            return loaded;
        } catch (const GameError& error) {
            throw GameError(fmt::format("{}\nOn the screen:\n{}", error.what(), Sight::Describe()));
        }
    }

    void ExpectTheProgress() const {
        if (Trials::FinishedMissions() < ledger.finishedMissions) throw GameError("finished missions were lost");
    }

    PlayerOptions options;
    const int number;
    DamageLedger& ledger;
    Mutator mutator;
    bool isCounted = false;
    std::string_view kind;
    int repliesLeft = 0;
    bool isDownloadWanted = false;
};

}  // namespace

void Trials::Damage(const PlayerOptions& original, std::string_view what, TrialRange range) {
    if (what != "save" && what != "cache" && what != "reply") throw GameError("damage a save, a cache or a reply");
    const auto damage = what == "save"    ? &DamageTrial::DamageSave
                        : what == "cache" ? &DamageTrial::DamageCache
                                          : &DamageTrial::DamageReplies;
    DamageLedger& ledger = Shared<DamageLedger>();
    const auto onACopy = [&](const std::function<void(PlayerOptions)>& work) {
        const TemporaryFolder folder;
        return RunApart([&] { work(CopyGame(original, folder.path())); });
    };
    const auto measure = [&](const PlayerOptions& options) {
        const Player player(options);
        Tour::AwaitLoading();
        ledger.finishedMissions = FinishedMissions();
    };
    if (onACopy(measure) != 0) throw GameError("the undamaged game does not load");

    int failed = 0;
    for (int trial = range.first; trial < range.first + range.count; ++trial) {
        ledger.changes.fill('\0');
        const int status = onACopy([&](PlayerOptions options) {
            options.seed = SeedOf(original, trial);
            (DamageTrial(options, trial, ledger).*damage)();
        });
        if (status == 0) continue;
        ++failed;
        fmt::print(stderr, "{} trial {} ended with {}: {}\n", what, trial, Ending(status), ledger.changes.data());
    }
    fmt::print("{} {} trials: {} met the damage, {} stopped at a message, {} reached a battle, {} failed\n",
               range.count, what, ledger.damaged.load(), ledger.refused, ledger.fought, failed);
    if (failed > 0) throw GameError("not every trial was survived");
}
