/*
 * Lists the benchmarks that the flags choose, then forks once for each and lets the child run it,
 * while the parent waits and so keeps the order. The parent itself measures nothing. The exit code
 * is 0 only if something was chosen and every child ended well.
 */
#include <benchmark/benchmark.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <iostream>
#include <sstream>

// Each benchmark runs in a process of its own, so that its memory and its first frames owe nothing to those before it.

namespace {

/// Prints rows that line up with those of the other processes.
class RowReporter : public benchmark::ConsoleReporter {
public:
    RowReporter(std::size_t nameWidth, bool isFirst) : ConsoleReporter(OO_None), isFirst(isFirst) {
        name_field_width_ = nameWidth;
        // Marking the header as printed keeps later processes from repeating it in the middle of
        // the table.
        printed_header_ = !isFirst;
    }

    bool ReportContext(const Context& context) override {
        if (isFirst) PrintBasicContext(&GetErrorStream(), context);
        // False would make the library skip the benchmarks.
        return true;
    }

private:
    bool isFirst;
};

void SetFlag(char* program, std::string flag) {
    int count = 2;
    char* arguments[] = {program, flag.data()};
    benchmark::Initialize(&count, arguments);
}

std::vector<std::string> ChosenNames(char* program) {
    std::stringstream list;
    benchmark::ConsoleReporter reporter;
    // The library writes the names to the reporter's stream, one on each line.
    reporter.SetOutputStream(&list);
    SetFlag(program, "--benchmark_list_tests=true");
    benchmark::RunSpecifiedBenchmarks(&reporter);
    // Flags are global and a fork inherits them, so the children would list instead of run.
    SetFlag(program, "--benchmark_list_tests=false");

    std::vector<std::string> names;
    for (std::string name; std::getline(list, name);) names.push_back(name);
    return names;
}

bool RunAlone(const std::string& name, RowReporter reporter) {
    const pid_t child = fork();
    if (child == 0) {
        // The name serves as a pattern; without the anchors, `A/1` would run `A/10` too.
        const std::size_t found = benchmark::RunSpecifiedBenchmarks(&reporter, "^" + name + "$");
        // _Exit flushes no streams, so this has to come first.
        std::cout.flush();
        std::_Exit(found > 0 ? 0 : 1);
    }
    int status = 0;
    if (child > 0 && waitpid(child, &status, 0) == child && status == 0) return true;
    std::cerr << name << " did not run to its end\n";
    return false;
}

}  // namespace

int main(int count, char** arguments) {
    const bool onlyLists = std::any_of(
        arguments, arguments + count, [](std::string_view flag) { return flag.starts_with("--benchmark_list_tests"); });
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 2;
    if (onlyLists) return benchmark::RunSpecifiedBenchmarks() == 0;

    const std::vector<std::string> names = ChosenNames(arguments[0]);
    std::size_t width = 0;
    for (const std::string& name : names) width = std::max(width, name.size());
    bool haveAllRun = !names.empty();
    // With &= the remaining benchmarks still run after one has failed.
    for (const std::string& name : names) haveAllRun &= RunAlone(name, RowReporter(width, name == names.front()));
    return haveAllRun ? 0 : 1;
}
