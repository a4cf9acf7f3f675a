#include "ui/theme/ThemeManager.h"

#include "engine/base/Xml.h"
#include "engine/scene/Scenes.h"
#include "ui/theme/AutoColor.h"

namespace {

std::optional<ThemeManager> loadedThemeManager;

FieldRef PaletteField(FieldRef record, std::string_view name) {
    if (const FieldRef field = FieldList(record).Find(name)) return field;
    throw GameError(fmt::format("the theme has no \"{}\"", name));
}

}  // namespace

ON_ENGINE_RESET([] { loadedThemeManager.reset(); })

ThemeManager& ThemeManager::Instance() {
    if (!loadedThemeManager) {
        ThemeManager manager;
        ReadXml(XmlElement::Load("Themes/ThemeManager.xml"), manager);
        loadedThemeManager = manager;
    }
    return *loadedThemeManager;
}

Color ThemeManager::GetColor(std::string_view category, std::string_view color) {
    return PaletteField(PaletteField(FieldOf(Instance().currentTheme), category), color).As<Color>();
}

void ThemeManager::ColorChanged() {
    for (AutoColorImage* image : Scenes::FindAll<AutoColorImage>(true)) image->ApplyColor();
    for (AutoColorText* text : Scenes::FindAll<AutoColorText>(true)) text->ApplyColor();
}
