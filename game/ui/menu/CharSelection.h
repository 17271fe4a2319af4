#pragma once

#include <string>
#include <vector>

#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class CharacterConfig;
class HeroPicture;
class NameCreation;
class PopupWindow;

// Despite its name, not a window, but one entry in the list of the player's heroes.
class CharWindow : public engine::Component {
 public:
  void Initialize(engine::Ref<engine::Sprite> icon, const std::string& newId,
                  const std::string& name, int level);
  const std::string& Id() const { return id; }
  const std::string& Nick() const { return nick; }
  // These functions select, rename or delete this hero, with the help of the CharSelection that
  // contains this entry.
  void Select();
  void Rename();
  void Delete();

  static void Describe(engine::Description<CharWindow>& d);

 private:
  std::string id;
  std::string nick;
  engine::Ref<engine::Image> iconImage;
  engine::Ref<engine::Label> nickText;
  engine::Ref<engine::Label> lvlText;
};

// Lists the player's heroes, to select, rename or delete one. The player can have as many heroes as
// there are entries in charWindows.
class CharSelection : public Window {
 public:
  void SelectChar(engine::Ref<CharWindow> slot);
  // These two functions first open a window, in which the player enters a new name or confirms the
  // deletion.
  void RenameChar(engine::Ref<CharWindow> slot);
  void DeleteCharPopup(engine::Ref<CharWindow> slot);
  void DeleteChar(const std::string& id);

  static void Describe(engine::Description<CharSelection>& d);

 protected:
  void OnOpened() override { Redraw(); }

 private:
  void Redraw();
  // Null when no class has this name.
  const CharacterConfig* ConfigOf(const std::string& className) const;

  engine::Ref<engine::Label> charUpperText;
  engine::Ref<NameCreation> nameCreation;
  engine::Ref<PopupWindow> deleteWindow;
  engine::Ref<engine::SceneObject> newCharWindow;
  std::vector<engine::Ref<CharWindow>> charWindows;
  std::vector<engine::Ref<CharacterConfig>> characterConfigs;
};

}  // namespace game
