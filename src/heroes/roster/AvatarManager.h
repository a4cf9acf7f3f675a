#pragma once

#include "core/singletons/LoomSingleton.h"

// A profile picture: the portrait of the hero with this id.
struct Avatar {
    bool IsUnlocked() const;

    std::string id;
    // Counts only for an id that names no hero.
    bool isUnlocked = false;
};

// The profile pictures to choose from, and which of them the player has not yet seen in the picker.
class AvatarManager : public LoomSingleton<AvatarManager> {
public:
    static constexpr char kDefaultAvatar[] = "H_018_Billings";

    const OrderedMap<std::string, Avatar>& avatars() const { return avatars_; }
    const std::string& GetCurrentAvatarId() const;
    void SetCurrentAvatarId(std::string id);

    void AddNewAvatar(const std::string& heroId) { newAvatars.push_back(heroId); }
    bool IsNewlyUnlocked(std::string_view heroId) const { return newAvatars.Contains(heroId); }
    bool HasNewAvatars() const { return !newAvatars.empty(); }
    void ResetNewAddedAvatars() { newAvatars.clear(); }

private:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;
    Routine BuildAvatars();

    OrderedMap<std::string, Avatar> avatars_;
    List<std::string> newAvatars;
};
