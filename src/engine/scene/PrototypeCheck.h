#pragma once

namespace engine {

class GameObject;

/// Has the content check show every object of every template and scene to a function, which throws what is wrong.
bool RegisterPrototypeCheck(void (*checkObject)(const GameObject&));

/// For such a check: of a reference that its class may leave empty, but that this use of the class follows.
void RequireReference(bool isGiven, const char* className, const char* field);

}  // namespace engine
