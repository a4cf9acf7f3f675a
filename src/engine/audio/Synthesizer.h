#pragma once

#include <vector>

struct SoundRecipe;

// Makes sound from recipes. The same recipe always gives the same samples. Safe on any thread.
namespace Synthesizer {

inline constexpr int kSampleRate = 32'000;

// One channel, peaking at the recipe's level. What rings on past the end of a loop is folded into its start.
std::vector<float> Render(const SoundRecipe& recipe);

}  // namespace Synthesizer
