/*
 * Writes an edition as one line of labelled fields for logs and fault messages.
 */
#include "rules/ManualMetaData.h"

#include <fmt/format.h>

namespace game {

std::string ManualMetaData::ToString() const {
    return fmt::format("LanguageCode: {0}, ManualVersion: {1}, Seed: {2}, Revision: {3}", LanguageCode, ManualVersion,
                       Seed, Revision);
}

}  // namespace game
