#include "online/news/NewsClaims.h"
#include "state/save/GameStateManager.h"
#include "state/sections/SaveSections.h"

namespace SaveSections {

void SaveNewsClaims(GameStateManager& state) {
    state.SaveType(NewsClaims::Instance(), "newsClaims");
}

void LoadNewsClaims(GameStateManager& state) {
    const auto saved = state.LoadType<NewsClaims>("newsClaims");
    NewsClaims::Instance() = saved ? *saved : NewsClaims();
}

}  // namespace SaveSections
