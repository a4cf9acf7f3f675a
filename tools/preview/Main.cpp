#include <CLI/CLI.hpp>

#include "Preview.h"
#include "engine/base/Errors.h"
#include "engine/base/Strings.h"

int main(int argc, char** argv) {
    CLI::App app("Draws art to a PNG, so that it can be judged without playing to it.");
    PreviewOptions options;
    std::string sprites, output;
    app.add_option("--sprites", sprites, "Beginnings of sprite names, paths or files, with commas between")->required();
    app.add_option("--cell", options.cellSize, "Pixels for each sprite")->check(CLI::Range(16, 4096));
    app.add_option("output", output, "The PNG to write")->required();
    CLI11_PARSE(app, argc, argv);

    Errors::Guard("preview", [&] { PreviewSprites(Strings::Split(sprites, ","), options).SavePng(output); });
    return Errors::Any() ? 1 : 0;
}
