#pragma once

#include "core/singletons/LoomSingleton.h"
#include "state/startup/DesignCatalog.h"
#include "state/startup/PlayerProfile.h"

class Camera;
class Image;
class LegalElementsOnFirstRun;
class MeleeWeaponVisuals;
class RangedWeaponVisuals;
class SkillsManager;

// Takes the game from the loading screen to the game scene, and then stays as the registry that holds the player's
// profile and the tables built at start-up. Managers read and write both directly.
class GameLoadingManager : public LoomSingleton<GameLoadingManager>, public DesignCatalog, public PlayerProfile {
public:
    // Seconds that the loading screen stays up at least.
    static constexpr double minimumLoadingTime = 3;

    // Whether the loading screen has given way to the game.
    bool finished() const { return finished_; }
    // Sets the frame rate that the battery saver asks for.
    void ApplyPlayFrameRate() const;
    void OnLegalScreenAccepted();

    bool HasJourneyRewardClaim() const;
    // Leaves every item of the wallet listed, at 0.
    void ResetInventory();
    void ResetRulesData();

    FIELDS(loadingCamera, loadingCanvas, progresImage, loadingProgress, levelUiRef, csvEntries, visuals, meleeVisuals)

    // Releases the start-up of the publisher layer, which reads the save's critical data.
    bool CanLoadQsSdk = false;
    Ref<SkillsManager> sklManager;

private:
    void OnEnable() override;
    void OnStart() override;

    Routine LoadGame();
    Routine LoadSheets();
    Routine ShowProgress(std::shared_ptr<SceneLoad> load);
    Routine AskForLegalConsent();
    Routine WaitForMessagingService();
    Routine EnterGame(std::shared_ptr<SceneLoad> load);
    Routine EnableVerboseLoggingIfAsked();
    void LoadStep(std::string_view name, const std::function<void()>& step);
    void LoadCatalog();
    bool LoadFromFile();
    void DefineLeamplumValues();
    void CreateEffectPools();
    void OnLeamPlumInitCB(bool success);

    Ref<Camera> loadingCamera;
    Ref<GameObject> loadingCanvas;
    Ref<Image> progresImage;
    Ref<GameObject> loadingProgress;
    Ref<LegalElementsOnFirstRun> levelUiRef;
    List<std::string> csvEntries;
    List<Ref<RangedWeaponVisuals>> visuals;
    List<Ref<MeleeWeaponVisuals>> meleeVisuals;

    double loadingTimeStart = 0;
    int loadedCsv = 0;
    bool listensToMessaging = true;
    bool finished_ = false;
};
