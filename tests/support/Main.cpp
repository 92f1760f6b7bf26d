// Runs every test in a process of its own, several at a time. The game keeps its managers in statics, as one run of
// it does, so each test starts from a fresh game, and a crash fails one test alone.

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <map>
#include <sstream>
#include <thread>

namespace {

constexpr unsigned SECONDS_PER_TEST = 600;
/// Parts of the names of the longest tests. They start first, so that none runs on alone at the end.
constexpr std::string_view LONGEST[] = {"PlayedGame.TheLanguageFixtures", "PlayedGameOn.EveryMission"};

struct RunningTest {
    std::string Name;
    std::FILE* Output;
};

/// Runs the test library in a child process whose output goes to the given file.
pid_t Spawn(std::FILE* output, const std::function<void()>& prepare) {
    std::fflush(nullptr);
    if (const pid_t child = fork()) return child;
    dup2(fileno(output), STDOUT_FILENO);
    dup2(fileno(output), STDERR_FILENO);
    alarm(SECONDS_PER_TEST);
    prepare();
    std::exit(RUN_ALL_TESTS());
}

std::string ReadAndClose(std::FILE* file) {
    std::string text(lseek(fileno(file), 0, SEEK_END), '\0');
    std::rewind(file);
    text.resize(std::fread(text.data(), 1, text.size(), file));
    std::fclose(file);
    return text;
}

bool IsLong(std::string_view name) {
    return std::ranges::any_of(LONGEST, [&](std::string_view part) { return name.find(part) != name.npos; });
}

/// The full names of the tests that the filter lets through, in the order in which they start.
std::vector<std::string> SelectedTests() {
    std::FILE* listing = std::tmpfile();
    waitpid(Spawn(listing, [] { GTEST_FLAG_SET(list_tests, true); }), nullptr, 0);

    std::vector<std::string> names;
    std::istringstream lines(ReadAndClose(listing));
    std::string suite;
    for (std::string line, word; std::getline(lines, line);) {
        if (!(std::istringstream(line) >> word)) continue;
        if (line.starts_with(' '))
            names.push_back(suite + word);
        else
            suite = word;
    }
    std::ranges::stable_partition(names, IsLong);
    return names;
}

/// Of a test that has passed, only the lines that begin with "NOTE " are shown.
void PrintNotes(const std::string& output) {
    std::istringstream lines(output);
    for (std::string line; std::getline(lines, line);)
        if (line.starts_with("NOTE ")) fmt::print("{}\n", line);
}

/// Waits for any test to end, and shows its output if it failed.
void Collect(std::map<pid_t, RunningTest>& running, std::vector<std::string>& failed) {
    int status = 0;
    const auto test = running.extract(wait(&status));
    if (!test) return;
    const std::string output = ReadAndClose(test.mapped().Output);
    if (status == 0) return PrintNotes(output);
    fmt::print("{}", output);
    if (WIFSIGNALED(status)) fmt::print("{} was ended by: {}\n", test.mapped().Name, strsignal(WTERMSIG(status)));
    failed.push_back(test.mapped().Name);
}

}  // namespace

int main(int argumentCount, char** arguments) {
    testing::InitGoogleTest(&argumentCount, arguments);
    // Or the game would start in the developer's language, which it takes from the system and from saved settings.
    setenv("LC_ALL", "C.UTF-8", /*overwrite=*/1);
    unsetenv("LANGUAGE");
    setenv("XDG_DATA_HOME", "/dev/null", /*overwrite=*/1);
    if (GTEST_FLAG_GET(list_tests)) return RUN_ALL_TESTS();

    const std::vector<std::string> names = SelectedTests();
    if (names.size() == 1) return RUN_ALL_TESTS();  // in this process, where a debugger finds it

    std::map<pid_t, RunningTest> running;
    std::vector<std::string> failed;
    for (const std::string& name : names) {
        while (running.size() >= std::max(1u, std::thread::hardware_concurrency())) Collect(running, failed);
        std::FILE* output = std::tmpfile();
        running[Spawn(output, [&] { GTEST_FLAG_SET(filter, name); })] = {name, output};
    }
    while (!running.empty()) Collect(running, failed);

    for (const std::string& name : failed) fmt::print("FAILED {}\n", name);
    fmt::print("{} passed, {} failed\n", names.size() - failed.size(), failed.size());
    return failed.empty() && !names.empty() ? 0 : 1;
}
