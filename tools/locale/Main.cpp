/*
 * Compiles the sheets named on the command line into one resource. All sheets are read before the
 * errors are printed, and the output is opened only if there are none, so a bad sheet leaves an
 * earlier resource untouched.
 */
#include <fstream>
#include <iostream>
#include <span>
#include <sstream>

#include "LocaleSheet.h"

namespace {

int Fail(const std::string& message) {
    std::cerr << "error: " << message << '\n';
    return 1;
}

}  // namespace

// Makes the locale resource from the sheets.
int main(int argc, char** argv) {
    if (argc < 3) return Fail("usage: compile-locale OUTPUT SHEET...");
    LocaleSheet sheet;
    for (const std::string fileName : std::span(argv + 2, argv + argc)) {
        std::ifstream file(fileName, std::ios::binary);
        if (!file) return Fail(fileName + " cannot be read");
        sheet.Add(fileName, (std::ostringstream() << file.rdbuf()).str());
    }
    for (const std::string& error : sheet.errors()) Fail(error);
    if (!sheet.errors().empty()) return 1;

    std::ofstream output(argv[1], std::ios::binary);
    // The flush makes a failed write, such as on a full disk, show before the stream is tested.
    output << sheet.ToResource() << std::flush;
    return output ? 0 : Fail(std::string(argv[1]) + " cannot be written");
}
