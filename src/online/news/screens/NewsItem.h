/*
 * Declares a row that is bound to one message at a time and can be bound again to another.
 */
#pragma once

#include <memory>

#include "engine/scene/Component.h"

class Image;
class INewsMessage;
class Label;
class Sprite;

// One row of the inbox.
class NewsItem : public Component {
public:
    void SetNewsMessage(std::shared_ptr<INewsMessage> message);
    void ShowMessageWindow();

    FIELDS(titleText, timeText, rewardsParent, newsImage, newMessageSprite, readMessageSprite)

private:
    void UpdateReadStatus();

    Ref<Label> titleText, timeText;
    Ref<GameObject> rewardsParent;
    Ref<Image> newsImage;
    const Sprite* newMessageSprite = nullptr;
    const Sprite* readMessageSprite = nullptr;
    // Null until SetNewsMessage, which must come before ShowMessageWindow.
    std::shared_ptr<INewsMessage> newsMessage;
};
