#pragma once

namespace engine {

class GameObject;

/// Has the content check show every object of every template and scene to a function, which throws what is wrong.
bool RegisterPrototypeCheck(void (*checkObject)(const GameObject&));

/// For such a check: throws for an empty reference that the class allows, but this use of the class does not.
void RequireReference(bool isGiven, const char* className, const char* field);

}  // namespace engine
