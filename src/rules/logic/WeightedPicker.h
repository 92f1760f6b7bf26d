#pragma once

#include <map>
#include <vector>

#include "rules/SeededRandom.h"

namespace game {

/// Picks by weight, and makes what it picked rarer from then on, so that the rules of a set and the modules of a bomb
/// differ from each other. Every choice begins with the weight 1.
template <class Choice>
class WeightedPicker {
public:
    explicit WeightedPicker(float damping) : damping(damping) {}

    void Clear() { weights.clear(); }
    void SetWeight(Choice choice, float weight) { weights[choice] = weight; }

    /// One draw, and rarely a second. Printed manuals and the bombs of seeds depend on where single and where double
    /// precision is used here.
    Choice Pick(const std::vector<Choice>& choices, SeededRandom& random) {
        float sum = 0;
        for (const Choice& choice : choices) sum += weights.try_emplace(choice, 1.0f).first->second;

        double rest = static_cast<double>(sum) * random.NextDouble();
        for (const Choice& choice : choices) {
            float& weight = weights[choice];
            if (rest < static_cast<double>(weight)) {
                weight *= damping;
                return choice;
            }
            rest -= static_cast<double>(weight);
        }
        return choices.at(random.Next(0, static_cast<int>(choices.size())));  // the sum was rounded up
    }

private:
    float damping;
    std::map<Choice, float> weights;
};

}  // namespace game
