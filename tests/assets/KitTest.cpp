#include "engine/base/Assets.h"
#include "engine/scene/Templates.h"
#include "engine/text/Label.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/Dropdown.h"
#include "engine/ui/widgets/Toggle.h"
#include "support/EngineTest.h"

class KitTest : public EngineTest {
protected:
    static Ref<GameObject> ShowSheet() {
        const Ref<GameObject> canvas = GameObject::CreateRect("Canvas", nullptr);
        canvas->AddComponent<Canvas>();
        const Ref<GameObject> sheet = Instantiate(Templates::Load("Kit/Sheet"), canvas);
        Engine::RunFrames(2);
        return sheet;
    }
};

TEST_F(KitTest, EveryTemplateLoadsWithItsDefaults) {
    const List<std::string> files = Assets::Find("templates/Kit", ".xml");
    ASSERT_FALSE(files.empty());
    for (const std::filesystem::path file : files) EXPECT_TRUE(Templates::Load("Kit/" + file.stem().string())) << file;
}

TEST_F(KitTest, TabBarLightsOnlyTheChosenTab) {
    const Ref<GameObject> bar = ShowSheet()->FindDescendant("TabBar");
    const List<Ref<Toggle>> tabs = bar->GetComponentsInChildren<Toggle>();
    tabs[1]->Click();
    EXPECT_FALSE(tabs[0]->gameObject().Find("On")->activeSelf());
    EXPECT_TRUE(tabs[1]->gameObject().Find("On")->activeSelf());
}

TEST_F(KitTest, DropdownListsItsOptionsAndShowsThePick) {
    const Ref<Dropdown> dropdown = ShowSheet()->GetComponentInChildren<Dropdown>();
    dropdown->Click();
    const Ref<GameObject> item = dropdown->gameObject().FindDescendant("Item1");
    EXPECT_EQ(item->rectTransform().size().y, 88);
    item->GetComponent<Button>()->Click();
    EXPECT_EQ(dropdown->gameObject().Find("Label")->GetComponent<Label>()->text(), "Epic");
}
