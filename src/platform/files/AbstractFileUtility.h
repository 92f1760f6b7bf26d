#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/data/TypeOf.h"

namespace game {

/// Gets what was read, or none when the file is missing or damaged.
template <class T>
using LoadComplete = std::function<void(std::optional<T> result)>;
using SaveComplete = std::function<void(bool success)>;

/// The store through which every save file passes. It reports through callbacks, so that a platform whose storage
/// answers later fits behind it; nothing throws out of it. A path is taken below the persistent data folder when
/// `usePersistentDataPath` is set, and else as it is.
class AbstractFileUtility {
public:
    static AbstractFileUtility& Instance();
    virtual ~AbstractFileUtility() = default;

    virtual void Initialize() = 0;
    virtual bool IsInitialized() const { return true; }

    template <class T>
    void LoadFile(const std::string& path, bool usePersistentDataPath, LoadComplete<T> onComplete) {
        const auto value = std::make_shared<T>();
        LoadValue(path, engine::TypeOf<T>(), value.get(), usePersistentDataPath, [value, onComplete](bool success) {
            if (onComplete) onComplete(success ? std::optional(std::move(*value)) : std::nullopt);
        });
    }

    template <class T>
    void Save(const std::string& path, const T& obj, bool usePersistentDataPath, SaveComplete onComplete = {}) {
        SaveValue(path, engine::TypeOf<T>(), &obj, usePersistentDataPath, std::move(onComplete));
    }

    /// Reads one of the player's files into `settings`. Without a good file they become the defaults, which are saved.
    /// Settings that are marked as changed are newer than the file, and stay when they can't be saved now either.
    template <class T>
    void LoadOrCreate(const std::string& path, T& settings, bool& saveRequired, std::function<void()> onComplete) {
        SaveIfRequired(path, settings, saveRequired);
        if (saveRequired) return onComplete();
        LoadFile<T>(path, true, [this, path, &settings, onComplete](std::optional<T> loaded) {
            settings = loaded.value_or(T());
            if (loaded) return onComplete();
            Save(path, settings, true, [onComplete](bool) { onComplete(); });
        });
    }

    /// Saves one of the player's files if it is marked as changed. A failure leaves it marked for the next time.
    template <class T>
    void SaveIfRequired(const std::string& path, const T& obj, bool& saveRequired) {
        if (!std::exchange(saveRequired, false)) return;
        Save(path, obj, true, [&saveRequired](bool success) { saveRequired |= !success; });
    }

private:
    /// `value` lives for as long as `onComplete`.
    virtual void LoadValue(const std::string& path, const engine::Type& type, void* value, bool usePersistentDataPath,
                           std::function<void(bool success)> onComplete) = 0;
    /// `value` lives for the length of the call.
    virtual void SaveValue(const std::string& path, const engine::Type& type, const void* value,
                           bool usePersistentDataPath, SaveComplete onComplete) = 0;
};

}  // namespace game
