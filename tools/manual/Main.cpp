#include <fmt/format.h>

#include <charconv>
#include <optional>
#include <vector>

#include "manual/RuleSummary.h"
#include "manual/builder/ManualBuilder.h"
#include "manual/export/RuleExport.h"
#include "rules/BombRules.h"
#include "rules/RuleManager.h"

namespace {

constexpr int FAILURE = 1;
constexpr int WRONG_USAGE = 2;
constexpr const char* USAGE = R"(Makes the bomb defusal manual from the game's own rules.

  vantorel-manual --out FOLDER   write the web page, PDF and page pictures of every language below the folder
      [--language CODE]          of this language only; either way, what would come out the same is left as it is
      [--web]                    only the web pages; a PDF and page pictures that differ from them go
  vantorel-manual --rules SEED   print a summary of a seed's rules as JSON
  vantorel-manual --export SEED  print a seed's rule sets and the manual's records of them as JSON
)";

std::optional<int> ParseSeed(std::string_view text) {
    int seed = 0;
    const auto [end, error] = std::from_chars(text.begin(), text.end(), seed);
    return error == std::errc() && end == text.end() ? std::optional(seed) : std::nullopt;
}

int Run(const std::vector<std::string>& arguments) {
    if (arguments == std::vector<std::string>{"--help"}) {
        fmt::print("{}", USAGE);
        return 0;
    }
    if (arguments.size() == 4 && arguments[0] == "--out" && arguments[2] == "--language") {
        game::ManualBuilder(arguments[1]).BuildLanguage(arguments[3]);
        return 0;
    }
    if (arguments.size() == 3 && arguments[0] == "--out" && arguments[2] == "--web") {
        game::ManualBuilder builder(arguments[1]);
        builder.IsPrinting = false;
        builder.BuildAll();
        return 0;
    }
    const std::string option = arguments.size() == 2 ? arguments[0] : "";
    const std::optional<int> seed = option.empty() ? std::nullopt : ParseSeed(arguments[1]);
    if (option == "--out") {
        game::ManualBuilder(arguments[1]).BuildAll();
    } else if (option == "--rules" && seed) {
        fmt::print("{}", game::RuleSummary(*seed));
    } else if (option == "--export" && seed) {
        fmt::print("{}\n", game::ExportRules(*game::RuleManager::GenerateBombRules({.Seed = *seed})));
    } else {
        fmt::print(stderr, "{}", USAGE);
        return WRONG_USAGE;
    }
    return 0;
}

}  // namespace

int main(int argumentCount, char** arguments) {
    try {
        return Run({arguments + 1, arguments + argumentCount});
    } catch (const std::exception& error) {
        fmt::print(stderr, "vantorel-manual: {}\n", error.what());
        return FAILURE;
    }
}
