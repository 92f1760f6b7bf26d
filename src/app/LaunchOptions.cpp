#include "app/LaunchOptions.h"

#include <fmt/format.h>

#include <algorithm>
#include <boost/describe/enum_from_string.hpp>
#include <charconv>
#include <limits>

#include "platform/Platforms.h"
#include "progress/FreeplaySettings.h"
#include "progress/missions/GeneratorSetting.h"

namespace game {
namespace {

using Text = const std::string&;

template <class Number>
Number ReadNumber(std::string_view text, Number least, Number most = std::numeric_limits<Number>::max()) {
    Number number{};
    const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
    if (error != std::errc() || end != text.end() || !(number >= least && number <= most))
        throw UsageError(fmt::format("a number from {} to {}", least, most));
    return number;
}

template <class Number>
glm::vec<2, Number> ReadPair(std::string_view text, char between, Number least, Number most) {
    const std::size_t split = text.find(between);
    if (split == text.npos) throw UsageError(fmt::format("two numbers with '{}' between them", between));
    return {ReadNumber(text.substr(0, split), least, most), ReadNumber(text.substr(split + 1), least, most)};
}

std::optional<int> ReadSeed(Text text) {
    const int seed = ReadNumber(text, std::numeric_limits<int>::min());
    return seed == -1 ? std::nullopt : std::optional(seed);
}

/// An empty one, as from an unset shell variable, would pass for an option that was not given.
std::string ReadName(Text text) {
    if (text.empty()) throw UsageError("a name");
    return text;
}

std::string ReadDevice(Text text) {
    if (std::ranges::count(Platforms::DEVICES, text) == 0)
        throw UsageError(fmt::format("one of {}", fmt::join(Platforms::DEVICES, ", ")));
    return text;
}

ControlType ReadScheme(Text text) {
    ControlType scheme{};
    if (!boost::describe::enum_from_string(text.c_str(), scheme)) throw UsageError("a control type, such as Mouse");
    return scheme;
}

struct Option {
    const char* Name;   ///< none for a heading
    const char* Value;  ///< empty for a switch; in brackets when it may be left out
    const char* Help;
    void (*Apply)(LaunchOptions&, Text value);
};

// clang-format off
const Option OPTIONS[] = {
    {nullptr, "", "Straight into one round, past the title"},
    {"--mission", "ID", "play this mission; a mod's is mod_MOD_NAME", [](auto& o, Text v) { o.Mission = ReadName(v); }},
    {"--modules", "N", "or a bomb of this many modules,", [](auto& o, Text v) { o.Modules = ReadNumber(v, 1, 11); }},
    {"--time", "S", "with this many seconds,", [](auto& o, Text v) { o.Time = ReadNumber(v, 1, 5999); }},
    {"--strikes", "N", "that explodes at this strike", [](auto& o, Text v) { o.Strikes = ReadNumber(v, 1, 99); }},
    {"--seed", "N", "the same seed builds the same bomb; -1 is a fresh one",
     [](auto& o, Text v) { o.Seed = ReadSeed(v); }},

    {nullptr, "", "The machine"},
    {"--device", "NAME", "desktop (the default), headset; simulated: phone, gearvr, go, daydream, quest, quest2, oculus, steamvr",
     [](auto& o, Text v) { o.Device = ReadDevice(v); }},
    {"--size", "WxH", "of the window or the picture", [](auto& o, Text v) { o.Size = ReadPair(v, 'x', 16, 8192); }},
    {"--quality", "N", "from 0, which draws fastest and needs no graphics card, to 2",
     [](auto& o, Text v) { o.Quality = ReadNumber(v, 0, 2); }},
    {"--data-dir", "DIR", "keep settings and records here", [](auto& o, Text v) { o.DataDir = ReadName(v); }},
    {"--verify-manual", "", "on a PC, ask for the manual's code before play",
     [](auto& o, Text) { o.VerifyManual = true; }},
    {"--headless", "", "no window and no sound; fixed steps, as fast as possible, up to the result",
     [](auto& o, Text) { o.Headless = true; }},

    {nullptr, "", "For developers"},
    {"--development", "", "turn the log on", [](auto& o, Text) { o.Development = true; }},
    {"--check-content", "[MOD]", "name every mistake in the game's content, or in a mod's folder, whose code runs",
     [](auto& o, Text v) { o.CheckContent = true; o.ModToCheck = v; }},
    {"--describe-bomb", "", "print the round's bomb with its puzzles", [](auto& o, Text) { o.DescribeBomb = true; }},
    {"--picture", "FILE", "draw one frame off screen into a PNG file: of the round above,",
     [](auto& o, Text v) { o.Picture = ReadName(v); }},
    {"--template", "NAME", "of this template,", [](auto& o, Text v) { o.Template = ReadName(v); }},
    {"--turn", "YAW,PITCH", "seen from these angles,", [](auto& o, Text v) { o.Turn = ReadPair(v, ',', -360.f, 360.f); }},
    {"--scene", "NAME", "or of this scene; without --picture, it opens in the window",
     [](auto& o, Text v) { o.Scene = ReadName(v); }},
    {"--run", "CLASS.METHOD", "in a scene dev/NAME, start this tool; several run one after another (docs/tools.md)",
     [](auto& o, Text v) { o.Commands.push_back(ReadName(v)); }},
    {"--wait", "S", "and go on for so long (1) before the picture, or the end of a headless run",
     [](auto& o, Text v) { o.Wait = ReadNumber(v, 0.f, 86400.f); }},
    {"--help", "", "show this", [](auto& o, Text) { o.Help = true; }},

    {nullptr, "", "The game plays itself"},
    {"-runTests", "NAMES", "run these fixtures, with commas between them, and write test_report.xml",
     [](auto& o, Text v) { o.RunTests = v; }},
    {"-bombs", "N", "how many RandomBombsTestFixture plays (36); --seed repeats one",
     [](auto& o, Text v) { o.Bombs = ReadNumber(v, 1, 100000); }},
    {"-scheme", "NAME", "play through these controls, such as Mouse, where a fixture has no choice of its own",
     [](auto& o, Text v) { o.Scheme = ReadScheme(v); }},
    {"-timeScale", "N", "let game time run this much faster (6)",
     [](auto& o, Text v) { o.TimeScale = ReadNumber(v, 0.01f, 100.f); }},
    {"-stopAfter", "HOURS", "repeat the fixtures for so long; below 0, for ever",
     [](auto& o, Text v) { o.StopAfter = ReadNumber(v, -1e6f, 1e6f); }},
    {"-captureProfilerData", "", "time every frame, into the folder profiler_data",
     [](auto& o, Text) { o.CaptureProfilerData = true; }},
    {"-pictureScale", "N", "capture pictures at this share of their size,",
     [](auto& o, Text v) { o.PictureScale = ReadNumber(v, 0.02f, 1.f); }},
    {"-languages", "CODES", "and only in these languages, with commas between them",
     [](auto& o, Text v) { o.Languages = ReadName(v); }},
    {"-waitForVR", "", "begin when a headset is in use", [](auto& o, Text) { o.WaitForVR = true; }},
    {"-continueRunningAfterCompletion", "", "stay open afterwards",
     [](auto& o, Text) { o.ContinueRunningAfterCompletion = true; }},
};
// clang-format on

const Option& FindOption(Text name) {
    for (const Option& option : OPTIONS)
        if (option.Name && option.Name == name) return option;
    throw UsageError(fmt::format("There is no option \"{}\".", name));
}

void RefuseContradictions(const LaunchOptions& options) {
    const bool showsRound = options.NamesRound() || (options.Template.empty() && options.Seed);
    const bool showsPlace = !options.Scene.empty() || showsRound;
    if (!options.Picture.empty() && options.Template.empty() != showsPlace)
        throw UsageError("--picture needs --template, or else --scene or --mission.");
    if (options.Picture.empty() && !options.Template.empty()) throw UsageError("--template needs --picture.");
    if ((!options.Commands.empty() || options.Wait) && !options.OpensDevScene())
        throw UsageError("--run and --wait need --scene dev/NAME.");
    if (options.RunTests && options.OpensDevScene())
        throw UsageError("-runTests starts at the title, in no other scene.");
    if (options.Device == "headset" && (options.Headless || !options.Picture.empty()))
        throw UsageError("A real headset needs the window. Without one, take --device oculus or steamvr.");
    if (!options.Mission.empty() && options.AsksForCustomRound())
        throw UsageError("A mission has its own modules, time and strikes: leave those out, or --mission.");
}

}  // namespace

LaunchOptions LaunchOptions::Parse(const std::vector<std::string>& arguments) {
    LaunchOptions options;
    for (auto next = arguments.begin(); next != arguments.end();) {
        const Option& option = FindOption(*next++);
        const bool isLeftOut = *option.Value == '[' && (next == arguments.end() || next->starts_with('-'));
        const bool hasValue = *option.Value && !isLeftOut;
        if (hasValue && next == arguments.end())
            throw UsageError(fmt::format("{} needs a value: {} {}.", option.Name, option.Name, option.Value));
        const std::string value = hasValue ? *next++ : "";
        try {
            option.Apply(options, value);
        } catch (const UsageError& wanted) {
            throw UsageError(fmt::format("{} takes {}, not \"{}\".", option.Name, wanted.what(), value));
        }
    }
    RefuseContradictions(options);
    return options;
}

std::string LaunchOptions::HelpText() {
    std::string text = "Usage: vantorel [OPTION]...\nOne of you sees the bomb. The others have the manual.\n";
    for (const Option& option : OPTIONS) {
        text += option.Name ? fmt::format("  {:<21} {}\n", fmt::format("{} {}", option.Name, option.Value), option.Help)
                            : fmt::format("\n{}\n", option.Help);
    }
    return text;
}

GeneratorSetting LaunchOptions::CustomSetting() const {
    const FreeplaySettings usual = FreeplaySettings::CreateDefaultFreeplaySettings();
    GeneratorSetting setting;
    setting.TimeLimit = Time.value_or(usual.Time);
    setting.NumStrikes = Strikes.value_or(setting.NumStrikes);
    setting.ComponentPools = {
        {.Count = Modules.value_or(usual.ModuleCount), .SpecialComponentType = SpecialComponentTypeEnum::ALL_SOLVABLE}};
    return setting;
}

}  // namespace game
