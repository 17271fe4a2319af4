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

// A switch whose title shows whether it is on.
class SettingsTick : public engine::Component {
 public:
  // Shows what is set, and passes on what the player changes from then on.
  void Initialize(bool value, std::function<void(bool)> onChange);
  // Tells nobody.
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

// A list to choose from.
class SettingsDropdown : public engine::Component {
 public:
  // The caption stays until another option than the first is chosen.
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
