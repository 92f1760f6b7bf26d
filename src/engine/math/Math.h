#pragma once

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

// Space: metres and degrees; x right, y up, z forward (left-handed). Euler angles turn about z, then x, then y.

namespace engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;

inline constexpr Vec3 RIGHT{1, 0, 0};
inline constexpr Vec3 UP{0, 1, 0};
inline constexpr Vec3 FORWARD{0, 0, 1};
inline constexpr Quat NO_ROTATION{1, 0, 0, 0};

constexpr float Clamp01(float value) {
    return value < 0 ? 0 : value > 1 ? 1 : value;
}

/// Between a and b, with t held to 0 ... 1; exactly b at 1.
template <class T>
constexpr T Lerp(const T& a, const T& b, float t) {
    return t >= 1 ? b : a + (b - a) * Clamp01(t);
}

/// Where the value lies between a and b, from 0 to 1; 0 when they are equal.
float InverseLerp(float a, float b, float value);
/// Equal but for rounding.
bool Approximately(float a, float b);
/// The value wrapped into 0 <= result < length.
float Repeat(float value, float length);
/// The value running up to the length and back.
float PingPong(float value, float length);
/// The shortest turn between two angles, from -180 to 180.
float DeltaAngle(float from, float to);
float LerpAngle(float from, float to, float t);
float SmoothStep(float from, float to, float t);
float MoveTowards(float from, float to, float largestStep);
Vec3 MoveTowards(Vec3 from, Vec3 to, float largestStep);
/// The direction of a vector; zero for one too short to have any.
Vec3 Normalized(Vec3 vector);
float Angle(Vec3 a, Vec3 b);

Quat Euler(Vec3 degrees);
Quat Euler(float x, float y, float z);
/// The Euler angles of a rotation, each from 0 up to 360.
Vec3 EulerAngles(Quat rotation);
Quat AngleAxis(float degrees, Vec3 axis);
/// The rotation whose z points along forward and whose y is as near to up as it can be.
Quat LookRotation(Vec3 forward, Vec3 up = UP);
/// Along the shorter arc, with t held to 0 ... 1.
Quat Slerp(Quat from, Quat to, float t);
float Angle(Quat a, Quat b);

}  // namespace engine
