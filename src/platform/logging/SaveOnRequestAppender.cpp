#include "platform/logging/SaveOnRequestAppender.h"

#include <fstream>

namespace game::appenders {

IMPLEMENT_LOG4CXX_OBJECT(SaveOnRequestAppender)

void SaveOnRequestAppender::SaveToFile(const std::filesystem::path& path) const {
    helpers::Pool pool;
    LogString text;
    for (const auto& event : events) getLayout()->format(text, event, pool);

    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    if (!(file << text).flush()) throw std::runtime_error("Could not write " + path.string());
}

}  // namespace game::appenders
