#include "Trials.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstring>

#include "Hands.h"
#include "missions/model/MissionManager.h"

namespace {

// A trial takes a few seconds at most, also under the sanitizers.
constexpr unsigned kSecondsThatMeanAHang = 120;

}  // namespace

int Trials::RunApart(const std::function<void()>& work) {
    std::fflush(stdout);
    const pid_t process = fork();
    if (process < 0) throw GameError("the trial's process cannot be started");
    if (process == 0) {
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        // The script may be coming from there, and exit would wind it back.
        dup2(open("/dev/null", O_RDONLY), STDIN_FILENO);
        alarm(kSecondsThatMeanAHang);
        std::exit(Errors::Guard("the trial", work) && !Errors::Any() ? 0 : 1);
    }
    int status = 0;
    waitpid(process, &status, 0);
    return status;
}

std::string Trials::Rehearse(const PlayerOptions& options,
                             const std::function<std::string(const PlayerOptions&)>& work) {
    const TemporaryFolder folder;
    const Files::Path result = folder.path() / "rehearsal";
    const int status = RunApart([&] { Files::Write(result, work(CopyGame(options, folder.path()))); });
    if (status != 0) throw GameError("the undisturbed game ended with " + Ending(status));
    return Files::Read(result);
}

void Trials::PlayAsFarAsItGoes(Player& player, const List<Command>& steps) {
    try {
        for (const Command& step : steps) player.Perform(step);
    } catch (const CaughtError&) {
        throw;
    } catch (const GameError&) {
    }
}

std::string Trials::Ending(int status) {
    if (!WIFSIGNALED(status)) return fmt::format("status {}", WEXITSTATUS(status));
    return WTERMSIG(status) == SIGALRM ? "a hang" : strsignal(WTERMSIG(status));
}

PlayerOptions Trials::CopyGame(PlayerOptions options, const Files::Path& folder) {
    for (const Files::Path& file : Files::InFolder(options.launch.dataFolder))
        copy_file(file, folder / file.filename());
    options.launch.dataFolder = folder;
    return options;
}

uint64_t Trials::SeedOf(const PlayerOptions& options, int trial) {
    return options.seed << 32 | static_cast<uint32_t>(trial);
}

int Trials::FinishedMissions() {
    int finished = 0;
    for (const auto& [id, mission] : MissionManager::instance()->missions) finished += mission->finished();
    return finished;
}

void* Trials::MapSharedMemory(size_t size) {
    void* memory = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    if (memory == MAP_FAILED) throw GameError("there is no memory to share");
    return memory;
}
