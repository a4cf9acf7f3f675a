#include "online/content/RecurrentDataModel.h"

#include "engine/time/Clock.h"
#include "support/EngineTest.h"

using RecurrentDataModelTest = EngineTest;

TEST_F(RecurrentDataModelTest, TheWindowIsThatOfTheLatestRun) {
    Clock::Fix(DateTime(2020, 3, 3, 10, 0, 0, DateTimeKind::Utc));
    constexpr int64_t kDay = 86400;
    // Every run lasts 12 hours. A step that does not advance leaves the first run, long over.
    const std::tuple<const char*, const char*, int64_t> cases[] = {{"24", "hour", 7200},
                                                                   {"2", "DAY", 7200},
                                                                   {"1", "month", 7200 - 2 * kDay},
                                                                   {"0", "day", 7200 - 62 * kDay},
                                                                   {"-1", "hour", 7200 - 62 * kDay},
                                                                   {"0.5", "month", 7200 - 62 * kDay}};
    for (const auto& [frequency, unit, secondsLeft] : cases) {
        const auto model =
            RecurrentDataModel::LoadRecurrentDataStatic({"2020-01-01T00:00:00Z", "", "12", frequency, unit});
        EXPECT_EQ(model.RemainingSecondsUntilExpire(), secondsLeft) << frequency << unit;
        EXPECT_EQ(model.IsActive(), secondsLeft > 0) << frequency << unit;
    }
    EXPECT_EQ(RecurrentDataModel::LoadRecurrentDataStatic({"2020-01-01T00:00:00Z"}).RemainingSecondsUntilExpire(),
              INT64_MAX);
}
