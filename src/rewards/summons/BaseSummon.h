#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "rewards/summons/SummonData.h"

class Animator;
class BasePopup;
class CurrencyHolder;
class Image;
class Label;
class SummonButtons;
class ToggleButtonCustom;

// What the hero view and the gear view share: one offer's header, paying for a pull or explaining why not, and the
// course of a reveal, which shows the results one at a time and then, after a ten pull, all together.
class BaseSummon : public Component {
public:
    // The lights behind a prize, by rarity.
    static inline const OrderedMap<std::string, Color> backgroundGlow{{"1Common", {0, 33 / 255.f, 1, 229 / 255.f}},
                                                                      {"2Rare", Color::FromRgb(0xad00ff)},
                                                                      {"3Epic", Color::FromRgb(0xff810b)}};
    static inline const OrderedMap<std::string, Color> circularGlow{{"1Common", Color::FromRgb(0x58d0ff)},
                                                                    {"2Rare", Color::FromRgb(0xff7e8c)},
                                                                    {"3Epic", Color::FromRgb(0xfff320)}};
    static inline const OrderedMap<std::string, Color> raysColor{{"1Common", Color::FromRgb(0x0088ff)},
                                                                 {"2Rare", Color::FromRgb(0xf000ff)},
                                                                 {"3Epic", Color::FromRgb(0xff9d00)}};

    virtual void ShowContent(const std::string& _id, const Sprite* bgSprite);
    virtual void HideContent();
    virtual void HideReceived();
    bool IsContentActive() const { return gameObject().activeSelf(); }
    // Whether the view was open, and so took the key.
    bool BackPressed();

    void SwitchSummonCurrency();
    void ShowChancesTooltip();
    void OpenSugarloafShop();
    void OpenDealsShop();
    void SummonAnimTapped();
    void ShowNextReward();
    void ShowAllRewards();

    FIELDS(sugarloafs, currency, normalBackground, featuredText, title, description, offerExpires, summonButtons,
           chestScreen, resultsCloseButton, summonSkipNextButtons, toggleButtonCustom, raysAnimation, tenRewardsHolder,
           oneRewardsHolder, glowImage, circularGlowImage, raysImage, rewardTitleText, rewardSubtitleText,
           rewardDescriptionText, cellTemplate, summonedBg, raysClip)

protected:
    // Null once the offer has ended, or the server has withdrawn it.
    std::shared_ptr<SummonData> summonData() const;
    // Names the result on show, and lights and announces it by its rarity.
    void Describe(std::string_view name, std::string_view rarity, std::string_view kind, std::string_view about);

    virtual void RefreshItems() {}
    // After each attempt to pay for a pull.
    virtual void OnGetChest() {}
    virtual void TakeResults(const Chest& chest) = 0;
    virtual int RewardsReceivedNumber() const = 0;
    virtual void RevealResult(int position) = 0;
    virtual void FillGrid() = 0;

    Ref<GameObject> tenRewardsHolder, cellTemplate;

private:
    void OnDisable() override;
    Routine RefreshEverySecond();
    void Refresh();
    void UpdateTitleDesription(const SummonData& offer);
    bool CheckIfTooMany(const SummonData& offer);
    void GetChest(ChestSummonType power);
    void GetChestWithSecondCurrency(ChestSummonType power);
    void OfferSecondCurrency(const ChestData& price, ChestSummonType power);
    void OfferShop();
    void ShowItemsReceived(const Chest& chest, bool receivedTen);
    void SetRevealing(bool revealing);
    void DealCells();
    void Light(std::string_view rarity);

    Ref<CurrencyHolder> sugarloafs, currency;
    Ref<Image> normalBackground, summonedBg, glowImage, circularGlowImage, raysImage;
    Ref<Label> title, description, offerExpires, rewardTitleText, rewardSubtitleText, rewardDescriptionText;
    Ref<GameObject> featuredText, chestScreen, resultsCloseButton, summonSkipNextButtons, oneRewardsHolder;
    Ref<SummonButtons> summonButtons;
    Ref<ToggleButtonCustom> toggleButtonCustom;
    Ref<Animator> raysAnimation;
    std::string raysClip;

    std::string id;
    bool currentCurrencyIsPrimaryCurrency = true;
    // The next result to reveal.
    int index = 0;
    bool allRewardsShown = true;
    // The popup that explains why a pull was refused.
    Ref<BasePopup> refusal;
};
