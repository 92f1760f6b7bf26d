#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Lends services, which are no component, a place to run tasks.
class ServiceWorker : public engine::Component {
public:
    void RunServiceRequest(engine::Task request) { StartTask(std::move(request)); }
};

}  // namespace game
