#include "Script.h"

#include <fstream>

#include "engine/base/Assets.h"
#include "engine/base/Errors.h"
#include "engine/base/Strings.h"

namespace {

constexpr int kDeepestInclusion = 16;

// Beside the including script, or else among the project's playthroughs.
std::filesystem::path FindIncluded(const std::filesystem::path& from, const std::string& name) {
    const std::filesystem::path beside = from.parent_path() / name;
    return exists(beside) ? beside : Assets::root().parent_path() / "tests/playthroughs" / name;
}

}  // namespace

Command Command::Parse(std::string_view line) {
    List<Word> words;
    while (!(line = Strings::Trim(line)).empty() && line[0] != '#') {
        const bool quoted = line[0] == '"';
        const size_t end = quoted ? line.find('"', 1) : line.find_first_of(" \t");
        if (quoted && end == line.npos) throw GameError("a quote is not closed");
        words.push_back({std::string(line.substr(quoted, end - quoted)), quoted});
        line.remove_prefix(end == line.npos ? line.size() : end + 1);
    }
    if (words.empty()) return {};
    return {words[0].text, {words.begin() + 1, words.end()}};
}

void Command::ExpectArguments(int fewest, int most) const {
    if (arguments.count() < fewest || arguments.count() > most)
        throw GameError(fmt::format("wrong number of arguments for {}", name));
}

void ReadScript(std::istream& input, const std::filesystem::path& name, const LineHandler& handle, int depth) {
    std::string line;
    for (int number = 1; std::getline(input, line); ++number) {
        try {
            const Command command = Command::Parse(line);
            if (command.name == "include") {
                command.ExpectArguments(1, 1);
                ReadScript(FindIncluded(name, command.arguments[0].text), handle, depth + 1);
            } else if (!command.name.empty()) {
                handle(line);
            }
        } catch (const DataError&) {
            throw;
        } catch (const GameError& error) {
            throw DataError(name.string(), number, fmt::format("{}\n{}", Strings::Trim(line), error.what()));
        }
    }
}

void ReadScript(const std::filesystem::path& file, const LineHandler& handle, int depth) {
    if (depth > kDeepestInclusion) throw GameError("the script includes itself");
    std::ifstream input(file);
    if (!input) throw GameError(fmt::format("{} cannot be read", file.string()));
    ReadScript(input, file, handle, depth);
}
