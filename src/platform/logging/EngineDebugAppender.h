#pragma once

#include "platform/logging/LibraryNames.h"

namespace game::appenders {

/// Writes log events to the engine's console, by level. Its layout must begin each line with "[".
class EngineDebugAppender : public AppenderSkeleton {
public:
    DECLARE_LOG4CXX_OBJECT(EngineDebugAppender)
    BEGIN_LOG4CXX_CAST_MAP()
    LOG4CXX_CAST_ENTRY(EngineDebugAppender)
    LOG4CXX_CAST_ENTRY_CHAIN(AppenderSkeleton)
    END_LOG4CXX_CAST_MAP()

    /// The first error of the run.
    static inline bool HasLoggedError = false;
    static inline std::string LoggedError;

    bool requiresLayout() const override { return true; }
    void close() override {}

protected:
    void append(const spi::LoggingEventPtr& event, helpers::Pool& pool) override;
};

}  // namespace game::appenders
