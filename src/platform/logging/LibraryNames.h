#pragma once

#include <log4cxx/appenderskeleton.h>

/// Our appenders stand here, since the logging library's class macros expect its names to be in sight.
namespace game::appenders {

using namespace log4cxx;

}  // namespace game::appenders
