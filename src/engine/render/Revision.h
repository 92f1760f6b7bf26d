#pragma once

#include <atomic>
#include <cstdint>
#include <memory>

namespace engine {

/// Tells the graphics device which asset it has before it, and whether its own copy is still good. A copy of an asset
/// is another asset.
class Revision {
public:
    Revision() = default;
    Revision(const Revision&) {}
    Revision& operator=(const Revision&) {
        Advance();
        return *this;
    }

    std::uint64_t Identity() const { return identity; }
    /// Never 0, and never the same for two assets.
    std::uint64_t Number() const { return number; }
    void Advance() { number = ++last; }
    /// Expires with the asset.
    std::weak_ptr<void> Life() const { return life ? life : life = std::make_shared<char>(); }

private:
    static inline std::atomic<std::uint64_t> last = 0;  ///< workers make assets too

    std::uint64_t identity = ++last;
    std::uint64_t number = identity;
    mutable std::shared_ptr<char> life;
};

}  // namespace engine
