/*
 * Shows a scrap refund as a row of entries, one for each UpdateItem call, and passes its two
 * buttons on as events. itemsActive counts the entries in use and points at the next one to fill.
 */
#include "heroes/screens/collections/ScrapMenu.h"

#include "core/locale/Locale.h"
#include "core/numbers/NumberFormatter.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/tooltips/TooltipManager.h"

REGISTER_COMPONENT(ScrapItem)
REGISTER_COMPONENT(ScrapMenu)

void ScrapItem::Show(RewardType type, const std::string& currency, int64_t amount) {
    gameObject().SetActive(true);
    scrapImage->SetSprite(SpriteManager::instance()->GetRewardSpriteFromRewardName(currency));
    scrapText->SetText(NumberFormatter::FormatLong(amount));
    // Entries are filled again and again; without this, a tap would also run the handlers of
    // earlier refunds.
    button->RemoveAllListeners();
    // Type, currency and amount are captured by copy, since the tap comes after Show has returned.
    button->AddListener(this, [=, this] {
        TooltipManager::gameplayInstance()->ShowTooltip(Reward(type, currency, static_cast<float>(amount)),
                                                        Locale::GetString("String_scrap_refund"),
                                                        scrapImage->transform().position());
    });
}

void ScrapMenu::OnCreate() {
    scrapButton->AddListener(this, [this] { confirmed(); });
    cancelButton->AddListener(this, [this] { cancelled(); });
}

// Empties the entries whether showing or hiding, so UpdateItem has to be called after this, not
// before.
void ScrapMenu::ShowContent(bool val) {
    HideItems();
    gameObject().SetActive(val);
}

void ScrapMenu::UpdateSelectedText(std::string_view val) {
    selectedTextValue->SetText(val);
}

void ScrapMenu::HideItems() {
    itemsActive = 0;
    for (const Ref<ScrapItem>& entry : scrapItems) entry->gameObject().SetActive(false);
}

void ScrapMenu::UpdateItem(RewardType type, const std::string& currency, int64_t amount) {
    // Once the entries run out, further currencies are left out: with four entries, a fifth call
    // changes nothing.
    if (itemsActive < scrapItems.count()) scrapItems[itemsActive++]->Show(type, currency, amount);
}
