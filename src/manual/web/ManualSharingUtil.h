#pragma once

#include <string>

namespace game {

/// Hands the PDF of the current language and edition to the system, to be printed or sent to the experts.
class ManualSharingUtil {
public:
    /// Somebody reads what the game prints.
    static inline bool HasTerminal = false;

    /// Not at a stand, whose visitors would be left in whatever opens it.
    static bool IsOffered();
    /// What is shared is a copy among the player's files, made anew when the game has another one. Where nothing takes
    /// it, a notice tells its place.
    static void CallNativeShareForManualPDF();
    /// Where the manual's pages are missing, since they could not be printed, a notice tells the place of its web page.
    /// Says whether it does.
    static bool TellWebPageUnlessPrinted();
    /// Prints the address of the current language's web page, if there is one and it is not the one printed last.
    static void TellTerminal();

    /// Below the packaged files, and below the player's.
    static std::string GetCodexaFolder();
    /// The file's name in that folder.
    static std::string GetManualFilepath();
    /// Below the packaged files.
    static std::string GetWebPageFilepath();
};

}  // namespace game
