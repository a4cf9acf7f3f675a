#include "liveops/offers/interstitials/screens/InterstitialPopup.h"

#include "engine/scene/RectTransform.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "liveops/offers/interstitials/InterstitialDeeplinkManager.h"
#include "liveops/offers/interstitials/InterstitialModel.h"
#include "missions/map/MapManager.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(InterstitialPopup)

namespace {

constexpr std::string_view skullString = "<sprite index=0>";
constexpr float kBulletSpacing = 15;

void ShowLineIfSet(Label& label, const std::string& text, std::string_view prefix = "") {
    label.gameObject().SetActive(!text.empty());
    label.SetText(std::string(prefix) + text);
}

}  // namespace

void InterstitialPopup::SetPopup(const InterstitialModel& model) {
    deeplink = model.Target;
    actionButton->gameObject().SetActive(!deeplink.empty());
    ShowLineIfSet(*ctaText, deeplink.empty() ? model.TextCTA : "");
    ShowLineIfSet(*titleText, model.Title);
    ShowLineIfSet(*eventNameText, model.EventName);
    ShowLineIfSet(*descriptionText, model.Description);
    if (model.PopupSprite()) bgImage->SetSprite(model.PopupSprite());
    ShowLineIfSet(*item1Text, model.TextItem1, skullString);
    ShowLineIfSet(*item2Text, model.TextItem2, skullString);
    ShowLineIfSet(*item3Text, model.TextItem3, skullString);
    FitBulletPanel();
}

void InterstitialPopup::FitBulletPanel() {
    float lines = 0;
    for (const Label* line : {item1Text, item2Text, item3Text}) {
        if (line->gameObject().activeSelf())
            lines += line->rectTransform().size().y + (line == item1Text.get() ? 0 : kBulletSpacing);
    }
    transparentBg->SetHeight(kBulletSpacing + lines);
    transparentBg->gameObject().SetActive(lines > 0);
}

void InterstitialPopup::OnShowAnimationFinished() {
    if (!deeplink.empty()) actionButton->SetActionCallback({this, &InterstitialPopup::ActionButtonPressed});
    enableMapControls = MapManager::instance()->mapControls;
    if (enableMapControls) MapManager::instance()->DisableControls(false);
}

void InterstitialPopup::CleanUp() {
    if (enableMapControls) MapManager::instance()->EnableControls();
}

void InterstitialPopup::ActionButtonPressed() {
    DisableObject();
    InterstitialDeeplinkManager::GoToLink(deeplink);
}
