#pragma once

#include <fmt/format.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <stdexcept>
#include <string>

/// A display of its own, which also ends when the test crashes. What is set there stays when nobody is connected.
class XServer {
public:
    XServer() {
        int ends[2];
        if (pipe(ends) != 0 || (process = fork()) < 0) throw std::runtime_error("No X server can be started");
        if (process == 0) {
            prctl(PR_SET_PDEATHSIG, SIGTERM);
            execlp("Xvfb", "Xvfb", "-noreset", "-displayfd", std::to_string(ends[1]).c_str(), "-screen", "0",
                   "320x240x24", nullptr);
            std::_Exit(1);
        }
        close(ends[1]);
        char number[16]{};
        if (read(ends[0], number, sizeof number - 1) <= 0) throw std::runtime_error("Xvfb does not start");
        setenv("DISPLAY", fmt::format(":{}", std::atoi(number)).c_str(), 1);
        setenv("SDL_VIDEO_X11_XINPUT2", "0", 1);             // with it, SDL 3.2 hears nothing that a test sends
        setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", 1);  // a search for one leaks
    }
    ~XServer() {
        kill(process, SIGTERM);
        waitpid(process, nullptr, 0);
    }

private:
    pid_t process = 0;
};
