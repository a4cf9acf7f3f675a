#pragma once

#include <exception>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// A broken rule of the program: an empty handle was used, a key is missing, an index is out of range.
class GameError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// A fault in a data file. Its message begins with the file and the line.
class DataError : public GameError {
public:
    DataError(std::string_view file, int line, std::string_view problem);
};

// A line for the terminal or the log. That may lie on the very disk that is full, and then the game goes on without it.
void PrintError(const std::string& line);

// Where the errors go that the engine catches so that the frame can go on. They are printed, and kept so that a test
// or playthrough can fail on them. Main thread only.
namespace Errors {

void Report(std::string_view where, std::string_view problem);

// Returns the reports made since the last call, and forgets them.
std::vector<std::string> Take();
bool Any();

// Runs the function and reports what it throws. Returns whether it ran to its end.
template <class Function>
bool Guard(std::string_view where, Function&& function) {
    try {
        function();
        return true;
    } catch (const std::exception& error) {
        Report(where, error.what());
        return false;
    }
}

}  // namespace Errors
