#include "engine/math/Math.h"

#include <algorithm>
#include <cmath>

namespace engine {

float InverseLerp(float a, float b, float value) {
    return a == b ? 0 : Clamp01((value - a) / (b - a));
}

bool Approximately(float a, float b) {
    return std::abs(a - b) <= 1e-6f * std::max(std::abs(a), std::abs(b));
}

float Repeat(float value, float length) {
    const float wrapped = value - std::floor(value / length) * length;
    return wrapped >= 0 && wrapped < length ? wrapped : 0;
}

float PingPong(float value, float length) {
    return length - std::abs(Repeat(value, 2 * length) - length);
}

float DeltaAngle(float from, float to) {
    const float turn = Repeat(to - from, 360);
    return turn > 180 ? turn - 360 : turn;
}

float LerpAngle(float from, float to, float t) {
    return from + DeltaAngle(from, to) * Clamp01(t);
}

float SmoothStep(float from, float to, float t) {
    return Lerp(from, to, glm::smoothstep(0.0f, 1.0f, t));
}

float MoveTowards(float from, float to, float largestStep) {
    return std::abs(to - from) <= largestStep ? to : from + glm::sign(to - from) * largestStep;
}

Vec3 MoveTowards(Vec3 from, Vec3 to, float largestStep) {
    return glm::distance(from, to) <= largestStep ? to : from + Normalized(to - from) * largestStep;
}

Vec3 Normalized(Vec3 vector) {
    const float length = glm::length(vector);
    return length > 1e-6f ? vector / length : Vec3(0);
}

float Angle(Vec3 a, Vec3 b) {
    return glm::degrees(std::atan2(glm::length(glm::cross(a, b)), glm::dot(a, b)));
}

Quat Euler(Vec3 degrees) {
    const Vec3 turn = glm::radians(degrees);
    return glm::angleAxis(turn.y, UP) * glm::angleAxis(turn.x, RIGHT) * glm::angleAxis(turn.z, FORWARD);
}

Quat Euler(float x, float y, float z) {
    return Euler({x, y, z});
}

Vec3 EulerAngles(Quat rotation) {
    const glm::dmat3 axes = glm::mat3_cast(glm::normalize(glm::dquat(rotation)));
    const double level = std::hypot(axes[2].x, axes[2].z);
    glm::dvec3 turn(std::atan2(-axes[2].y, level), std::atan2(axes[2].x, axes[2].z), std::atan2(axes[0].y, axes[1].y));
    // Looking straight up or down, y and z turn about the same axis: y takes it all.
    if (level < 1e-5) turn = {turn.x, std::atan2(-axes[0].z, axes[0].x), 0};
    const Vec3 degrees = glm::degrees(turn);
    return {Repeat(degrees.x, 360), Repeat(degrees.y, 360), Repeat(degrees.z, 360)};
}

Quat AngleAxis(float degrees, Vec3 axis) {
    axis = Normalized(axis);
    return axis == Vec3(0) ? NO_ROTATION : glm::angleAxis(glm::radians(degrees), axis);
}

Quat LookRotation(Vec3 forward, Vec3 up) {
    forward = Normalized(forward);
    if (forward == Vec3(0)) return NO_ROTATION;
    Vec3 right = Normalized(glm::cross(up, forward));
    if (right == Vec3(0)) right = std::abs(forward.y) > 0.9f ? RIGHT : Normalized(glm::cross(UP, forward));
    right = Normalized(right - forward * glm::dot(right, forward));
    return glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward));
}

Quat Slerp(Quat from, Quat to, float t) {
    return t >= 1 ? to : glm::normalize(glm::slerp(from, to, Clamp01(t)));
}

float Angle(Quat a, Quat b) {
    const Quat between = glm::conjugate(a) * b;
    return glm::degrees(2 * std::atan2(glm::length(Vec3(between.x, between.y, between.z)), std::abs(between.w)));
}

}  // namespace engine
