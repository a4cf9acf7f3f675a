/*
 * Serves sounds by id from a table that is read from the XML files under "sounds" at first use.
 * The table never changes afterwards, so a clip can be a mere pointer to its recipe, null for the
 * empty clip. For an unknown id Find gives an empty clip where Load throws. ParseText and ToText
 * convert between ids and clips, with empty text for the empty clip.
 */
#include "engine/audio/AudioClip.h"

#include <fmt/format.h>

#include "engine/audio/SoundRecipe.h"
#include "engine/base/Assets.h"
#include "engine/base/Xml.h"

namespace {

using SoundRecipes = OrderedMap<std::string, SoundRecipe>;

SoundRecipes ReadSoundFiles() {
    // Any file may use the instruments of any other, so those are gathered first.
    SoundRecipe::Instruments instruments;
    List<XmlElement> sounds;
    for (const std::string& path : Assets::Find("sounds", ".xml")) {
        for (XmlElement& element : XmlElement::Load(path).children) {
            if (element.name == "sound") {
                // Moved out of the loaded document, because sounds are read only after all files
                // have been visited.
                sounds.push_back(std::move(element));
            } else if (element.name != "instrument") {
                element.Fail("expected <sound> or <instrument>");
            } else if (!instruments.Add(element.Require("id"), SoundRecipe::ReadInstrument(element))) {
                element.Fail("another instrument has this id");
            }
        }
    }
    SoundRecipes recipes;
    for (const XmlElement& sound : sounds) {
        if (!recipes.Add(sound.Require("id"), SoundRecipe::Read(sound, instruments)))
            sound.Fail("another sound has this id");
    }
    return recipes;
}

const SoundRecipes& soundRecipes() {
    // Built on the first call only. If reading throws, the static stays unset and the next call
    // reads the files again.
    static const SoundRecipes recipes = ReadSoundFiles();
    return recipes;
}

}  // namespace

AudioClip AudioClip::Find(std::string_view id) {
    return AudioClip(soundRecipes().Find(id));
}

AudioClip AudioClip::Load(std::string_view id) {
    if (const AudioClip clip = Find(id)) return clip;
    throw GameError(fmt::format("there is no sound \"{}\"", id));
}

List<AudioClip> AudioClip::All() {
    List<AudioClip> clips;
    for (const auto& [id, recipe] : soundRecipes()) clips.push_back(AudioClip(&recipe));
    return clips;
}

std::string AudioClip::id() const {
    return recipe_ ? recipe_->id : "";
}

const SoundRecipe& AudioClip::recipe() const {
    if (!recipe_) throw GameError("the audio clip is empty");
    return *recipe_;
}

void ParseText(std::string_view text, AudioClip& out) {
    out = text.empty() ? AudioClip() : AudioClip::Load(text);
}

std::string ToText(const AudioClip& clip) {
    return clip.id();
}
