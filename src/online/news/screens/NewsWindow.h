#pragma once

#include "ui/popups/BasePopup.h"

class ButtonWrapper_UI2;
class Label;
class ScrollView;

// The inbox: one row for each message, and the two buttons that deal with many at once.
class NewsWindow : public BasePopup {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;

    DERIVED_FIELDS(BasePopup, newsParent, newsScroll, inboxEmpty, emptyText, deleteAllButton, claimAllButton)

private:
    void CleanUp() override;
    void InitializeNews();
    Routine ScrollBackTo(float position);
    static void OnScroll(Vec2 value);
    void OnDeleteAllRead();
    void OnClaimAll();

    Ref<GameObject> newsParent;
    Ref<ScrollView> newsScroll;
    Ref<GameObject> inboxEmpty;
    Ref<Label> emptyText;
    Ref<ButtonWrapper_UI2> deleteAllButton, claimAllButton;
};
