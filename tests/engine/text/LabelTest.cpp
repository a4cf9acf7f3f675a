#include "engine/text/Label.h"

#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/scene/RectTransform.h"
#include "engine/text/TextInput.h"
#include "engine/text/Utf8.h"
#include "support/EngineTest.h"

class LabelTest : public EngineTest {
protected:
    template <class T>
    static Ref<T> Show(std::string_view xml) {
        const auto canvas = Build(fmt::format("<Rect><Canvas/>{}</Rect>", xml));
        Engine::RunFrames(1);
        return canvas->GetComponentInChildren<T>();
    }
};

TEST_F(LabelTest, DrawsTaggedLettersInsideTheirOutline) {
    Show<Label>(R"(<Rect><Label text="&lt;color=#ff0000>I" fontSize="160" outline="0.1" outlineColor="blue"/></Rect>)");
    const Bitmap screen = Screen::Capture();
    const auto at = [&](int x) { return screen.Get(screen.width / 2 + x, screen.height / 2); };
    EXPECT_EQ(at(0), Colors::kRed);
    EXPECT_EQ(at(-10), Colors::kBlue);
    EXPECT_EQ(at(-30), at(-200));
}

TEST_F(LabelTest, LaysOutOnlyAfterAChange) {
    const auto label =
        Show<Label>(R"(<Rect size="300 50"><Label text="&lt;b>Hold the line" upperCase="true"/></Rect>)");
    EXPECT_EQ(label->plainText(), "HOLD THE LINE");
    EXPECT_FALSE(label->Overflows());
    const float oneLine = Font::Default()->lineHeight() * label->fontSize();

    const int layouts = TextBlock::layoutCount();
    label->SetText("<b>Hold the line");
    label->SetColor(Colors::kRed);
    Engine::RunFrames(2);
    Screen::Capture();
    EXPECT_EQ(TextBlock::layoutCount(), layouts);

    label->rectTransform().SetWidth(label->PreferredWidth());
    EXPECT_FLOAT_EQ(label->PreferredHeight(), oneLine);
    label->rectTransform().SetWidth(20);
    EXPECT_TRUE(label->Overflows());
}

TEST_F(LabelTest, AnInputFiltersLimitsAndEditsWhatIsTyped) {
    const auto input = Show<TextInput>(R"(
        <Rect size="160 90"><Image/><TextInput label="Text" placeholder="Hint" characterLimit="8"/>
          <Rect name="Text"><Label/></Rect><Rect name="Hint"/>
        </Rect>)");
    List<std::string> ended;
    input->onEndEdit.Add([&](const std::string& text) { ended.push_back(text); });
    input->filter = [](const std::string&, int, char32_t typed) {
        return Utf8::CategoryOf(typed) == Utf8::Category::Surrogate ? U'\0' : typed;
    };
    InputFeed::Type("unheard");
    InputFeed::PressPointer(Screen::size() / 2.f);
    Engine::RunFrames(1);
    InputFeed::ReleasePointer(Screen::size() / 2.f);
    Engine::RunFrames(2);

    InputFeed::Type("<b>🧟ёжики!!");
    Engine::RunFrames(1);
    EXPECT_EQ(input->text(), "<b>ёжики");
    const std::string shown = input->GetComponentInChildren<Label>()->plainText();
    EXPECT_TRUE(shown.ends_with("ки") && !shown.starts_with("<")) << shown;
    EXPECT_FALSE(input->gameObject().Find("Hint")->activeSelf());

    InputFeed::PressKey(EditKey::Left);
    InputFeed::PressKey(EditKey::Backspace);
    InputFeed::PressKey(EditKey::Backspace);
    InputFeed::Type("и\u0306щ");
    InputFeed::PressKey(EditKey::Enter);
    InputFeed::PressKey(EditKey::Backspace);
    Engine::RunFrames(1);
    EXPECT_THAT(ended, testing::ElementsAre("<b>ёжйщи"));
    EXPECT_EQ(input->GetComponentInChildren<Label>()->plainText(), "<b>ёжйщи");
}
