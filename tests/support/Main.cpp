#include <cstdlib>

#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/base/ProvidedAssets.h"
#include "engine/platform/Files.h"

namespace {

// What a test leaves to the next ones in its process. A caught error fails it, unless it expects one and takes it with
// Errors::Take.
class Leavings : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override {
        for (const std::string& report : Errors::Take()) ADD_FAILURE() << "The engine caught: " << report;
        Assets::ForgetProvided();
    }
};

}  // namespace

int main(int argc, char** argv) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("ALSOFT_DRIVERS", "null", 1);
    // What a test without a data folder of its own writes must not reach the player's.
    const TemporaryFolder dataHome;
    setenv("XDG_DATA_HOME", dataHome.path().c_str(), 1);
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new Leavings);
    return RUN_ALL_TESTS();
}
