#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace game {

/// What `ServicesOculus` needs of a headset maker's online services. Any call may throw. Each that does not is
/// completed once, inside a later `RunCallbacks`.
class IOnlinePlatform {
public:
    static constexpr int ERROR_NO_INTERNET = 3;

    struct Error {
        int Code = 0;
        std::string Message;
    };
    struct User {
        std::uint64_t ID = 0;
        std::string DisplayID;
    };
    struct Entry {
        int Rank = 0;
        std::int64_t Score = 0;
        User Player;
    };
    struct EntryList {
        std::vector<Entry> Entries;
        int TotalCount = 0;  ///< of all that pass the filter
    };
    using Failure = std::optional<Error>;

    virtual ~IOnlinePlatform() = default;

    virtual void StartAsync() = 0;
    virtual bool IsInitialized() const = 0;
    virtual void GetLoggedInUser(std::function<void(const Failure&, const User&)> onComplete) = 0;
    /// A better score of the user's stays, and the call succeeds all the same.
    virtual void WriteEntry(const std::string& leaderboard, std::int64_t score,
                            std::function<void(const Failure&)> onComplete) = 0;
    /// Centred on the user.
    virtual void GetEntries(const std::string& leaderboard, int maxCount, bool friendsOnly,
                            std::function<void(const Failure&, const EntryList&)> onComplete) = 0;
    virtual void RunCallbacks() = 0;
};

}  // namespace game
