#pragma once

#include <boost/describe/enum.hpp>
#include <optional>

namespace engine {

/// Low and Medium reckon light by vertex, High by pixel and with grain; Medium and High smooth the edges.
BOOST_DEFINE_ENUM_CLASS(QualityLevel, Low, Medium, High)

/// How much work goes into a picture. It can change between any two frames.
class Quality {
public:
    /// Left open, it is High; in a window without a graphics card, the `LevelChooser` decides.
    static inline std::optional<QualityLevel> Level;
    /// Samples of each pixel at the levels that smooth the edges.
    static inline int SmoothSamples = 4;
    /// Samples of each pixel, in place of the level's.
    static inline std::optional<int> Samples;
};

}  // namespace engine
