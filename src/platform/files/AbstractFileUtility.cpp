#include "platform/files/AbstractFileUtility.h"

#include "platform/files/FileUtilityHelper.h"

namespace game {
namespace {

/// The store of every platform with an ordinary file system. It completes inside the call.
class PCFileUtility : public AbstractFileUtility {
    void Initialize() override {}

    void LoadValue(const std::string& path, const engine::Type& type, void* value, bool usePersistentDataPath,
                   std::function<void(bool)> onComplete) override {
        onComplete(FileUtilityHelper::LoadFile(path, type, value, usePersistentDataPath));
    }

    void SaveValue(const std::string& path, const engine::Type& type, const void* value, bool usePersistentDataPath,
                   SaveComplete onComplete) override {
        const bool success = FileUtilityHelper::Save(path, type, value, usePersistentDataPath);
        if (onComplete) onComplete(success);
    }
};

}  // namespace

AbstractFileUtility& AbstractFileUtility::Instance() {
    static PCFileUtility instance;
    return instance;
}

}  // namespace game
