#pragma once

#include <boost/describe/class.hpp>

#include "engine/scene/Event.h"
#include "engine/scene/GameObject.h"
#include "engine/time/Task.h"

namespace engine {

/// A piece of behaviour or data on a scene object. A subclass lists its authored fields in BOOST_DESCRIBE_CLASS,
/// names itself in ENGINE_REGISTER, and overrides the hooks that it needs. An exception that leaves a hook becomes an
/// error in the log. The constructor also runs for prototypes, so it only sets defaults.
class Component : public Object {
public:
    /// The object that this component is on.
    GameObject& Owner() const { return *owner; }
    const std::string& Name() const { return owner->Name; }
    /// The description of its class; none for a class that is not registered.
    const Type* Class() const { return type; }
    /// Class and object, for messages.
    std::string Describe() const;

    bool IsEnabled() const { return isEnabled; }
    /// A disabled component takes no steps; its tasks go on.
    void SetEnabled(bool enabled);
    /// True between `OnEnabled` and `OnDisabled`.
    bool IsActiveAndEnabled() const { return isRunning; }

    /// Runs the task to its first wait. It ends when the object is deactivated; on an inactive one it never begins.
    TaskHandle StartTask(Task task);
    /// The same for a lambda, whose captures are kept for as long as the task.
    TaskHandle StartTask(std::function<Task()> task);
    void StopAllTasks();
    /// Calls a described method by its name, and starts it as a task if it is one. Throws when there is none.
    TaskHandle Invoke(std::string_view method, const std::any& argument = {});

    template <class T>
    T* GetComponent() const {
        return owner->GetComponent<T>();
    }
    /// The same for one that must be there: throws the names of the object and of the class that it lacks.
    template <class T>
    T& NeedComponent() const {
        if (T* found = GetComponent<T>()) return *found;
        ThrowMissing(typeid(T));
    }
    template <class T>
    T* GetComponentInChildren(Search search = Search::ActiveOnly) const {
        return owner->GetComponentInChildren<T>(search);
    }
    template <class T>
    std::vector<T*> GetComponentsInChildren(Search search = Search::ActiveOnly) const {
        return owner->GetComponentsInChildren<T>(search);
    }
    template <class T>
    T* GetComponentInParent() const {
        return owner->GetComponentInParent<T>();
    }
    template <class T>
    T& NeedComponentInChildren(Search search = Search::ActiveOnly) const {
        return owner->NeedComponentInChildren<T>(search);
    }
    template <class T>
    T& NeedComponentInParent() const {
        return owner->NeedComponentInParent<T>();
    }

protected:
    /// Once, when the object is first active, also for a disabled component.
    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    /// Once, at the beginning of a frame: after it was first enabled, and before its first step.
    virtual void OnStarted() {}
    virtual void OnDisabled() {}
    /// At the end of the frame in which it was destroyed, if it was ever created. Its handles are good once more.
    virtual void OnDestroyed() {}
    /// Whether it starts after the other components of its object, wherever it stands among them.
    virtual bool StartsLast() const { return false; }

private:
    friend class Cloner;
    friend class GameObject;
    friend class World;

    enum StepKind { STEP, LATE_STEP, PHYSICS_STEP, STEP_KINDS };

    // These three note that they were not overridden, and the component is then no longer asked.
    virtual void OnStep() { takesStep[STEP] = false; }
    virtual void OnLateStep() { takesStep[LATE_STEP] = false; }
    virtual void OnPhysicsStep() { takesStep[PHYSICS_STEP] = false; }

    [[noreturn]] void ThrowMissing(const std::type_info& wanted) const;
    /// Runs the hooks that are due after a change of its own or its object's state.
    void Refresh();
    void RunHook(void (Component::*hook)());

    GameObject* owner = nullptr;
    const Type* type = nullptr;
    bool isEnabled = true;
    bool isCreated = false;
    bool isRunning = false;
    bool isStartArranged = false;
    bool isBeingDestroyed = false;
    bool hasTasks = false;
    bool takesStep[STEP_KINDS] = {true, true, true};

    BOOST_DESCRIBE_CLASS(Component, (), (), (), ())
};

}  // namespace engine
