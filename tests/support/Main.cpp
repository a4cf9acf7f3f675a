#include <cstdlib>

#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/platform/Files.h"

namespace {

// Fails a test that leaves a caught error behind. A test that expects one takes it with Errors::Take.
class CaughtErrorCheck : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override {
        for (const std::string& report : Errors::Take()) ADD_FAILURE() << "The engine caught: " << report;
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
    testing::UnitTest::GetInstance()->listeners().Append(new CaughtErrorCheck);
    return RUN_ALL_TESTS();
}
