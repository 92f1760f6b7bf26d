#pragma once

#include "engine/text/Text.h"

namespace game {

/// Gives a group of texts the largest size at which every one of them fits its box, in whatever language.
class FontSizeMatcher : public engine::Component {
public:
    float MinSize = 0;
    float MaxSize = 0;
    std::vector<engine::Ptr<engine::Text>> TextGroup;

    void MatchMinimumFontSize();

private:
    void OnCreated() override;
    void OnStarted() override { MatchMinimumFontSize(); }

    BOOST_DESCRIBE_CLASS(FontSizeMatcher, (engine::Component), (MinSize, MaxSize, TextGroup), (), ())
};

}  // namespace game
