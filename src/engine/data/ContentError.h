#pragma once

#include <stdexcept>
#include <string>

namespace engine {

/// A mistake in authored content. Its text leads from the file to the mistake: "file: object: field: problem".
class ContentError : public std::runtime_error {
public:
    explicit ContentError(const std::string& problem) : std::runtime_error(problem) {}
    ContentError(const std::string& place, const std::string& problem) : std::runtime_error(place + ": " + problem) {}
};

/// Runs the action; whatever it throws comes out as a `ContentError` with the place in front.
template <class Action>
decltype(auto) At(const std::string& place, Action&& action) {
    try {
        return action();
    } catch (const std::exception& exception) {
        throw ContentError(place, exception.what());
    }
}

}  // namespace engine
