#pragma once

#include <memory>
#include <string>

namespace game {

class AbstractPlatformUtil;

/// The devices that `--device` names.
class Platforms {
public:
    /// The platform object of one, with its headset connected if it is a PC's. Throws for a name that is none, and
    /// when the real headset can't be had.
    static std::unique_ptr<AbstractPlatformUtil> Create(const std::string& device, bool verifiesManual = false);
};

}  // namespace game
