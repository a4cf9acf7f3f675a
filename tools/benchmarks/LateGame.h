/*
 * Brings up a whole game on a temporary data folder, steps it by hand until loading has finished,
 * then fills it and saves it, so that a benchmark starts from a heavy state. Gear is created
 * before the heroes are outfitted, because Outfit() picks the strongest pieces from what is owned.
 * After the constructor, Quit() and Launch() can start the game again from the same folder and its
 * save.
 */
#pragma once

#include "app/Application.h"
#include "engine/routines/Workers.h"
#include "engine/scene/Engine.h"
#include "engine/time/Clock.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"

// The running game with every hero owned and fully equipped in both modes, and 500 pieces of gear.
class LateGame {
public:
    LateGame() {
        Launch();
        while (!GameLoadingManager::exists() || !GameLoadingManager::instance()->finished()) {
            // The manager may not exist during the first frames, so this is tried on each pass.
            if (GameLoadingManager::exists()) GameLoadingManager::instance()->LegalPass_v0 = true;
            Clock::Advance(TimeSpan::FromSeconds(Engine::kFrameSeconds));
            Engine::Step();
            Workers::Settle();
        }
        CollectGear();
        for (const auto& [heroId, hero] : HeroesManager::heroRoster()) Outfit(*hero);
        WeaponsManager::instance()->ResetGameMode(HeroGameModeEnum::eCrux);
        TrinketsManager::ResetGameMode(HeroGameModeEnum::eCrux);
        Save();
    }

    void Quit() { application.reset(); }
    void Launch() { application.emplace(LaunchOptions{.dataFolder = folder.path(), .tutorials = false}); }

    static void Save() {
        GameStateManager::Instance()->RequestSave();
        GameStateManager::Instance()->ForceSaveSynchronously();
    }

private:
    static void CollectGear() {
        const List<std::string> weapons = WeaponsManager::instance()->weaponDictionary.Keys();
        const List<std::string> trinkets = TrinketsManager::trinketModels.Keys();
        // The remainder goes round the models: with 100 of them, the first 50 are made three times
        // and the others twice. Neither list may be empty, as the remainder would then divide by
        // zero.
        for (int i = 0; i < 250; ++i) {
            InventoryManager::instance()->CreateNewWeapon(weapons[i % weapons.count()], true);
            TrinketsManager::CreateNewTrinket(trinkets[i % trinkets.count()]);
        }
    }

    static void Outfit(HeroData& hero) {
        hero.SetStars(HeroData::kMaxStars);
        hero.SetHeroLockState(HeroData::LockState::Unlocked);
        WeaponsManager& weapons = *WeaponsManager::instance();
        for (const char* weaponClass : {"Melee", "Ranged", "Special"}) {
            weapons.EquipWeapon(hero, weapons.GetMostPowerfullWeapon(hero, weaponClass));
        }
        for (const TrinketType slot : kTrinketSlots) {
            // A slot with no fitting trinket is left as it is.
            if (TrinketInstance* best = TrinketsManager::GetMostPowerfullTrinket(hero, slot)) {
                TrinketsManager::EquipTrinketOnHero(hero.id(), *best);
            }
        }
    }

    // Declared before the application and so destroyed after it, which keeps the data folder in
    // place until the game has shut down.
    TemporaryFolder folder;
    std::optional<Application> application;
};
