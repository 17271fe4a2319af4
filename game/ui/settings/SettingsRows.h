// The rows of the settings screens.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Dropdown;
class Label;
}  // namespace engine

namespace game {

class Tick;

// A switch whose title changes its colour when it is on.
class SettingsTick : public engine::Component {
 public:
  // Shows the current value. onChange is called whenever the player changes it.
  void Initialize(bool value, std::function<void(bool)> onChange);
  // Changes the shown value without calling onChange.
  void ShowValue(bool value);

  static void Describe(engine::Description<SettingsTick>& d);

 private:
  void OnChanged(bool value);

  engine::Ref<engine::Label> titleText;
  engine::Ref<Tick> tick;
  engine::Color textColorSelected{1, 1, 1};
  engine::Color textColorUnselected{1, 1, 1};
  std::function<void(bool)> changed;
};

// A list of options, of which the player chooses one.
class SettingsDropdown : public engine::Component {
 public:
  // If `index` is 0, the closed list shows `caption` instead of the first option's text, until the
  // player chooses another option. If `index` isn't 0, `caption` is ignored.
  void Initialize(const std::vector<std::string>& options, const std::string& caption, int index,
                  std::function<void(int)> onChange);

  static void Describe(engine::Description<SettingsDropdown>& d);

 private:
  void OnChanged(int index) { changed(index); }

  engine::Ref<engine::Label> titleText;
  engine::Ref<engine::Dropdown> dropdown;
  std::function<void(int)> changed;
};

}  // namespace game
