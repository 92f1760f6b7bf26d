#pragma once

#include <deque>
#include <map>

#include "platform/services/IOnlinePlatform.h"

namespace game {

/// Online services that live in memory, for tests and for looking at the leaderboard's page.
class MemoryOnlinePlatform : public IOnlinePlatform {
public:
    static constexpr std::uint64_t OWN_ID = 0;

    int Latency = 0;      ///< calls of `RunCallbacks` that pass before an answer
    Failure FailsWith;    ///< the answer to every call that is made while it is set
    bool Throws = false;  ///< from every call
    /// "write NAME SCORE", "read NAME" and "friends NAME", in the order asked.
    std::vector<std::string> Calls;

    /// Spreads so many strangers evenly below that score. Every ninetieth is a friend.
    void AddPlayers(const std::string& leaderboard, int count, std::int64_t bestScore);

    void StartAsync() override;
    bool IsInitialized() const override { return isInitialized; }
    void GetLoggedInUser(std::function<void(const Failure&, const User&)> onComplete) override;
    void WriteEntry(const std::string& leaderboard, std::int64_t score,
                    std::function<void(const Failure&)> onComplete) override;
    void GetEntries(const std::string& leaderboard, int maxCount, bool friendsOnly,
                    std::function<void(const Failure&, const EntryList&)> onComplete) override;
    void RunCallbacks() override;

private:
    struct Answer {
        int Due;
        std::function<void()> Give;
    };

    void AnswerLater(std::function<void(const Failure&)> answer);
    EntryList Window(const std::string& leaderboard, int maxCount, bool friendsOnly);

    bool isInitialized = false;
    int now = 0;
    std::deque<Answer> answers;
    std::map<std::string, std::map<std::uint64_t, std::int64_t>> scores;  ///< by leaderboard and player
};

}  // namespace game
