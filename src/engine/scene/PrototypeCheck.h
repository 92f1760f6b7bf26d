#pragma once

namespace engine {

class GameObject;

/// Has the content check show every object of every template and scene to a function, which throws what is wrong.
bool RegisterPrototypeCheck(void (*checkObject)(const GameObject&));

}  // namespace engine
