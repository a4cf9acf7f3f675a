#include "core/curves/AnimationCurvesManager.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "support/CanvasTest.h"
#include "ui/menus/GenericInterfaceController.h"
#include "ui/popups/PopupReferences.h"
#include "ui/popups/QueuePopupManager.h"

namespace {

class SampleMenu : public GenericInterfaceController<SampleMenu> {
public:
    void ShowContent() override {
        GenericInterfaceController::ShowContent();
        shown = true;
    }
    void HideContent() override {
        GenericInterfaceController::HideContent();
        shown = false;
    }
    bool IsContentActive() const override { return shown; }
    void PerformClickActions(GameObject& button) override { heard.push_back(button.name()); }

    bool shown = false;
    List<std::string> heard;
};

}  // namespace

class PopupTest : public CanvasTest {
protected:
    PopupTest() {
        Locale::SetLocale("en_US");
        Spawn<AnimationCurvesManager>()->showPopupCurve = ParseAs<Curve>("0 0, 1 0.5");
        Spawn<EventListeners>();
        queue = Spawn<QueuePopupManager>();
        canvas = Instantiate(Templates::Load("Popups/Canvas"));
        popups = canvas->GetComponent<PopupReferences>();
    }

    static void Settle() { Engine::RunFor(0.5); }
    static void Back() {
        InputFeed::PressBack();
        Engine::Step();
    }
    Callback Note(std::string what) {
        return [this, what] { log.push_back(what); };
    }

    Ref<PopupReferences> popups;
    Ref<QueuePopupManager> queue;
    List<std::string> log;
};

TEST_F(PopupTest, ScalesInAtAnyGameSpeedOnceItsGateOpens) {
    bool waiting = true;
    const auto popup = popups->Create<InfoPopupBehavior>(Templates::Load("Popups/Info"));
    popup->SetDelayAnimation([&] { return waiting; });
    popup->Initialize(popups->popUpcanvas(), {});
    const Transform& panel = popup->MainPanel->transform();
    Time::SetScale(0.1f);
    Settle();
    EXPECT_EQ(panel.localScale().x, 0);
    waiting = false;
    Engine::RunFrames(9);
    EXPECT_NEAR(panel.localScale().x, 0.25f, 0.03f);
    Engine::RunFrames(11);
    EXPECT_EQ(panel.localScale(), Vec3(1));
}

TEST_F(PopupTest, OkOnlyActsAndCancelCloses) {
    const auto popup = popups->ShowGenericPopup("Title", "Sure?", Note("ok"));
    Settle();
    Tap("Ok");
    Tap(Vec2(20, 20));
    EXPECT_THAT(log, testing::ElementsAre("ok"));
    ASSERT_TRUE(popup);
    Tap("Cancel");
    EXPECT_FALSE(popup);
}

TEST_F(PopupTest, SingleButtonIsCentredAndKeepsItsText) {
    const auto popup = popups->ShowGenericPopup("Title", "Sure?", Note("ok"));
    popup->SetForSingleButton("Go");
    Locale::SetLocale("ru_RU");
    Settle();
    EXPECT_EQ(popup->TextOk->text(), "Go");
    EXPECT_NEAR(BoundsOf("Ok").center().x, 540, 0.5f);
}

TEST_F(PopupTest, DismissActionThatClosesThePopupClosesItOnce) {
    popups->ShowSpinner();
    Ref<BasePopup> popup;
    popup = popups->ShowInfoPopup("Title", "Text", [&] { popup->DisableObject(); });
    Settle();
    Tap("CloseButton");
    EXPECT_FALSE(popup);
    EXPECT_EQ(queue->PopupsOnScreen(), 1);
}

TEST_F(PopupTest, OverlayAndScrollButtonDismiss) {
    popups->ShowInfoPopup("Title", "Text", Note("overlay"))->OverlayDismissesPopUp = true;
    Settle();
    Tap(Vec2(20, 20));
    popups->ShowInfoPopupWithScroll("Title", "Text", Note("button"));
    Settle();
    Tap("Ok");
    EXPECT_THAT(log, testing::ElementsAre("overlay", "button"));
    EXPECT_EQ(canvas->childCount(), 0);
}

