/*
 * Fills the lines that show a value before and after a change. A panel takes lines from a growing
 * list, and each passes its two values on to the line inside it. Clear must come before a new set
 * of lines, or AddLine goes on after the old ones.
 */
#include "game/items/screens/ChangeLines.h"

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(LevelChangeLine);
ENGINE_CLASS(ModifierChangeLine);
ENGINE_CLASS(ModifiersChangePanel);

void LevelChangeLine::Describe(engine::Description<LevelChangeLine>& d) {
  d.Needed("valueBeforeText", &LevelChangeLine::valueBeforeText)
      .Needed("arrow", &LevelChangeLine::arrow)
      .Needed("valueAfterText", &LevelChangeLine::valueAfterText);
}

void LevelChangeLine::Show(const std::string& before, const std::string& after) {
  valueBeforeText->SetText(before);
  valueAfterText->SetText(after);
  arrow->SetActive(!after.empty());
}

void ModifierChangeLine::Describe(engine::Description<ModifierChangeLine>& d) {
  d.Needed("nameText", &ModifierChangeLine::nameText).Needed("change", &ModifierChangeLine::change);
}

void ModifierChangeLine::Show(const std::string& name, const std::string& before,
                              const std::string& after) {
  nameText->SetText(name);
  change->Show(before, after);
}

void ModifiersChangePanel::Describe(engine::Description<ModifiersChangePanel>& d) {
  d.Needed("lineTemplate", &ModifiersChangePanel::lineTemplate);
}

void ModifiersChangePanel::AddLine(const std::string& name, const std::string& before,
                                   const std::string& after) {
  // When the list has no unused line left, it creates one from the template as a child of this
  // panel.
  ModifierChangeLine& line = *modifierLines.GetNext();
  // Clear switches lines off, so a line that is used again must be switched back on.
  line.Object().SetActive(true);
  line.Show(name, before, after);
}

void ModifiersChangePanel::Clear() {
  modifierLines.ResetIndex();
  for (ModifierChangeLine* line : modifierLines) line->Object().SetActive(false);
}

}  // namespace game
