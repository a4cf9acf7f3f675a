/*
 * Keeps a selected index and, while open, a copy of the template list with one button for each
 * option. Open builds the copy while it is inactive, puts a blocker beneath it, and then shows it
 * and fits its height. A pick sets the value, which announces a change, and then closes the list;
 * a press released on the blocker only closes it. Close destroys both objects, so each opening
 * starts from the current options.
 */
#include "engine/ui/widgets/Dropdown.h"

#include "engine/text/Label.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/widgets/PointerTrigger.h"
#include "engine/ui/widgets/ScrollView.h"

REGISTER_COMPONENT(Dropdown)
REGISTER_ACTIONS(Dropdown, Close)

namespace {

constexpr int kOpenListSortOrder = 30000;
// Covers the screen from anywhere on it.
constexpr float kListBlockerSize = 20000;

void ShowOption(const DropdownOption& option, TextBlock* label, Image* image) {
    if (label) label->SetText(option.text);
    if (!image) return;
    image->SetSprite(option.image);
    // An option without a sprite switches the image off, so that no empty graphic is drawn.
    image->SetEnabled(option.image != nullptr);
}

template <class T>
T* FindItemPart(const GameObject& item, std::string_view name) {
    const Ref<GameObject> part = item.FindDescendant(name);
    return part ? part->FindComponent<T>() : nullptr;
}

}  // namespace

void Dropdown::SetOptions(List<DropdownOption> options) {
    // The items of an open list hold indices into the old options, so it has to go first.
    Close();
    options_ = std::move(options);
    SetValueSilently(0);
}

void Dropdown::SetValue(int value) {
    const int before = value_;
    SetValueSilently(value);
    // Compared after clamping: with three options and the last one selected, a value of 9 becomes
    // 2 again and nothing is raised.
    if (value_ == before) return;
    onChange(std::to_string(value_));
    valueChanged(value_);
}

void Dropdown::SetValueSilently(int value) {
    // Without options the value is 0, which is no valid index, and ShowValue then shows a blank
    // option.
    value_ = Math::Clamp(value, 0, std::max(options_.count() - 1, 0));
    ShowValue();
}

void Dropdown::Open() {
    if (isOpen() || !activeAndEnabled()) return;
    // Checked before anything is created, so that a failure leaves no half-built list behind.
    if (!list->FindDescendant("Item")) throw GameError("the list of a dropdown needs an object named Item");
    openList = Instantiate(list, list->parent());
    openList->SetName("OpenList");
    openList->AddComponent<Canvas>()->SetSortOrder(kOpenListSortOrder);
    AddBlocker();

    GameObject& model = *openList->FindDescendant("Item");
    // The model stays in the copy, but inactive, so that layouts leave it out.
    model.SetActive(false);
    for (int index = 0; index < options_.count(); ++index) AddItem(model, index);
    openList->SetActive(true);
    FitListToItems(*model.parent());
    OnListBuilt(*openList);
}

void Dropdown::Close() {
    if (!isOpen()) return;
    // openList is emptied before its object is switched off, so a Close called meanwhile returns
    // at once.
    for (GameObject* object : {std::exchange(openList, nullptr).get(), blocker.get()}) {
        object->SetActive(false);
        Destroy(object);
    }
    Guard([&] { OnListClosing(); });
}

void Dropdown::OnDisable() {
    Button::OnDisable();
    // The open list is a sibling of its template, which may lie outside this object, so it need
    // not vanish along with it.
    Close();
}

void Dropdown::ShowValue() {
    ShowOption(options_.HasIndex(value_) ? options_[value_] : DropdownOption(), caption.get(), captionImage);
}

void Dropdown::AddBlocker() {
    blocker = GameObject::CreateRect("Blocker", &gameObject());
    blocker->rectTransform().SetSizeDelta(Vec2(kListBlockerSize));
    blocker->AddComponent<Canvas>()->SetSortOrder(kOpenListSortOrder - 1);
    blocker->AddComponent<PointerTrigger>()->up.Add(this, &Dropdown::Close);
}

void Dropdown::AddItem(const GameObject& model, int index) {
    const Ref<GameObject> item = Instantiate(model, model.parent());
    item->SetName("Item" + std::to_string(index));
    ShowOption(options_[index], FindItemPart<TextBlock>(*item, "Text"), FindItemPart<Image>(*item, "Icon"));
    if (const Ref<GameObject> mark = item->FindDescendant("Selected")) mark->SetActive(index == value_);
    // An item without a button gets one, since picking relies on its listener.
    Ref<Button> button = item->GetComponent<Button>();
    if (!button) button = item->AddComponent<Button>();
    button->AddListener(this, [this, index] { Pick(index); });
    item->SetActive(true);
}

// A list that scrolls gives up the height that its items do not need.
void Dropdown::FitListToItems(GameObject& holder) {
    // The items were only just added, so the sizes read below are right only after a rebuild.
    Layout::RebuildNow(*openList);
    const Ref<ScrollView> scrollView = openList->GetComponentInChildren<ScrollView>();
    if (!scrollView) return;
    const float unused = scrollView->viewport().size().y - holder.rectTransform().size().y;
    RectTransform& rect = openList->rectTransform();
    // With a view of 600 and items of 200, the list becomes 400 lower. Taller items make unused
    // negative, and the list keeps its height and scrolls.
    if (unused > 0) rect.SetHeight(rect.size().y - unused);
}

void Dropdown::Pick(int index) {
    Guard([&] { SetValue(index); });
    Close();
}
