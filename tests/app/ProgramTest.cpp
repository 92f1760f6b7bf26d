#include <gmock/gmock.h>

#include "support/RunProgram.h"

namespace {

using testing::HasSubstr;

TEST(Program, RefusesAWrongCommandLineWithAClearLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"--hedless", "There is no option \"--hedless\"."},
        {"--seed", "--seed needs a value"},
        {"--modules 12", "--modules takes a number from 1 to 11, not \"12\"."},
        {"--size 640", "--size takes two numbers"},
        {"--device toaster", "--device takes one of desktop, phone"},
        {"--picture a.png", "--picture needs either --template or --scene."},
        {"--scene nowhere", "There is no scene \"nowhere\"."},
        {"--mission firsttime --time 30", "A mission has its own"},
    };
    for (const auto& [arguments, words] : cases) {
        const ProgramResult result = RunProgram(std::string("vantorel ") + arguments);
        EXPECT_EQ(result.ExitCode, 2) << arguments;
        EXPECT_THAT(result.Output, HasSubstr(words));
    }
}

TEST(Program, FindsNoMistakeInTheContent) {
    const ProgramResult result = RunProgram("vantorel --check-content");
    EXPECT_EQ(result.ExitCode, 0) << result.Output;
}

}  // namespace
