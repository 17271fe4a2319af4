// What becomes of a number: the old one, an arrow, the new one.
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

// The one large change beside a thing on a bench. Without a new value there is no arrow either.
class LevelChangeLine : public engine::Component {
 public:
  void Show(const std::string& before, const std::string& after = "");

  static void Describe(engine::Description<LevelChangeLine>& d);

 private:
  engine::Ref<engine::Label> valueBeforeText;
  engine::Ref<engine::SceneObject> arrow;
  engine::Ref<engine::Label> valueAfterText;
};

// The same in a list, with a name.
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
