#pragma once

#include <boost/describe/class.hpp>
#include <string>

namespace game {

/// One edition of the manual.
struct ManualMetaData {
    std::string ManualVersion;
    /// Three digits that only the manual's title page shows. Never put it into a log or a message.
    std::string LockCode;
    std::string LanguageCode;
    int Seed = 0;
    /// The current edition of its language.
    bool IsValid = false;
    bool IsBeta = true;
    std::string Revision;

    /// Without the lock code.
    std::string ToString() const;

    BOOST_DESCRIBE_CLASS(ManualMetaData, (), (ManualVersion, LockCode, LanguageCode, Seed, IsValid, IsBeta, Revision),
                         (), ())
};

}  // namespace game
