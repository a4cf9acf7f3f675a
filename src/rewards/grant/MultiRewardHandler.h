#pragma once

// Pending(rewards)
namespace MultiRewardHandler {
inline void Setup() {}
}  // namespace MultiRewardHandler
