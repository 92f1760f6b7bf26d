#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>

namespace engine {

/// The system's way of handing a file to somebody else.
class ShareSheet {
public:
    struct Offer {
        std::string Subject;  ///< of a message that carries it
        std::string Title;    ///< of the sheet
        std::filesystem::path File;
    };

    /// A machine without a share sheet opens the file on the `Desktop`, to be printed or sent from there.
    static ShareSheet& Instance();
    static void SetInstance(std::unique_ptr<ShareSheet> sheet);

    virtual ~ShareSheet() = default;
    /// `onFailure` is called, perhaps frames later, when nothing takes the file.
    virtual void Share(const Offer& offer, std::function<void()> onFailure) = 0;
};

}  // namespace engine
