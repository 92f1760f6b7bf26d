#pragma once

#include <filesystem>
#include <vector>

#include "platform/logging/LibraryNames.h"

namespace game::appenders {

/// Keeps every log event in memory, to be written to a file when somebody asks.
class SaveOnRequestAppender : public AppenderSkeleton {
public:
    DECLARE_LOG4CXX_OBJECT(SaveOnRequestAppender)
    BEGIN_LOG4CXX_CAST_MAP()
    LOG4CXX_CAST_ENTRY(SaveOnRequestAppender)
    LOG4CXX_CAST_ENTRY_CHAIN(AppenderSkeleton)
    END_LOG4CXX_CAST_MAP()

    /// Creates or replaces the file; the events stay. Throws when it cannot.
    void SaveToFile(const std::filesystem::path& path) const;
    /// Each event as its layout writes it, oldest first.
    std::vector<std::string> Rendered() const;
    void Clear() { events.clear(); }

    bool requiresLayout() const override { return true; }
    void close() override {}

protected:
    void append(const spi::LoggingEventPtr& event, helpers::Pool&) override { events.push_back(event); }

private:
    std::vector<spi::LoggingEventPtr> events;
};

}  // namespace game::appenders
