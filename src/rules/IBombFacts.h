#pragma once

#include <string>

namespace game {

/// What the rules read on the outside of a bomb. A bomb's widgets answer it in play.
class IBombFacts {
public:
    virtual ~IBombFacts() = default;

    virtual std::string GetSerialNumber() const = 0;
    virtual int GetTotalBatteries() const = 0;
    virtual bool HasLitIndicator(const std::string& label) const = 0;
    virtual bool HasParallelPort() const = 0;
};

}  // namespace game
