#include "guilds/raids/screens/popups/TutorialRaidPopup.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "rewards/popups/RewardRows.h"

REGISTER_COMPONENT(DescriptionTutorialText)
REGISTER_COMPONENT(PageSymbolItem)
REGISTER_COMPONENT(TutorialRaidPopup)
REGISTER_ACTIONS(TutorialRaidPopup, ChangePage)

void DescriptionTutorialText::SetupElement(std::string_view text) {
    descriptionText->SetText(fmt::format("• {}", text));
}

void PageSymbolItem::SetupElement(bool active) {
    symbolImage->SetSprite(active ? activeSprite : inactiveSprite);
}

void TutorialRaidPopup::ChangePage(int val) {
    SetupPage(std::clamp(currentPage + val, 0, tutorialDescriptionList.count() - 1));
}

void TutorialRaidPopup::SetupPage(int pageNumber) {
    currentPage = pageNumber;
    const TutorialDescription& page = tutorialDescriptionList[pageNumber];
    pageImage->SetSprite(page.picture);
    titleTutorialText->SetText(Locale::GetString(page.titleTutorial));
    const auto fill = [&](DescriptionTutorialText& line, int i) {
        line.gameObject().SetName(fmt::format("TextDescription_{}", i));
        line.SetupElement(Locale::GetString(page.descriptionTutorialList[i]));
    };
    FillRewardRows<DescriptionTutorialText>(*descriptionTextHolder, *descriptionTextItem,
                                            page.descriptionTutorialList.count(), fill);
    SwitchPageIndicator(pageNumber);
    SwitchButtons(pageNumber);
}

void TutorialRaidPopup::SwitchPageIndicator(int pageNumber) {
    const auto fill = [&](PageSymbolItem& bullet, int i) {
        bullet.gameObject().SetName(fmt::format("Page_{}", i));
        bullet.SetupElement(i == pageNumber);
    };
    FillRewardRows<PageSymbolItem>(*pageBulletHolder, *pageBulletItem, tutorialDescriptionList.count(), fill);
}

void TutorialRaidPopup::SwitchButtons(int pageNumber) {
    backButton->SetSprite(pageNumber == 0 ? inactiveSprite : activeSprite);
    nextButton->SetSprite(pageNumber == tutorialDescriptionList.count() - 1 ? inactiveSprite : activeSprite);
}
