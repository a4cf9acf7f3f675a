/*
 * Forks the game into a child process and drives it in lockstep over a socket pair. The parent
 * sends a line and waits, while the child performs it and answers with its clock and any failure,
 * which the parent throws as an error. A closed channel tells either side that the other is gone.
 */
#include "GameProcess.h"

#include <fcntl.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include "FrameTimes.h"
#include "Sight.h"
#include "engine/base/Strings.h"
#include "engine/time/Clock.h"

// Each line goes over as one packet. The reply is the clock's ticks, a space, and the reason of a failure if there was
// one.
namespace {

constexpr size_t kLargestPacket = 60'000;
constexpr std::string_view kQuitRequest = "\x04";

// Without MSG_NOSIGNAL, writing to a dead process would raise SIGPIPE and end the sender too. The
// loss shows in the next receive.
void SendPacket(int channel, std::string_view text) {
    send(channel, text.data(), std::min(text.size(), kLargestPacket), MSG_NOSIGNAL);
}

// Empty when the other side is gone.
std::string ReceivePacket(int channel) {
    // Has room for the largest packet, since a sequenced-packet socket throws away what does not
    // fit. An error, -1, is raised to 0 and reads like a closed channel.
    std::string text(kLargestPacket, '\0');
    text.resize(std::max<ssize_t>(recv(channel, text.data(), text.size(), 0), 0));
    return text;
}

// A failure goes into the reply and does not end the child, so the next line can still be served.
template <class Work>
bool DoAndReply(int channel, Work work) {
    std::string failure;
    try {
        work();
    } catch (const std::exception& error) {
        failure = fmt::format("{}\nOn the screen:\n{}", error.what(), Sight::Describe());
        FrameTimes::Print();
    }
    std::fflush(stdout);
    SendPacket(channel, fmt::format("{} {}", Clock::UtcNow().ticks(), failure));
    return failure.empty();
}

int ServeLines(int channel, const PlayerOptions& options) {
    std::optional<Player> player;
    if (!DoAndReply(channel, [&] { player.emplace(options); })) return 1;
    for (std::string line; !(line = ReceivePacket(channel)).empty() && line != kQuitRequest;) {
        DoAndReply(channel, [&] { player->Perform(Command::Parse(line)); });
    }
    // Destroyed before the errors are looked at, so that those caught while shutting down count in
    // the exit status.
    player.reset();
    FrameTimes::Print();
    return Errors::Any() ? 1 : 0;
}

}  // namespace

GameProcess::GameProcess(const PlayerOptions& options) : now_(options.now) {
    int ends[2];
    // Otherwise the child would inherit the buffered output and print it a second time.
    std::fflush(stdout);
    if (socketpair(AF_UNIX, SOCK_SEQPACKET, 0, ends) != 0 || (process = fork()) < 0)
        throw GameError("the game's process cannot be started");
    if (process == 0) {
        // The kernel kills the game when its parent dies, so none is left running alone.
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        close(ends[0]);
        // The script may be coming from there, and exit would wind it back.
        dup2(open("/dev/null", O_RDONLY), STDIN_FILENO);
        std::exit(ServeLines(ends[1], options));
    }
    // If the parent kept this end open, it would wait forever for the reply of a crashed child.
    close(ends[1]);
    channel = ends[0];
    AwaitReply();
}

GameProcess::~GameProcess() {
    if (process > 0 && kill(process, SIGKILL) == 0) waitpid(process, nullptr, 0);
    close(channel);
}

void GameProcess::Perform(const std::string& line) {
    SendPacket(channel, line);
    AwaitReply();
}

void GameProcess::Quit() {
    SendPacket(channel, kQuitRequest);
    int status = 0;
    // Zeroing the id keeps the destructor from signalling a process that has already been waited
    // for.
    waitpid(std::exchange(process, 0), &status, 0);
    if (status != 0) throw GameError("the game did not quit cleanly");
}

void GameProcess::AwaitReply() {
    const std::string reply = ReceivePacket(channel);
    if (reply.empty()) throw GameError("the game crashed");
    const size_t space = reply.find(' ');
    now_ = DateTime(Strings::Parse<int64_t>(reply.substr(0, space)), DateTimeKind::Utc);
    // The clock is taken over first, even for a failed line. "123 " has nothing after its space
    // and passes, while "123 boom" throws "boom".
    if (space + 1 < reply.size()) throw GameError(reply.substr(space + 1));
}
