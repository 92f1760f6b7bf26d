#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

#include "engine/math/Math.h"

namespace game {

/// A pose in the world, at one physics step.
struct TransformTick {
    engine::Vec3 Position{0};
    engine::Quat Rotation = engine::NO_ROTATION;
};

/// The path of one object.
struct DemoRecorderData {
    enum class DataTypeEnum { HMD };
    BOOST_DESCRIBE_NESTED_ENUM(DataTypeEnum, HMD)

    DataTypeEnum DataType = DataTypeEnum::HMD;
    int InitialTick = 0;  ///< the manager's, when the first of its own was taken
    std::vector<TransformTick> Ticks;
};

/// A bomb that is always the same, the objects to follow through it, and their paths once they are recorded.
struct DemoProject {
    struct Target {
        DemoRecorderData::DataTypeEnum DataType = DemoRecorderData::DataTypeEnum::HMD;
        std::string ObjectName;  ///< a name, or the end of a path

        BOOST_DESCRIBE_CLASS(Target, (), (DataType, ObjectName), (), ())
    };

    std::string File;  ///< of the recording, below the data folder
    std::string Mission;
    int Seed = 0;
    std::vector<Target> Targets;

    std::vector<DemoRecorderData> Data;
    float SecondsPerTick = 0;  ///< each device has its own physics step

    /// Of the longest path.
    int GetNumTicks() const;
    /// Takes the paths from the file, with the mission and the seed that they belong to. Without one, nothing changes.
    void Load();
    void Save() const;

    BOOST_DESCRIBE_CLASS(DemoProject, (), (File, Mission, Seed, Targets), (), ())
};

}  // namespace game
