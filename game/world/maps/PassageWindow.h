#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class WorldText;
}

namespace game {

class LocationPassage;
class Player;

// Shows the name, the type and the levels of the location behind a passage while the hero stands in
// the passage. Belongs to the objects of the location, not to the user interface.
class PassageWindow : public engine::Component {
 public:
  void OnClick();

  static void Describe(engine::Description<PassageWindow>& d);

 protected:
  void Awake() override;

 private:
  void Show();
  void Hide();
  void Fill();

  engine::Ref<LocationPassage> target;
  engine::Ref<engine::WorldText> NameText;
  engine::Ref<engine::WorldText> TypeText;
  engine::Ref<engine::WorldText> LvlText;
  bool touchedBefore = false;
};

}  // namespace game
