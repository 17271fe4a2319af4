// Lines that show how a number changes: the old value, an arrow, the new value.
#pragma once

#include <string>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/collections/AutoIncreasedList.h"

namespace engine {
class Label;
}

namespace game {

// The large line on a workbench that shows how the item itself changes, such as "+3 → +4". Without
// a new value, the arrow is hidden.
class LevelChangeLine : public engine::Component {
 public:
  void Show(const std::string& before, const std::string& after = "");

  static void Describe(engine::Description<LevelChangeLine>& d);

 private:
  engine::Ref<engine::Label> valueBeforeText;
  engine::Ref<engine::SceneObject> arrow;
  engine::Ref<engine::Label> valueAfterText;
};

// Shows the change of one stat in a list, with its name.
class ModifierChangeLine : public engine::Component {
 public:
  void Show(const std::string& name, const std::string& before, const std::string& after = "");

  static void Describe(engine::Description<ModifierChangeLine>& d);

 private:
  engine::Ref<engine::Label> nameText;
  engine::Ref<LevelChangeLine> change;
};

class ModifiersChangePanel : public engine::Component {
 public:
  void AddLine(const std::string& name, const std::string& before, const std::string& after = "");
  void Clear();

  static void Describe(engine::Description<ModifiersChangePanel>& d);

 private:
  engine::TemplateOf<ModifierChangeLine> lineTemplate;
  AutoIncreasedList<ModifierChangeLine*> modifierLines{
      [this] { return &lineTemplate.Create(&Object()); }};
};

}  // namespace game
