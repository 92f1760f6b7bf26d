#pragma once

#include "engine/text/Text.h"
#include "menus/results/ResultPage.h"

namespace game {

/// The result of a bomb that was made to measure, with the settings that it was made from.
class ResultFreeplayPage : public ResultPage {
public:
    engine::Ptr<engine::Text> FreeplayTime;
    engine::Ptr<engine::Text> FreeplayModules;
    engine::Ptr<engine::Text> FreeplayNeedy;
    engine::Ptr<engine::Text> FreeplayHardcore;

private:
    void ShowFacts(const GameRecord& record) override;

    BOOST_DESCRIBE_CLASS(ResultFreeplayPage, (ResultPage),
                         (FreeplayTime, FreeplayModules, FreeplayNeedy, FreeplayHardcore), (), ())
};

class ResultFreeplayDefusedPage : public ResultFreeplayPage {
    BOOST_DESCRIBE_CLASS(ResultFreeplayDefusedPage, (ResultFreeplayPage), (), (), ())
};

class ResultFreeplayExplodedPage : public ResultFreeplayPage {
    BOOST_DESCRIBE_CLASS(ResultFreeplayExplodedPage, (ResultFreeplayPage), (), (), ())
};

}  // namespace game