TEST_F(PopupTest, BackKeyReachesOnlyTheNewestPopup) {
    const auto lowerSpinner = popups->ShowSpinner();
    popups->ShowInfoPopup("", "", Note("older"));
    popups->ShowInfoPopup("", "", Note("newer"));
    popups->ShowSpinnerWithCancel(Note("cancelled"));
    const auto upperSpinner = popups->ShowSpinner();
    lowerSpinner->DisableObject();
    Back();
    EXPECT_THAT(log, testing::IsEmpty());

    Destroy(upperSpinner->gameObject());
    Engine::Step();
    Back();
    EXPECT_THAT(log, testing::ElementsAre("cancelled"));
    Back();
    EXPECT_THAT(log, testing::ElementsAre("cancelled", "newer"));
    Back();
    Back();
    EXPECT_THAT(log, testing::ElementsAre("cancelled", "newer", "older"));
    EXPECT_EQ(canvas->childCount(), 0);
}

TEST_F(PopupTest, BackKeyClosesWhatIsInFrontThoughItOpenedFirst) {
    Show(R"xml(<Repeat each="Behind,Front,Hidden">
              <Rect name="$(i)" active="false">
                <CanvasGroup alpha="0"/><Image/><BackKeyTarget onBack=".:SetActive(false)"/>
              </Rect>
            </Repeat>)xml");
    for (const char* name : {"Hidden", "Front", "Behind"}) Named(name).SetActive(true);
    Named("Hidden").transform().SetLocalScale(Vec3(0));
    Back();
    EXPECT_FALSE(Named("Front").activeSelf()) << "a screen that is fading in has the key already";
    EXPECT_TRUE(Named("Behind").activeSelf());
    Back();
    EXPECT_FALSE(Named("Behind").activeSelf());
    EXPECT_TRUE(Named("Hidden").activeSelf());
}

TEST_F(PopupTest, LockedPopupGetsBackOnlyItsCloseButton) {
    const auto popup = popups->ShowInfoPopup("Title", "Text", Note("dismissed"));
    popup->DisableCloseButtonAndBackAction();
    Settle();
    Tap("CloseButton");
    popup->EnableCloseButtonAndBackAction();
    Back();
    ASSERT_TRUE(popup);
    Tap("CloseButton");
    EXPECT_FALSE(popup);
    EXPECT_THAT(log, testing::ElementsAre("dismissed"));
}

TEST_F(PopupTest, ABattleThatEndsTakesItsQuestionsButNoneThatMustBeAnswered) {
    const auto question = popups->ShowGenericPopup("Title", "Sure?", Note("ok"));
    const auto signIn = popups->ShowGenericPopup("Title", "Try again?", Note("again"));
    signIn->DisableCloseButtonAndBackAction();
    popups->CloseQuestions();
    Settle();
    EXPECT_FALSE(question);
    EXPECT_TRUE(signIn);
}

TEST_F(PopupTest, QueueShowsOnePopupAtATimeByPriority) {
    const auto announce = [&](const char* name, int priority) {
        queue->AddPopup([=, this] { popups->ShowInfoPopup(name, "", Note(name)); }, priority);
    };
    announce("last", 50);
    announce("first", 10);
    announce("second", 10);
    queue->AddPopup([&] { announce("urgent", -1); }, 30);
    for (int round = 0; round < 5; ++round) {
        Settle();
        EXPECT_LE(canvas->childCount(), 1);
        Back();
        queue->ShowPopup();
    }
    EXPECT_THAT(log, testing::ElementsAre("first", "second", "urgent", "last"));
}

TEST_F(PopupTest, QueueWaitsForMenusAndNeverCountsBelowZero) {
    const Ref<SampleMenu> menu = Spawn<SampleMenu>();
    menu->ShowContent();
    queue->AddPopup(Note("shown"), 0);
    Settle();
    const auto spinner = popups->ShowSpinner();
    menu->HideContent();
    spinner->DisableObject();
    Settle();
    EXPECT_THAT(log, testing::IsEmpty());
    EXPECT_EQ(queue->PopupsOnScreen(), 0);
    queue->ShowPopup();
    Settle();
    EXPECT_THAT(log, testing::ElementsAre("shown"));
}

TEST_F(PopupTest, MenuHearsButtonsAndTakesTheBackKeyOnlyWhileShown) {
    Show(R"(<Use template="Kit/Button" name="PowerButton"><MyButton replaces="Button"/></Use>
            <Rect name="Locked" size="100" anchor="top"><MyButton interactable="false"/></Rect>)");
    EventListeners::instance()->RegisterBackButtonListener(Note("below"));
    const Ref<SampleMenu> menu = canvas->AddComponent<SampleMenu>();
    menu->ShowContent();
    menu->ShowContent();
    Tap("PowerButton");
    Tap("Locked");
    Back();
    EXPECT_FALSE(menu->shown);
    Tap("PowerButton");
    Back();
    EXPECT_THAT(menu->heard, testing::ElementsAre("PowerButton"));
    EXPECT_THAT(log, testing::ElementsAre("below"));
}
