#pragma once

#include "core/enums/GameMode.h"
#include "engine/scene/Component.h"
#include "engine/tween/Curve.h"
#include "ui/popups/QueueInterface.h"

class BasePopup;
class Image;
class Label;
class ScrollView;
class TowerFinishedGeneric;
class TowerManagerGeneric;
class TowerOfMenuGraphics;

// The full screen of one tower: the building of its art pack, under a title, the time left and the way to its market.
class TowerMenuGeneric : public Component, public QueueInterface {
public:
    virtual void ShowContent();
    virtual void HideContent();
    bool IsContentActive() const { return isActiveMenu; }
    // Also congratulates a player who has finished them all.
    void RefreshNodes();

    virtual void GoToShop();
    void ShowInfo();

    // The details of the node that was tapped last.
    Ref<BasePopup> nodePopup;

    FIELDS(content, scrollCurve, maxScrollTime, endsInTextRef, towerType, gradientImage, titleText, marketButton,
           marketButtonImage, marketText, marketType)

private:
    void OnCreate() override { content->SetActive(false); }
    void OnEnable() override;
    void OnDisable() override;
    void OnRunEnded();
    void OnTobExpiredCB();
    void CloseNodeScreens();

    TowerManagerGeneric& TowerManagerBase() const;
    Routine RefreshExpireTime();
    Routine CheckFirstVisit();

    void ShowGraph();
    void InstantiateGraphView();
    void SetupMarketIconAndText();
    void Pan();
    // The positions run from 0 at the street to 1 at the roof.
    Routine ScrollTower(float startPoint, float endPoint);
    Routine CenterTower(float pos);

    Ref<GameObject> content;
    Curve scrollCurve;
    // Seconds.
    float maxScrollTime = 2.5f;
    GameMode towerType = GameMode::ToB;
    Ref<Label> endsInTextRef, titleText, marketText;
    Ref<Image> gradientImage, marketButtonImage;
    Ref<GameObject> marketButton;
    std::string marketType;

    // The graph view, and the art pack that it belongs to.
    Ref<GameObject> tobGraphic;
    std::string currentTowerInstance;
    Ref<ScrollView> scrollRect;
    Ref<TowerOfMenuGraphics> towerOfDoomMenuGraphics;
    Ref<TowerFinishedGeneric> activeFinishedPopup;
    RoutineHandle panning;
    // The first visit of a run pans down from the roof, and the first after a launch up from the street.
    bool panMenuFirstTower = false;
    bool panMenuSession = true;
    bool isActiveMenu = false;
};

class TowerOfBabylonMenu : public TowerMenuGeneric {};
class TowerOfDoomMenu : public TowerMenuGeneric {};
