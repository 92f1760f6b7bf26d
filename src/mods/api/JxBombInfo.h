#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Tells a mod about the bomb in play. Of several bombs it answers for the first, so a module on another goes by the
/// first one's fixtures; `OnBombSolved` and `OnBombExploded` tell of each.
class JxBombInfo : public engine::Component {
public:
    using Texts = std::vector<std::string>;
    using GetTimeHandler = engine::Event<float()>;
    using GetFormattedTimeHandler = engine::Event<std::string()>;
    using GetStrikesHandler = engine::Event<int()>;
    using GetModuleNamesHandler = engine::Event<Texts()>;
    using GetSolvableModuleNamesHandler = engine::Event<Texts()>;
    using GetSolvedModuleNamesHandler = engine::Event<Texts()>;
    using GetModuleIDsHandler = engine::Event<Texts()>;
    using GetSolvableModuleIDsHandler = engine::Event<Texts()>;
    using GetSolvedModuleIDsHandler = engine::Event<Texts()>;
    using GetWidgetQueryResponsesHandler =
        engine::Event<Texts(const std::string& queryKey, const std::string& queryInfo)>;
    using JxIsBombPresent = engine::Event<bool()>;
    using JxBombSolvedDelegate = engine::Event<void()>;

    /// Answered with {"serial":"AB3DE7"}.
    static constexpr const char* QUERYKEY_GET_SERIAL_NUMBER = "serial";
    /// Answered by each holder with {"numbatteries":2}.
    static constexpr const char* QUERYKEY_GET_BATTERIES = "batteries";
    /// Answered by each indicator with {"label":"FRK","on":"True"}.
    static constexpr const char* QUERYKEY_GET_INDICATOR = "indicator";
    /// Answered by each plate with {"presentPorts":["DVI","RJ45"]}.
    static constexpr const char* QUERYKEY_GET_PORTS = "ports";

    // Filled by the game.
    GetTimeHandler TimeHandler;
    GetFormattedTimeHandler FormattedTimeHandler;
    GetStrikesHandler StrikesHandler;
    GetModuleNamesHandler ModuleNamesHandler;
    GetSolvableModuleNamesHandler SolvableModuleNamesHandler;
    GetSolvedModuleNamesHandler SolvedModuleNamesHandler;
    GetModuleIDsHandler ModuleIDsHandler;
    GetSolvableModuleIDsHandler SolvableModuleIDsHandler;
    GetSolvedModuleIDsHandler SolvedModuleIDsHandler;
    GetWidgetQueryResponsesHandler WidgetQueryResponsesHandler;
    JxIsBombPresent IsBombPresentHandler;

    JxBombSolvedDelegate OnBombSolved;
    JxBombSolvedDelegate OnBombExploded;

    /// Seconds left.
    float GetTime() const { return TimeHandler(); }
    std::string GetFormattedTime() const { return FormattedTimeHandler(); }
    /// -1 without a game.
    int GetStrikes() const { return StrikesHandler ? StrikesHandler() : -1; }
    Texts GetModuleNames() const { return ModuleNamesHandler(); }
    Texts GetSolvableModuleNames() const { return SolvableModuleNamesHandler(); }
    Texts GetSolvedModuleNames() const { return SolvedModuleNamesHandler(); }
    Texts GetModuleIDs() const { return ModuleIDsHandler(); }
    Texts GetSolvableModuleIDs() const { return SolvableModuleIDsHandler(); }
    Texts GetSolvedModuleIDs() const { return SolvedModuleIDsHandler(); }
    /// The JSON answers of the widgets that know the key.
    Texts QueryWidgets(const std::string& queryKey, const std::string& queryInfo) const {
        return WidgetQueryResponsesHandler(queryKey, queryInfo);
    }
    bool IsBombPresent() const { return IsBombPresentHandler(); }

    BOOST_DESCRIBE_CLASS(JxBombInfo, (engine::Component), (), (), ())
};

}  // namespace game
