/*
 * Turns the command line into one PNG. Parsing fills a PreviewOptions and stores the chosen
 * subject as a closure. Only when the whole line has been read does that closure draw, under
 * Errors::Guard, and its bitmap goes to the output path. After a line that parses, the exit code
 * is 1 if any error has been recorded.
 */
#include <CLI/CLI.hpp>

#include "Preview.h"
#include "app/ScreenSize.h"
#include "core/locale/Locale.h"
#include "engine/base/Errors.h"
#include "engine/base/Fields.h"
#include "engine/base/Strings.h"
#include "engine/scene/Engine.h"

namespace {

// One kind of thing that can be drawn, and the option that names it.
struct Subject {
    const char* option;
    const char* help;
    Bitmap (*draw)(const std::string& name, const PreviewOptions& options);
};

// main makes one option of each row, so a further subject needs just a row here. The draw
// functions are plain pointers, which is why the lambda for sprites captures nothing.
const Subject kSubjects[] = {
    {"--template", "A path under assets/templates, without .xml", PreviewTemplate},
    {"--scene", "A name in assets/scenes, without .xml", PreviewScene},
    {"--skeleton", "A path under assets/skeletons, without .xml", PreviewSkeleton},
    {"--sprites", "Beginnings of sprite names, paths or files, with commas between",
     [](const std::string& names, const PreviewOptions& options) {
         return PreviewSprites(Strings::Split(names, ","), options);
     }},
};

void AddParsedOption(CLI::App& app, const char* name, const char* help, std::function<void(const std::string&)> parse) {
    // Holds copies, since CLI11 calls it after AddParsedOption has returned. What parse itself
    // refers to must live until the parsing is over.
    const auto parseOrExplain = [=](const std::string& text) {
        try {
            parse(text);
        } catch (const GameError& error) {
            // CLI11_PARSE catches only CLI11's own errors, so a GameError is turned into one and
            // ends as a message about this option.
            throw CLI::ValidationError(name, error.what());
        }
    };
    app.add_option_function<std::string>(name, parseOrExplain, help);
}

void AddOptions(CLI::App& app, PreviewOptions& options) {
    AddParsedOption(app, "--size", "Pixels of the screen, as 540x960", [&](const std::string& text) {
        const ScreenSize size = ScreenSize::Parse(text);
        options.width = size.width;
        options.height = size.height;
    });
    app.add_option("--cell", options.cellSize, "Pixels for each sprite or skeleton")->check(CLI::Range(16, 4096));
    app.add_option("--time", options.time, "Seconds to run before drawing");
    app.add_option("--frames", options.frames, "Draws a strip of this many frames")->check(CLI::Range(1, 200));
    app.add_option("--interval", options.interval, "Seconds between the frames of a strip");
    app.add_option("--view", options.view, "World units seen across")->check(CLI::PositiveNumber);
    const auto addList = [&](const char* name, std::vector<std::string>& items, const char* help) {
        // A vector option would otherwise go on taking words, and in "--skin nurse out.png" it
        // would swallow the output path. This way it takes one word each time, split at the
        // commas.
        app.add_option(name, items, help)->delimiter(',')->allow_extra_args(false);
    };
    addList("--animation", options.animations, "A skeleton's animations, as idle,idle+chop or all");
    addList("--skin", options.skins, "A skeleton's skins, as nurse,nurse+hat or all");
    addList("--hold", options.held, "Sprites to put into a skeleton's slots, as grip=axe");
    app.add_flag("--bones", options.bones, "Draws a skeleton's bones over its pictures");
    AddParsedOption(app, "--focus", "The point looked at, as \"0 6 0\"",
                    [&](const std::string& text) { ParseText(text, options.focus); });
    AddParsedOption(app, "--background", "A colour, as #241b33",
                    [&](const std::string& text) { ParseText(text, options.background); });
}

}  // namespace

int main(int argc, char** argv) {
    // Makes OpenAL Soft use its silent backend, so that no sound device is needed. It has to be
    // set before OpenAL starts.
    setenv("ALSOFT_DRIVERS", "null", 1);
    CLI::App app("Draws art and screens to a PNG, so that they can be judged without playing to them.");
    PreviewOptions options;
    std::string output;
    std::string language = Locale::kEnglish;
    std::function<Bitmap()> draw;

    // Exactly one of the subjects must be given.
    CLI::App& subjects = *app.add_option_group("What to draw")->require_option(1);
    for (const Subject& subject : kSubjects) {
        // Only remembers what to draw, as options further along the line have not been read yet.
        // The name is copied because the argument may end with the callback, while subject and
        // options outlive it.
        const auto choose = [&](const std::string& name) { draw = [&, name] { return subject.draw(name, options); }; };
        subjects.add_option_function<std::string>(subject.option, choose, subject.help);
    }
    AddOptions(app, options);
    app.add_option("--language", language, "The language of the texts, as ru_RU");
    app.add_option("output", output, "The PNG to write")->required();
    CLI11_PARSE(app, argc, argv);

    Errors::Guard("preview", [&] {
        Locale::SetLocale(language);
        if (!Locale::languages().Contains(language)) throw GameError("there is no language " + language);
        draw().SavePng(output);
    });
    for (const std::string& key : Locale::missingKeys()) Errors::Report("preview", "there is no text for " + key);
    Engine::Reset();
    return Errors::Any() ? 1 : 0;
}
