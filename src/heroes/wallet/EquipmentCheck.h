#pragma once

// The start-up repair of the links between the saved heroes and the saved weapons.
namespace EquipmentCheck {

// Links every weapon to its design, deletes those without one and those on locked heroes, and empties the slots that
// hold no owned weapon of their class. An old save loses every link.
void Run(bool isOldSave);

}  // namespace EquipmentCheck
