#include "core/time/TimerUtility.h"
#include "engine/platform/Platform.h"
#include "engine/ui/widgets/Button.h"
#include "standin/server/GameServer.h"
#include "support/TelemetryTest.h"
#include "ui/popups/PopupReferences.h"

namespace {

class Prompts : public TelemetryTest {
protected:
    Prompts() {
        Platform::InterceptUrls([this](const std::string& url) { opened.push_back(url); });
    }
    ~Prompts() override { Platform::InterceptUrls({}); }

    static bool AskForRating() {
        PopupReferences::instance()->SetShowRateUsPopup(true);
        PopupReferences::instance()->CheckForRateUsPopup();
        return static_cast<bool>(Scenes::Find("Buttons/Rate"));
    }
    static void Answer(std::string_view button) {
        RunFor(0.5);
        Scenes::Find(button)->GetComponent<Button>()->Click();
        RunFor(0.5);
    }

    List<std::string> opened;
};

}  // namespace

TEST_F(Prompts, FeedbackAndRatingBothPayAndOutlastAKillButOnlyARatingEndsTheRequests) {
    Launch();
    const int64_t before = Sugarloafs();
    ASSERT_TRUE(AskForRating());
    Answer("Buttons/Feedback");
    ASSERT_TRUE(AskForRating());
    Answer("Buttons/Rate");
    Restart();
    EXPECT_FALSE(AskForRating());
    EXPECT_EQ(Sugarloafs(), before + 40);
    EXPECT_THAT(opened, testing::ElementsAre(server().url() + "/pages/feedback_url/",
                                             server().url() + "/pages/store_url/details?id=org.gravewild.game"));
}

TEST_F(Prompts, TheAnswersAboutTrackingAreSaved) {
    Launch();
    PopupReferences::instance()->ShowTrackingPopup();
    Answer("Buttons/NotNow");
    EXPECT_FALSE(analytics().trackingPopupAccepted);
    PopupReferences::instance()->ShowTrackingPopup();
    Answer("Buttons/Ok");
    Relaunch();
    EXPECT_TRUE(analytics().trackingPopupAccepted);
    EXPECT_EQ(analytics().trackingPopupShownNbTimes, 1);
    EXPECT_LT(TimerUtility::CurrentTime() - analytics().trackingPopupLastShown, TimeSpan::FromMinutes(1));
}
