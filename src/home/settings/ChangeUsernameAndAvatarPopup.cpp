#include "home/settings/ChangeUsernameAndAvatarPopup.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/TextInput.h"
#include "engine/text/Utf8.h"
#include "heroes/roster/AvatarManager.h"
#include "home/settings/AvatarItem.h"
#include "home/settings/ProfanityFilterManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(ChangeUsernameAndAvatarPopup)

namespace {

constexpr int kShortestName = 3;
constexpr int kLongestName = 20;

const char* ComplaintKey(InvalidError error) {
    if (error == InvalidError::eProfanity) return "String_bad_language_descr";
    return error == InvalidError::eTooShort ? "String_username_too_short" : "String_username_too_long";
}

}  // namespace

void ChangeUsernameAndAvatarPopup::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    BasePopup::Initialize(i_activeCanvas, std::move(i_dismissAction));
    InitializeAvatars();
    thatsMeButton->SetActionCallback({this, &ChangeUsernameAndAvatarPopup::ThatsMeAction});
    usernameInputField->SetText(GameLoadingManager::instance()->username);
    usernameInputField->filter = &TextInput::RefusePictures;
    titleText->SetText(Locale::GetString("String_username_and_avatar", Locale::GetString("String_username"),
                                         Locale::GetString("String_avatar")));
}

void ChangeUsernameAndAvatarPopup::CleanUp() {
    thatsMeButton->SetActionCallback(nullptr);
    usernameInputField->filter = nullptr;
}

void ChangeUsernameAndAvatarPopup::InitializeAvatars() {
    AvatarManager& avatars = *AvatarManager::instance();
    selectedAvatarid = avatars.GetCurrentAvatarId();
    int index = 0;
    for (const std::string& id : avatars.avatars().Keys()) {
        if (index == avatarParent->childCount()) Instantiate(avatarParent->child(0), avatarParent);
        AvatarItem& cell = *avatarParent->child(index++).GetComponent<AvatarItem>();
        cell.SetAvatar(id, {this, [this, id] { UpdateSelection(id); }});
        cell.UpdateSelection(selectedAvatarid);
    }
    avatars.ResetNewAddedAvatars();
    GlobalCallbacks::OnAvatarPopupClose.NotifyAction();
}

void ChangeUsernameAndAvatarPopup::UpdateSelection(const std::string& newAvatarId) {
    selectedAvatarid = newAvatarId;
    for (const Ref<AvatarItem> cell : avatarParent->GetComponentsInChildren<AvatarItem>())
        cell->UpdateSelection(selectedAvatarid);
}

InvalidError ChangeUsernameAndAvatarPopup::IsStringValid(std::string_view typed) {
    if (ProfanityFilterManager::instance()->IsOffensive(typed)) return InvalidError::eProfanity;
    const int length = Utf8::Utf16Length(Utf8::Trim(typed));
    return length < kShortestName  ? InvalidError::eTooShort
           : length > kLongestName ? InvalidError::eTooLong
                                   : InvalidError::eValid;
}

void ChangeUsernameAndAvatarPopup::ThatsMeAction() {
    if (!OnValidateText()) return;
    OnValidateAvatarSelection();
    DisableObject();
}

bool ChangeUsernameAndAvatarPopup::OnValidateText() {
    const std::string name(Utf8::Trim(usernameInputField->text()));
    if (const InvalidError error = IsStringValid(name); error != InvalidError::eValid) {
        PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_error_username"),
                                                   Locale::GetString(ComplaintKey(error)));
        return false;
    }
    if (std::exchange(GameLoadingManager::instance()->username, name) != name) {
        GlobalCallbacks::OnNameChanged.NotifyAction();
        GameStateManager::Instance()->RequestSave(true);
    }
    return true;
}

void ChangeUsernameAndAvatarPopup::OnValidateAvatarSelection() {
    AvatarManager::instance()->SetCurrentAvatarId(selectedAvatarid);
    GlobalCallbacks::AvatarChanged.NotifyAction();
}
