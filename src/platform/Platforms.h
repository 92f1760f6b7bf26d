#pragma once

#include <array>
#include <memory>
#include <string>

namespace game {

class AbstractPlatformUtil;

/// The devices that `--device` names.
class Platforms {
public:
    /// All but "headset" run on any machine.
    static constexpr std::array DEVICES = {"desktop",  "headset", "phone",  "gearvr", "go",
                                           "daydream", "quest",   "quest2", "oculus", "steamvr"};

    /// The platform object of one, with its headset connected if it is a PC's. Throws for a name that is none, and
    /// when the real headset can't be had.
    static std::unique_ptr<AbstractPlatformUtil> Create(const std::string& device, bool verifiesManual = false);
};

}  // namespace game
