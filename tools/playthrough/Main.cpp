#include <iostream>

#include <CLI/CLI.hpp>

#include "FrameTimes.h"
#include "GameProcess.h"
#include "Trials.h"
#include "engine/base/Fields.h"
#include "engine/base/Strings.h"
#include "engine/platform/Platform.h"

namespace {

// The rest is for the long run.
constexpr int kMostCutsOfADeal = 3;

// Runs a script across as many launches of the game as it asks for.
class Playthrough {
public:
    Playthrough(PlayerOptions given, TrialRange trials) : options(std::move(given)), trials(trials) {
        // A folder that was played in before goes on from where its clock stood. The game seeds itself from the clock.
        const auto stopped = Files::ReadIfExists(clockFile());
        const DateTime start = stopped ? DateTime::Parse(*stopped) : DateTime(2030, 1, 7, 12, 0, 0, DateTimeKind::Utc);
        options.now = start.AddTicks(static_cast<uint32_t>(options.seed));
        game.emplace(options);
    }

    void Perform(const std::string& line) {
        const Command command = Command::Parse(line);
        if (tryDeal) {
            if (command.name != "end") return dealSteps.push_back(command);
            BetweenLaunches(std::exchange(tryDeal, {}));
            dealSteps.clear();
        } else if (command.name == "deal") {
            command.ExpectArguments(0, 1);
            const bool isOnceOnly = !command.arguments.empty();
            if (isOnceOnly && command.arguments[0].text != "once") throw GameError("it is `deal` or `deal once`");
            tryDeal = [=, this] {
                Trials::CutOff(options, {dealSteps, isOnceOnly}, trials.count > 0 ? trials.count : kMostCutsOfADeal);
            };
        } else if (command.name == "away") {
            command.ExpectArguments(1, 1);
            const auto span = ParseAs<TimeSpan>(command.arguments[0].text);
            game->Quit();
            Relaunch(span);
        } else if (command.name == "crash") {
            command.ExpectArguments(0, 0);
            Relaunch({});
        } else if (command.name == "finish") {
            // A launch brings the map, the goals and every gate up to the save.
            game->Perform(line);
            game->Quit();
            Relaunch({});
        } else if (command.name == "kills") {
            command.ExpectArguments(1, 1);
            BetweenLaunches([&] { Trials::Kill(options, TrialsFor(command.arguments[0])); });
        } else if (command.name == "damage") {
            command.ExpectArguments(2, 2);
            const std::string& what = command.arguments[0].text;
            const TrialRange range = TrialsFor(command.arguments[1]);
            if (what == "deal") {
                tryDeal = [=, this] { Trials::DamageDeal(options, dealSteps, range); };
            } else {
                BetweenLaunches([&] { Trials::Damage(options, what, range); });
            }
        } else {
            game->Perform(line);
            if (command.name == "server") {
                options.launch.localServerDown = command.arguments[0].text == "down";
                options.serverState = command.arguments[0].text;
            }
            if (command.name == "tutorials") options.launch.tutorials = false;
        }
    }

    void Finish() {
        if (tryDeal) throw GameError("a deal has no `end`");
        game->Quit();
        Files::Write(clockFile(), ToText(game->now()));
    }

private:
    Files::Path clockFile() const { return options.launch.dataFolder / "playthrough.clock"; }

    void Relaunch(TimeSpan after) {
        options.now = game->now() + after;
        ++options.launches;
        game.emplace(options);
    }

    void BetweenLaunches(const std::function<void()>& work) {
        game->Quit();
        options.now = game->now();
        work();
        Relaunch({});
    }

    TrialRange TrialsFor(const Command::Word& count) const {
        return {trials.first, trials.count > 0 ? trials.count : Strings::Parse<int>(count.text)};
    }

    PlayerOptions options;
    TrialRange trials;
    std::optional<GameProcess> game;
    // What to do with the deal whose steps are being read.
    std::function<void()> tryDeal;
    List<Command> dealSteps;
};

void Run(PlayerOptions options, TrialRange trials, const std::string& script) {
    std::optional<TemporaryFolder> scratch;
    if (options.launch.dataFolder.empty()) options.launch.dataFolder = scratch.emplace().path();
    Playthrough playthrough(options, trials);
    const auto perform = [&](const std::string& line) { playthrough.Perform(line); };
    if (script.empty()) {
        ReadScript(std::cin, "standard input", perform);
    } else {
        ReadScript(script, perform);
    }
    playthrough.Finish();
}

}  // namespace

int main(int argc, char** argv) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Platform::KeepHeapSmall();

    PlayerOptions options;
    TrialRange trials;
    std::string size = "540x960";
    std::string script;
    CLI::App app("Plays the game from a script. docs/playthroughs.md lists the commands.");
    app.add_option("--data-dir", options.launch.dataFolder, "The data folder (default: a fresh temporary one)");
    app.add_option("--seed", options.seed, "The same script and seed give the same game");
    app.add_option("--size", size, "The screen in pixels");
    app.add_option("--fps", options.framesPerSecond, "Frames to the game second")->check(CLI::Range(10, 1000));
    app.add_option("--server", options.launch.serverUrl, "The game server (default: a local one, inside the game)");
    app.add_option("--trials", trials.count,
                   "How many for each `kills` and `damage`, and at most for each `deal` (default: as the script says)");
    app.add_option("--first-trial", trials.first, "The number of the first of them")->check(CLI::NonNegativeNumber);
    app.add_flag_callback("--frame-times", FrameTimes::TurnOn,
                          "Draws every frame, and prints the slowest of each launch");
    app.add_option("script", script, "The script (default: standard input)");
    CLI11_PARSE(app, argc, argv);
    try {
        options.size = ScreenSize::Parse(size);
        Run(options, trials, script);
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}
