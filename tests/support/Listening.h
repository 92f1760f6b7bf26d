#pragma once

#include <algorithm>
#include <cmath>
#include <span>
#include <vector>

#include "engine/Application.h"
#include "engine/audio/Limiter.h"
#include "engine/audio/Mixer.h"
#include "engine/audio/SampleSource.h"

/// Stands in for the sound card: runs frames, and keeps what each ear gets, without the limiter's delay.
class Listening {
public:
    std::vector<float> Left, Right;

    Listening() { engine::Mixer::StartRendering(); }

    void RunSeconds(double seconds) {
        std::vector<float> samples(2 * engine::SAMPLE_RATE / 60);
        for (long frames = std::lround(seconds * 60); frames > 0; --frames) {
            engine::Application::RunFrame();
            engine::Mixer::Render(samples);
            for (std::size_t i = 0; i < samples.size(); i += 2) {
                if (heard++ < engine::Limiter::DELAY_FRAMES) continue;
                Left.push_back(samples[i]);
                Right.push_back(samples[i + 1]);
            }
        }
    }

    static std::span<const float> Between(const std::vector<float>& ear, double fromSeconds, double toSeconds) {
        const auto at = [&](double seconds) {
            return ear.begin() + std::min(std::lround(seconds * engine::SAMPLE_RATE), std::ssize(ear));
        };
        return {at(fromSeconds), at(toSeconds)};
    }

    static float Peak(std::span<const float> samples) {
        float peak = 0;
        for (float sample : samples) peak = std::max(peak, std::abs(sample));
        return peak;
    }

    /// The largest step from one sample to the next: a click is a step that the sound itself would not make.
    static float LargestStep(std::span<const float> samples) {
        float step = 0;
        for (std::size_t i = 1; i < samples.size(); ++i) step = std::max(step, std::abs(samples[i] - samples[i - 1]));
        return step;
    }

private:
    long heard = 0;
};
