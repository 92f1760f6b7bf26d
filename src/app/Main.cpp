#include "app/Program.h"

int main(int argumentCount, char** arguments) {
    return game::Program::Run({arguments + 1, arguments + argumentCount});
}
