/*
 * Runs the form that founds or edits a guild, from filling its fields to sending them. SetupPopup
 * loads either the guild's values or defaults, the pickers write the chosen sprite names into
 * selectedAvatar and selectedFrame, and ReadParameters gathers everything when a button is
 * pressed. CreateGuild and EditGuild pass the request to CloseOnSuccess, which closes the popup
 * only if it succeeds. A player who cannot pay for a new guild is offered the shop instead.
 */
#include "guilds/screens/popups/CreateEditGuildPopup.h"

#include "core/locale/Locale.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "engine/base/Strings.h"
#include "engine/text/Label.h"
#include "engine/text/TextInput.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/model/GuildLimits.h"
#include "guilds/screens/GuildAvatarsManager.h"
#include "guilds/screens/GuildViews.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "home/settings/ProfanityFilterManager.h"
#include "online/session/OnlineManager.h"
#include "rewards/popups/RewardRows.h"
#include "shop/screens/MarketShopMenu.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(GuildAvatarFrameItem)
REGISTER_COMPONENT(PublicPrivateToggle)
REGISTER_ACTIONS(PublicPrivateToggle, SetCheckmarkPrivate, SetCheckmarkPublic)
REGISTER_COMPONENT(CreateEditGuildPopup)
REGISTER_ACTIONS(CreateEditGuildPopup, CreateGuild, EditGuild, EditFrameAndAvatar, SaveFrameAvatar)

void GuildAvatarFrameItem::SetAvatar(const Sprite* sprite, Callback selectCallback) {
    gameObject().SetName(sprite->name());
    avatarImage->SetSprite(sprite);
    // A cell is set up again after each pick, so the old listener has to go or one tap would also
    // run earlier picks.
    GetComponent<Button>()->RemoveAllListeners();
    GetComponent<Button>()->AddListener(std::move(selectCallback));
}

// Both checkmark actions come through here too, so the stored permission and the visible checkmark
// cannot drift apart. Whatever is not Closed is shown as public.
void PublicPrivateToggle::Initialize(GuildPermissionEnum _permission) {
    permission = _permission;
    GuildViews::SetCaption(*typeText, "String_Type");
    checkmarkPrivate->SetActive(permission == GuildPermissionEnum::Closed);
    checkmarkPublic->SetActive(permission != GuildPermissionEnum::Closed);
}

void CreateEditGuildPopup::SetupPopup(const Guild* guildInfo) {
    // A copy, so that typing and picking never touch the guild's own record.
    const GuildParameters shown = guildInfo ? GuildParameters(guildInfo->info) : DefaultParameters();
    titleText->SetText(Locale::GetString(guildInfo ? "String_EditGuild" : "String_CreateGuild"));
    createGuildButton->SetActive(!guildInfo);
    saveChangesGuildButton->SetActive(guildInfo != nullptr);
    MetagameTMPExtensions::SetInt(*priceText, GuildsRaidsManager::instance()->priceToCreateGuild);

    SetupInput(*guildNameInputField, shown.name, GuildLimits::kLongestName);
    SetupInput(*guildDescriptionInputField, shown.description, GuildLimits::kLongestDescription);
    publicPrivateToggle->Initialize(shown.permission);
    GuildViews::SetCaption(*minimumPowerText, "String_MinimumPower");
    guildPowerInputField->SetText(std::to_string(shown.power_level_requirement));
    // An emptied field falls back to 0, as ReadParameters gives nothing for text that is not a
    // number and the buttons would then do nothing.
    guildPowerInputField->onEndEdit.Add({this, [this](const std::string& typed) {
                                             if (typed.empty()) guildPowerInputField->SetText("0");
                                         }});
    GuildViews::SetCaption(*yourCurrentPowerText, "String_YourCurrentPower");
    MetagameTMPExtensions::SetInt(*yourPowerText, HeroesManager::instance()->GetCollectionPower());

    // Must be set before UpdateFramesAndAvatars, which draws the emblem and places the checkmarks
    // from these two names.
    selectedAvatar = shown.badge;
    selectedFrame = shown.frame;
    UpdateFramesAndAvatars();
}

// Permission is not named here, so a new guild starts with whatever GuildParameters itself
// defaults to.
GuildParameters CreateEditGuildPopup::DefaultParameters() const {
    return {.name = Locale::GetString("String_CreateGuildDefaultName"),
            .description = Locale::GetString("String_CreateGuildDefaultDescription"),
            .power_level_requirement = powerRequiered,
            .frame = GuildAvatarsManager::instance()->GetDefaultGuildFrame(),
            .badge = GuildAvatarsManager::instance()->GetDefaultGuildAvatar()};
}

