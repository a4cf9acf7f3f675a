/*
 * Declares the guild form together with its two parts, the picker cell and the public or private
 * choice. The form keeps the picked emblem and frame as sprite names, while the texts and the
 * permission stay in their widgets until a button asks for them. SetupPopup has to run before the
 * popup is used, as it decides whether the create or the save button is shown.
 */
#pragma once

#include "guilds/model/GuildRecords.h"
#include "ui/popups/BasePopup.h"

class Image;
class Label;
class Sprite;
class TextInput;

// An emblem or a frame to pick.
class GuildAvatarFrameItem : public Component {
public:
    void SetAvatar(const Sprite* sprite, Callback selectCallback);
    void UpdateSelection(bool val) { checkmark->SetActive(val); }

    FIELDS(avatarImage, checkmark)

private:
    Ref<Image> avatarImage;
    Ref<GameObject> checkmark;
};

// Whether anyone may join, or has to apply.
class PublicPrivateToggle : public Component {
public:
    void Initialize(GuildPermissionEnum _permission);
    void SetCheckmarkPrivate() { Initialize(GuildPermissionEnum::Closed); }
    void SetCheckmarkPublic() { Initialize(GuildPermissionEnum::Open); }
    GuildPermissionEnum GetPermission() const { return permission; }

    FIELDS(typeText, checkmarkPrivate, checkmarkPublic)

private:
    Ref<Label> typeText;
    Ref<GameObject> checkmarkPrivate, checkmarkPublic;
    GuildPermissionEnum permission = GuildPermissionEnum::Open;
};

// Founds a guild, or changes one. It stays open, with what was typed, until the server has agreed.
class CreateEditGuildPopup : public BasePopup {
public:
    // Null to found one.
    void SetupPopup(const Guild* guildInfo);
    void CreateGuild();
    void EditGuild();
    void EditFrameAndAvatar() { editAvatarObject->SetActive(true); }
    // Only hides the picker panel. Each pick has already been stored in selectedAvatar or
    // selectedFrame, and nothing reaches the server before CreateGuild or EditGuild.
    void SaveFrameAvatar() { editAvatarObject->SetActive(false); }

    DERIVED_FIELDS(BasePopup, titleText, guildFrame, guildAvatar, guildNameInputField, guildDescriptionInputField,
                   guildPowerInputField, minimumPowerText, yourPowerText, yourCurrentPowerText, publicPrivateToggle,
                   createGuildButton, priceText, saveChangesGuildButton, editAvatarObject, avatarsParent, frameParent,
                   avatarItemObject, powerRequiered)

private:
    void CleanUp() override {}
    GuildParameters DefaultParameters() const;
    void SetupInput(TextInput& input, std::string_view text, int limit);
    void UpdateFramesAndAvatars();
    // `selected` is either selectedAvatar or selectedFrame, and the cells keep writing to it.
    void FillPicker(GameObject& parent, const List<const Sprite*>& sprites, std::string& selected);
    // Nothing while the requirement is not a number.
    std::optional<GuildParameters> ReadParameters() const;
    Routine CloseOnSuccess(Task<bool> request);
    void OfferSugarloafs();
    void OpenSugarloafShop();

    Ref<Label> titleText, minimumPowerText, yourPowerText, yourCurrentPowerText, priceText;
    Ref<Image> guildFrame, guildAvatar;
    Ref<TextInput> guildNameInputField, guildDescriptionInputField, guildPowerInputField;
    Ref<PublicPrivateToggle> publicPrivateToggle;
    Ref<GameObject> createGuildButton, saveChangesGuildButton, editAvatarObject, avatarsParent, frameParent,
        avatarItemObject;
    // The minimum power a new guild's form starts with; an existing guild shows its own
    // requirement.
    int powerRequiered = 0;
    // Names of sprites in the lists of GuildAvatarsManager, sent as the guild's badge and frame.
    std::string selectedAvatar, selectedFrame;
};
