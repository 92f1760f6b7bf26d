#include "devtools/leaderboard/MemoryOnlinePlatform.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

namespace game {
namespace {

constexpr std::uint64_t ONE_FRIEND_IN = 90;

IOnlinePlatform::User PlayerWith(std::uint64_t id) {
    constexpr std::array NAMES = {"Fuse",   "harbour_cat", "Zoë",   "SteadyHandsMcAllister",
                                  "<b>old", "Tick Tock",   "Матрос"};
    if (id == MemoryOnlinePlatform::OWN_ID) return {id, "Night Shift"};
    return {id, fmt::format("{}{}", NAMES[id % NAMES.size()], id)};
}

}  // namespace

void MemoryOnlinePlatform::AddPlayers(const std::string& leaderboard, int count, std::int64_t bestScore) {
    for (int i = 0; i < count; ++i) scores[leaderboard][i + 1] = bestScore - bestScore * i / count;
}

void MemoryOnlinePlatform::StartAsync() {
    AnswerLater([this](const Failure& failure) { isInitialized = !failure; });
}

void MemoryOnlinePlatform::GetLoggedInUser(std::function<void(const Failure&, const User&)> onComplete) {
    AnswerLater([onComplete](const Failure& failure) { onComplete(failure, PlayerWith(OWN_ID)); });
}

void MemoryOnlinePlatform::WriteEntry(const std::string& leaderboard, std::int64_t score,
                                      std::function<void(const Failure&)> onComplete) {
    Calls.push_back(fmt::format("write {} {}", leaderboard, score));
    AnswerLater([this, leaderboard, score, onComplete](const Failure& failure) {
        if (!failure) {
            std::int64_t& own = scores[leaderboard][OWN_ID];
            own = std::max(own, score);
        }
        onComplete(failure);
    });
}

void MemoryOnlinePlatform::GetEntries(const std::string& leaderboard, int maxCount, bool friendsOnly,
                                      std::function<void(const Failure&, const EntryList&)> onComplete) {
    Calls.push_back((friendsOnly ? "friends " : "read ") + leaderboard);
    AnswerLater([this, leaderboard, maxCount, friendsOnly, onComplete](const Failure& failure) {
        onComplete(failure, failure ? EntryList() : Window(leaderboard, maxCount, friendsOnly));
    });
}

IOnlinePlatform::EntryList MemoryOnlinePlatform::Window(const std::string& leaderboard, int maxCount,
                                                        bool friendsOnly) {
    std::vector<Entry> all;
    for (const auto& [id, score] : scores[leaderboard]) all.push_back({0, score, PlayerWith(id)});
    std::ranges::stable_sort(all, std::greater(), &Entry::Score);
    int rank = 0;
    for (Entry& entry : all) entry.Rank = ++rank;
    if (friendsOnly) std::erase_if(all, [](const Entry& entry) { return entry.Player.ID % ONE_FRIEND_IN != 0; });

    const int count = static_cast<int>(all.size());
    const auto own = std::ranges::find_if(all, [](const Entry& entry) { return entry.Player.ID == OWN_ID; });
    const int first = own == all.end() ? 0 : std::max(static_cast<int>(own - all.begin()) - maxCount / 2, 0);
    return {{all.begin() + first, all.begin() + std::min(first + maxCount, count)}, count};
}

void MemoryOnlinePlatform::AnswerLater(std::function<void(const Failure&)> answer) {
    if (Throws) throw std::runtime_error("The platform is out of order.");
    answers.push_back({now + Latency + 1, [answer = std::move(answer), failure = FailsWith] { answer(failure); }});
}

void MemoryOnlinePlatform::RunCallbacks() {
    ++now;
    while (!answers.empty() && answers.front().Due <= now) {
        const Answer answer = std::move(answers.front());
        answers.pop_front();
        answer.Give();
    }
}

}  // namespace game
