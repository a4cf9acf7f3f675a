#pragma once

#include <filesystem>
#include <functional>
#include <istream>
#include <string>

#include "engine/base/List.h"

// One line of a script, split into words.
struct Command {
    struct Word {
        std::string text;
        bool quoted = false;
    };

    // Throws for a quote that is never closed. A blank line or a comment gives a command without a name.
    static Command Parse(std::string_view line);

    // Throws unless the number of arguments is in this range.
    void ExpectArguments(int fewest, int most) const;

    std::string name;
    List<Word> arguments;
};

// Hands over the lines of a script one by one, those of included scripts in their place. What the handler throws ends
// the reading, and is given the file and the line.
using LineHandler = std::function<void(const std::string& line)>;
void ReadScript(std::istream& input, const std::filesystem::path& name, const LineHandler& handle, int depth = 0);
void ReadScript(const std::filesystem::path& file, const LineHandler& handle, int depth = 0);
