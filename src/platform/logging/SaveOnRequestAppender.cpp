#include "platform/logging/SaveOnRequestAppender.h"

#include <fstream>

namespace game::appenders {

IMPLEMENT_LOG4CXX_OBJECT(SaveOnRequestAppender)

std::vector<std::string> SaveOnRequestAppender::Rendered() const {
    helpers::Pool pool;
    std::vector<std::string> lines;
    for (const auto& event : events) getLayout()->format(lines.emplace_back(), event, pool);
    return lines;
}

void SaveOnRequestAppender::SaveToFile(const std::filesystem::path& path) const {
    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    for (const std::string& line : Rendered()) file << line;
    if (!file.flush()) throw std::runtime_error("Could not write " + path.string());
}

}  // namespace game::appenders