// Shared by the name and the description. The text is put through the profanity filter when
// editing ends, and the result replaces what was typed, so ReadParameters later picks up the
// filtered text. The handler holds the field by reference, so pass only fields that live as long
// as this popup.
void CreateEditGuildPopup::SetupInput(TextInput& input, std::string_view text, int limit) {
    input.SetCharacterLimit(limit);
    input.SetText(text);
    input.filter = &TextInput::RefusePictures;
    input.onEndEdit.Add({this, [&input](const std::string& typed) {
                             input.SetText(ProfanityFilterManager::instance()->FilterText(typed));
                         }});
}

// Redraws the preview and both pickers together. Each pick ends here, which is how the checkmark
// moves from the old cell to the new one.
void CreateEditGuildPopup::UpdateFramesAndAvatars() {
    GuildViews::ShowEmblem(*guildFrame, *guildAvatar, {.frame = selectedFrame, .badge = selectedAvatar});
    FillPicker(*avatarsParent, GuildAvatarsManager::instance()->guildAvatarsList, selectedAvatar);
    FillPicker(*frameParent, GuildAvatarsManager::instance()->guildFramesList, selectedFrame);
}

// The listeners write to `selected` long after this call returns, so it must be a member of the
// popup and not a local string. Sprites are told apart by name alone: the cell whose sprite name
// equals `selected` gets the checkmark, and if none does, no cell is marked.
void CreateEditGuildPopup::FillPicker(GameObject& parent, const List<const Sprite*>& sprites, std::string& selected) {
    FillRewardRows<GuildAvatarFrameItem>(parent, *avatarItemObject, sprites.count(),
                                         [&](GuildAvatarFrameItem& cell, int i) {
                                             // The name is copied into the listener, which
                                             // therefore does not depend on the list or the index
                                             // later on.
                                             const auto pick = [this, &selected, id = sprites[i]->name()] {
                                                 selected = id;
                                                 UpdateFramesAndAvatars();
                                             };
                                             cell.SetAvatar(sprites[i], {this, pick});
                                             cell.UpdateSelection(sprites[i]->name() == selected);
                                         });
}

std::optional<GuildParameters> CreateEditGuildPopup::ReadParameters() const {
    const std::optional<int> requirement = Strings::TryParse<int>(guildPowerInputField->text());
    if (!requirement) return std::nullopt;
    // Only the name is trimmed; the description goes out with its outer spaces. Pattern and
    // language do not come from the form, so an edit sends the fixed pattern and this player's own
    // locale as well.
    return GuildParameters{.name = std::string(Utf8::Trim(guildNameInputField->text())),
                           .description = guildDescriptionInputField->text(),
                           .permission = publicPrivateToggle->GetPermission(),
                           .power_level_requirement = *requirement,
                           .frame = selectedFrame,
                           .pattern = "no_pattern",
                           .badge = selectedAvatar,
                           .language = OnlineManager::GetLocaleCountry()};
}

void CreateEditGuildPopup::CreateGuild() {
    GuildsRaidsManager& hub = *GuildsRaidsManager::instance();
    // Holding exactly the price is enough: at a price of 100, a player with 100 goes on and one
    // with 99 gets the offer. This comes before the fields are read, so the offer appears whatever
    // was typed.
    if (InventoryManager::generalInventory().Item(ItemIds::kSugarloaf) < hub.priceToCreateGuild)
        return OfferSugarloafs();
    if (const auto parameters = ReadParameters()) StartRoutine(CloseOnSuccess(hub.CreateGuild(*parameters)));
}

void CreateEditGuildPopup::EditGuild() {
    if (const auto parameters = ReadParameters())
        StartRoutine(CloseOnSuccess(GuildsRaidsManager::instance()->EditGuild(*parameters)));
}

// On failure the popup is left as it is, so the player can correct the fields and press again.
Routine CreateEditGuildPopup::CloseOnSuccess(Task<bool> request) {
    if (co_await GuildsRaidsManager::instance()->StartTask(std::move(request))) DisableObject();
}

void CreateEditGuildPopup::OfferSugarloafs() {
    const Ref<GenericPopupBehavior> offer = PopupReferences::instance()->ShowGenericPopup(
        Locale::GetString("String_Not_Enough_Currency"), Locale::GetString("String_Not_Enough_Second_Currency"), {});
    // The offer closes itself before the shop opens, and the listener keeps a Ref to it for that.
    offer->ActivateAction->SetActionCallback({this, [this, offer] {
                                                  offer->DisableObject();
                                                  OpenSugarloafShop();
                                              }});
}

// The popup and the guilds menu are both put away before the shop is opened on its Sugarloaf tab.
void CreateEditGuildPopup::OpenSugarloafShop() {
    DisableObject();
    GuildsRaidsManager::instance()->HideContentInterface(GuildsRaidsInterface::GuildsMenu);
    MarketShopMenu::instance()->OpenOn(ClientShopTab::SugarloafShop);
}
