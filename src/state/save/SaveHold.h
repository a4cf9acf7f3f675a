#pragma once

// Holds every save back while it lives: for a deal whose price is paid and whose prize is not. Its owner completes the
// deal and lets go when GlobalCallbacks::OnDebtsDue is raised.
class SaveHold {
public:
    SaveHold() { ++holds; }
    ~SaveHold() { --holds; }
    SaveHold(const SaveHold&) = delete;
    SaveHold& operator=(const SaveHold&) = delete;

    static bool Exists() { return holds > 0; }

private:
    static inline int holds = 0;
};
