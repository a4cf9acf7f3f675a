#pragma once

#include <sys/types.h>

#include <string>

#include "Player.h"

// One run of the game in a process of its own, so that quitting really forgets everything and a crash is a real one.
// The process that makes it must have no threads.
class GameProcess {
public:
    explicit GameProcess(const PlayerOptions& options);
    GameProcess(const GameProcess&) = delete;
    // Kills it, with no chance to save.
    ~GameProcess();

    // Throws the reason, and what was on the screen, when the line fails.
    void Perform(const std::string& line);
    // Throws when quitting goes wrong.
    void Quit();
    // The game's clock after the last line.
    DateTime now() const { return now_; }

private:
    void AwaitReply();

    pid_t process = 0;
    int channel = -1;
    DateTime now_;
};
